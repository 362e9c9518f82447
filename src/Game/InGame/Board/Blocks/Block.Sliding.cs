namespace Zemvora2;

// How a block travels its path: faster and faster, cell by cell, without a halt between them, and with a small bounce at the end.
partial class Block
{
    /// <summary>How a block gets from one cell of its path to the next.</summary>
    public enum EBlockMoveCommand
    {
        Normal,

        /// <summary>It jumps to above the warp's exit and fades in from there.</summary>
        WarpStart,
        WarpEnd,
        FadeOut,
        FadeIn,
    }

    /// <summary>Hears once that the block has arrived.</summary>
    public delegate void CompleteCallback(Block block);

    const float SlowestStep = EConfig.TileObject.HEIGHT / 60f;
    const float TiltDegrees = 35;
    const float BounceHeight = 2,
        BounceSeconds = 0.05f;

    CompleteCallback? _slidingDone;
    Action<BlockData?, int>? _warped;
    int _entered;
    int _cell;
    Vector2 _from,
        _target;
    bool _isMoving;
    EBlockMoveCommand _moveCommand;
    float _fallSeconds;
    float _bounce = -1;

    /// <summary>The way it takes in the present fall; none for a block that rests.</summary>
    public FallPath? Fall { get; set; }

    /// <summary>Starts the way of <see cref="Fall"/>. A warp is reported with a copy of the record and the cell where it begins.</summary>
    public void StartSliding(CompleteCallback done, Action<BlockData?, int> warped)
    {
        (_slidingDone, _warped) = (done, warped);
        (_entered, _cell, _isMoving, _fallSeconds, _bounce) = (0, Fall!.Start, false, 0, -1);
        SetMovingCommand(Fall.IsNew ? EBlockMoveCommand.FadeIn : EBlockMoveCommand.Normal);
        if (!isCatchInSlidingObstacle)
            SetBlockState(EBlockState.SLIDING);
        IsEnabled = true;
    }

    public EBlockMoveCommand GetMovingCommand() => _moveCommand;

    public void SetMovingCommand(EBlockMoveCommand command) => _moveCommand = command;

    /// <summary>The cells that it has yet to enter.</summary>
    public List<int> GetMovingPath() =>
        [.. (Fall?.Entries ?? []).Skip(IsEnabled ? _entered : 0).Select(static entry => entry.Cell)];

    /// <summary>Ends a fall where the block is.</summary>
    public void ClearMovingPath()
    {
        Fall = null;
        (_slidingDone, _warped, _isMoving) = (null, null, false);
        IsEnabled = false;
    }

    protected override void OnCreate() => IsEnabled = false;

    protected override void OnFrame()
    {
        if (GameEngine.IS_CLEARED || Fall is null || Time.Delta <= 0)
            return;
        if (_bounce >= 0)
        {
            Bounce();
            return;
        }
        var rest = _isMoving ? NextStep() : 0;
        while (_isMoving || EnterNext(ref rest))
        {
            rest = MoveOn(rest);
            if (rest <= 0)
                break;
        }
    }

    /// <summary>How far it moves in this frame.</summary>
    float NextStep()
    {
        var before = _fallSeconds;
        _fallSeconds += Time.Delta;
        var grown =
            EConfig.InGameSetting.BLOCK_MOVING_ACCELERATION / 2 * (_fallSeconds * _fallSeconds - before * before);
        var pace = Time.Delta / Time.FrameSeconds;
        return Math.Clamp(grown, SlowestStep * pace, EConfig.InGameSetting.BLOCK_MOVING_MAX_SPEED * pace);
    }

    /// <summary>Sets out for the next cell; false when it has to wait or is there.</summary>
    bool EnterNext(ref float rest)
    {
        if (_entered == Fall!.Entries.Count)
        {
            Arrive();
            return false;
        }
        var next = Fall.Entries[_entered];
        var cells = InGameDataManager.it;
        if (!cells.TryEnter(next.Cell, this))
            return false;
        var ahead = cells.LastDeparture(next.Cell);
        // It follows the block ahead at its speed and distance.
        _fallSeconds = Math.Max(_fallSeconds, cells.GetBlockMovingDuration(next.Cell));
        if (rest <= 0)
            rest = ahead.Frame == Time.Frame ? Math.Min(ahead.Rest, NextStep()) : NextStep();
        if (_cell != EConfig.InGameSetting.CREATED_BLOCK_FLAG)
            cells.Leave(_cell, _fallSeconds - Time.Delta, rest);
        _target = Coordinate.ToPosition(next.Cell);
        if (next.IsJump)
        {
            _warped?.Invoke(Data?.Clone<BlockData>(), _cell);
            Object.Position2 = _target + new Vector2(0, EConfig.TileObject.HEIGHT);
            SetMovingCommand(EBlockMoveCommand.FadeIn);
        }
        _from = Object.Position2;
        _cell = next.Cell;
        _entered++;
        return _isMoving = true;
    }

    /// <summary>Moves towards the cell; what is left of the step when it gets there.</summary>
    float MoveOn(float step)
    {
        var place = Object.Position2;
        var way = _target - place;
        var length = Math.Max(Math.Abs(way.X), Math.Abs(way.Y));
        if (step >= length)
        {
            Object.Position2 = _target;
            Object.Rotation = 0;
            _isMoving = false;
            Fade(done: 1);
            SetMovingCommand(EBlockMoveCommand.Normal);
            return step - length;
        }
        Object.Position2 = place + way * (step / length);
        Object.Rotation =
            way.X == 0 ? 0
            : way.X > 0 ? -TiltDegrees
            : TiltDegrees;
        Fade(done: 1 - Math.Abs((_target.Y - Object.Position2.Y) / (_target.Y - _from.Y)));
        return 0;
    }

    /// <summary>done: how much of the way to the next cell lies behind it.</summary>
    void Fade(float done)
    {
        if (_moveCommand == EBlockMoveCommand.FadeIn)
            Color = Color.WithAlpha(done);
        else if (_moveCommand == EBlockMoveCommand.FadeOut)
            Color = Color.WithAlpha(1 - done);
    }

    void Arrive()
    {
        if (Fall!.LeavesAtGoal)
        {
            InGameDataManager.it.Leave(_cell, _fallSeconds, 0);
            BlockTriggerable.SetArrived(this);
            End();
            return;
        }
        _bounce = 0;
        View?.Squash();
    }

    void Bounce()
    {
        _bounce += Time.Delta;
        var height =
            _bounce < BounceSeconds
                ? Eases.InBack(_bounce / BounceSeconds)
                : 1 - Eases.InBack(Math.Min(1, _bounce / BounceSeconds - 1));
        Object.Position2 = _target + new Vector2(0, BounceHeight * height);
        if (_bounce < BounceSeconds * 2 - Time.FrameSeconds / 2)
            return;
        Object.Position2 = _target;
        SetBlockState(isCatchInSlidingObstacle ? EBlockState.CATCH : EBlockState.NORMAL);
        End();
    }

    void End()
    {
        _bounce = -1;
        IsEnabled = false;
        var done = _slidingDone;
        _slidingDone = null;
        done?.Invoke(this);
    }
}
