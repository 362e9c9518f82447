namespace Zemvora2;

/// <summary>Owns every obstacle of the played stage and the handler of each kind.</summary>
public sealed class ObstacleLayer : Behaviour, IGameFlowSubscriber
{
    static readonly List<EObstacleType> _noKinds = [];

    public GameEngine gameEngine { get; set; } = null!;
    public List<Obstacle>? Obstacles { get; private set; }

    public void Init(GameEngine engine) => gameEngine = engine;
    public void CreateObstacles() { }
    public void CreateObstacleHandlerForMission(GoalPatternInfo? goal) { }
    public Obstacle? CreateObstacleHasData(ObstacleData data, bool isAddList) => throw new NotImplementedException();
    public void ActionBeforeGameStart() { }
    public void Clear() { }

    public void StartFlow(EObstacleType kind, bool inForceStart, params object[] inArgs) => gameEngine.gameFlowController!.AddFlow(EGameFlow.FLOW_BOARD_START);
    public void OnBeforeGameFlowExecute(EGameFlow step) { }
    public void OnAfterGameFlowExecute(EGameFlow step) { }
    public bool IsNeedExecute() => false;
    public void CheckActionInExplodeDoneStep() { }
    public void ResetHandler() { }
    public void ResetHandlerAfterSliding() { }
    public void HitObstacle(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) { }
    public List<EObstacleType> GetAllObstacleType() => _noKinds;
    public T? GetHandler<T>() where T : Handler => null;

    public void HideAllMinionGauge() { }
    public void ShowMinionGauge(int index) { }
    public void FlipGear(int index) { }
    /// <summary>A snow man still throws or rolls.</summary>
    public bool IsSnowManWorking => false;
    /// <summary>Counts a removed block toward the locks of the stage.</summary>
    public void CountForLocks(Block block) { }
    public void DecreseSlotBoxChargeCount(ECharacterType character, int count) { }
    public int GetNotIgnitedBonfireCount() => 0;

    public Obstacle? GetSingleObstacle(int index) => null;
    public bool IsExist(int index) => false;
    public bool IsClickable(int index) => !IsExist(index);
    public List<Obstacle>? GetObstacle(int index) => null;
    public List<Obstacle>? GetObstacle(int index, EObstacleAttributeType mask) => null;
    public Obstacle? GetObstacle(EObstacleType kind, int index) => null;
    public int GetCount(EObstacleType kind, int limitCount = 0) => 0;
    public EAttributeResult IsIncludeAttribute(int index, EObstacleAttributeType mask) => EAttributeResult.NullOrEmpty;
    public bool CheckObstacleIncludingObject(int index) => false;
    public bool HasObstacleNotSlidable(int index) => false;
    public void ChangeTo(int fromIndex, EObstacleAttributeType mask, int toIndex) { }
    public void Rotate(List<int> sources, List<int> targets, bool inIsCW) { }
}
