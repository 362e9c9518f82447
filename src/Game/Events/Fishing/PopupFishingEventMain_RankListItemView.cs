/*
 * Draws one ranking row, with the player's own in different colours. SetView switches the medal,
 * prize and rank elements on or off each time, so nothing stays from the member a cell showed
 * before; a null member leaves the cell as it was.
 */
using KZMFramework;

namespace Zemvora2;

/// <summary>An angler's plank in the ranking.</summary>
public sealed partial class PopupFishingEventMain_RankListItemView : KZMVerticalTableViewCell
{
    const int Medals = 3,
        Prizes = 5;

    public void SetView(GameEventGroupComponent.MemberData? member)
    {
        if (member is null)
            return;
        IMG_MyBg.SetActive(member.IsMyData);
        foreach (var colors in (IndexableColors[])[ICS_RankBg, ICS_ProfileImageFrame, ICS_NameScoreColor])
            colors.SetColorIndex(member.IsMyData ? 0 : 1);

        var hasPrize = member is { Score: >= 1, Rank: >= 1 and <= Prizes };
        var hasMedal = hasPrize && member.Rank <= Medals;
        ABC_Rank.SetActive(hasMedal);
        if (hasMedal)
            ABC_Rank.GotoAndStop(member.Rank - 1);
        ABC_Reward.SetActive(hasPrize);
        // Ranks 4 and 5 share a frame: rank 1 gives 0, rank 4 gives 3 and rank 5 gives min(4, 3) =
        // 3.
        if (hasPrize)
            ABC_Reward.GotoAndStop(Math.Min(member.Rank - 1, Medals));
        TXT_Rank.SetActive(!hasMedal);
        TXT_Rank.Text = $"{member.Rank}";

        UMG_Profile.SetImage(member.ProfileUrl);
        TXT_Name.Text = member.Name.ToShortString(7, "...");
        TXT_Score.Text = $"{member.Score.ToCommaString()} kg";
    }
}
