using Zemvora2.ClientDatas;

namespace Zemvora2.WorldMap.WorldMapScroll;

/// <summary>The friends at a stage, one upon the other. A touch spreads them out, and the next one, wherever it is, puts them together again.</summary>
public sealed partial class StageFriendList : KzmUI
{
    const double FoldSeconds = 0.25;

    /// <summary>Two look like two; many take no more room than three.</summary>
    const float MostFoldedStep = 14,
        FoldedWidth = 28;
    const float UnfoldedStep = 60;

    /// <summary>What a marker covers, with its badges.</summary>
    public static readonly Box Outline = new(new(-33, -33), new(37, 33));

    int _friendCount;

    /// <summary>Folded markers peep out away from their stage; spread, they go towards the middle of the map.</summary>
    Vector2 _foldedStep,
        _unfoldedStep;

    public void SetView(Stage? stage, WorldMapStageView? stageView)
    {
        _friendCount = 0;
        if (stage is { HasFriends: true, Season: { } season } && stageView is not null)
        {
            Object.SetActive(true);
            Object.Rect!.Anchored = stageView.FriendAlignPos;
            var covered = Math.Min(stage.FriendsCount, _friends.Count) - 1;
            var step = Math.Min(MostFoldedStep, FoldedWidth / Math.Max(1, covered));
            _foldedStep = new(step * (int)stageView.FriendSide, 0);
            _unfoldedStep = new(UnfoldedStep * stageView.Inwards, 0);
            // Each word looks for room round the place of its marker.
            foreach (var (i, friend) in _friends.Index())
            {
                friend.Object.Position2 = i * _foldedStep;
                friend.IMG_shadow.SetActive(!stageView.FriendsFloat);
            }
            FillSlots(stage, season);
        }
        Object.SetActive(_friendCount > 0);
        if (_friendCount == 0)
            return;
        foreach (var unused in _friends.Skip(_friendCount))
            unused.SetActive(false);
        _friends[_friendCount - 1].ResetThumbnailImage();
        BTN_self.SetActive(_friendCount > 1);
        Spread(_foldedStep, seconds: 0);
    }

    void FillSlots(Stage stage, Season season)
    {
        var slots = Math.Min(stage.FriendsCount, _friends.Count);
        foreach (var (platformId, record) in stage.FriendSetEnumerator)
        {
            if (_friendCount == slots)
                break;
            // The words of all but the uppermost would lie over each other, and at the player's own stage over the player's.
            var showWord = _friendCount + 1 == slots && record.current_stage != season.CurrentStageId;
            if (_friends[_friendCount].SetView(platformId, record, stage, showWord))
                _friendCount++;
        }
    }

    public void Unfold()
    {
        if (_friendCount <= 1)
            return;
        foreach (var covered in _friends.Take(_friendCount - 1))
            covered.ResetThumbnailImage();
        BTN_self.SetActive(false);
        Spread(_unfoldedStep, FoldSeconds);
    }

    public void Fold()
    {
        if (_friendCount <= 1)
            return;
        BTN_self.SetActive(true);
        Spread(_foldedStep, FoldSeconds);
    }

    void Spread(Vector2 step, double seconds)
    {
        for (var i = 0; i < _friendCount; i++)
            _friends[i].Object.MoveTo(i * step, seconds);
    }

    public override void OnButtonEvent(Button button)
    {
        StageFriendListFoldMachine.Instance?.Watch(this);
        Unfold();
    }
}
