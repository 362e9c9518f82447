using Zemvora2.InGame.Handlers.Boards;
using static Zemvora2.EBoardType;

namespace Zemvora2;

// Tiles are laid, changed and taken away.
partial class BoardLayer
{
    /// <summary>Holds the plain tiles.</summary>
    SceneObject? _layer_baseArea;

    // --- set-up --------------------------------------------------------------

    /// <summary>Builds the floor: a plain tile under every cell, and over it what the stage lays there.</summary>
    public void CreateBoards()
    {
        _layer_baseArea ??= new("BaseAreaLayer", Object);
        foreach (var index in IndexChecker.DefaultIndices.Where(index => StageData.IsStageExist(index, false)))
        {
            CreatePlainTile(index, _layer_baseArea);
            foreach (var record in StageData.GetBoardDatas(index)!)
                Register(CreateBoard(record));
        }

        // Ground turns into water, so the water's handler is there before any water is.
        if (GetHandler(WATER_TILE) is null && GetBoardListByType(GROUND_TILE).Count > 0)
            CreateHandler(WATER_TILE);

        var stage = StageData.GetStage()!;
        foreach (var (cell, code) in stage.layer_hidden_board.Index())
            CreateHiddenBoard(cell, (EBoardType)code);
        SetHiddenCarrot(stage);
    }

    /// <summary>A cell with a feature gets a plain record too, which is left when the feature has gone.</summary>
    void CreatePlainTile(int index, SceneObject baseArea)
    {
        var record = StageData.GetBoardDatas(index)?.Find(static tile => tile.Kind == EXIST);
        var tile = Add(record ?? StageData.CreateData<BoardData>(index, EXIST), baseArea);
        tile.Name = $"baseTile({index}_{(int)EXIST})";
        CornerTile.SetCornerTile(tile);
    }

    void CreateHiddenBoard(int index, EBoardType type)
    {
        if (type <= EXIST || !StageData.IsStageExist(index, false))
            return;
        var tile = CreateBoard(index, type)!;
        tile.Name = $"hiddenBoardTile({index}_{(int)type}_0)";
        Register(tile);
    }

    /// <summary>Hands a feature to the handler of its kind. From now on only its hp tells its layers.</summary>
    void Register(Board? tile)
    {
        if (tile is null)
            return;
        (GetHandler(tile.Type) ?? CreateHandler(tile.Type))?.SetData(tile);
        tile.Type = Board.GetActualType(tile.Type);
    }

    /// <summary>Of the carrots only as many stay as the stage says; chance decides which.</summary>
    public void SetHiddenCarrot(LocalStageData stage)
    {
        if (GetHandler<CarrotHandler>() is not { } handler)
            return;
        foreach (var (kind, count) in stage.hiddenCarrotInfo.Counts)
        {
            var carrots = handler.GetCarrotList().FindAll(carrot => carrot.Type == kind);
            Rand.Game.Shuffle(carrots);
            foreach (var carrot in carrots.Skip(count))
                handler.RemoveCarrot(carrot);
        }
    }

    public void Clear()
    {
        BoardTiles.ForEach(static tile => tile.Release());
        BoardTiles.Clear();
        _layer_baseArea?.Destroy();
        _layer_baseArea = null;
        handlers.ForEach(static handler => handler.Dispose());
        handlers.Clear();
    }

    // --- laying --------------------------------------------------------------

    /// <summary>Lays a tile over the plain one, unknown to any handler; none for the kinds that only say whether a cell exists.</summary>
    public Board? CreateBoard(BoardData record) => record.Kind > EXIST ? Add(record, Object) : null;

    public Board? CreateBoard(int index, EBoardType type) => CreateBoard(StageData.CreateData<BoardData>(index, type));

    Board Add(BoardData record, SceneObject parent)
    {
        var tile = Board.GetObject(record.Kind, parent);
        tile.Data = record;
        tile.Object.Position = new(tile.Middle, DepthOf(record.Kind));
        Draw(tile);
        BoardTiles.Add(tile);
        gameEngine.blockBoard?.LightningHandler?.SetPriority(LightningHandler.LIGHTNING_TARGET_TYPE_BOARD, record.type);
        return tile;
    }

    static void Draw(Board tile)
    {
        tile.DrawItem();
        tile.Name = $"boardTile({tile.Index}_{(int)tile.Type}_{tile.HpValue})";
    }

    static float DepthOf(EBoardType type) =>
        Board.GetBoardType(type) switch
        {
            ICE_TILE => -3,
            RAINBOW_TILE => -2,
            CARROT => 1,
            _ => 0,
        };

    // --- changing ------------------------------------------------------------

    /// <summary>Turns the feature of a cell into another; a plain cell gets it as a new one.</summary>
    public void ChangeTypeBoardTile(int index, EBoardType type)
    {
        if (GetBoardTile(index).Find(static tile => !tile.IsExist) is not { } tile)
            CreateBoard(index, type);
        else if (tile.Type != type)
        {
            tile.Type = type;
            Draw(tile);
        }
    }

    public void ChangeGroundTileToWaterTile(int index, EBoardType type, bool showEffect, bool countMission)
    {
        if (!CheckWaterOrGroundTile(index, GROUND_TILE))
            return;
        ChangeTypeBoardTile(index, type);
        if (countMission)
            gameEngine.DecreaseMissionCount(GROUND_TILE);
        if (showEffect)
            gameEngine.gameEffector.DisplaySpriteAnimation(EInGameEffect.SA_CREATE_WATER_TILE, index);
    }

    /// <summary>Ice of any thickness becomes the one kind of ice.</summary>
    public static void SetActualBoardType(BoardData record)
    {
        if (Board.GetBoardType(record.Kind) == ICE_TILE)
            record.type = (int)ICE_TILE;
    }

    public void SetLock(int index, bool isLocked) => GetBoardTile(index).FirstOrDefault()?.SetLock(isLocked);

    /// <summary>Does nothing: tiles have no other state to return from.</summary>
    public void ReturnToNormalState() { }

    public void SetActiveAtIndex(int index, bool isShown) =>
        GetBoardTile(index).ForEach(tile => tile.Object.SetActive(isShown));

    // --- taking away -----------------------------------------------------------

    /// <summary>Takes a feature off the floor; it counts for the goals.</summary>
    public void RemoveBoard(Board tile)
    {
        StageData.RemoveBoardData(tile.Index, tile.Data!);
        Release(tile);
        gameEngine.DecreaseMissionCount(tile.Type);
    }

    /// <summary>Only the view of the cell's first tile goes.</summary>
    public void RemoveBoard(int index) => GetBoardTile(index).FirstOrDefault()?.Release();

    /// <summary>Takes the cell's tiles of one kind away, or all but its ice, without counting them.</summary>
    public void RemoveBoardTile(int index, EBoardType? type = null)
    {
        foreach (var tile in GetBoardTile(index).Where(tile => type is null ? !tile.IsIce : tile.Type == type))
            Release(tile);
    }

    void Release(Board tile)
    {
        BoardTiles.Remove(tile);
        GetHandler(tile.Type)?.RemoveData(tile);
        tile.Release();
    }
}
