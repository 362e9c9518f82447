using ServerStatics;
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Grows a chain of arms over the board, one a turn: along the path of its stage, then wherever there is room.</summary>
public sealed class OctopusMinionHandler : MinionHandler
{
    const int NoCell = -1;

    /// <summary>The bridge that hangs from an octopus or an arm towards the next arm.</summary>
    readonly Dictionary<Obstacle, DragonBonesAnimation> _armBridgeDic = [];

    /// <summary>The arms of each octopus, in the order in which they grew.</summary>
    readonly Dictionary<Obstacle, List<Obstacle>> _obstacleArmDic = [];

    /// <summary>The chains that were cut since the last fall hurt but once.</summary>
    bool _isArmHited;

    List<Obstacle> ArmsOf(Obstacle octopus) => _obstacleArmDic.GetValueOrDefault(octopus) ?? [];

    public void AddOctopusArm(Obstacle octopus, Obstacle arm) => _obstacleArmDic[octopus] = [.. ArmsOf(octopus), arm];

    /// <summary>The end of its chain; without arms the octopus itself.</summary>
    public Obstacle GetLastArm(Obstacle octopus) => ArmsOf(octopus).LastOrDefault() ?? octopus;

    public int GetLastArmIndex(Obstacle octopus) => GetLastArm(octopus).Index;

    // --- where to ----------------------------------------------------------------

    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion)
    {
        if (ArmsOf(minion).Count == OctopusMinionData.MAX_ATTACK_COUNT)
            return [];
        var data = (OctopusMinionData)minion.Data;
        return (MinionData.EAttackType)data.attackType switch
        {
            MinionData.EAttackType.RANGE when !CheckRange(minion, data) => ClaimFirst(
                [GetTargetIndexByRange(minion, data)],
                static cell => cell != NoCell
            ),
            MinionData.EAttackType.RANGE or MinionData.EAttackType.DEFAULT => Claim(
                GetAttackTargetIndexByRandom(GetLastArmIndex(minion))
            ),
            _ => [],
        };
    }

    bool CheckAttackableIndex(int cell) =>
        !IsClaimed(cell) && InGameTypeHelper.IsCommonBlock(GameEngine.GetBlock(cell)) && !Layer.IsExist(cell);

    List<int> GetAttackTargetIndexByRandom(int chainEnd) =>
        [.. Shuffled(Around(chainEnd)).Where(CheckAttackableIndex).Take(1)];

    static List<int> GetRange(OctopusMinionData data) => StageText.Cells(data.attackListRange);

    /// <summary>Whether the path of its stage is used up.</summary>
    bool CheckRange(ObstacleMinion octopus, OctopusMinionData data) => ArmsOf(octopus).Count >= GetRange(data).Count;

    /// <summary>The cell of the path that follows the chain's end. When that is taken the octopus waits for it.</summary>
    int GetTargetIndexByRange(ObstacleMinion octopus, OctopusMinionData data)
    {
        var (path, last) = (GetRange(data), GetLastArmIndex(octopus));
        var following = path.Skip(1).Where((_, before) => path[before] == last);
        var wanted = last == octopus.Index ? path.Take(1).Concat(following) : following;
        return wanted.FirstOrDefault(CheckAttackableIndex, NoCell);
    }

    // --- growing -----------------------------------------------------------------

    protected override IEnumerator Co_Attack(ObstacleMinion minion, List<int> targets)
    {
        var (from, cell) = (GetLastArm(minion), targets[0]);
        var speed = Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.octopus_minion_make_arm);
        var bridge = GameEngine.gameEffector.GetBoneEffect(
            EInGameEffect.DB_OCTOPUS_ARM_BRIDGE,
            Vector2.Zero,
            sortingOrder: 0
        );
        bridge.Object.SetParent(from.Object, keepWorld: false);
        bridge.Object.Depth = (float)EObstacleDepth.OCTOPUS_ARM_BRIDGE;
        _armBridgeDic[from] = bridge;
        Play("octopus_bridge");
        yield return bridge.Play(GetLabelByDirection(IndexChecker.GetDirectionAToB(from.Index, cell)), speed);
        yield return GameEngine.gameEffector.PlayToEnd(EInGameEffect.DB_OCTOPUS_ARM, "create", cell, speed);

        var record = ObstacleData.CreateObstacleData<OctopusArmData>(EObstacleType.OCTOPUS_ARM, cell, hp: 1);
        record.parent = minion;
        AddOctopusArm(minion, Layer.CreateObstacleHasData(record, isAddList: true)!);
        GameEngine.GetBlock(cell)?.SetBlockState(EBlockState.CATCH);
    }

    static string GetLabelByDirection(EDirection direction) =>
        direction switch
        {
            EDirection.TOP => "top",
            EDirection.TR => "top_right",
            EDirection.RIGHT => "right",
            EDirection.BR => "right_bottom",
            EDirection.BOTTOM => "bottom",
            EDirection.BL => "left_bottom",
            EDirection.LEFT => "left",
            EDirection.TL => "left_top",
            _ => "",
        };

    // --- cutting -----------------------------------------------------------------

    /// <summary>The arm goes, and those that grew after it.</summary>
    public void CutOctopusArm(Obstacle arm, bool noHitCut)
    {
        if (arm.Data is not OctopusArmData { parent: { } octopus })
            return;
        var arms = ArmsOf(octopus);
        var place = arms.IndexOf(arm);
        if (place < 0)
            return;
        _obstacleArmDic[octopus] = arms[..place];
        CutArmBridge(GetLastArm(octopus));
        foreach (var lost in arms[place..])
        {
            CutArmBridge(lost);
            Layer.DestroyOctopusArm(lost);
        }
        if (noHitCut || _isArmHited)
            return;
        _isArmHited = true;
        CheckHit(octopus.Index, ERemoveBlockInfo.MATCH_SINGLE_THREE);
    }

    /// <summary>The bridge goes back to its pool, and must outlive what it hung from.</summary>
    public void CutArmBridge(Obstacle from)
    {
        if (!_armBridgeDic.Remove(from, out var bridge))
            return;
        bridge.Hide();
        bridge.Object.SetParent(GameEngine.gameEffector.Object);
    }

    public override void ResetAfterSliding() => _isArmHited = false;

    /// <summary>However it goes, its arms go with it.</summary>
    public override void RemoveObstacle(Obstacle obstacle)
    {
        base.RemoveObstacle(obstacle);
        ReleaseAllOctopusArm(obstacle);
    }

    public void ReleaseAllOctopusArm(Obstacle octopus)
    {
        if (ArmsOf(octopus) is [var first, ..])
            CutOctopusArm(first, noHitCut: true);
    }
}
