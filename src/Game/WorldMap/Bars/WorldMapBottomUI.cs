using System.Globalization;
using KzmGameService;
using R3;
using Zemvora2.Managers;

namespace Zemvora2.WorldMap;

/// <summary>The menu below the map, with the way to the other world and the list of episodes.</summary>
public sealed partial class WorldMapBottomUI : KzmUI
{
    EWorldType _worldType;
    IDisposable? _listening;

    protected override void OnCreate()
    {
        ShowMessageCount();
        _listening = Broker
            .Receive<KzmServerModel.EServerModelUpdateEventKey>()
            .Where(static key => key == KzmServerModel.EServerModelUpdateEventKey.message_stat)
            .Subscribe(_ => ShowMessageCount());
    }

    protected override void OnDestroy() => _listening?.Dispose();

    void ShowMessageCount()
    {
        TXT_MessageCount.SetActive(MessageManager.Instance.TotalCount > 0);
        TXT_MessageCount.Text = MessageManager.Instance.TotalCount.ToString(CultureInfo.InvariantCulture);
    }

    public void SetView(EWorldType world)
    {
        _worldType = world;
        // Only space gives a reward for three stars on all stages of an episode.
        var waiting =
            world == EWorldType.SPACE
                ? StageManager
                    .Instance.GetSeason(world)
                    .EpisodesEnumerator.Count(static episode => episode.HasStarReward)
                : 0;
        TXT_NaviCount.SetActive(waiting > 0);
        TXT_NaviCount.Text = waiting.ToString(CultureInfo.InvariantCulture);
    }

    public override void OnButtonEvent(Button button)
    {
        var map = WorldMapSceneMain.Instance!;
        if (button == BTN_switch)
            TrySwitchingSeason(map);
        else if (button == BTN_ShowEpisodeNavi)
            map.NaviUI.Show();
        else if (button == BTN_message)
            MessageManager.Instance.TryUpdate(static () => PopupManager.Instance.Show<PopupMessageBox>());
        else if (button == BTN_sendHeart)
            PopupManager.Instance.Show<PopupSendHeart>(popup => popup.SetInfo(_worldType));
        else if (button == BTN_addFriend)
            PopupManager.Instance.Show<PopupInviteEvent>();
        else if (button == BTN_options)
            PopupManager.Instance.Show<PopupSetting>();
        else
            TopIndicatorManager.Instance.Show("NOT_OPEN_YET".Locale());
    }

    /// <summary>Not while the player's marker walks: it would arrive in the wrong world.</summary>
    void TrySwitchingSeason(WorldMapSceneMain map)
    {
        if (map.ScrollView.isMovingNextStage)
            return;
        SoundManager.Instance.Play("touch_worldmap_switching_icon", ESoundGroup.SFX_UI);
        map.SwitchingWorld(
            WorldMapSceneMain.CurrentPlaceIn(_worldType == EWorldType.SPACE ? EWorldType.ISLAND : EWorldType.SPACE)
        );
    }
}
