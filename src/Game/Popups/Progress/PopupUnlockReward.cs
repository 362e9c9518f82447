using Zemvora2.ClientDatas;
using Zemvora2.Managers;

namespace Zemvora2;

/// <summary>An episode is done, and the next one is open; the reward for it has arrived already.</summary>
public sealed partial class PopupUnlockReward : KzmPopup
{
    public void SetInfo(EWorldType world, int episodeId, string nickname)
    {
        ABC_InnerBg.GotoAndStop(Season.WorldTypeToSeason(world));
        TXT_EpisodeId.Text = "POPUP_EPISODEREWARD_EPISODE".Locale(episodeId);
        TXT_Nickname.Text = "POPUP_EPISODEREWARD_NICKNAME".Locale(nickname);
        var reward = StageManager.Instance.GetSeason(world).GetEpisode(episodeId)?.ClearReward ?? default;
        TXT_Reward.SetActive(reward.item_count > 0);
        TXT_Reward.Text = "POPUP_EPISODEREWARD_REWARD".Locale(reward.name, reward.item_count);
    }

    protected override void PostOpen()
    {
        base.PostOpen();
        SDB_Fx.PlayAnimation("play", forced: true);
    }

    public override void OnButtonEvent(Button button) => Exit();
}
