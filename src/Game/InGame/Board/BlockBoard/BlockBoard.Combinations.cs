/*
 * Decides what a swap involving special blocks does and which cells it removes.
 * CheckMatchedSpecialBlock sorts the pair and picks a path. Where a random block takes part, the
 * removal records are added at once; two stripes or circles only enter the animation queue, and
 * PlaySpecialCombine works out their cells and adds the record when their turn comes. Both paths
 * rely on blocksData, the pending marks in _willExplode and the list of removal records, which
 * ExplodeBlockList carries out once the queue is empty.
 */
using static Zemvora2.EAnimation;
using static Zemvora2.ERemoveBlockInfo;

namespace Zemvora2.InGame;

// Two special blocks swapped with each other, or a random block with anything that has a colour.
partial class BlockBoard
{
    /// <summary>
    /// The order of the values matters: CheckMatchedSpecialBlock compares them to put the lower
    /// sort first, and _combinations holds its keys only in that order.
    /// </summary>
    enum Sort
    {
        Other,
        Stripe,
        Circle,
        Random,
    }

    sealed record Combination(ERemoveBlockInfo Kind, EAnimation Animation, string? Sound);

    /// <summary>By the sorts of the two blocks, the lower one first.</summary>
    static readonly Dictionary<(Sort, Sort), Combination> _combinations = new()
    {
        [(Sort.Stripe, Sort.Stripe)] = new(COMBINE_STRIPE_STRIPE, EXPLODE_STRIPE_STRIPE, null),
        [(Sort.Stripe, Sort.Circle)] = new(COMBINE_STRIPE_CIRCLE, EXPLODE_STRIPE_CIRCLE, "cross_sprite_circle"),
        [(Sort.Circle, Sort.Circle)] = new(COMBINE_CIRCLE_CIRCLE, EXPLODE_CIRCLE_CIRCLE, "cross_circle_circle"),
        [(Sort.Stripe, Sort.Random)] = new(COMBINE_STRIPE_RANDOM, CREATE_STRIPE, "cross_sprite_random"),
        [(Sort.Circle, Sort.Random)] = new(COMBINE_CIRCLE_RANDOM, CREATE_CIRCLE, "cross_circle_random"),
        [(Sort.Random, Sort.Random)] = new(COMBINE_RANDOM_RANDOM, EXPLODE_RANDOMBLIV_RANDOMBLIV, "cross_random_random"),
    };

    static Sort SortOf(Block? block) =>
        InGameTypeHelper.IsStripeBliv(block) ? Sort.Stripe
        : InGameTypeHelper.IsCircleBliv(block) ? Sort.Circle
        : InGameTypeHelper.IsRandomBliv(block) ? Sort.Random
        : Sort.Other;

    /// <summary>Two swapped blocks combine.</summary>
    public bool CheckMatchedSpecialBlock(int srcIndex, int dstIndex)
    {
        // Swapping a circle (2) onto a stripe (1) gives low = dstIndex and high = srcIndex, so the
        // pair is (Stripe, Circle) and one table entry serves both directions. With equal sorts
        // the source is low.
        var (low, high) =
            SortOf(blocksData[srcIndex]) <= SortOf(blocksData[dstIndex]) ? (srcIndex, dstIndex) : (dstIndex, srcIndex);
        var pair = (SortOf(blocksData[low]), SortOf(blocksData[high]));
        if (pair == (Sort.Other, Sort.Random))
            return TakeColour(blocksData[low]!, high);
        // Two blocks of sort Other, or one of them with a stripe or circle, have no entry, and the
        // swap is refused before anything has changed.
        if (!_combinations.TryGetValue(pair, out var combination))
            return false;

        if (pair == (Sort.Random, Sort.Random))
            TakeEveryColour([srcIndex, dstIndex]);
        else if (pair.Item2 == Sort.Random)
            MultiplySpecial(combination, blocksData[low]!.CharacterType, [srcIndex, dstIndex]);
        else
            _engine.SetAnimation(dstIndex, combination.Animation, targets: [srcIndex]);
        if (combination.Sound is { } sound)
            SoundManager.Instance.Play(sound, Sounds);
        _engine.CheckMissionAndDelayCount(blocksData[dstIndex], combination.Kind);
        return true;
    }

    /// <summary>A random block takes every block of the colour that it was swapped with.</summary>
    bool TakeColour(Block other, int random)
    {
        // Leaves before any mark or record is made, so the caller reports that nothing combined.
        if (other.Type == EBlockType.BILLIARD_BALL || other.CharacterType == ECharacterType.NONE)
            return false;
        JoinOnWater([other.Index, random]);
        var cells = GetRandomBlivIndexs(other.CharacterType, NONE);
        RemoveDuplicatedRbiForRandomBlivSwap(cells);
        // Added after the filter, so the random block stays in its own record. Because
        // explodeSpIndex names it too, ExplodeSpecialOfRecord removes it instead of firing it once
        // more.
        cells.Insert(0, random);
        SetWillExplode(cells, EExplodeDamage.DAMAGE_NORMAL);
        AddRbi(
            new()
            {
                specialMatchType = EXPLODE_SINGLE_RANDOM,
                explodeSpIndex = [random],
                indexs = cells,
            }
        );
        return true;
    }

    /// <summary>What a match of this swap turns into a special stays with the match.</summary>
    void RemoveDuplicatedRbiForRandomBlivSwap(List<int> cells)
    {
        // A cell shared with a match that makes no special may stand in both records; Explode
        // passes over a block that is already on its way out.
        foreach (var match in _remBlocksInfo.Where(MakesSpecial))
            cells.RemoveAll(match.indexs.Contains);
    }

    /// <summary>Every block of the special's colour becomes such a special and fires. Matches of the same swap are dropped.</summary>
    void MultiplySpecial(Combination combination, ECharacterType colour, List<int> swapped)
    {
        var cells = GetRandomBlivIndexs(colour, combination.Kind);
        // The swapped two are not turned into new specials; they take their hit through
        // ExplodeOtherObjectBySpecialCombine below.
        cells.RemoveAll(swapped.Contains);
        if (JoinOnWater(swapped))
            Water!.ChangeWaterTileImmediately();
        else
            Water?.SetSpecialOnTheWater(cells);
        Queue(
            new()
            {
                id = combination.Animation,
                indexs = [.. swapped],
                targetIndexs = [.. cells],
            }
        );
        // Removals wait for an empty queue, so this pause holds them back after the new specials
        // have been queued.
        _engine.animController.AddIdleAnimation(0.5f);
        ExplodeOtherObjectBySpecialCombine(swapped, combination.Kind);
        // Has to come before AddRbi, or the new record would go along with the dropped matches.
        ClearRbi();
        AddRbi(
            new()
            {
                specialMatchType = combination.Kind,
                explodeSpIndex = [swapped[1]],
                indexs = cells,
            }
        );
    }

    /// <summary>Two random blocks take the whole board, one colour after the other.</summary>
    void TakeEveryColour(List<int> swapped)
    {
        JoinOnWater(swapped);
        List<ECharacterType> colours =
        [
            ECharacterType.TIRPO,
            ECharacterType.VANU,
            ECharacterType.SOLPA,
            ECharacterType.KETRAB,
            ECharacterType.UVE,
            ECharacterType.WIXA,
        ];
        // Shuffled before the conditional colours are added, so those come last, QEP ahead of
        // LIGHTNING.
        Rand.Game.Shuffle(colours);
        if (GameInfo.IsQepEnable())
            colours.Add(ECharacterType.QEP);
        if (IsLightningRunning)
            colours.Add(ECharacterType.LIGHTNING);
        // Each colour gets its own record because PresentEveryColour queues one step per record; a
        // colour without cells takes no step. If six such records are the only ones, each step
        // lasts a fifth of the play time.
        foreach (var colour in colours)
            if (GetRandomBlivIndexs(colour, NONE) is { Count: > 0 } cells)
                AddRbi(
                    new()
                    {
                        specialMatchType = COMBINE_RANDOM_RANDOM,
                        explodeSpIndex = [.. swapped],
                        indexs = cells,
                    }
                );
        ExplodeOtherObjectBySpecialCombine(swapped, COMBINE_RANDOM_RANDOM);
    }

    /// <summary>The two specials themselves hit what is at and around them.</summary>
    void ExplodeOtherObjectBySpecialCombine(List<int> swapped, ERemoveBlockInfo kind)
    {
        // A cell marked with exactly DAMAGE_NORMAL takes no further marks, so a match's mark left
        // here would keep out the special one.
        if (kind is COMBINE_STRIPE_RANDOM or COMBINE_CIRCLE_RANDOM)
            swapped.ForEach(ClearWillExplode);
        // The special mark goes first for the same reason. On an unmarked cell two random blocks
        // then leave SPECIAL plus NORMAL, and CheckObjectExplode spends both; in the other order
        // SPECIAL would be turned away.
        SetWillExplode(swapped, EExplodeDamage.DAMAGE_SPECIAL);
        if (kind == COMBINE_RANDOM_RANDOM)
            SetWillExplode(swapped, EExplodeDamage.DAMAGE_NORMAL);
        foreach (var index in swapped)
            ExplodeOtherObject(index, kind);
    }

    /// <summary>The blast of two stripes or circles, when its turn in the animation queue comes.</summary>
    public void PlaySpecialCombine(InGameAnimationInfo info)
    {
        var (index, other) = (info.indexs[0], info.targetIndexs[0]);
        Water?.AddMatchedIndex([index, other]);
        // The entry has waited in the queue, and an earlier blast may have taken the block by now.
        if (!IsVaildArea(index) || blocksData[index] is null || IsBlockExploding(index))
            return;
        var (kind, cells) = info.id switch
        {
            EXPLODE_CIRCLE_CIRCLE => (COMBINE_CIRCLE_CIRCLE, GetDoubleCircleIndexs(index)),
            EXPLODE_STRIPE_CIRCLE => (COMBINE_STRIPE_CIRCLE, GetStripeCircleIndexs(index)),
            EXPLODE_STRIPE_STRIPE => (COMBINE_STRIPE_STRIPE, RowAndColumn(index)),
            _ => (NONE, []),
        };
        if (kind == COMBINE_CIRCLE_CIRCLE)
            _engine.gameEffector.DisplayCircleBlivExplodeEffect(index, ERemoveBlockInfo.COMBINE_CIRCLE_CIRCLE, "play");
        else if (kind != NONE)
        {
            // The 3 goes with the three rows and columns that GetStripeCircleIndexs lists.
            var range = kind == COMBINE_STRIPE_CIRCLE ? 3 : 1;
            _engine.gameEffector.DisplayStripeBulletEffect(index, "play", isVertical: true, range);
            _engine.gameEffector.DisplayStripeBulletEffect(index, "play", isVertical: false, range);
        }
        Water?.SetSpecialCombine(index, kind, cells);
        // Both specials are named in explodeSpIndex, so they go with this blast and do not queue
        // another of their own.
        AddRbi(
            new()
            {
                specialMatchType = kind,
                explodeSpIndex = [index, other],
                indexs = cells,
            }
        );
        // The mark is added once per listing, so a crossing cell of stripe and circle can collect
        // it twice, while Explode drops the repeats from the record.
        SetWillExplode(cells, EExplodeDamage.DAMAGE_SPECIAL);
    }

    /// <summary>
    /// Without repeats, each cell is marked just once by the blast.
    /// </summary>
    public static List<int> GetDoubleCircleIndexs(int index) =>
        [.. IndexChecker.GetDoubleCircleIndexs(index).Distinct()];

    /// <summary>Three rows and three columns; where they cross, a cell is listed twice.</summary>
    public List<int> GetStripeCircleIndexs(int index) => [.. ThreeRows(index), .. ThreeColumns(index)];

    List<int> RowAndColumn(int index) => [.. GetHorizontalBlockIndexs(index), .. GetVerticalBlockIndexs(index)];

    /// <summary>
    /// The vertical neighbours choose the rows, and each adds its own horizontal list; ThreeColumns
    /// does the same the other way round.
    /// </summary>
    List<int> ThreeRows(int index) =>
        [.. IndexChecker.AboveToBelow(index).SelectMany(cell => GetHorizontalBlockIndexs(cell))];

    List<int> ThreeColumns(int index) =>
        [.. IndexChecker.LeftToRight(index).SelectMany(cell => GetVerticalBlockIndexs(cell))];
}
