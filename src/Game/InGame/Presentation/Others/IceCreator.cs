namespace Zemvora2.InGame.Object.Others;

/// <summary>A machine above a column. It shows its state and tells its handler when that is over.</summary>
public sealed class IceCreator : OtherObject
{
    public enum State
    {
        Idle = 0,
        Shoot = 1,
        Disappear = 2,
        Appear = 3,
        Destory = 4,
        MovePosition = 5,
    }

    const float FirstDepth = -2;

    /// <summary>The place of its path that it takes next.</summary>
    int currentPathIndex;

    public new IceCreatorData? Data
    {
        get => data as IceCreatorData;
        set => data = value;
    }

    public Action<IceCreator>? AnimationCompleteEvent { get; set; }
    public Action<IceCreator>? AnimationTriggerEvent { get; set; }

    public State MyState
    {
        get;
        set
        {
            field = value;
            SetState(value);
        }
    }

    public override void DrawItem()
    {
        MoveOn(FirstDepth);
        MyState = State.Idle;
    }

    void SetState(State state)
    {
        if (state != State.MovePosition)
        {
            dragonBoneObject.GotoAndPlay(state.ToString().ToLowerInvariant());
            return;
        }
        MoveOn(depth: 0);
        AnimationCompleteEvent?.Invoke(this);
    }

    /// <summary>At the end of its path it stays.</summary>
    void MoveOn(float depth)
    {
        if (currentPathIndex >= Data!.path.Count)
            return;
        Index = Data.path[currentPathIndex++];
        Object.Position = new(Coordinate.ToPosition(Index) + new Vector2(0, EConfig.TileObject.HALF_HEIGHT), depth);
    }

    protected override void OnDragonBoneEvent() => AnimationCompleteEvent?.Invoke(this);

    protected override void OnDragonBoneTriggerEvent(string type)
    {
        if (MyState == State.Shoot)
            AnimationTriggerEvent?.Invoke(this);
    }
}
