/*
 * Draws one ranked player: picture, medal or number, name, score and rewards. SetView rejects data
 * without a rank of 1 or more, then fills the parts and picks the colours, index 0 for the
 * player's own line and 1 for others. ShowRewards fills the icon slots.
 */
using System.Globalization;
using KZMFramework;
using ServerStatics;

namespace Zemvora2;

/// <summary>A line of the candy factory's ranking.</summary>
public sealed partial class PopupCandyFactoryMain_RankListItemView : KZMVerticalTableViewCell
{
    const int Medals = 3,
        NameLength = 5;

    public void SetView(PopupCandyFactoryMain_RankListView.RankData? data)
    {
        if (data?.MemberData is not { Rank: >= 1 } member)
        {
            KzmDebug.LogError("[PopupCandyFactoryMain_RankListItemView.SetView] Invalid RankData");
            return;
        }

        UMG_Profile.SetImage(member.ProfileUrl);
        // Rank 2 shows frame ra2, while rank 8 gives min(8, 4) and shows ra4 with its number
        // written out.
        ABC_rank.GotoAndStop($"ra{Math.Min(member.Rank, Medals + 1)}");
        TXT_rank.SetActive(member.Rank > Medals);
        TXT_rank.Text = $"{member.Rank}";
        // Counts whole visible characters, so cutting to five can't split an emoji or an accented
        // letter.
        var name = new StringInfo(member.Name);
        TXT_name.Text =
            name.LengthInTextElements > NameLength ? name.SubstringByTextElements(0, NameLength) : member.Name;
        // Widened to long before multiplying, so a high score can't overflow int.
        TXT_score.Text = ((long)member.Score * GameEventMachine_CANDY_FACTORY.ScoreUnit).ToCommaString();
        ShowRewards(member.Score == 0 ? [] : data.Rewards ?? []);
        if (member.IsMyData)
            SetMe();
        else
            SetOther();
    }

    public void SetMe() => SetColors(0);

    public void SetOther() => SetColors(1);

    void SetColors(int index)
    {
        ABC_bg.GotoAndStop(index);
        ABC_profileFrame.GotoAndStop(index);
        var color = ICS_color.GetColor(index);
        TXT_name.Color = color;
        TXT_score.Color = color;
        foreach (var label in TXT_reward.Append(TXT_NoReward))
            label.OutlineColor = color;
    }

    void ShowRewards(ItemIdsData[] rewards)
    {
        TXT_NoReward.SetActive(rewards.Length == 0);
        foreach (var (slot, icon) in AIMG_reward.Index())
        {
            // Set both ways, so a cell that showed three rewards and now has one hides the other
            // two.
            icon.SetActive(slot < rewards.Length);
            if (slot >= rewards.Length)
                continue;
            var item = rewards[slot];
            icon.SetSprite($"item_{item.item_type}_{item.item_subId}", "item_5_0", maintainSize: true);
            TXT_reward[slot].Text = $"{item.item_count}";
        }
    }
}
