namespace Zemvora2.InGame.Data.Obstacles;

/// <summary>The king bears its hits in three steps, and at each step calls other minions.</summary>
public sealed class KingMinionData() : MultiIndexObstacleData(ESize.TWO_BY_TWO)
{
    public enum EHPStatus
    {
        HIGH = 0,
        MEDIUM = 1,
        LOW = 2,
    }

    public int king_hp;

    // Cells, strengths and kinds of the minions that come with each step.
    public string step0_pos = "",
        step0_hp = "",
        step0_type = "";
    public string step1_pos = "",
        step1_hp = "",
        step1_type = "";
    public string step2_pos = "",
        step2_hp = "",
        step2_type = "";

    /// <summary>The step of the last hit.</summary>
    public EHPStatus lastHp;

    /// <summary>It has come to a new step and has not called anybody yet.</summary>
    public bool needFlow;

    public override void BindCustomData()
    {
        hp = king_hp;
        lastHp = GetStatus();
    }

    public EHPStatus GetStatus() =>
        hp <= king_hp / 3 ? EHPStatus.LOW
        : hp <= king_hp / 3 * 2 ? EHPStatus.MEDIUM
        : EHPStatus.HIGH;

    public string GetHPLabel() => GetStatus().ToString().ToLowerInvariant();

    /// <summary>Whom it calls now. What the stage leaves incomplete is reported and left out.</summary>
    public List<MinionData> GetStepInfo()
    {
        var (cells, strengths, kinds) = GetStatus() switch
        {
            EHPStatus.HIGH => (step0_pos, step0_hp, step0_type),
            EHPStatus.MEDIUM => (step1_pos, step1_hp, step1_type),
            _ => (step2_pos, step2_hp, step2_type),
        };
        List<MinionData> minions = [];
        var (allCells, allStrengths, allKinds) = (
            StageText.ValidInts(cells),
            StageText.ValidInts(strengths),
            StageText.ValidInts(kinds)
        );
        foreach (var ((cell, strength), kind) in allCells.Zip(allStrengths).Zip(allKinds))
        {
            if (!BlockBoard.IsVaildArea(cell) || Kinds.NewData((EObstacleType)kind) is not MinionData minion)
                continue;
            (minion.index, minion.type) = (cell, kind);
            minion.SetCreationValues(strength, 0, isBlackHole: false);
            minions.Add(minion);
        }
        if (minions.Count != Math.Max(allCells.Count, Math.Max(allStrengths.Count, allKinds.Count)))
            KzmDebug.LogWarning(
                $"The king on cell {index} can't call all of the minions {kinds} with {strengths} hits on {cells}"
            );
        return minions;
    }

    public static int GetDamage(ERemoveBlockInfo kind) =>
        kind is ERemoveBlockInfo.ACTION_SPECIAL_BLOCK or ERemoveBlockInfo.EXPLODE_LIGHTNING
            ? 10
            : MinionData.GetDamage(kind);
}
