/*
 * Checks the remaining carrots after FLOW_CHECK_BLOCK_AND_OTHERS_EXECUTE and takes out those that
 * lie open. RunFlow asks IsFound for each carrot, which asks IsCovered for each cell under it. A
 * found carrot starts its counting effect and leaves both the layer's tiles and this handler's
 * list, and IsFindAll is then set from what is left.
 */
namespace Zemvora2.InGame.Handlers.Boards;

/// <summary>Carrots below the floor. One is found as soon as nothing but blocks lies over any of its cells.</summary>
public sealed class CarrotHandler : BoardHandler
{
    /// <summary>The last check found every carrot that was left.</summary>
    public bool IsFindAll { get; private set; }

    /// <summary>
    /// Relies on the order of EBoardType: whatever is declared between these two kinds counts as a
    /// carrot.
    /// </summary>
    public static bool IsCarrot(EBoardType type) => type is >= EBoardType.CARROT_1X2 and <= EBoardType.CARROT_3X2;

    /// <summary>Columns and rows that a tile covers.</summary>
    public static (int Columns, int Rows) SizeOf(EBoardType type) =>
        type switch
        {
            EBoardType.CARROT_1X2 => (1, 2),
            EBoardType.CARROT_2X1 => (2, 1),
            EBoardType.CARROT_2X3 => (2, 3),
            EBoardType.CARROT_3X2 => (3, 2),
            _ => (1, 1),
        };

    public override bool IsExist() => true;

    public override bool CheckFlowToStart() => true;

    public override EProcessResult IsProcess(EGameFlow flow, ESubscribeType type) =>
        flow == EGameFlow.FLOW_CHECK_BLOCK_AND_OTHERS_EXECUTE && type == ESubscribeType.After
            ? EProcessResult.Yes
            : EProcessResult.No;

    /// <summary>
    /// This is the live list, so removing a carrot while looping over it breaks the loop.
    /// </summary>
    public List<Board> GetCarrotList() => boards;

    /// <summary>Its record stays in the stage data.</summary>
    public void RemoveCarrot(Board carrot)
    {
        Layer.BoardTiles.Remove(carrot);
        boards.Remove(carrot);
        carrot.Release();
    }

    protected override void RunFlow()
    {
        // The check can run several times in a cycle; with the mark still set, CheckFlowComplete
        // would return without calling back.
        alreadyWorked = false;
        // FindAll makes a new list, which lets RemoveCarrot change boards inside the loop.
        foreach (var carrot in boards.FindAll(IsFound))
        {
            SoundManager.Instance.Play("find_carrot", "ingame");
            var (columns, rows) = SizeOf(carrot.Type);
            GameEngine.gameEffector.DisplayCarrotMissionCountingEffect(
                $"db_space_carrot_{columns}_{rows}",
                carrot.Middle,
                () => GameEngine.DecreaseMissionCount(EBoardType.CARROT)
            );
            RemoveCarrot(carrot);
        }
        // Also true when there were no carrots to begin with.
        IsFindAll = boards.Count == 0;
        CheckFlowComplete(false);
    }

    bool IsFound(Board carrot)
    {
        var (columns, rows) = SizeOf(carrot.Type);
        // Index is the corner from which columns and rows are counted: a CARROT_2X3 tests columns
        // 0 to 1 in rows 0 to 2, six cells, and one covered cell keeps it hidden.
        for (var row = 0; row < rows; row++)
        for (var column = 0; column < columns; column++)
            if (IsCovered(carrot.Index + Coordinate.ToIdxNumber(column, row)))
                return false;
        return true;
    }

    bool IsCovered(int cell)
    {
        if (!BlockBoard.IsVaildArea(cell))
            return false;
        var tiles = StageData!.GetBoardDatas(cell) ?? [];
        // Carrot records are skipped, since they stay in the stage data after removal and would
        // otherwise cover their own cells.
        return GameEngine.GetBlock(cell) is BlockObstacle
            || LayerObstacle!.IsExist(cell)
            || tiles.Exists(static tile => tile.Kind > EBoardType.EXIST && !IsCarrot(tile.Kind));
    }
}
