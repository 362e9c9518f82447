namespace Zemvora2.InGame.Handlers.Boards;

/// <summary>Carrots below the floor. One is found as soon as nothing but blocks lies over any of its cells.</summary>
public sealed class CarrotHandler : BoardHandler
{
    public override bool IsExist() => true;

    public override bool CheckFlowToStart() => true;

    public override EProcessResult IsProcess(EGameFlow flow, ESubscribeType type) =>
        flow == EGameFlow.FLOW_CHECK_BLOCK_AND_OTHERS_EXECUTE && type == ESubscribeType.After
            ? EProcessResult.Yes
            : EProcessResult.No;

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

    protected override void RunFlow()
    {
        foreach (var carrot in boards.FindAll(IsFound))
        {
            SoundManager.Instance.Play("find_carrot", "ingame");
            GameEngine.gameEffector.DisplayCarrotMissionCountingEffect(
                carrot,
                () => GameEngine.DecreaseMissionCount(EBoardType.CARROT)
            );
            GameEngine.boardLayer.RemoveBoard(carrot, isCheckMission: false);
        }
    }

    bool IsFound(Board carrot)
    {
        var (columns, rows) = SizeOf(carrot.Type);
        for (var row = 0; row < rows; row++)
        for (var column = 0; column < columns; column++)
            if (IsCovered(carrot.Index + column + row * EConfig.Screen.HORIZONTAL))
                return false;
        return true;
    }

    bool IsCovered(int cell) =>
        GameEngine.GetBlock(cell) is BlockObstacle
        || GameEngine.obstacleLayer.IsExist(cell)
        || StageData!
            .GetBoardDatas(cell)
            ?.Exists(static tile => tile.Kind > EBoardType.EXIST && Kinds.FamilyOf(tile.Kind) != EBoardType.CARROT)
            == true;
}
