using ServerStatics;
using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;
using static Zemvora2.InGame.Data.Obstacles.SlotBoxData;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Every block of its colour charges a slot box. A full one draws how many of the blocks near it become special.</summary>
public sealed class SlotBoxHandler : ObstacleHandler
{
    const double SecondsBetween = 0.2;

    /// <summary>The chances in per cent to make one, two and so on, by how many blocks there are to choose from.</summary>
    static readonly int[][] _chances =
    [
        [],
        [100],
        [66, 34],
        [50, 33, 17],
        [40, 30, 20, 10],
        [33, 27, 20, 13, 7],
        [29, 24, 19, 14, 9, 5],
        [25, 21, 18, 14, 11, 7, 4],
        [22, 19, 17, 14, 11, 8, 6, 3],
    ];

    /// <summary>Blocks that another box has chosen in this turn.</summary>
    readonly HashSet<int> _taken = [];

    public SlotBoxHandler() => NextFlow = EGameFlow.FLOW_OBSTACLE_START;

    static SlotBoxData DataOf(Obstacle box) => (SlotBoxData)box.Data!;

    static bool IsFull(Obstacle box) => box.IsActive && DataOf(box).currChargeCount == 0;

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) { }

    public void DecreseChargeCount(ECharacterType colour, int count)
    {
        foreach (var box in GetObstacleList())
        {
            var data = DataOf(box);
            if (data.matchType != (int)colour || !box.IsActive || data.currChargeCount == 0)
                continue;
            data.currChargeCount = Math.Max(0, data.currChargeCount - count);
            Refresh(box);
        }
    }

    static void Refresh(Obstacle box)
    {
        box.Refresh(box.Data!);
        Play("slot_box_charge");
    }

    // --- its turn --------------------------------------------------------------

    public override bool CheckFlowToStart() => base.CheckFlowToStart() && GetObstacleList().Any(IsFull);

    public override void Reset()
    {
        base.Reset();
        _taken.Clear();
    }

    protected override void RunFlow() => StartCoroutineFlow();

    protected override IEnumerator Co_Running(object[] args) =>
        Co_Together(GetObstacleList().Where(IsFull).ToArray().Select(Co_Open));

    IEnumerator Co_Open(Obstacle obstacle)
    {
        var (box, data) = ((ObstacleSlotBox)obstacle, DataOf(obstacle));
        var cells = ChooseBlocks(box.Index, (ECreateDir)data.createDir);
        box.dragon_bone_object!.SetTimeScale(
            Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.slot_box_make_special_block)
        );

        Play("slot_box_open");
        Play("slot_box_rolling");
        yield return box.PlayToEnd("start");

        Play("slot_box_shooting");
        GameEngine.gameEffector.DisplaySlotBoxShot(box.Index, (ECreateDir)data.createDir);
        yield return box.Win(cells.Count);

        foreach (var cell in cells)
        {
            Play("slot_box_block_create");
            GameEngine.gameEffector.DisplaySpriteAnimation("db_slot_box_make_special", cell);
            GameEngine.ChangeBlockType(cell, BlockTypeOf((ECreateType)data.createType));
            yield return Wait.Seconds(SecondsBetween);
        }

        yield return box.PlayToEnd("end");
        box.dragon_bone_object.SetTimeScale(1);
        data.ResetCurrChargeCount();
        box.PlayIdle();
        Refresh(box);
    }

    static EBlockType BlockTypeOf(ECreateType type) =>
        type is > ECreateType.NONE and < ECreateType.RANDOM
            ? EBlockType.SPECIAL_BLIV_START + (int)type
            : (EBlockType)
                Rand.Game.Range((int)EBlockType.SPECIAL_BLIV_STRIPE_H, (int)EBlockType.SPECIAL_BLIV_RANDOM + 1);

    /// <summary>The nearest plain blocks that no other box has taken, as many as it draws.</summary>
    List<int> ChooseBlocks(int index, ECreateDir direction)
    {
        var possible = (
            direction switch
            {
                ECreateDir.HORIZONTAL => IndexChecker.GetHorizontalBlockIndicesZigzag(index),
                ECreateDir.VERTICAL => IndexChecker.GetVerticalBlockIndicesZigzag(index),
                _ => IndexChecker.GetEightDirectionIndices(index, isCW: true),
            }
        ).FindAll(cell => GameEngine.IsNormalBlockIndex(cell, checkSpecialType: true, checkObstacle: true));
        var count = Draw(possible.Count);
        return [.. possible.Where(_taken.Add).Take(count)];
    }

    static int Draw(int possible)
    {
        var chances = _chances[Math.Min(possible, _chances.Length - 1)];
        var drawn = Rand.Game.Range(0, 100);
        var count = 0;
        while (count < chances.Length && drawn >= 0)
            drawn -= chances[count++];
        return count;
    }
}
