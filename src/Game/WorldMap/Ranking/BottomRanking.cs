using ServerDatas;
using Zemvora2.ClientDatas;
using Zemvora2.Managers;

namespace Zemvora2;

/// <summary>How the player and their friends did on a stage: the best three, or those around the player. It hides from players who would be alone in it.</summary>
public sealed partial class BottomRanking : KzmUI
{
    public enum EFriendSortingType
    {
        RANKING,
        MYRANK,
    }

    const int Rows = 3;

    List<FriendScore> _friendScores = [];
    EFriendSortingType _sortingType;

    public void SetInfo(EWorldType world, int stageId)
    {
        _sortingType = EFriendSortingType.RANKING;
        Object.SetActive(false);
        StageFriendManager.Instance.UpdateFriendStageScore(
            world,
            stageId,
            _ =>
            {
                if (!IsAlive)
                    return;
                StageFriendManager.Instance.GetFriendStageScores(world, stageId, out var scores);
                _friendScores = [.. scores.OrderByDescending(static score => score.score.ToInt())];
                Object.SetActive(_friendScores.Count > 1);
                ShowRows();
            }
        );
    }

    void ShowRows()
    {
        var me = _friendScores.FindIndex(static score => score.user_id == Me.Instance.UserId);
        BTN_tab.SetActive(me >= 0 && _friendScores.Count > Rows);
        TXT_tab.Text = (_sortingType == EFriendSortingType.RANKING ? "TAB_RANKING" : "TAB_MYRANK").Locale();
        var first = FirstRow(_sortingType, me, _friendScores.Count);
        foreach (var (i, row) in _rankingBoxList.Index())
        {
            row.SetActive(first + i < _friendScores.Count);
            if (first + i < _friendScores.Count)
                row.SetInfo(_friendScores[first + i], first + i + 1);
        }
    }

    /// <summary>The place of the first one that shows: one before the player, two when the player is the last.</summary>
    public static int FirstRow(EFriendSortingType sorting, int me, int count) =>
        sorting == EFriendSortingType.RANKING || me < 0 ? 0 : Math.Clamp(me - 1, 0, Math.Max(0, count - Rows));

    public override void OnButtonEvent(Button button)
    {
        _sortingType =
            _sortingType == EFriendSortingType.RANKING ? EFriendSortingType.MYRANK : EFriendSortingType.RANKING;
        ShowRows();
    }
}
