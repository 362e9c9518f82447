using Zemvora2.ClientDatas;
using Zemvora2.Managers;

namespace Zemvora2.WorldMap.WorldMapScroll;

/// <summary>The friends at a stage, one upon the other. A touch spreads them out, and the next one, wherever it is, puts them together again.</summary>
public sealed partial class StageFriendList : KzmUI
{
    const double FoldSeconds = 0.25;
    const float FoldedStep = 7,
        UnfoldedStep = 54;

    int _friendCount;
    float _way = 1;
    bool _isUnfolded;

    /// <summary>x: where the stage lies on the map, so that they spread towards its middle.</summary>
    public void SetView(Stage stage, float x)
    {
        var friends = stage
            .FriendSetEnumerator.Select(static entry => AppFriendManager.Instance.GetFriend(entry.Key))
            .OfType<Friend>()
            .Take(_friends.Count)
            .ToList();
        _friendCount = friends.Count;
        _way = x < Camera.Frame.X / 2 ? 1 : -1;
        Object.SetActive(_friendCount > 0);
        foreach (var (i, marker) in _friends.Index())
        {
            marker.SetActive(i < _friendCount);
            // The words of all but the uppermost would lie over each other, and at the player's own stage over the player's.
            if (i < _friendCount)
                marker.SetView(
                    friends[i],
                    showWord: i == _friendCount - 1 && stage.StageId != stage.Season!.CurrentStageId,
                    x
                );
        }
        Spread(isUnfolded: false, seconds: 0);
    }

    void Spread(bool isUnfolded, double seconds)
    {
        _isUnfolded = isUnfolded;
        BTN_self.SetActive(_friendCount > 1 && !isUnfolded);
        for (var i = 0; i < _friendCount; i++)
            _friends[i].Object.MoveTo(new Vector2(_way * i * (isUnfolded ? UnfoldedStep : FoldedStep), 0), seconds);
    }

    protected override void OnFrame()
    {
        if (_isUnfolded && Pointer.WentDown)
            Spread(isUnfolded: false, FoldSeconds);
    }

    public override void OnButtonEvent(Button button) => Spread(isUnfolded: true, FoldSeconds);
}
