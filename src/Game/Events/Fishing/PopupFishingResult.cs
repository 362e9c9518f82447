/*
 * Shows one catch, or a failure with the goods it may still have brought. PrevOpen takes the catch
 * from _param, looks the fish up in the static table and picks title, picture and button. Fish,
 * and failures for which GoodsOf finds something, go through ShowCatch, which turns the failure
 * layout into a catch.
 */
using ServerStatics;

namespace Zemvora2;

/// <summary>Shows what a single cast has brought up.</summary>
public sealed partial class PopupFishingResult : KzmPopup
{
    public const string PARAM_KEY_FISH_DATA = "pfr_fd";

    const int UsualFailId = 7,
        EmptyHookFrame = 7;

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupFishingResult>(
            param: KZMCommon.Hash(PARAM_KEY_FISH_DATA, new PopupFishingEventResultData(4, 96, (int)EFishGrade.BigFish))
        );

    public override void OnButtonEvent(Button button) => Exit();

    protected override void PrevOpen()
    {
        // A missing or wrongly typed param becomes a failure without weight, so the popup still
        // has something to show.
        var caught =
            _param[PARAM_KEY_FISH_DATA] as PopupFishingEventResultData
            ?? new(Statics.Instance.systems.Get("fishing_event_fail_fish_id", UsualFailId), 0, 0);
        var fish = Statics.Instance.fish_data.GetValueOrDefault(caught.FishId);
        var grade = fish?.FishGrade ?? EFishGrade.Fail;
        // Leans on the order of EFishGrade: SmallFish and above count as fish, and an unknown id
        // counts as Fail.
        var isFish = grade >= EFishGrade.SmallFish;
        ABC_Title.GotoAndStop((int)grade);
        TXT_Title.Text = $"POPUP_FISHING_RESULT_TITLE_{(int)grade}".Locale();
        // Frames start at 0 and ids at 1, so fish 4 gives frame 3.
        ABC_Fish.GotoAndStop(fish is null ? EmptyHookFrame : caught.FishId - 1);
        BTN_GetFish.SetActive(isFish);
        BTN_Ok.SetActive(!isFish);

        if (isFish)
            ShowCatch($"FISH_NAME_{caught.FishId}".Locale(), $"{caught.Weight}kg");
        else if (fish is not null && GoodsOf(fish) is { item_type: not 0, item_count: not 0 } item)
            ShowCatch(item.name, "POPUP_FISHING_MAIN_COUNT_BAIT".Locale(item.item_count));
    }

    /// <summary>The layout shows a failure until this is called.</summary>
    void ShowCatch(string name, string amount)
    {
        TXT_Name.Text = name;
        TXT_Weight.Text = amount;
        TXT_Weight.SetActive(true);
        OBJ_Shine.SetActive(true);
        TXT_FailMessage.SetActive(false);
    }

    /// <summary>Where the row names no goods, the server's answer says what it has given.</summary>
    static ItemIdsData GoodsOf(FishData fish)
    {
        if (fish.HasRewardItem)
            return fish.RewardItem;
        // The first answer with this fish id is taken, and only the first item of its reward.
        var answer = ServerModel.Instance.fishing_result_list.FirstOrDefault(one => one.fish_id.ToInt() == fish.id);
        return ItemIdsData.ParseItemIDs(answer?.reward ?? "").FirstOrDefault();
    }
}
