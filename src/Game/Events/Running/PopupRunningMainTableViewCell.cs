/*
 * Fills one lane from a member's data and sets the portrait between the start and end marks. Each
 * label and badge is switched on or off at every call, so a cell used again shows nothing of the
 * member it held before.
 */
namespace Zemvora2;

/// <summary>A lane. The leader stands at the finish, everybody else as far along as their share of the leader's distance.</summary>
public sealed partial class PopupRunningMainTableViewCell : KZMVerticalTableViewCell
{
    const int MyStyle = 0,
        OthersStyle = 1,
        Medals = 3;

    public void Reset(GameEventGroupComponent.MemberData member, int topScore)
    {
        var style = member.IsMyData ? MyStyle : OthersStyle;
        ABC_Lane.GotoAndStop(style);
        ABC_ThumbnailFrame.GotoAndStop(style);

        // The lower bound keeps a rank below 1 from giving the badges a negative frame; rank 1 is
        // frame 0.
        var hasMedal = member.Rank is >= 1 and <= Medals;
        var distance = $"{member.Score:N0}m";
        Show(TXT_txtNicknameMe, member.IsMyData, member.Name);
        Show(TXT_txtNicknameOther, !member.IsMyData, member.Name);
        Show(TXT_txtDistanceMe, member.IsMyData || hasMedal, distance);
        Show(TXT_txtDistanceOther, !member.IsMyData, distance);
        Show(TXT_Rank, !hasMedal, $"{member.Rank}");
        foreach (var badge in (AbcSprites[])[ABC_abcRank, ABC_abcReward])
        {
            badge.SetActive(hasMedal);
            if (hasMedal)
                badge.GotoAndStop(member.Rank - 1);
        }

        UMG_Thumbnail.SetImage(member.ProfileUrl);
        // A top score of 0 leaves the runners at the start and avoids a division by zero. The cast
        // keeps the fraction: 150 of 200 is 0.75, where whole numbers would give 0.
        var share = topScore == 0 ? 0 : (float)member.Score / topScore;
        RT_Thumbnail.Anchored = Vector2.Lerp(RT_Start.Anchored, RT_End.Anchored, share);
    }

    static void Show(Label label, bool isShown, string text)
    {
        label.SetActive(isShown);
        label.Text = text;
    }
}
