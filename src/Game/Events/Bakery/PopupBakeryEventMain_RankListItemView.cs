/*
 * Fills one line of the ranking from a RankData: name, medal or number, score and rewards. The
 * player's own line has its own label, background and colours.
 */
using KZMFramework;

namespace Zemvora2;

/// <summary>A baker's line on the menu board.</summary>
public sealed partial class PopupBakeryEventMain_RankListItemView : KZMVerticalTableViewCell
{
    const int Medals = 3;

    public void SetView(PopupBakeryEventMain_RankListView.RankData? data)
    {
        // Missing data or a rank below 1 is logged and leaves the cell as it was.
        if (data?.MemberData is not { Rank: >= 1 } member)
        {
            KzmDebug.LogError("[PopupBakeryEventMain_RankListItemView.SetView] Invalid RankData");
            return;
        }

        IMG_BgMyRank.SetActive(member.IsMyData);
        TXT_MyName.SetActive(member.IsMyData);
        TXT_Name.SetActive(!member.IsMyData);
        // Both labels get the name, though only one of them is visible.
        TXT_MyName.Text = TXT_Name.Text = member.Name;
        var look = member.IsMyData ? 1 : 0;
        ABC_ProfileFrame.GotoAndStop(look);
        ICS_Score.SetColorIndex(look);
        ICS_NoReward.SetColorIndex(look);

        var hasMedal = member.Rank <= Medals;
        ABC_TopRank.SetActive(hasMedal);
        // Ranks 1 to 3 use frames 0 to 2; from rank 4 on the number is shown instead.
        if (hasMedal)
            ABC_TopRank.GotoAndStop(member.Rank - 1);
        TXT_Rank.SetActive(!hasMedal);
        TXT_Rank.Text = $"{member.Rank}";
        UMG_Profile.SetImage(member.ProfileUrl);
        TXT_Score.Text = member.Score.ToCommaString();
        // A baker without a score gets no rewards shown, even if the rank would carry some.
        ShowRewards(member.Score == 0 ? [] : data.Rewards ?? []);
    }

    /// <summary>They fill the row from its end.</summary>
    void ShowRewards(ItemIdsData[] rewards)
    {
        OBJ_NoReward.SetActive(rewards.Length == 0);
        OBJ_Rewards.SetActive(rewards.Length > 0);
        // With 5 icons and 2 rewards, 3 are hidden and places 3 and 4 show rewards 0 and 1. If
        // there are more rewards than icons, nothing is hidden and the surplus is left out.
        var hidden = Math.Max(0, AIMG_RewardIcon_LIST.Count - rewards.Length);
        foreach (var (slot, icon) in AIMG_RewardIcon_LIST.Index())
        {
            icon.SetActive(slot >= hidden);
            TXT_RewardAmount_LIST[slot].SetActive(slot >= hidden);
            if (slot < hidden)
                continue;
            var reward = rewards[slot - hidden];
            icon.SetSprite($"item_{reward.item_type}_{reward.item_subId}", "item_5_0");
            TXT_RewardAmount_LIST[slot].Text = $"{reward.item_count}";
        }
    }
}
