using Zemvora2.ClientDatas;

namespace Zemvora2.WorldMap.WorldMapScroll;

/// <summary>The friends at a stage, one upon the other. A touch spreads them out, and the next one, wherever it is, puts them together again.</summary>
public sealed partial class StageFriendList : KzmUI
{
    const double FoldSeconds = 0.25;
    const float FoldedStep = 7;
    const float UnfoldedStep = 60;

    int _friendCount;

    /// <summary>The markers spread towards the middle of the map.</summary>
    float _way = 1;

    public void SetView(Stage? stage, WorldMapStageView? stageView)
    {
        _friendCount = 0;
        if (stage is { HasFriends: true, Season: { } season } && stageView is not null)
        {
            Object.SetActive(true);
            Object.Rect!.Anchored = stageView.FriendAlignPos;
            _way = stageView.Inwards;
            FillSlots(stage, season, stageView.Object.Rect!.Anchored.X + stageView.FriendAlignPos.X);
        }
        Object.SetActive(_friendCount > 0);
        if (_friendCount == 0)
            return;
        foreach (var unused in _friends.Skip(_friendCount))
            unused.SetActive(false);
        _friends[_friendCount - 1].ResetThumbnailImage();
        BTN_self.SetActive(_friendCount > 1);
        Spread(FoldedStep, seconds: 0);
    }

    void FillSlots(Stage stage, Season season, float x)
    {
        var slots = Math.Min(stage.FriendsCount, _friends.Count);
        foreach (var (platformId, record) in stage.FriendSetEnumerator)
        {
            if (_friendCount == slots)
                break;
            // The words of all but the uppermost would lie over each other, and at the player's own stage over the player's.
            var showWord = _friendCount + 1 == slots && record.current_stage != season.CurrentStageId;
            if (_friends[_friendCount].SetView(platformId, record, season.WorldType, x, showWord))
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
        Spread(UnfoldedStep, FoldSeconds);
    }

    public void Fold()
    {
        if (_friendCount <= 1)
            return;
        BTN_self.SetActive(true);
        Spread(FoldedStep, FoldSeconds);
    }

    void Spread(float step, double seconds)
    {
        for (var i = 0; i < _friendCount; i++)
            _friends[i].Object.MoveTo(new Vector2(_way * i * step, 0), seconds);
    }

    public override void OnButtonEvent(Button button)
    {
        StageFriendListFoldMachine.Instance?.Watch(this);
        Unfold();
    }
}
