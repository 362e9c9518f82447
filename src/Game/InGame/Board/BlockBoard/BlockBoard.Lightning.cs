using static Zemvora2.EBlockType;
using static Zemvora2.ERemoveBlockInfo;

namespace Zemvora2.InGame;

// With the lightning booster the blocks of one colour are made of lightning. Each that goes strikes something elsewhere on the board.
partial class BlockBoard
{
    const ECharacterType LightningColour = ECharacterType.KETRAB;
    const int MostMadeAtRandom = 13;
    const double SecondsBetweenMade = 0.1,
        SecondsToStrike = 0.3;

    /// <summary>Where lightning blocks have gone that have not struck yet.</summary>
    readonly List<int> _explodedLightnings = [];

    /// <summary>Matches of four and more of them, with the cell where another colour would have left a special block.</summary>
    readonly List<(int Index, RemoveBlocksInfo Match)> _specialLightnings = [];
    LightningHandler? _lightningHandler;

    /// <summary>The kind that a new block of the colour has.</summary>
    EBlockType KindWith(EBlockType kind, ECharacterType colour) =>
        kind == NORMAL
        && colour == LightningColour
        && _engine.PassiveItemController?.IsRunningPassiveLightning() == true
            ? PASSIVE_LIGHTNING
            : kind;

    /// <summary>A block goes. A lightning block strikes once.</summary>
    public void NoteLightning(Block block)
    {
        if (block is not BlockLightning { isUsed: false } lightning)
            return;
        lightning.isUsed = true;
        _explodedLightnings.Add(block.Index);
    }

    // --- strikes ---------------------------------------------------------------

    public IEnumerator Co_AttackLightning()
    {
        _lightningHandler ??= new(_engine);
        var targets = _lightningHandler.GetTargetsAsRequired(_explodedLightnings.Count);
        var flying = targets.Count;
        foreach (var (from, to) in _explodedLightnings.Zip(targets))
            _engine.gameEffector.DisplayAttackLightning(from, to, () => flying--);
        _explodedLightnings.Clear();
        while (flying > 0)
            yield return null;
        ExplodeByLightning(targets);
    }

    void ExplodeByLightning(List<int> targets)
    {
        if (targets.Count > 0)
            SoundManager.Instance.Play("lightning_attack", Sounds);
        SetWillExplode(targets, EExplodeDamage.DAMAGE_SPECIAL);
        foreach (var target in targets)
        {
            _engine.gameEffector.DisplaySpriteAnimation("db_attack_lightning", target);
            if (blocksData[target] is not null)
                _engine.boardLayer.ChangeGroundTileToWaterTile(
                    target,
                    EBoardType.WATER_TILE,
                    showEffect: false,
                    countMission: true
                );
        }
        SetExplodeInTargetList(-1, targets, EXPLODE_LIGHTNING, ECharacterType.RANDOM, NONE);
    }

    /// <summary>Blocks of the kind that a blast would hit; for one that is to leave the board, what lies below it. Plain ones are all that match.</summary>
    public IEnumerable<(int Cell, int Strength)> GetBlockIndiceForLightning(EBlockType kind)
    {
        foreach (var block in blocksData)
        {
            if (block is not { IsActive: true } || IsBlockExploding(block.Index))
                continue;
            if (
                kind == NORMAL
                    ? block.Type is < STEEL_BLOCK_START or > PASSIVE_START and < PASSIVE_MAX
                    : block.Type == kind
            )
            {
                if (block.IsAffectBySpecial)
                    yield return (block.Index, block is BlockObstacle ? block.ConditionValue : 0);
                else if (
                    block is BlockTriggerable
                    && IndexChecker.GetBottomIndex(block.Index) is >= 0 and var below
                    && blocksData[below] is { IsActive: true, IsAffectBySpecial: true }
                )
                    yield return (below, 0);
            }
        }
    }

    // --- large matches ---------------------------------------------------------

    /// <summary>Where other colours leave a special block, lightning turns what that would have hit into more of its kind, and all of it goes.</summary>
    IEnumerator Co_MakeLightnings()
    {
        SoundManager.Instance.Play("create_special_lightning_step_1", Sounds);
        var lists = _specialLightnings.ConvertAll(special => new Queue<int>(CellsOf(special.Index, special.Match)));
        _specialLightnings.Clear();
        HashSet<int> made = [];
        while (lists.Count > 0)
        {
            foreach (var list in lists)
                MakeNextLightning(list, made);
            lists.RemoveAll(static list => list.Count == 0);
            yield return Wait.Seconds(SecondsBetweenMade);
        }
        yield return Wait.Seconds(SecondsToStrike);
        List<int> cells = [.. made];
        SetWillExplode(cells, EExplodeDamage.DAMAGE_NORMAL);
        AddRbi(new() { indexs = cells });
    }

    void MakeNextLightning(Queue<int> cells, HashSet<int> made)
    {
        while (cells.TryDequeue(out var cell))
        {
            if (blocksData[cell] is not { Type: NORMAL, IsActive: true } block || _engine.obstacleLayer.IsExist(cell))
                continue;
            SoundManager.Instance.Play("create_special_lightning", Sounds);
            _engine.gameEffector.DisplaySpriteAnimation("db_create_special_lightning", cell);
            Replace(block, new(cell, PASSIVE_LIGHTNING, LightningColour));
            made.Add(cell);
            return;
        }
    }

    List<int> CellsOf(int index, RemoveBlocksInfo match)
    {
        if (match.specialMatchType == MATCH_SINGLE_CIRCLE)
            return IndexChecker.GetCircleIndexs(index);
        if (match.specialMatchType == MATCH_SINGLE_STRIPE)
            return IndexChecker.IsSameRow(match.indexs[0], match.indexs[1])
                ? IndexChecker.GetVerticalBlockIndexs(index)
                : IndexChecker.GetHorizontalBlockIndexs(index);
        List<int> cells = [.. IndexChecker.DefaultIndices.Where(cell => blocksData[cell] is { Type: NORMAL })];
        Rand.Game.Shuffle(cells);
        return cells[..Math.Min(cells.Count, MostMadeAtRandom)];
    }
}
