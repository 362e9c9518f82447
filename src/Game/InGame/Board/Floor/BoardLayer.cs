using Zemvora2.InGame.Handlers.Boards;
using static Zemvora2.EBoardType;

namespace Zemvora2;

/// <summary>What the board of blocks tells the floor.</summary>
public enum EBlockBoardState
{
    None = 0,
    StartExplodeBlockDirection = 1,
}

/// <summary>The floor of the played stage: its tiles, and the handlers of those that do something.</summary>
public sealed partial class BoardLayer : Behaviour, IGameFlowSubscriber
{
    /// <summary>From here on ice breaks into larger pieces.</summary>
    const int ThickIce = 4;

    /// <summary>By the family of their tiles.</summary>
    readonly HandlerSet<EBoardType, BoardHandler> handlers;

    public BoardLayer() => handlers = new(this);

    public GameEngine gameEngine { get; private set; } = null!;

    /// <summary>Plain tiles and features, in the order in which they were made.</summary>
    public List<Board> BoardTiles { get; } = [];

    StageDataManager StageData => gameEngine.StageData;

    public void Init(GameEngine engine) => gameEngine = handlers.GameEngine = engine;

    // --- handlers ------------------------------------------------------------

    /// <summary>None for the kinds that only lie there.</summary>
    public BoardHandler? CreateHandler(EBoardType type)
    {
        var key = Board.GetBoardType(type);
        if (Kinds.HandlerOf(key) is not { } handlerClass)
            return null;
        var handler = handlers.Add(key, handlerClass);
        KzmDebug.Log($"CREATE <color=orange>SUCCESS</color> BoardType = {key}, Handler = {handlerClass.Name}");
        return handler;
    }

    public BoardHandler? GetHandler(EBoardType type) => handlers.Find(Board.GetBoardType(type));

    public T? GetHandler<T>()
        where T : BoardHandler => handlers.Find<T>();

    /// <summary>The steps that the floor takes in a turn.</summary>
    public List<string> GetHandlerNames() => [.. handlers.Kinds.Select(static kind => $"FLOW_BOARD_{kind}")];

    /// <summary>Lets the handler of a family act; the step it names comes next.</summary>
    public void StartFlow(EBoardType type, bool force, params object[] args) =>
        handlers.Find(type)?.StartFlow(gameEngine.gameFlowController!.AddFlow, force, args);

    public void OnBeforeGameFlowExecute(EGameFlow step) =>
        handlers.StartSubscribers(step, Handler.ESubscribeType.Before);

    public void OnAfterGameFlowExecute(EGameFlow step) => handlers.StartSubscribers(step, Handler.ESubscribeType.After);

    public void ResetHandler() => handlers.ForEach(static handler => handler.Reset());

    public void ResetHandlerAfterSliding() => handlers.ForEach(static handler => handler.ResetAfterSliding());

    public void ChangeIntoWaterTileThroughHandler() => GetHandler<WaterTileHandler>()?.ChangeWaterTileImmediately();

    // --- hits ----------------------------------------------------------------

    public void NotifyFromBlockBoard(EBlockBoardState state, int index, ERemoveBlockInfo kind)
    {
        if (state == EBlockBoardState.StartExplodeBlockDirection)
            CheckObjectExplodeAtBoard(index, kind);
    }

    /// <summary>A match or an explosion passes on to the floor of its cell, unless something on the cell takes it.</summary>
    void CheckObjectExplodeAtBoard(int index, ERemoveBlockInfo kind)
    {
        if (StageData.GetBoardDatas(index) is not { } records || gameEngine.obstacleLayer.IsExist(index))
            return;
        if (!gameEngine.blockBoard!.IsWillExplodeBlock(index) && !GameEngine.IS_RANDOM_RANDOM)
            return;
        foreach (var record in records.ToArray())
        {
            switch (Board.GetBoardType(record.Kind))
            {
                case ICE_TILE:
                    HitIce(record, kind);
                    break;
                case CARPET_TILE:
                    GetHandler<CarpetTileHandler>()?.AddExplodeBlockIndex(index);
                    break;
                case RAINBOW_TILE:
                    var isAnyColour = InGameTypeHelper.CheckTypeCanRemoveRainbowTile(kind);
                    GetHandler<RainbowTileHandler>()?.HitRainbowTileImmediately(index, isAnyColour, kind);
                    break;
                case GROUND_TILE when kind == ERemoveBlockInfo.ACTIVE_CLICK_BLIV:
                    GetHandler<WaterTileHandler>()?.AddSpecialIndex(index);
                    break;
            }
        }
    }

    public static string GetIceExplodeEffectNameByHp(int hp) => hp < ThickIce ? "sa_explode_ice_1" : "sa_explode_ice_2";

    void HitIce(BoardData ice, ERemoveBlockInfo kind)
    {
        gameEngine.gameEffector.DisplaySpriteAnimation(GetIceExplodeEffectNameByHp(ice.hp), ice.index);
        if (ice.hp >= 1)
        {
            SoundManager.Instance.Play("explosion_ice", "ingame");
            ice.hp -= ObstacleHandler.GetDamageByRbi(kind);
        }
        if (BoardTiles.Find(tile => tile.Data == ice) is not { } tile)
            return;
        if (ice.hp > 0)
            tile.DrawItem();
        else
            RemoveBoard(tile);
    }

    // --- queries -------------------------------------------------------------

    public List<Board> GetBoardTile(int index) => BoardTiles.FindAll(tile => tile.Index == index);

    public Board? GetBoardObject(int index, EBoardType type) =>
        BoardTiles.Find(tile => tile.Index == index && tile.Type == type);

    public List<Board> GetBoardListByType(EBoardType first, EBoardType? last = null) =>
        BoardTiles.FindAll(tile => Board.IsBetweenType(tile.Type, first, last ?? first));

    public bool Exist(int index, EBoardType type) => Exist(index, type, type);

    public bool Exist(int index, EBoardType first, EBoardType last) =>
        BoardTiles.Exists(tile => tile.Index == index && Board.IsBetweenType(tile.Type, first, last));

    /// <summary>The cell's water or ground, when it is of that kind.</summary>
    public Board? GetWaterOrGroundTile(int index, EBoardType type) =>
        Board.IsBetweenType(type, WATER_TILE, GROUND_TILE) ? GetBoardObject(index, type) : null;

    public bool CheckWaterOrGroundTile(int index, EBoardType type) => GetWaterOrGroundTile(index, type) is not null;

    /// <summary>The cells with ice that still bears hits.</summary>
    public List<int> GetUseAbleIceTile() =>
        [.. GetBoardListByType(ICE_TILE).Where(static tile => tile.HpValue > 0).Select(static tile => tile.Index)];

    /// <summary>Where lightning may strike for a kind of tile; all rainbow colours are one kind. An hp other than 0 asks for exactly so many layers.</summary>
    public List<int> GetBoardIndiceByType(EBoardType type, int hp)
    {
        var tiles =
            Board.GetBoardType(type) == RAINBOW_TILE
                ? GetBoardListByType(RAINBOW_TIRPO, RAINBOW_WIXA_MAX)
                : GetBoardListByType(type);
        return
        [
            .. tiles
                .Where(tile => hp == 0 || tile.HpValue == hp)
                .Select(static tile => tile.Index)
                .Where(cell => gameEngine.GetBlock(cell) is { IsActive: true, IsAffectBySpecial: true }),
        ];
    }

    public static Vector3 GetEffectZOrder(int index, float depth) => new(Coordinate.ToPosition(index), depth);
}
