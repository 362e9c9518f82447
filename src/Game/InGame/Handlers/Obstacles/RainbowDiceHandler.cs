using Zemvora2.InGame.Data.Obstacles;
using static Zemvora2.ERemoveBlockInfo;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>A dice shows another colour each turn. Matches of that colour take a floor from it, and blasts always do.</summary>
public sealed class RainbowDiceHandler : ObstacleHandler
{
    public RainbowDiceHandler() => NextFlow = EGameFlow.FLOW_OBSTACLE_START;

    static RainbowDiceData DataOf(Obstacle dice) => (RainbowDiceData)dice.Data!;

    /// <summary>A dice without colours of its own shows any.</summary>
    public override void InitShape(Obstacle dice)
    {
        if (DataOf(dice).typeList is { Count: 0 } colours)
            colours.Add(ECharacterType.RANDOM);
        Turn(dice, 0);
    }

    void Turn(Obstacle dice, int step)
    {
        var data = DataOf(dice);
        data.currTypeIndex = (data.currTypeIndex + step) % data.typeList.Count;
        data.currType = data.typeList[data.currTypeIndex];
        if (data.currType == ECharacterType.RANDOM)
            data.currType = LayerBlock!.GetRandomCharacterType();
        dice.Refresh(data);
    }

    // --- hits ------------------------------------------------------------------

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character)
    {
        if (index < 0)
            return;
        CheckHit(index, kind, character);
        foreach (var neighbour in around ?? [])
            CheckHit(neighbour, kind, character);
    }

    void CheckHit(int index, ERemoveBlockInfo kind, ECharacterType character)
    {
        if (GetObstacle(index) is not { IsActive: true } dice)
            return;
        var isBound =
            RemoveBlocksInfo.IsNormalExplode(kind)
            || kind is EXPLODE_SINGLE_RANDOM or ACTION_SPECIAL_BLOCK
            || kind == COMBINE_RANDOM_RANDOM && character != ECharacterType.NONE;
        if (!isBound || character == DataOf(dice).currType)
            CheckHit(dice, kind);
    }

    public override void CheckHit(Obstacle dice, ERemoveBlockInfo kind)
    {
        var label = $"destroy_{dice.HpValue}";
        dice.Data!.Hit(GetDamageByRbi(kind));
        if (dice.HpValue > 0)
        {
            ((AnimatedObstacle)dice).PlayOnce(label);
            return;
        }
        Play("explosion_rainbow_dice");
        Destroy(dice);
    }

    // --- its turn --------------------------------------------------------------

    public override bool CheckFlowToStart() => base.CheckFlowToStart() && !GameEngine.IsItemUsed();

    protected override void RunFlow() => StartCoroutineFlow();

    protected override IEnumerator Co_Running(object[] args)
    {
        var rolling = 0;
        Play("roll_rainbow_dice");
        foreach (var dice in GetObstacleList())
        {
            rolling++;
            dice.GotoAndPlay(
                $"roll_{dice.HpValue}",
                complete: () =>
                {
                    rolling--;
                    ((AnimatedObstacle)dice).PlayIdle();
                },
                trigger: () => Turn(dice, 1)
            );
        }
        while (rolling > 0)
            yield return null;
    }
}
