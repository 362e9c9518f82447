using Zemvora2.InGame;
using Zemvora2.InGame.Handlers.Boards;

namespace Zemvora2;

/// <summary>The floor of the played stage: its tiles, and the handlers of those that do something.</summary>
public sealed class BoardLayer : Behaviour, IGameFlowSubscriber
{
    const string Sounds = "ingame";

    /// <summary>From here on ice breaks into larger pieces.</summary>
    const int ThickIce = 4;

    readonly List<Board> _boardTiles = [];

    /// <summary>By the family of their tiles, in the order in which they were made.</summary>
    readonly OrderedDictionary<EBoardType, BoardHandler> _handlers = [];
    GameEngine _engine = null!;

    public IReadOnlyList<Board> BoardTiles => _boardTiles;

    // --- set-up --------------------------------------------------------------

    public void Init(GameEngine engine) => _engine = engine;

    /// <summary>Builds the floor: a plain tile under every cell, and over it what the stage lays there.</summary>
    public void CreateBoards()
    {
        foreach (var index in IndexChecker.DefaultIndices)
        {
            if (!_engine.StageData.IsStageExist(index, false))
                continue;
            Add(new BoardData { index = index, type = (int)EBoardType.EXIST });
            foreach (var record in _engine.StageData.GetBoardDatas(index) ?? [])
                CreateBoard(record);
        }
        CreateHiddenBoards();
        // Ground turns into water, so the water's handler is there before any water is.
        if (_boardTiles.Exists(static tile => tile.Type == EBoardType.GROUND_TILE))
            HandlerFor(EBoardType.WATER_TILE);
    }

    /// <summary>Lays what the floor hides. Of the carrots only some stay, which chance decides.</summary>
    void CreateHiddenBoards()
    {
        var stage = _engine.StageData.GetStage()!;
        foreach (var (cell, code) in stage.layer_hidden_board.Index())
            if (code > (int)EBoardType.EXIST && _engine.StageData.IsStageExist(cell, false))
                CreateBoard(cell, (EBoardType)code);
        foreach (var (kind, count) in stage.hiddenCarrotInfo.Counts)
        {
            var carrots = _boardTiles.FindAll(tile => tile.Type == kind);
            Rand.Game.Shuffle(carrots);
            foreach (var carrot in carrots.Skip(count))
                RemoveBoard(carrot, isCheckMission: false);
        }
    }

    /// <summary>Lays a tile over the plain one; none for the kinds that only say whether a cell exists.</summary>
    public Board? CreateBoard(BoardData record)
    {
        if (record.Kind <= EBoardType.EXIST)
            return null;
        record.type = (int)(
            record.Kind is >= EBoardType.RAINBOW_TIRPO and <= EBoardType.RAINBOW_WIXA_MAX
                ? record.Kind
                    - (record.Kind - EBoardType.RAINBOW_TIRPO) % (EBoardType.RAINBOW_VANU - EBoardType.RAINBOW_TIRPO)
            : record.Kind is >= EBoardType.ICE_TILE and <= EBoardType.ICE_MAX ? EBoardType.ICE_TILE
            : record.Kind
        );
        var tile = Add(record);
        HandlerFor(record.Kind)?.SetData(tile);
        return tile;
    }

    public Board? CreateBoard(int index, EBoardType type) =>
        CreateBoard(_engine.StageData.CreateData<BoardData>(index, type));

    Board Add(BoardData record)
    {
        var tile = new SceneObject(record.Kind.ToString(), Object)
        {
            Position2 = Coordinate.ToPosition(record.index),
        }.Add<Board>();
        tile.Data = record;
        tile.DrawItem();
        _boardTiles.Add(tile);
        return tile;
    }

    BoardHandler? HandlerFor(EBoardType type)
    {
        if (GetHandler(type) is { } present)
            return present;
        if (Kinds.HandlerOf(type) is not { } found || Activator.CreateInstance(found) is not BoardHandler handler)
            return null;
        (handler.Parent, handler.GameEngine) = (this, _engine);
        return _handlers[Kinds.FamilyOf(type)] = handler;
    }

    public void Clear()
    {
        foreach (var tile in _boardTiles)
            tile.Object.Destroy();
        _boardTiles.Clear();
        foreach (var handler in _handlers.Values)
            handler.Dispose();
        _handlers.Clear();
    }

    // --- the turn ------------------------------------------------------------

    public BoardHandler? GetHandler(EBoardType type) => _handlers.GetValueOrDefault(Kinds.FamilyOf(type));

    public T? GetHandler<T>()
        where T : BoardHandler =>
        _handlers.Values.FirstOrDefault(static handler => handler.GetType() == typeof(T)) as T;

    /// <summary>The steps that the floor takes in a turn.</summary>
    public List<string> GetHandlerNames() => [.. _handlers.Keys.Select(static kind => $"FLOW_BOARD_{kind}")];

    /// <summary>Lets the handler of a kind act; the step it names comes next.</summary>
    public void StartFlow(EBoardType type, bool force, params object[] args) =>
        GetHandler(type)?.StartFlow(next => _engine.gameFlowController!.AddFlow(next), force, args);

    public void OnBeforeGameFlowExecute(EGameFlow step) => StartSubscribers(step, Handler.ESubscribeType.Before);

    public void OnAfterGameFlowExecute(EGameFlow step) => StartSubscribers(step, Handler.ESubscribeType.After);

    void StartSubscribers(EGameFlow step, Handler.ESubscribeType when)
    {
        for (var i = 0; i < _handlers.Count; i++)
            if (_handlers.GetAt(i).Value is var handler && handler.IsProcess(step, when) == Handler.EProcessResult.Yes)
                handler.StartFlow(null, false, when);
    }

    public void ResetHandler()
    {
        foreach (var handler in _handlers.Values)
            handler.Reset();
    }

    public void ResetHandlerAfterSliding()
    {
        foreach (var handler in _handlers.Values)
            handler.ResetAfterSliding();
    }

    /// <summary>A match or an explosion passes on to the floor of its cell, unless something on the cell takes it.</summary>
    public void CheckObjectExplodeAtBoard(int index, ERemoveBlockInfo kind)
    {
        if (
            _engine.StageData.GetBoardDatas(index) is not { Count: > 0 } records
            || _engine.obstacleLayer.IsExist(index)
        )
            return;
        if (!_engine.blockBoard!.IsWillExplodeBlock(index) && !GameEngine.IS_RANDOM_RANDOM)
            return;
        for (var i = records.Count - 1; i >= 0 && i < records.Count; i--)
            if (records[i].Kind == EBoardType.ICE_TILE)
                HitIce(records[i], kind);
            else if (records[i].Kind > EBoardType.EXIST)
                GetHandler(records[i].Kind)?.Hit(records[i], kind);
    }

    void HitIce(BoardData ice, ERemoveBlockInfo kind)
    {
        _engine.gameEffector.DisplaySpriteAnimation($"sa_explode_ice_{(ice.hp < ThickIce ? 1 : 2)}", ice.index);
        SoundManager.Instance.Play("explosion_ice", Sounds);
        ice.hp -= kind == ERemoveBlockInfo.COMBINE_CIRCLE_CIRCLE ? 2 : 1;
        if (_boardTiles.Find(tile => tile.Data == ice) is not { } tile)
            return;
        if (ice.hp > 0)
            tile.DrawItem();
        else
            RemoveBoard(tile);
    }

    // --- changes -------------------------------------------------------------

    /// <summary>Takes a feature off the floor; with isCheckMission it counts for the goals.</summary>
    public void RemoveBoard(Board tile, bool isCheckMission = true)
    {
        _engine.StageData.RemoveBoardData(tile.Index, tile.Data!);
        _boardTiles.Remove(tile);
        GetHandler(tile.Type)?.RemoveData(tile);
        tile.Object.Destroy();
        if (isCheckMission)
            _engine.DecreaseMissionCount(tile.Type);
    }

    /// <summary>Turns the feature of a cell into another; a plain cell gets it as a new one.</summary>
    public void ChangeTypeBoardTile(int index, EBoardType type)
    {
        if (_boardTiles.Find(tile => tile.Index == index && !tile.IsBase) is not { } tile)
        {
            CreateBoard(index, type);
            return;
        }
        if (tile.Type == type)
            return;
        tile.Type = type;
        tile.DrawItem();
    }

    public void ChangeGroundTileToWaterTile(int index, EBoardType type, bool showEffect, bool countMission)
    {
        if (!CheckWaterOrGroundTile(index, EBoardType.GROUND_TILE))
            return;
        ChangeTypeBoardTile(index, type);
        if (countMission)
            _engine.DecreaseMissionCount(EBoardType.GROUND_TILE);
        if (showEffect)
            _engine.gameEffector.DisplaySpriteAnimation("sa_create_water_tile", index);
    }

    // --- queries -------------------------------------------------------------

    public Board? GetBoardObject(int index, EBoardType type) =>
        _boardTiles.Find(tile => tile.Index == index && tile.Type == type);

    public bool Exist(int index, EBoardType type) => Exist(index, type, type);

    public bool Exist(int index, EBoardType first, EBoardType last)
    {
        foreach (var tile in _boardTiles)
            if (tile.Index == index && tile.Type >= first && tile.Type <= last)
                return true;
        return false;
    }

    /// <summary>The cell's water or ground, when it is of that kind.</summary>
    public Board? GetWaterOrGroundTile(int index, EBoardType type) =>
        type is >= EBoardType.WATER_TILE and <= EBoardType.GROUND_TILE ? GetBoardObject(index, type) : null;

    public bool CheckWaterOrGroundTile(int index, EBoardType type) => GetWaterOrGroundTile(index, type) is not null;

    /// <summary>The cells with ice that still bears hits.</summary>
    public List<int> GetUseAbleIceTile() =>
        [
            .. _boardTiles
                .Where(static tile => tile is { Type: EBoardType.ICE_TILE, HpValue: > 0 })
                .Select(static tile => tile.Index),
        ];
}
