using Zemvora2.InGame.Object.Others;
using static Zemvora2.InGame.Object.Others.Kidnapper;

namespace Zemvora2.InGame.Handlers.Others;

/// <summary>The ship to which kidnapped blocks belong. It takes moves for each of them, and leaves some blocks that give moves.</summary>
public sealed class KidnapperHandler : OthersHandler
{
    const int MovesTaken = 10,
        TurnBlocksLeft = 3,
        TurnsOfBlock = 3;

    Kidnapper? kidnapper;
    int _decreaseTurnCount;
    int _needTurnBlockCount;
    Action? _completeCallback;

    /// <summary>It has attacked and not left its blocks yet.</summary>
    public bool needTurnBlock { get; set; }

    /// <summary>Brings the ship on, once.</summary>
    public Kidnapper Init()
    {
        if (kidnapper is not null)
            return kidnapper;
        kidnapper = new SceneObject(nameof(Kidnapper), Layer.Object).Add<Kidnapper>();
        kidnapper.Owner = this;
        kidnapper.DrawItem();
        kidnapper.AnimationCompleteEvent = AnimationComplete;
        return kidnapper;
    }

    /// <summary>It acts when capsules call it, not in a step of its own.</summary>
    public override bool IsExist() => false;

    public override void Reset()
    {
        base.Reset();
        _decreaseTurnCount = _needTurnBlockCount = 0;
    }

    public override void Dispose()
    {
        kidnapper?.Object.Destroy();
        kidnapper = null;
    }

    // --- the attack --------------------------------------------------------------

    /// <summary>The ship flies to the moves and takes some for each kidnapped block. The callback comes when it turns back.</summary>
    public void RequestAttack(int kidnapped, Action callback)
    {
        _decreaseTurnCount = MovesTaken * kidnapped;
        _needTurnBlockCount = TurnBlocksLeft * kidnapped;
        _completeCallback = callback;
        // Capsules that first appeared in play have had no ship so far.
        var ship = Init();
        ship.TargetPos = GameEngine.gameEffector.PlaceOfMoves;
        ship.State = StateType.MoveToScore;
    }

    public void AnimationComplete(Kidnapper ship)
    {
        switch (ship.State)
        {
            case StateType.MoveToScore:
                ship.State = StateType.Ready_For_Attack;
                break;
            case StateType.Ready_For_Attack:
                ship.State = StateType.Attack;
                GameInfo.DecreaseRemainTurn(_decreaseTurnCount);
                GameEngine.gameEffector.IsTurnCounting = false;
                SoundManager.Instance.Play("turn_attacked_by_spase_ship", "ingame");
                break;
            case StateType.Attack:
                ship.State = StateType.MoveToStartPoint;
                needTurnBlock = true;
                _completeCallback?.Invoke();
                break;
            case StateType.Appear or StateType.MoveToStartPoint:
                ship.State = StateType.Idle;
                break;
        }
    }

    // --- what it leaves ------------------------------------------------------------

    public void CreateTurnBlock()
    {
        var cells = GameEngine
            .GetNormalBlocks()
            .Where(static block => block.IsActive)
            .Select(static block => block.Index)
            .ToList();
        Rand.Game.Shuffle(cells);
        GameEngine.RunTurn(Co_CreateTurnBlock([.. cells.Take(_needTurnBlockCount)]), Layer);
    }

    IEnumerator Co_CreateTurnBlock(List<int> cells)
    {
        var coming = cells.Count;
        foreach (var cell in cells)
            GameEngine.gameEffector.DisplayTurnBlockMake(cell, GameEngine.GetCharacterType(cell), () => Arrive(cell));
        yield return Wait.For(() => coming == 0);
        GameEngine.gameFlowController!.AddFlow(EGameFlow.FLOW_OTHER_START);

        void Arrive(int cell)
        {
            LayerBlock!.ChangeBlockType(cell, EBlockType.ADD_TURN, TurnsOfBlock);
            coming--;
        }
    }
}
