namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Webs over blocks. A thin one travels with its block, a thick one stays. In a turn in which none is hit they grow by one.</summary>
public sealed class SpiderWebHandler : ObstacleHandler
{
    const int Thick = 2;

    /// <summary>No web spreads to these, nor to steel.</summary>
    static readonly EBlockType[] _freeBlocks =
    [
        EBlockType.SPECIAL_BLIV_RANDOM,
        EBlockType.TRIGGER_ENERGY,
        EBlockType.TRIGGER_WATER,
        EBlockType.TRIGGER_SNOW_BALL,
        EBlockType.PASSIVE_FIRE_CRACKER,
        EBlockType.METEOLITE,
        EBlockType.MAGNETIC_FIELD,
        EBlockType.BORTEKI,
        EBlockType.LAZER_BULLET,
        EBlockType.ENERGY_LOCK_KEY,
    ];

    bool _isHit;

    public SpiderWebHandler() => NextFlow = EGameFlow.FLOW_OBSTACLE_START;

    public override void SetData(Obstacle web)
    {
        base.SetData(web);
        SetParent(web);
    }

    /// <summary>The block below a thin web keeps looking caught while it falls.</summary>
    public void SetParent(Obstacle web)
    {
        if (BlockBelow(web) is not { } block)
            return;
        block.isCatchInSlidingObstacle = web.HpValue < Thick;
        ChangeParentToBlock(web);
        if (web.HpValue >= Thick)
            ChangeParentToObstacle(web);
    }

    // --- hits ------------------------------------------------------------------

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHit(index, kind);

    public override void CheckHit(Obstacle web, ERemoveBlockInfo kind)
    {
        _isHit = true;
        DisplayHitEffect(web);
        web.Data!.Hit(GetDamageByRbi(kind));
        web.Refresh(web.Data);
        Play(web.HpValue > 0 ? "explode_spiderweb" : "explosion_jail");
        if (web.HpValue > 0)
        {
            SetParent(web);
            return;
        }
        var block = GameEngine.GetBlock(web.Index);
        Destroy(web);
        if (block is null)
            return;
        block.isCatchInSlidingObstacle = false;
        block.SetBlockState(EBlockState.NORMAL);
    }

    protected override void DisplayHitEffect(Obstacle web) => Show(web, $"sa_explode_spider_web_{web.HpValue}");

    // --- growth ----------------------------------------------------------------

    public override bool CheckFlowToStart() => base.CheckFlowToStart() && !_isHit && !GameEngine.IsItemUsed();

    public override void Reset()
    {
        base.Reset();
        _isHit = false;
    }

    protected override void RunFlow()
    {
        var target = GetAttackTargetIndex();
        if (target < 0)
            target = GetUpgradeTargetIndex();
        if (target < 0)
            CheckFlowComplete(false);
        else
            StartCoroutineFlow(target);
    }

    /// <summary>A cell beside a web, by lot; one beside two webs is twice as likely. -1 when there is none.</summary>
    public int GetAttackTargetIndex() =>
        PickFrom(
            GetActiveObstacles<Obstacle>()
                .SelectMany(static web => IndexChecker.GetFourDirectionIndices(web.Index))
                .Where(IsExpandableIndex)
        );

    /// <summary>The cell of a thin web, by lot; -1 when there is none.</summary>
    public int GetUpgradeTargetIndex() =>
        PickFrom(
            GetActiveObstacles<Obstacle>().Where(static web => web.HpValue < Thick).Select(static web => web.Index)
        );

    static int PickFrom(IEnumerable<int> cells) => cells.ToList() is { Count: > 0 } lots ? Rand.Game.Pick(lots) : -1;

    /// <summary>A web may spread to the block there, or make the thin one there thick.</summary>
    public bool IsExpandableIndex(int cell) =>
        GameEngine.GetBlock(cell) is { } block && CanHold(block.Type) && Layer.GetObstacle(cell).TrueForAll(IsThinWeb);

    static bool CanHold(EBlockType type) => !_freeBlocks.Contains(type) && !InGameTypeHelper.IsSteelBlock(type);

    static bool IsThinWeb(Obstacle obstacle) => obstacle is { Type: EObstacleType.SPIDER_WEB_1, HpValue: < Thick };

    protected override IEnumerator Co_Running(object[] args)
    {
        var cell = (int)args[0];
        var web = GetObstacle(cell);
        Play(web is null ? "create_spiderweb_2" : "create_spiderweb_1");
        var isGrowing = true;
        GameEngine.gameEffector.DisplaySpriteAnimation(
            $"sa_upgrade_spider_web_{(web is null ? 1 : Thick)}",
            cell,
            onComplete: _ => isGrowing = false
        );
        while (isGrowing)
            yield return null;
        if (web is null)
            Layer.CreateObstacleHasData(
                ObstacleData.CreateObstacleData(EObstacleType.SPIDER_WEB_1, cell, 1),
                isAddList: true
            );
        else
        {
            web.Data!.hp = Thick;
            web.Refresh(web.Data);
            SetParent(web);
        }
        GameEngine.UpdateMissionCount();
    }
}
