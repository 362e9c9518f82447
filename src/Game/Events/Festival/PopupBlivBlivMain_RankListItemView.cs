/*
 * Fills one line of the ranking list with a member's rank, score, picture, prize box and name.
 * SetView sets each switch both on and off, so a cell can be filled again for another member
 * without keeping marks of the last one.
 */
using KZMFramework;

namespace Zemvora2.Popup.BlivBlivFestival;

/// <summary>A member's line in the festival's list; the player's own is lit.</summary>
public sealed partial class PopupBlivBlivMain_RankListItemView : KZMVerticalTableViewCell
{
    /// <summary>
    /// The two styles serve as colour index, as frame number and as index into the name labels, so
    /// all three must keep this order.
    /// </summary>
    const int OthersStyle = 0,
        MyStyle = 1,
        LastRewardedRank = 5,
        LongestName = 6;

    /// <summary>By rank, as the list of rewards shows them.</summary>
    static readonly string[] _rewardBoxes =
    [
        "festival_box_gold",
        "festival_box_silver",
        "festival_box_bronze",
        "festival_box_violet",
        "festival_box_blue",
    ];

    public void SetView(GameEventGroupComponent.MemberData member)
    {
        var style = member.IsMyData ? MyStyle : OthersStyle;
        foreach (var colors in (IndexableColors[])[ICS_Bg, ICS_RankBg, ICS_ScoreBg, ICS_Score])
            colors.SetColorIndex(style);
        ABC_ThumbnailFrame.GotoAndStop(style);

        TXT_Rank.Text = $"{member.Rank}";
        TXT_Score.Text = member.Score.ToCommaString();
        UMG_Thumbnail.SetImage(member.ProfileUrl);
        IMG_HasReward.SetActive(member.Rank <= LastRewardedRank);
        // Ranks count from 1: rank 4 takes index 3, the violet box. LastRewardedRank must not
        // exceed the number of boxes.
        if (member.Rank <= LastRewardedRank)
            IMG_HasReward.Sprite = Assets.Sprite(_rewardBoxes[member.Rank - 1]);
        foreach (var (index, label) in TXT_Name_LIST.Index())
            label.SetActive(index == style);
        // A name of six characters stays whole; one of seven is cut to its first six and the dots.
        TXT_Name_LIST[style].Text = member.Name.Length > LongestName ? member.Name[..LongestName] + "..." : member.Name;
    }
}
