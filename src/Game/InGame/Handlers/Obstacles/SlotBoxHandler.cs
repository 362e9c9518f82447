/*
 * Counts slot boxes down by the blocks of their colour and lets each one that has reached zero
 * turn blocks near it into special ones. DecreseChargeCount lowers the count, and RunFlow starts
 * Co_Running for every active box at zero. That coroutine draws a number from the gacha list,
 * takes the nearest fitting cells, plays the animations around the change and charges the box
 * anew. The boxes share _duplicatedIndexList, so no cell is chosen twice before Reset empties it.
 */
using ServerStatics;
using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;
using static Zemvora2.InGame.Data.Obstacles.SlotBoxData;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Every block of its colour charges a slot box. A full one draws how many of the blocks near it become special.</summary>
public sealed partial class SlotBoxHandler : UnhurtHandler
{
    const double SecondsBetween = 0.2;

    readonly SlotBoxGachaList _gachaList = new();

    /// <summary>Cells that a box has chosen in this turn.</summary>
    readonly HashSet<int> _duplicatedIndexList = [];

    public SlotBoxHandler() => NextFlow = EGameFlow.FLOW_OBSTACLE_START;

    // --- charging --------------------------------------------------------------

    public override void InitShape(Obstacle box) => DisplayChargeCount((ObstacleSlotBox)box);

    /// <summary>
    /// The count stops at zero because RunFlow looks for exactly zero: with 2 left and 5 blocks it
    /// becomes 0, not -3, and the surplus is lost.
    /// </summary>
    public void DecreseChargeCount(ECharacterType colour, int count)
    {
        foreach (var box in GetActiveObstacles<ObstacleSlotBox>().Where(box => box.Data.matchType == (int)colour))
        {
            box.Data.currChargeCount = Math.Max(0, box.Data.currChargeCount - count);
            DisplayChargeCount(box);
        }
    }

    public void DisplayChargeCount(int index)
    {
        if (GetObstacle<ObstacleSlotBox>(index) is { } box)
            DisplayChargeCount(box);
    }

    /// <summary>
    /// InitShape comes through here too, so the sound also plays when a box is set up.
    /// </summary>
    public static void DisplayChargeCount(ObstacleSlotBox box)
    {
        box.ShowCharge();
        Play("slot_box_charge");
    }

    // --- where and what it makes -------------------------------------------------

    /// <summary>A box that names no kind makes any.</summary>
    public static EBlockType GetBlockType(ECreateType type) =>
        type switch
        {
            ECreateType.HORIZONTAL => EBlockType.SPECIAL_BLIV_STRIPE_H,
            ECreateType.VERTICAL => EBlockType.SPECIAL_BLIV_STRIPE_V,
            ECreateType.CIRCLE => EBlockType.SPECIAL_BLIV_CIRCLE,
            _ => (EBlockType)
                Rand.Game.Range((int)EBlockType.SPECIAL_BLIV_STRIPE_H, (int)EBlockType.SPECIAL_BLIV_RANDOM + 1),
        };

    /// <summary>The nearest first. A box that names no direction reaches its neighbours.</summary>
    public static List<int> GetTargetList(ECreateDir direction, int index) =>
        direction switch
        {
            ECreateDir.HORIZONTAL => IndexChecker.GetHorizontalBlockIndicesZigzag(index),
            ECreateDir.VERTICAL => IndexChecker.GetVerticalBlockIndicesZigzag(index),
            _ => IndexChecker.GetEightDirectionIndices(index, isCW: true),
        };

    /// <summary>
    /// Filtering keeps the order of GetTargetList, which is why taking cells from the front in
    /// Co_Running gives the nearest ones.
    /// </summary>
    public List<int> GetChangePossibleIndices(ECreateDir direction, int index) =>
        GetTargetList(direction, index)
            .FindAll(cell => GameEngine.IsNormalBlockIndex(cell, checkSpecialType: true, checkObstacle: true));

    // --- its turn --------------------------------------------------------------

    protected override void RunFlow() =>
        StartFlowForEach(GetActiveObstacles<ObstacleSlotBox>().FindAll(static box => box.Data.currChargeCount == 0));

    protected override IEnumerator Co_Running(object[] args)
    {
        var box = (ObstacleSlotBox)args[0];
        var direction = (ECreateDir)box.Data.createDir;
        var candidates = GetChangePossibleIndices(direction, box.Index);
        // With three candidates the chances are 50, 33 and 17. A draw of 60 leaves 10 after the
        // first row and falls below zero at the second, so two cells are chosen. With no
        // candidates the number is 0.
        var drawn = _gachaList.GetSelectedNum(candidates.Count).selectNum;
        // The draw counts candidates that another box has already chosen, so fewer cells may be
        // left than drawn: of 5 candidates with 3 taken, a draw of 4 gives 2.
        List<int> cells = [.. candidates.Except(_duplicatedIndexList).Take(drawn)];
        // Noted before the first wait, so a box that starts while this one is still playing
        // already sees these cells as taken.
        _duplicatedIndexList.UnionWith(cells);

        var speed = Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.slot_box_make_special_block);
        // The speed holds for all animations of the box in this run, and is set back to 1 after
        // the last.
        box.dragon_bone_object!.SetTimeScale(speed);
        yield return Co_DisplayStartAnimation(box);
        // Shows the number of cells really chosen, which can be lower than the number drawn.
        yield return Co_DisplayWinAnimation(box, cells.Count, direction);
        yield return Co_DisplayMakeSpecialBlockAnimation(cells, (ECreateType)box.Data.createType);
        yield return Co_DisplayEndAnimation(box);
        box.dragon_bone_object.SetTimeScale(1);
    }

    static IEnumerator Co_DisplayStartAnimation(Obstacle box)
    {
        Play("slot_box_open");
        Play("slot_box_rolling");
        yield return box.PlayToEnd("start");
    }

    IEnumerator Co_DisplayWinAnimation(Obstacle box, int count, ECreateDir direction)
    {
        // The animation starts here but is awaited last, so the number, the sound and the shot run
        // along with it.
        var end = box.PlayToEnd("win");
        box.GotoAndPlayAtBone($"s_{count}", "selected_number");
        Play("slot_box_shooting");
        GameEngine.gameEffector.DisplaySlotBoxShot(box.Index, direction);
        yield return end;
    }

    IEnumerator Co_DisplayMakeSpecialBlockAnimation(List<int> cells, ECreateType type)
    {
        List<IWait> sparkles = [];
        foreach (var cell in cells)
        {
            Play("slot_box_block_create");
            sparkles.Add(GameEngine.gameEffector.PlayToEnd(EInGameEffect.DB_SLOT_BOX_MAKE_SPECIAL_BLOCK, "play", cell));
            // The kind is drawn for each cell, so a box that names none can make different ones in
            // one go.
            GameEngine.ChangeBlockType(cell, GetBlockType(type));
            yield return Wait.Seconds(SecondsBetween);
        }
        // The sparkles overlap: the next cell does not wait for the one before to finish, so those
        // still playing are awaited here.
        foreach (var sparkle in sparkles)
            yield return sparkle;
    }

    static IEnumerator Co_DisplayEndAnimation(ObstacleSlotBox box)
    {
        yield return box.PlayToEnd("end");
        // Until now the count has stayed at zero. It must be reset before DisplayChargeCount, or
        // the box would show itself as full, and RunFlow would pick it again.
        box.Data.ResetCurrChargeCount();
        box.PlayIdle();
        DisplayChargeCount(box);
    }

    public override void Reset()
    {
        base.Reset();
        _duplicatedIndexList.Clear();
    }
}
