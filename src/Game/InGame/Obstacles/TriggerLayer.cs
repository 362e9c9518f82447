/*
 * Keeps two collections in step: the marks that stand on the board, and one handler for each kind
 * of mark that has rules of its own. Init has to come first, since set-up and flow read the
 * engine; CreateTriggers then walks the stage's records, draws a mark for each and hands it to the
 * handler of its kind. During play StartFlow passes control to a handler and queues the next step,
 * and ResetHandler ends the cycle. The queries search the marks by cell or kind, except
 * CanBlockSideMove, which asks the handlers.
 */
using Zemvora2.InGame.Handlers.Triggers;
using Zemvora2.InGame.Object.Triggers;
using static Zemvora2.ETriggerType;

namespace Zemvora2;

/// <summary>Owns the marks of the played stage: both ends of the warps, the points where goal blocks leave the board, and the protectors.</summary>
public sealed class TriggerLayer : Behaviour
{
    const float RaisedDepth = -40;

    readonly List<Trigger> _triggers = [];
    readonly HandlerSet<ETriggerType, TriggerHandler> handlers;

    public TriggerLayer() => handlers = new(this);

    public GameEngine gameEngine { get; private set; } = null!;

    /// <summary>A handler was started in this cycle.</summary>
    public bool IsTriggerRunnigOneMore { get; private set; }

    /// <summary>Both ends of a warp share their handler and their record class.</summary>
    public static ETriggerType ChangeTypeException(ETriggerType kind) => kind is WARP_IN or WARP_OUT ? WARP : kind;

    // --- set-up ----------------------------------------------------------------

    public void Init(GameEngine engine) => gameEngine = handlers.GameEngine = engine;

    /// <summary>End points stand in the row below the board.</summary>
    public void CreateTriggers()
    {
        // The range runs one row past the board, because end points have their indexes there; a
        // cell without records gives null and is passed over.
        for (var index = 0; index < EConfig.Screen.BLOCK_TOTAL + EConfig.Screen.HORIZONTAL; index++)
            foreach (var record in gameEngine.StageData.GetTriggerData(index) ?? [])
                CreateTriggerHasData(record);
    }

    public void CreateTriggerHasData(TriggerData record)
    {
        // A hidden record gets neither mark nor handler here, so no query finds it; only the map
        // tool's scene shows it.
        if (!record.visibleOption && SceneManager.Current.Name != nameof(GeneralDataManager.ESceneName.MapTool))
            return;
        var trigger = Trigger.GetObject(record.Kind, Object);
        trigger.Name = $"trigger_({record.Kind}_{record.type}_{record.index})";
        // DrawItem reads the kind from Data, so the record must be in place before it.
        trigger.Data = record;
        trigger.DrawItem();
        _triggers.Add(trigger);

        // The handler must exist before it is given the mark. Later marks of a kind ask for the
        // same key again: one warp with both ends asks for WARP twice.
        InitHandler(ChangeTypeException(record.Kind));
        GetHandler(record.Kind)?.SetTrigger(trigger);
        (trigger as TriggerEndPoint)?.SetArrowType(gameEngine.StageData.GetMissionType());
    }

    public void InitHandler(ETriggerType key)
    {
        if (Kinds.HandlerOf(key) is { } type)
            handlers.Add(key, type);
        else
            KzmDebug.LogWarning($"[ObstacleLayer] can not find Handler Type!!! type : {key}");
    }

    /// <summary>
    /// Takes away one mark only, the earliest created of those on the cell; an empty cell changes
    /// nothing.
    /// </summary>
    public void RemoveTrigger(int index)
    {
        if (GetTrigger(index) is not [var trigger, ..])
            return;
        _triggers.Remove(trigger);
        trigger.Release();
    }

    public void Clear()
    {
        _triggers.ForEach(static trigger => trigger.Release());
        _triggers.Clear();
        handlers.Clear();
    }

    /// <summary>Brings the end points before everything else on the board, or back.</summary>
    public void UpdateObjectOrderInLayer(bool isDefault)
    {
        foreach (var endPoint in GetTriggerListByType(END_POINT_ENERGY))
            endPoint.Object.Depth = isDefault ? 0 : RaisedDepth;
    }

    // --- the turn --------------------------------------------------------------

    public TriggerHandler? GetHandler(ETriggerType kind) => handlers.Find(ChangeTypeException(kind));

    /// <summary>
    /// Null means either that the kind has no handler or that its handler is of another class.
    /// </summary>
    public T? GetHandler<T>(ETriggerType kind)
        where T : TriggerHandler => GetHandler(kind) as T;

    public void StartFlow(ETriggerType kind, bool inForceStart, params object[] args)
    {
        var flow = gameEngine.gameFlowController!;
        // Without a handler the turn goes on with the match check, and IsTriggerRunnigOneMore
        // keeps its value.
        if (GetHandler(kind) is not { } handler)
        {
            flow.AddFlow(EGameFlow.FLOW_CHECK_MATCH);
            return;
        }
        // Sliding is queued when the handler calls back, whatever result it passes. The flag is
        // set once StartFlow has returned and holds until ResetHandler.
        handler.StartFlow(_ => flow.AddFlow(EGameFlow.FLOW_SLIDING_EXIST_BLOCK), inForceStart, args);
        IsTriggerRunnigOneMore = true;
    }

    public void ResetHandler()
    {
        handlers.ForEach(static handler => handler.Reset());
        IsTriggerRunnigOneMore = false;
    }

    // --- queries ---------------------------------------------------------------

    public bool CanBlockSideMove(int index)
    {
        // One handler must both carry the attribute and have something on this cell; with no
        // handlers a side move is allowed.
        for (var i = 0; i < handlers.Count; i++)
            if (
                handlers[i].HasAttribute(TriggerHandler.EAttributeType.BlockCanNotMoveSide)
                && handlers[i].IsExist(index)
            )
                return false;
        return true;
    }

    /// <summary>
    /// Compares the kind as given, so WARP_IN and WARP_OUT stay apart here, although GetHandler
    /// treats them as one.
    /// </summary>
    public Trigger? FindTrigger(ETriggerType kind, int index)
    {
        foreach (var trigger in _triggers)
            if (trigger.Index == index && trigger.Type == kind)
                return trigger;
        return null;
    }

    /// <summary>
    /// This is the list itself, not a copy: removing marks while looping over it breaks the loop.
    /// </summary>
    public IReadOnlyList<Trigger> GetTriggerList() => _triggers;

    /// <summary>
    /// Builds a new list on each call, empty when nothing fits, so marks may be removed while
    /// looping over the result.
    /// </summary>
    public List<Trigger> GetTriggerListByType(ETriggerType kind) => _triggers.FindAll(trigger => trigger.Type == kind);

    public List<int> GetTriggerIndexes(ETriggerType kind) =>
        GetTriggerListByType(kind).ConvertAll(static trigger => trigger.Index);

    public List<Trigger> GetTrigger(int index) => _triggers.FindAll(trigger => trigger.Index == index);

    public bool IsExistTrigger(int index) => _triggers.Exists(trigger => trigger.Index == index);
}
