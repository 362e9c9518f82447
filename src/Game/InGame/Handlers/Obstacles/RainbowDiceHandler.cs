using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;
using static Zemvora2.ERemoveBlockInfo;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>A dice shows another colour each turn. Matches of that colour take a floor from it, and blasts always do.</summary>
public sealed class RainbowDiceHandler : ObstacleHandler
{
    /// <summary>The colours of the matches that have made random blocks since the last slide, by cell.</summary>
    readonly Dictionary<int, ECharacterType> _previousRandomInfos = [];

    /// <summary>What a dice may roll with the lightning booster, which leaves one colour out.</summary>
    List<ECharacterType>? _charTypesInLightningStage;

    public RainbowDiceHandler() => NextFlow = EGameFlow.FLOW_OBSTACLE_START;

    static RainbowDiceData DataOf(Obstacle dice) => (RainbowDiceData)dice.Data!;

    public override void InitShape(Obstacle dice)
    {
        var data = DataOf(dice);
        data.currType = GetNextType(data, isNext: false);
        ViewOf(dice).ChangeType(data.currType);
        ViewOf(dice).DisplayIdleAnimation();
    }

    static ObstacleRainbowDice ViewOf(Obstacle dice) => (ObstacleRainbowDice)dice;

    ECharacterType GetNextType(RainbowDiceData data, bool isNext)
    {
        if (isNext)
            data.currTypeIndex++;
        var colour = data.typeList[data.currTypeIndex % data.typeList.Count];
        return colour == ECharacterType.RANDOM ? GetRandomType() : colour;
    }

    ECharacterType GetRandomType()
    {
        if (_charTypesInLightningStage is null)
            InitCharTypesInLightningStage();
        return Rand.Game.Pick(_charTypesInLightningStage ?? GameInfo.BLOCK_KIND);
    }

    void InitCharTypesInLightningStage()
    {
        if (GameEngine.PassiveItemController?.IsRunningPassiveLightning() == true)
            _charTypesInLightningStage = [.. GameInfo.BLOCK_KIND.Except([ECharacterType.KETRAB])];
    }

    // --- hits ------------------------------------------------------------------

    /// <summary>A match of that colour has made a random block on the cell.</summary>
    public void SetRandomInfo(int index, ECharacterType colour) => _previousRandomInfos.TryAdd(index, colour);

    ECharacterType GetCharTypeBeforeRandom(int index) => _previousRandomInfos.GetValueOrDefault(index);

    public override void ResetAfterSliding()
    {
        base.ResetAfterSliding();
        _previousRandomInfos.Clear();
    }

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character)
    {
        if (!BlockBoard.IsVaildArea(index))
            return;
        CheckHit(index, kind, character, srcIndex: -1);
        if (HoldsRandomBlock(index))
            character = GetCharTypeBeforeRandom(index);
        foreach (var neighbour in around ?? [])
            CheckHit(neighbour, kind, character, index);
    }

    bool HoldsRandomBlock(int index) => InGameTypeHelper.IsRandomBliv(GameEngine.GetBlock(index));

    void CheckHit(int index, ERemoveBlockInfo kind, ECharacterType character, int srcIndex)
    {
        if (GetObstacle(index) is not { IsActive: true } dice)
            return;
        var needsColour = kind switch
        {
            COMBINE_RANDOM_RANDOM => !HoldsRandomBlock(srcIndex),
            EXPLODE_SINGLE_RANDOM or ACTION_SPECIAL_BLOCK => true,
            _ => RemoveBlocksInfo.IsNormalExplode(kind),
        };
        if (!needsColour || character == DataOf(dice).currType)
            CheckHit(dice, kind);
    }

    /// <summary>With its last floor it leaves the board at once, and the screen when that floor has fallen.</summary>
    public override void CheckHit(Obstacle dice, ERemoveBlockInfo kind)
    {
        ViewOf(dice).DisplayDestroyAnimation(() => OnFloorFallen(dice));
        dice.Data!.Hit(GetDamageByRbi(kind));
        if (dice.HpValue <= 0)
            Destroy(dice, isDestroyView: false);
    }

    void OnFloorFallen(Obstacle dice)
    {
        if (dice.HpValue > 0)
        {
            ViewOf(dice).DisplayIdleAnimation();
            return;
        }
        Play("explosion_rainbow_dice");
        dice.Destroy();
    }

    // --- its turn --------------------------------------------------------------

    public override bool CheckFlowToStart() => base.CheckFlowToStart() && !GameEngine.IsItemUsed();

    protected override void RunFlow() => StartCoroutineFlow();

    protected override IEnumerator Co_Running(object[] args)
    {
        var rolls = GetObstacleList().Select(Roll).ToList();
        foreach (var roll in rolls)
            yield return roll;
    }

    /// <summary>The new colour holds at once, and shows in the middle of the roll.</summary>
    IWait Roll(Obstacle dice)
    {
        var (view, isOver) = (ViewOf(dice), false);
        var colour = DataOf(dice).currType = GetNextType(DataOf(dice), isNext: true);
        Play("roll_rainbow_dice");
        view.DisplayRollAnimation(
            onTurn: () => view.ChangeType(colour),
            onDone: () =>
            {
                view.DisplayIdleAnimation();
                isOver = true;
            }
        );
        return Wait.For(() => isOver);
    }
}
