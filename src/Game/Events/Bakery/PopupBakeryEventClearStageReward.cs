/*
 * Takes the materials of a cleared stage from RewardManager, shows them in a plain or an advanced
 * box, and removes them there. With neither kind waiting it closes itself and still lets its
 * callback run.
 */
namespace Zemvora2;

/// <summary>Rises after a stage with the box of materials that it has brought.</summary>
public sealed partial class PopupBakeryEventClearStageReward : PopupIndicator
{
    public override bool OnCloseBackButton() => false;

    protected override void PrevOpen()
    {
        var rewards = RewardManager.Instance;
        // The advanced box is asked for first and the normal one only if there is none, so items
        // belongs to whichever was found.
        var isAdvanced = rewards.GetRewards(RewardReason.GAMEEVENT_BAKERY_STAGE_CLEAR_ADVANCED, out var items);
        if (!isAdvanced && !rewards.GetRewards(RewardReason.GAMEEVENT_BAKERY_STAGE_CLEAR_NORMAL, out items))
        {
            CloseIndicator(isCallbackEnabled: true);
            return;
        }

        var box = isAdvanced ? 1 : 0;
        ABC_BoxIcon.GotoAndStop(box);
        ICS_BoxName.SetColorIndex(box);
        var name = isAdvanced ? "BAKERY_STAGECLEAR_REWARDBOX_ADVANCED" : "BAKERY_STAGECLEAR_REWARDBOX_NORMAL";
        TXT_BoxName.Text = name.Locale();
        BakeryMaterial.Show(_materials, items);
        // Both kinds are removed, though only one was shown, so that neither is left to rise after
        // a later stage.
        rewards.RemoveRewards(RewardReason.GAMEEVENT_BAKERY_STAGE_CLEAR_ADVANCED);
        rewards.RemoveRewards(RewardReason.GAMEEVENT_BAKERY_STAGE_CLEAR_NORMAL);
        base.PrevOpen();
    }

    protected override void SetExposureTime()
    {
        if (GameEventMachine_BAKERY.Current is { } machine)
            SetExposureTIme(machine);
    }
}
