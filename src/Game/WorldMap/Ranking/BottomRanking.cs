using ServerDatas;
using Zemvora2.ClientDatas;
using Zemvora2.Managers;

namespace Zemvora2;

/// <summary>How the player and their friends did on a stage: the best three, or those around the player. Without scores it suggests an invitation.</summary>
public sealed partial class BottomRanking : KzmUI
{
    public enum EFriendSortingType
    {
        NONE,
        RANKING,
        MYRANK,
    }

    const int Rows = 3;

    /// <summary>Fewer than three leave room for longer names.</summary>
    const float BoxWidth = 170,
        WideBoxWidth = 244;

    List<FriendScore> _friendScores = [];
    EFriendSortingType _sortingType = EFriendSortingType.RANKING;

    public void SetInfo(EWorldType world, int stageId)
    {
        _sortingType = EFriendSortingType.RANKING;
        var wait = SimpleLoading.Wait();
        StageFriendManager.Instance.UpdateFriendStageScore(world, stageId, OnAnswer);

        void OnAnswer(bool isSuccess)
        {
            wait.Dispose();
            if (!IsAlive)
                return;
            _friendScores = [];
            if (isSuccess)
                StageFriendManager.Instance.GetFriendStageScores(world, stageId, out _friendScores);
            _friendScores.Sort(CompareWithScore);
            Redraw();
        }
    }

    /// <summary>The higher score comes first.</summary>
    public static int CompareWithScore(FriendScore one, FriendScore other) =>
        other.score.ToInt().CompareTo(one.score.ToInt());

    void Redraw()
    {
        if (_friendScores.Count > 0)
            SetInfoWithFriends();
        else
            SetInfoWithEmptyFriend();
    }

    public void SetInfoWithEmptyFriend()
    {
        BTN_tab.SetActive(false);
        OBJ_invite.SetActive(true);
        OBJ_rankingList.SetActive(false);
    }

    public void SetInfoWithFriends()
    {
        OBJ_invite.SetActive(false);
        OBJ_rankingList.SetActive(true);
        var me = _friendScores.FindIndex(static score => score.user_id == Me.Instance.UserId);
        if (me < 0)
            _sortingType = EFriendSortingType.RANKING;
        BTN_tab.SetActive(me >= 0);
        TXT_tab.Text = (_sortingType == EFriendSortingType.RANKING ? "TAB_RANKING" : "TAB_MYRANK").Locale();
        var first = FirstRow(_sortingType, me, _friendScores.Count);
        foreach (var (i, row) in _rankingBoxList.Index())
        {
            row.SetActive(first + i < _friendScores.Count);
            row.Object.Rect!.Width = _friendScores.Count < Rows ? WideBoxWidth : BoxWidth;
            row.SetInfo(_friendScores.ElementAtOrDefault(first + i), first + i + 1);
        }
    }

    /// <summary>The place of the first one that shows: one before the player, two when the player is the last.</summary>
    public static int FirstRow(EFriendSortingType sorting, int me, int count) =>
        sorting == EFriendSortingType.RANKING || me < 0 ? 0 : Math.Clamp(me - 1, 0, Math.Max(0, count - Rows));

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_invite)
        {
            PopupManager.Instance.Show<PopupInviteEvent>();
            return;
        }
        _sortingType =
            _sortingType == EFriendSortingType.RANKING ? EFriendSortingType.MYRANK : EFriendSortingType.RANKING;
        Redraw();
    }
}
