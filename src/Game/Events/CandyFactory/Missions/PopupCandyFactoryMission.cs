/*
 * Pairs each grade's MissionInfo with a line of the popup, draws it and lets the player claim the
 * reward of the current step. PrevOpen builds the pairs once, and Refresh redraws them from the
 * live server state. A claim runs as a coroutine in _claim, and until it is done both presses and
 * the back button are ignored.
 */
using ServerStatics;

namespace Zemvora2;

/// <summary>A line for each grade of candy: how many are collected, and the reward for the next step.</summary>
public sealed partial class PopupCandyFactoryMission : KzmPopup
{
    const float GaugeWidth = 133;
    const string RewardError = "POPUP_CANDY_FACTORY_MISSION_REWARD_ERROR";

    readonly List<MissionInfo> _missions = [];
    Step? _claim;

    protected override void PrevOpen()
    {
        // Zip pairs by position and stops at the shorter side, so the lines must stand in the
        // order of the enum values.
        foreach (var (mission, line) in MissionInfo.All().Zip(CLS_MissionItemView))
        {
            mission.view = line;
            line.IMG_icon.Sprite = Assets.Sprite($"candy_1{(int)mission.type}");
            line.TXT_mission.Text = $"POPUP_CANDY_FACTORY_MISSION_{mission.type}".Locale();
            _missions.Add(mission);
        }
        Refresh();
    }

    public void Refresh() => _missions.ForEach(Draw);

    static void Draw(MissionInfo mission)
    {
        if (mission is not { view: { } line, currMission: { } step })
            return;
        line.IMG_done.SetActive(mission.isCleared);
        line.BTN_reward.SetActive(mission.isNeedReward);
        line.IMG_rewardDisable.SetActive(!mission.isCleared && !mission.isNeedReward);

        // A cleared chain shows its last step as full, because Progress has already had that
        // step's candies taken off.
        var count = mission.isCleared ? step.count : Math.Min(mission.Progress, step.count);
        line.TXT_progress.Text = $"{count}/{step.count}";
        // For 3 of 10 the width is 3 * 133 / 10 = 39.9. A step that asks for 0 gets the full
        // gauge, which avoids dividing by zero.
        line.IMG_gauge.Object.Rect!.Width = step.count == 0 ? GaugeWidth : count * GaugeWidth / step.count;

        if (step.item_ids.IsNullOrEmpty())
            return;
        // Only the first item is drawn on the line; the popup after a claim receives the whole
        // parsed list.
        var reward = ItemIdsData.ParseItemIDs(step.item_ids)[0];
        line.AIMG_reward.SetSprite($"item_{reward.item_type}_{reward.item_subId}", maintainSize: true);
        line.TXT_rewardCount.Text = $"x{reward.item_count}";
    }

    public override void OnButtonEvent(Button button)
    {
        if (_claim is { IsDone: false })
            return;
        if (button == BTN_close)
            Exit();
        else if (_missions.Find(mission => mission.view?.BTN_reward == button) is { } pressed)
            _claim = Run(Co_Claim(pressed));
    }

    public override bool OnCloseBackButton() => _claim is not { IsDone: false } && base.OnCloseBackButton();

    IEnumerator Co_Claim(MissionInfo mission)
    {
        // The step is held from before the request, so the reward shown afterwards is that of the
        // claimed step, even when currMission has moved on.
        if (mission.currMission is not { } step)
            yield break;
        if (!mission.isNeedReward)
        {
            CandyFactoryPrompts.Alert(RewardError);
            yield break;
        }

        var claimed = CandyFactoryCalls.Request(done =>
            Server.Instance.candyfactory_mission_set_step(done, (int)mission.type, step.step)
        );
        yield return claimed;
        if (!claimed.IsSuccess)
        {
            CandyFactoryPrompts.Alert(RewardError);
            yield break;
        }
        PopupManager.Instance.Show<PopupReward>(popup => popup.SetInfo(ItemIdsData.ParseItemIDs(step.item_ids)));
        Refresh();
    }
}
