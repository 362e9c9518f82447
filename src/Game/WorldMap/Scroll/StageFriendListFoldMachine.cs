namespace Zemvora2.WorldMap.WorldMapScroll;

/// <summary>Folds the unfolded stack of friends at the next touch. It only watches, so the touch reaches whatever it was meant for.</summary>
public sealed class StageFriendListFoldMachine : Behaviour
{
    /// <summary>A marker of the stack is pressed, and has to stay under the pointer until it is let go.</summary>
    bool _waitsForRelease;

    public static StageFriendListFoldMachine? Instance { get; private set; }

    public StageFriendList? UnfoldingStageFriendList { get; private set; }

    protected override void OnCreate() => Instance = this;

    protected override void OnDestroy()
    {
        if (Instance == this)
            Instance = null;
    }

    public void Watch(StageFriendList unfolded)
    {
        Fold();
        UnfoldingStageFriendList = unfolded;
    }

    protected override void OnFrame()
    {
        if (UnfoldingStageFriendList is not { } list)
            return;
        if (Pointer.WentDown)
        {
            _waitsForRelease =
                HitTest.At(Pointer.Position) is [var hit, ..] && hit.Object.GetInParents<StageFriendList>() == list;
            if (!_waitsForRelease)
                Fold();
        }
        else if (_waitsForRelease && !Pointer.IsDown)
            Fold();
    }

    void Fold()
    {
        if (UnfoldingStageFriendList.Exists())
            UnfoldingStageFriendList.Fold();
        (UnfoldingStageFriendList, _waitsForRelease) = (null, false);
    }
}
