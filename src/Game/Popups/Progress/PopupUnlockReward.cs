/*
 * Dresses the popup for the season of the given world and names the reward of the finished
 * episode. SetInfo chooses the background and leaves one season effect active; PostOpen plays the
 * effect it finds active, so the choice has to be made before that.
 */
using Zemvora2.ClientDatas;
using Zemvora2.Managers;

namespace Zemvora2;

/// <summary>An episode is done, and the next one is open; the reward for it has arrived already.</summary>
public sealed partial class PopupUnlockReward : KzmPopup
{
    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupUnlockReward>(static popup =>
            popup.SetInfo(WorldMap.WorldMapSceneMain.WorldType, 1, Me.Instance.SpokenName)
        );

    public void SetInfo(EWorldType world, int episodeId, string nickname)
    {
        var isWorld = world is EWorldType.ISLAND or EWorldType.SPACE;
        // Without a season there is nothing to draw, so the popup logs the case and closes before
        // it touches the texts.
        if (!isWorld || StageManager.Instance.GetSeason(world) is not { } season)
        {
            Log.Warning($"[PopupUnlockReward.SetInfo] Do not found season. worldType:{world} episodeId:{episodeId}");
            Close();
            return;
        }
        ABC_InnerBg.GotoAndStop(season.SeasonId);
        ResetDragonBonesFx(season.SeasonId);
        TXT_Nickname.Text = "POPUP_EPISODEREWARD_NICKNAME".Locale(nickname);
        TXT_EpisodeId.Text = "POPUP_EPISODEREWARD_EPISODE".Locale(episodeId);

        // An episode that is not found yields the default reward. Its count of 0 hides the reward
        // line and the episode line with it.
        var reward = season.GetEpisode(episodeId)?.ClearReward ?? default;
        var hasReward = reward.item_count != 0;
        TXT_EpisodeId.SetActive(hasReward);
        TXT_Reward.SetActive(hasReward);
        if (hasReward)
            TXT_Reward.Text = GoodsText.About("POPUP_EPISODEREWARD_REWARD", reward);
    }

    public void ResetDragonBonesFx(int seasonId)
    {
        // A season beyond the last effect gets the last one: with three effects, season 5 shows
        // index 2. The list must not be empty, since Math.Clamp throws when its upper bound is
        // below the lower.
        var shown = Math.Clamp(seasonId, 0, SDB_Fx_Season.Count - 1);
        foreach (var (i, effect) in SDB_Fx_Season.Index())
            effect.SetActive(i == shown);
    }

    protected override void PostOpen()
    {
        base.PostOpen();
        SDB_Fx_Season.Find(static effect => effect.IsActiveAndEnabled)?.PlayAnimation("play", forced: true);
    }

    public override void OnButtonEvent(Button button) => Close();
}
