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

    public bool IsWaitingForSecondChangeBliv => _change is { isWaiting: true };

    /// <summary>The player lets it be; nothing is spent.</summary>
    public void StopWaitingForSecondChangeBliv()
    {
        if (_change is not null)
            _change.isWaiting = false;
    }

    void SetSecondChangeBlivIndex(int index)
    {
        if (index == _change!.firstIndex)
            return;
        if (CheckValidIndex(index, EItemSubType.ACTIVE_CHANGE_BLIV))
            _change.secondIndex = index;
        _change.isWaiting = false;
    }

    IEnumerator Co_Change(int index)
    {
        var change = _change = new() { firstIndex = index };
        var first = GameEngine.GetBlock(index)!;
        first.SetBlockState(EBlockState.CLICK);
        first.SetSortingOrder(LiftedOrder);
        var mark = Effects.GetBoneEffect("db_wait_change_bliv", Coordinate.ToPosition(index)).Play("play");
        GameEngine.IS_RUNNING = false; // or the second touch would not arrive
        yield return Wait.For(() => !change.isWaiting);
        mark.Hide();
        if (change.secondIndex >= 0)
            yield return SwapBlockByChangeBliv(first, GameEngine.GetBlock(change.secondIndex)!);
        first.SetBlockState(EBlockState.NORMAL);
        first.SetSortingOrder(0);
    }

    IEnumerator SwapBlockByChangeBliv(Block first, Block second)
    {
        GameEngine.IS_RUNNING = IsItemUsed = true;
        SoundManager.Instance.Play("active_item_change_bliv", Sounds);
        var (from, to) = (first.Index, second.Index);
        second.SetSortingOrder(LiftedOrder);
        IWait[] flights = [Fly(first, to), Fly(second, from)];
        foreach (var flight in flights)
            yield return flight;
        second.SetBlockState(EBlockState.NORMAL);
        second.SetSortingOrder(0);

        if (GameEngine.IsTutorialRunning())
            GameEngine.gameManager!.inGameTutorial!.Next();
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
        var (tailScale, seconds) = (Vector2.Distance(from, to) / EConfig.TileObject.WIDTH) switch
        {
            <= 1 => (0.6f, 0.3),
            <= 5 => (0.9f, 0.4),
            _ => (1.2f, 0.5),
        };
        block.SetBlockState(EBlockState.SLIDING);
        var tail = Effects.GetBoneEffect("sa_tail_change_bliv", from, LiftedOrder - 1).Play("play");
        tail.Object.SetScale(tailScale);
        var last = from;
        return block
            .Object.MoveAlong([GetThroughPoint(from, to), to], seconds)
            .Ease(Eases.Linear)
            .OnUpdate(_ =>
            {
                var (now, way) = (block.Object.Position2, block.Object.Position2 - last);
                (tail.Object.Position2, last) = (now, now);
                if (way != Vector2.Zero)
                    tail.Object.Rotation = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;
            })
            .OnDone(() =>
            {
                tail.Hide();
                Effects.DisplaySpriteAnimation("sa_arrive_change_bliv", target);
            });
    }

    /// <summary>Beside the middle of the way, so that the two pass each other.</summary>
    static Vector2 GetThroughPoint(Vector2 from, Vector2 to)
    {
        var way = to - from;
        return (from + to) / 2 + new Vector2(-way.Y, way.X) / 5;
    }
}
