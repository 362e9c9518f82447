/*
 * Shows the stages of the day beside their gifts, counts down to their end and claims the gifts of
 * cleared stages. Refresh draws it all from DailyStageManager and runs after each update from the
 * server, including the one that the countdown asks for at its end. Gifts and stages share one
 * index, that of ShownStages, which also links a claim to the gifts that open after it. Buttons
 * are locked from the claim until the reward popup is closed.
 */
using Zemvora2.ClientDatas;
using Zemvora2.Managers;
using static Zemvora2.ClientDatas.DailyStage;

namespace Zemvora2;

/// <summary>Today's stages, each with its gift. The stage that the player chooses goes back to the opener under "p1".</summary>
public sealed partial class PopupDailyStageChallenge : KzmPopup
{
    public const string CLOSE_PARAM_CHALLENGE_STAGE_ID = "p1";

    const double TickSeconds = 0.3;
    const double OpeningSeconds = 0.6;

    /// <summary>How long it waits before it asks again, when no new stages have come.</summary>
    const double RetrySeconds = 10;
    /// <summary>
    /// Marks an item that the gift's figure can't show.
    /// </summary>
    const int NoAirType = -1;

    /// <summary>The numbers by which the gift's figure knows the items.</summary>
    static readonly Dictionary<EItemSubType, int> _airTypes = new()
    {
        [EItemSubType.ADD_3TURNS] = 13,
        [EItemSubType.RANDOM_BLIV] = 1,
        [EItemSubType.CALLING_STRAIGHT_BLIV] = 2,
        [EItemSubType.CALLING_SUPPORT_GROUP] = 24,
        [EItemSubType.ADD_TURNS_X2] = 26,
        [EItemSubType.LIGHTNING_BLIV] = 28,
        [EItemSubType.FIRECRACKER_BLIV] = 29,
        [EItemSubType.ACTIVE_CIRCLE_BLIV] = 15,
        [EItemSubType.ACTIVE_CLICK_BLIV] = 4,
        [EItemSubType.ACTIVE_STRIPE_BLIV] = 5,
        [EItemSubType.ACTIVE_CHANGE_BLIV] = 6,
        [EItemSubType.ACTIVE_SHUFFLE] = 30,
        [EItemSubType.RANDOMBOX_CALLING_STRAIGHT_BLIV] = 2,
        [EItemSubType.RANDOMBOX_STRAIGHT_BLIV] = 5,
        [EItemSubType.RANDOMBOX_CIRCLE_BLIV] = 15,
    };

    public sealed partial class Stage
    {
        /// <summary>
        /// Kept in the cell so that a pressed button leads straight to its stage.
        /// </summary>
        public int StageId { get; set; }
    }

    bool _lockedBtns;
    Step? _remainingTimeCo;
    Step? _openDirectingCo;

    /// <summary>The end at which new stages were last asked for.</summary>
    DateTime? _askedForEnd;

    static DailyStageManager Daily => DailyStageManager.Instance;

    /// <summary>In the order of the cells.</summary>
    List<DailyStage> ShownStages =>
        [.. Daily.Stages.Where(static stage => stage.Status != EStatus.None).Take(CLS_Stage_LIST.Count)];

    protected override void PrevOpen() => Daily.UpdateFromServer(Refresh);

    public void Refresh()
    {
        // The server may answer after the popup has gone.
        if (!IsAlive)
            return;
        RefreshRewardButton();
        RefreshRewardItems();
        RefreshStages();
        RefreshRemainingTime();
    }

    void RefreshRewardButton() => BTN_GetRewards.IsInteractable = Daily.HasReward;

    void RefreshRewardItems()
    {
        var stages = ShownStages;
        foreach (var (i, cell) in CLS_Reward_LIST.Index())
            cell.OBJ_self.SetActive(i < stages.Count);
        // Zip ends with the shorter list, so the cells hidden above are not touched.
        foreach (var (cell, stage) in CLS_Reward_LIST.Zip(stages))
        {
            // A gift already taken lies open with its item; the others are shut and keep their
            // amount hidden.
            if (stage.Status == EStatus.Rewarded)
            {
                ShowGift(cell, stage.RewardItem, "open");
                continue;
            }
            cell.TXT_Amount.SetActive(false);
            cell.DB_Item.GotoAndPlay("close");
        }
    }

    static void ShowGift(Reward cell, ItemIdsData item, string animation)
    {
        cell.TXT_Amount.SetActive(true);
        cell.TXT_Amount.Text = $"x{item.item_count}";
        cell.DB_Item.GotoAndPlay(animation);
        // An item without a figure still opens its gift and shows its amount, but nothing plays
        // inside.
        if (GetRewardSubAni(item) is { Length: > 0 } good)
            cell.DB_Item.GotoAndPlayWithArmature("reward", good);
    }

    void RefreshStages()
    {
        var stages = ShownStages;
        foreach (var (i, cell) in CLS_Stage_LIST.Index())
            cell.OBJ_self.SetActive(i < stages.Count);
        foreach (var (cell, stage) in CLS_Stage_LIST.Zip(stages))
        {
            // Clear and Rewarded both count as done, and such a stage can be played again.
            var isDone = stage.Status != EStatus.Ready;
            cell.StageId = stage.StageId;
            cell.TXT_Stage.Text = $"{stage.StageId}";
            cell.OBJ_Completed.SetActive(isDone);
            cell.BTN_PlayAgain.SetActive(isDone);
            cell.BTN_Play.SetActive(!isDone);
        }
    }

    void RefreshRemainingTime()
    {
        // A second countdown beside the first would write the same label and ask the server twice.
        _remainingTimeCo?.Stop();
        _remainingTimeCo = Run(Co_UpdateRemainingTime());
    }

    IEnumerator Co_UpdateRemainingTime()
    {
        var end = Daily.ExpiredAt;
        while (TimeManager.localServerTime <= end)
        {
            TXT_RemainingTime.Text = TimeManager.GetRemainTimeString(end - TimeManager.localServerTime);
            yield return Wait.Seconds(TickSeconds);
        }
        TXT_RemainingTime.Text = "00:00:00";
        // The first time an end passes, the server is asked after 0.3 seconds. If the answer
        // brings the same end, Refresh starts this anew, the loop is skipped and the wait is 10
        // seconds, so the server is not asked several times a second.
        yield return Wait.Seconds(_askedForEnd == end ? RetrySeconds : TickSeconds);
        _askedForEnd = end;
        // This run ends here; the countdown goes on only through Refresh, which starts the next
        // one.
        Daily.UpdateFromServer(Refresh);
    }

    public override void OnButtonEvent(Button button)
    {
        if (_lockedBtns)
            return;
        if (button == BTN_Close)
            Exit();
        else if (button == BTN_ShowDetail)
            PopupManager.Instance.Show<PopupDailyStageDetail>();
        else if (button == BTN_GetRewards)
            TryGetRewards();
        else if (CLS_Stage_LIST.Find(cell => button == cell.BTN_Play || button == cell.BTN_PlayAgain) is { } chosen)
            Challenge(chosen);
    }

    void Challenge(Stage cell)
    {
        if (!cell.OBJ_self.ActiveSelf)
            return;
        // Must be set before leaving, for the opener reads it from the parameters.
        _param[CLOSE_PARAM_CHALLENGE_STAGE_ID] = cell.StageId;
        Exit();
    }

    void TryGetRewards()
    {
        var stages = ShownStages;
        // Noted before the claim, which changes the statuses: Rewarded, Clear, Ready gives just
        // index 1.
        var cleared = Enumerable.Range(0, stages.Count).Where(i => stages[i].Status == EStatus.Clear).ToList();
        if (cleared.Count == 0)
            return;
        _lockedBtns = true;
        // The result is passed over and the reward popup is shown either way; what was really paid
        // is read from the statuses later.
        Daily.TryGetRewards(_ =>
            PopupManager.Instance.Show<PopupDailyStageReward>(closedCallback: _ => OnRewardsShown(cleared))
        );
    }

    void OnRewardsShown(List<int> indexes)
    {
        if (!IsAlive)
            return;
        _lockedBtns = false;
        // The gifts are left out on purpose: RefreshRewardItems would show the paid ones open at
        // once, ahead of their opening.
        RefreshRewardButton();
        RefreshStages();
        RefreshRemainingTime();
        _openDirectingCo?.Stop();
        _openDirectingCo = Run(Co_ShowRewardOpenDirecting(indexes));
    }

    /// <summary>After a failed claim the gifts stay closed.</summary>
    IEnumerator Co_ShowRewardOpenDirecting(List<int> indexes)
    {
        var stages = ShownStages;
        // The stages may have been replaced since the claim, so an index past the end counts as
        // unpaid.
        var paid = indexes.FindAll(i => stages.ElementAtOrDefault(i)?.Status == EStatus.Rewarded);
        // Gifts whose item has no figure skip the opening and go straight to "open" below.
        foreach (var i in paid.Where(i => GetRewardSubAni(stages[i].RewardItem) != ""))
            ShowGift(CLS_Reward_LIST[i], stages[i].RewardItem, "opening");
        yield return Wait.Seconds(OpeningSeconds);
        foreach (var i in paid)
            CLS_Reward_LIST[i].DB_Item.GotoAndPlay("open");
    }

    /// <summary>What the figure inside the gift plays for an item; empty when it has nothing for it.</summary>
    public static string GetRewardSubAni(ItemIdsData item) =>
        (EItemType)item.item_type switch
        {
            EItemType.RUBY or EItemType.COIN or EItemType.HEART => $"type_{item.item_type}_",
            EItemType.ITEM when ItemSubTypeToAirType((EItemSubType)item.item_subId) is not NoAirType and var airType =>
                $"type_3_sub_{airType}_",
            _ => "",
        };

    /// <summary>
    /// ADD_3TURNS gives 13, from which GetRewardSubAni makes "type_3_sub_13_". A subtype missing
    /// from the table is logged and gives NoAirType, which ends there as an empty name.
    /// </summary>
    public static int ItemSubTypeToAirType(EItemSubType subType)
    {
        if (_airTypes.TryGetValue(subType, out var airType))
            return airType;
        Log.Error("[PopupDailyStageChallenge.ItemSubTypeToAirType] Unknown item type");
        return NoAirType;
    }

    [GallerySample]
    internal static void ShowSample()
    {
        // The sample data has to stand first, because opening the popup asks for the stages at
        // once.
        GallerySamples.StartDailyChallenge();
        PopupManager.Instance.Show<PopupDailyStageChallenge>();
    }
}
