using Zemvora2.InGame.Handlers.Obstacles;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2;

// What others ask of single kinds. On a stage without the kind nothing happens.
partial class ObstacleLayer
{
    // --- minions ---------------------------------------------------------------

    /// <summary>A minion, or something that one has made, was hit: none of them acts in this turn.</summary>
    public void SetMinionHit() => ForMinionHandlers(static _ => MinionHandler.isHit = true);

    void ForMinionHandlers(Action<MinionHandler> action)
    {
        for (var i = 0; i < _handlers.Count; i++)
            if (_handlers[i] is MinionHandler minions)
                action(minions);
    }

    /// <summary>The king has called one of this kind.</summary>
    public void SetMinionSummon(EObstacleType kind) => GetHandler<MinionHandler>(kind)?.isSummon = true;

    /// <summary>Every minion on the board, fake ninjas included.</summary>
    public List<Obstacle> GetAllMinion() =>
        _obstacles.FindAll(static obstacle => obstacle is ObstacleMinion or ObstacleFakeNinja);

    public List<ObstacleKingMinion> GetKingMinion() => [.. _obstacles.OfType<ObstacleKingMinion>()];

    public void HideAllMinionGauge() => ForMinionHandlers(static minions => minions.HideGaugeAll());

    public void ShowMinionGauge(int index) => ForMinionHandlers(minions => minions.ShowGauge(index));

    /// <summary>One blow reaches all of them, the false ninjas and the king as well.</summary>
    public void AttackAllMinionByHammer(int damage)
    {
        ForMinionHandlers(minions => minions.CheckHitAll(damage, ERemoveBlockInfo.ATTACK_HAMMER));
        GetHandler<FakeNinjaHandler>()?.CheckHitAll(ERemoveBlockInfo.ATTACK_HAMMER);
        GetHandler<KingMinionHandler>()?.CheckHitAll(damage, ERemoveBlockInfo.ATTACK_HAMMER);
    }

    /// <summary>The aliens' cages close or are carried off; then the callback comes.</summary>
    public void KidnapByAlienMinion(Action callback)
    {
        if (GetHandler<AlienJailHandler>() is { } cages)
            cages.StartFlow(_ => callback(), false);
        else
            callback();
    }

    /// <summary>Cuts the arm and all that grew after it; unless noHitCut, that hurts the octopus.</summary>
    public void CutOctopusArm(Obstacle arm, bool noHitCut) =>
        GetHandler<OctopusMinionHandler>()?.CutOctopusArm(arm, noHitCut);

    public void DestroyOctopusArm(Obstacle arm) =>
        GetHandler<OctopusArmHandler>()?.CheckHit(arm, ERemoveBlockInfo.NONE);

    public void DisplayFakeNinjaAttack() => GetHandler<FakeNinjaHandler>()?.DisplayAttackAnimationAll();

    // --- machines --------------------------------------------------------------

    /// <summary>Counts a removed block toward the locks of the stage.</summary>
    public void CountForLocks(Block block) => GetHandler<LockHandler>()?.CountBlock(block);

    public void DecreseSlotBoxChargeCount(ECharacterType character, int count) =>
        GetHandler<SlotBoxHandler>()?.DecreseChargeCount(character, count);

    public int GetNotIgnitedBonfireCount() => GetHandler<BonfireHandler>()?.CheckNotIgnitedCount() ?? 0;

    /// <summary>The player has touched a gear. The board takes no touch until it has turned round.</summary>
    public void FlipGear(int index)
    {
        if (GetHandler<GearHandler>() is not { } gears)
            return;
        gameEngine.IS_RUNNING = true;
        gears.Flip(index, GoOn);

        void GoOn()
        {
            gameEngine.IS_RUNNING = false;
            if (gameEngine.gameManager?.inGameTutorial is { IS_RUNNING: true } tutorial)
                tutorial.Next();
        }
    }

    /// <summary>For developers: the key A hits the turtles of the sixth row and lets them walk.</summary>
    protected override void OnFrame()
    {
        if (
            !Keyboard.WentDown(Key.A)
            || !KzmBuildSettings.INCLUDE_DEBUG_INFO
            || GetHandler<TurtleHandler>() is not { } turtles
        )
            return;
        turtles.Hit(0, [40, 41, 42, 43, 44, 45], (ERemoveBlockInfo)(-1), ECharacterType.NONE);
        StartFlow(EObstacleType.TURTLE, inForceStart: false);
    }
}
