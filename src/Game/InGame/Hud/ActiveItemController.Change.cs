/*
 * Runs the item that swaps two blocks, as a coroutine that pauses for the player. Co_Change lifts
 * the first block and waits on a SecondChangeBlivInfo, which SetSecondChangeBlivIndex or
 * StopWaitingForSecondChangeBliv releases from outside. With a valid second index
 * SwapBlockByChangeBliv flies both blocks, trades their data and spends the item; otherwise the
 * first block is just put back.
 */
namespace Zemvora2;

// Two blocks anywhere on the board trade places: the first waits until the second is touched.
partial class ActiveItemController
{
    /// <summary>The item's two blocks; the second is -1 while it waits, and stays so when the player lets it be.</summary>
    sealed class SecondChangeBlivInfo
    {
        public required int firstIndex { get; init; }
        public int secondIndex { get; set; } = -1;
        public bool isWaiting { get; set; } = true;
    }

    SecondChangeBlivInfo? _change;

    /// <summary>
    /// A finished change stays in the field, so the flag decides and not whether there is an
    /// object.
    /// </summary>
    public bool IsWaitingForSecondChangeBliv => _change is { isWaiting: true };

    /// <summary>The player lets it be; nothing is spent.</summary>
    public void StopWaitingForSecondChangeBliv()
    {
        if (_change is not null)
            _change.isWaiting = false;
    }

    /// <summary>
    /// Call it only after Co_Change has begun, as it needs the waiting change.
    /// </summary>
    public void SetSecondChangeBlivIndex(int index)
    {
        // Touching the first block again changes nothing; the wait goes on.
        if (index == _change!.firstIndex)
            return;
        if (CheckValidIndex(index, EItemSubType.ACTIVE_CHANGE_BLIV))
            _change.secondIndex = index;
        // Also reached for a cell that isn't valid: secondIndex is still -1 then, and the change
        // ends unspent.
        _change.isWaiting = false;
    }

    IEnumerator Co_Change(int index)
    {
        // The local keeps this run tied to its own change, even if the field is given another.
        var change = _change = new() { firstIndex = index };
        var first = GameEngine.GetBlock(index)!;
        first.SetBlockState(EBlockState.CLICK);
        first.SetSortingOrder(LiftedOrder);
        var mark = MarkForChange(index);
        GameEngine.IS_RUNNING = false; // or the second touch would not arrive
        yield return Wait.For(() => !change.isWaiting);
        if (change.secondIndex >= 0)
            yield return SwapBlockByChangeBliv(first, GameEngine.GetBlock(change.secondIndex)!);
        // Common end of both ways: after a swap it also takes the first block out of SLIDING,
        // while the second was reset in the swap.
        mark.Hide();
        first.SetBlockState(EBlockState.NORMAL);
        first.SetSortingOrder(0);
    }

    DragonBonesAnimation MarkForChange(int cell) =>
        Effects.GetBoneEffect(EInGameEffect.DB_WAIT_CHANGE_BLIV, Coordinate.ToPosition(cell)).Play("play");

    IEnumerator SwapBlockByChangeBliv(Block first, Block second)
    {
        // From here the change can't be called off: touches are shut out again and the item counts
        // as used.
        GameEngine.IS_RUNNING = IsItemUsed = true;
        SoundManager.Instance.Play("active_item_change_bliv", Sounds);
        // Kept from before the trade, because the flights and SwapBlockData need the old cells.
        var (from, to) = (first.Index, second.Index);
        second.SetSortingOrder(LiftedOrder);
        var mark = MarkForChange(to);
        // Both flights are set up before either is awaited. They cover the same distance and so
        // take the same time.
        IWait[] flights = [Fly(first, to), Fly(second, from)];
        foreach (var flight in flights)
            yield return flight;
        mark.Hide();
        second.SetBlockState(EBlockState.NORMAL);
        second.SetSortingOrder(0);

        HideTutorial();
        // Until now only the pictures have moved. The trigger checks and the match flow come after
        // the trade, so that they meet the blocks in their new cells.
        Board.SwapBlockData(from, to);
        Board.CheckTriggerBlockArrived(first);
        Board.CheckTriggerBlockArrived(second);
        GameEngine.gameFlowController!.AddFlow(EGameFlow.FLOW_CHECK_MATCH);
        SyncItem(EItemSubType.ACTIVE_CHANGE_BLIV);
    }

    /// <summary>In a bow, head first and with a tail behind; the farther, the longer.</summary>
    IWait Fly(Block block, int target)
    {
        var (from, to) = (Coordinate.ToPosition(block.Index), Coordinate.ToPosition(target));
        // Measured in cell widths: places three widths apart give 3, so a tail of 0.9 and 0.4
        // seconds.
        var (tailScale, seconds) = (Vector2.Distance(from, to) / EConfig.TileObject.WIDTH) switch
        {
            <= 1 => (0.6f, 0.3),
            <= 5 => (0.9f, 0.4),
            _ => (1.2f, 0.5),
        };
        block.SetBlockState(EBlockState.SLIDING);
        var tail = Effects.GetBoneEffect(EInGameEffect.SA_TAIL_CHANGE_BLIV, from, LiftedOrder - 1).Play("play");
        tail.Object.SetScale(tailScale);
        return block
            .Object.MoveAlong([GetThroughPoint(from, to), to], seconds)
            .Ease(Eases.Linear)
            .OnUpdate(_ =>
            {
                tail.Object.Position2 = block.Object.Position2;
                tail.Object.Rotation = block.Object.Rotation = KZMMath.GetBetweenAngle(from, block.Object.Position2);
            })
            .OnDone(() =>
            {
                tail.Hide();
                block.Object.Rotation = 0;
                Effects.DisplaySpriteAnimation(EInGameEffect.SA_ARRIVE_CHANGE_BLIV, target);
            });
    }

    /// <summary>Beside the middle of the way, so that the two pass each other.</summary>
    static Vector2 GetThroughPoint(Vector2 from, Vector2 to)
    {
        var way = to - from;
        // Turning the way round flips the sign of this. From (0,0) to (100,0) the point is
        // (50,20), and on the way back (50,-20).
        var aside = new Vector2(-way.Y, way.Y == 0 ? way.X : -way.X);
        return (from + to) / 2 + aside / 5;
    }
}
