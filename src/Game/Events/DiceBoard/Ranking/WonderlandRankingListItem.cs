/*
 * Fills one ranking line from a member and the goods of that place. The player's own line and the
 * others' use separate controls, and each call switches both sets, so a cell can be filled again
 * for another member.
 */
using KZMFramework;

namespace Zemvora2;

/// <summary>A member's line in the dice board's ranking.</summary>
public sealed partial class WonderlandRankingListItem : KZMVerticalTableViewCell
{
    const int Medals = 3;

    public void SetView(WonderRankData? data)
    {
        // Null data or a rank below 1 is logged, and the cell keeps what it showed before.
        if (data?.MemberData is not { Rank: >= 1 } member)
        {
            KzmDebug.LogError("[WonderlandRankingListItem.SetView] Invalid RankData");
            return;
        }

        foreach (var mine in (Behaviour[])[IMG_abBg, TXT_txtName, IMG_abPortrait])
            mine.SetActive(member.IsMyData);
        foreach (var others in (Behaviour[])[IMG_abOtherBg, TXT_txtOtherName, IMG_abOtherPortrait])
            others.SetActive(!member.IsMyData);
        TXT_txtRank.SetActive(member.Rank > Medals);
        TXT_txtRank.Text = $"{member.Rank}";
        ABC_abcMedal.SetActive(member.Rank <= Medals);
        // Rank 1 shows frame 0 and rank 3 frame 2. Lower ranks are held at frame 2, where the
        // medal is hidden anyway.
        ABC_abcMedal.GotoAndStop(Math.Min(member.Rank, Medals) - 1);
        UMG_Profile.SetImage(member.ProfileUrl);
        TXT_txtName.Text = TXT_txtOtherName.Text = member.Name;
        TXT_txtScore.Text = member.Score.ToCommaString();
        SetReward(data);
    }

    /// <summary>There is room for two goods; of more, none is shown.</summary>
    void SetReward(WonderRankData data)
    {
        // A member without points gets no goods, whatever the place would bring.
        var rewards = data.MemberData.Score == 0 ? [] : data.Rewards ?? [];
        TXT_txtBar.SetActive(rewards.Length == 0);
        var shown = rewards.Length <= AIMG_icon.Count ? rewards.Length : 0;
        foreach (var (slot, icon) in AIMG_icon.Index())
        {
            icon.SetActive(slot < shown);
            TXT_txtItem[slot].SetActive(slot < shown);
            if (slot >= shown)
                continue;
            WonderlandPrompts.ShowIcon(icon, rewards[slot]);
            TXT_txtItem[slot].Text = $"{rewards[slot].item_count}";
        }
    }
}
