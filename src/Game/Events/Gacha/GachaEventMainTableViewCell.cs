/*
 * Draws one row of the capsule race ranking. GachaEventMainTableView calls SetData with a UserData
 * and, for the last row, HideUnderline after it. SetData sets the member, the rewards and the rank
 * in turn, switching parts both on and off so that nothing of an earlier row remains.
 */
namespace Zemvora2;

/// <summary>A member of the group, with swans and rewards.</summary>
public sealed partial class GachaEventMainTableViewCell : KZMVerticalTableViewCell
{
    const int Medals = 3;

    public void SetData(GachaEventMainTableView.UserData row)
    {
        // Undoes an earlier HideUnderline, so that call must come after SetData.
        IMG_Underline.SetActive(true);
        ShowMember(row);
        ShowRewards(row);
        ShowRank(row.rank);
    }

    public void HideUnderline() => IMG_Underline.SetActive(false);

    void ShowMember(GachaEventMainTableView.UserData row)
    {
        IMG_abMyBack.SetActive(row.isMe);
        OBJ_MyUI.SetActive(row.isMe);
        OBJ_OtherUI.SetActive(!row.isMe);
        var (name, score, portrait) = row.isMe
            ? (TXT_txtMyName, TXT_txtMyScore, UMG_MyPortrait)
            : (TXT_txtOtherName, TXT_txtOtherScore, UMG_OtherPortrait);
        name.Text = row.nickname;
        score.Text = row.swanCount.ToString("N0");
        portrait.SetImage(row.thumbnailUrl);
    }

    void ShowRewards(GachaEventMainTableView.UserData row)
    {
        var hasSwans = row.swanCount != 0;
        // A member with no swans shows blanks for both rewards, even where the row names items.
        // The item strings are parsed only when they are to be shown.
        var hasFirstCome = hasSwans && !row.firstComeItemId.IsNullOrEmpty();
        TXT_txtBlank1.SetActive(!hasFirstCome);
        TXT_txtBlank2.SetActive(!hasSwans);
        IMG_abStamp.SetActive(row.gotFirstComeItem);
        _firstComeReward.SetActive(hasFirstCome && !row.gotFirstComeItem);
        _resultReward.SetActive(hasSwans);
        if (hasFirstCome)
            _firstComeReward.SetItem(ItemIdsData.ParseItemIDs(row.firstComeItemId)[0]);
        if (hasSwans)
            _resultReward.SetItem(ItemIdsData.ParseItemIDs(row.resultItemId)[0]);
    }

    void ShowRank(int rank)
    {
        // Ranks 1 to 3 use the medal picture, whose frames count from 0, so rank 3 shows frame 2;
        // rank 4, or 0, is written as a number.
        var hasMedal = rank is >= 1 and <= Medals;
        ABC_abcTopRank.SetActive(hasMedal);
        IMG_abRank.SetActive(!hasMedal);
        if (hasMedal)
            ABC_abcTopRank.GotoAndStop(rank - 1);
        else
            TXT_txtRank.Text = $"{rank}";
    }
}
