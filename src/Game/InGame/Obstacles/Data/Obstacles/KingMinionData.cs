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

    public int king_hp;

    Dictionary<EHPStatus, KingStepInfo> _stepInfos = [];

    /// <summary>The step of the last hit.</summary>
    public EHPStatus lastHp;

    /// <summary>It has come to a new step and has not called anybody yet.</summary>
    public bool needFlow;

    (string Cells, string Strengths, string Kinds)[] StepTexts =>
        [(step0_pos, step0_hp, step0_type), (step1_pos, step1_hp, step1_type), (step2_pos, step2_hp, step2_type)];

    public override void BindCustomData()
    {
        hp = king_hp;
        _stepInfos = [];
        foreach (var (step, texts) in StepTexts.Index())
        {
            var info = new KingStepInfo();
            info.SetData(texts.Cells, texts.Strengths, texts.Kinds);
            _stepInfos[(EHPStatus)step] = info;
        }
        lastHp = GetStatus();
    }

    public EHPStatus GetStatus() =>
        hp <= king_hp / 3 ? EHPStatus.LOW
        : hp <= king_hp / 3 * 2 ? EHPStatus.MEDIUM
        : EHPStatus.HIGH;

    /// <summary>Whom it calls now.</summary>
    public KingStepInfo GetStepInfo() => _stepInfos[GetStatus()];

    public static int GetDamage(ERemoveBlockInfo kind) =>
        kind is ERemoveBlockInfo.ACTION_SPECIAL_BLOCK or ERemoveBlockInfo.EXPLODE_LIGHTNING
            ? 10
            : MinionData.GetDamage(kind);

    /// <summary>A stage has one king, whose entry needs no cell.</summary>
    public override void Export(JsonNode json)
    {
        json.SetText("king_hp", king_hp);
        json.SetText("need_step", StepTexts.Length);
        foreach (var (step, texts) in StepTexts.Index())
        {
            json[$"step{step}_pos"] = texts.Cells;
            json[$"step{step}_hp"] = texts.Strengths;
            json[$"step{step}_type"] = texts.Kinds;
        }
    }
}

/// <summary>The minions that the king calls at one step.</summary>
public sealed class KingStepInfo
{
    public List<int> indexList { get; } = [];
    public List<int> hpList { get; } = [];
    public List<EObstacleType> typeList { get; } = [];

    public void SetData(string positions, string strengths, string kinds)
    {
        indexList.AddRange(StageText.Ints(positions));
        hpList.AddRange(StageText.Ints(strengths));
        typeList.AddRange(StageText.Ints(kinds).Select(static kind => (EObstacleType)kind));
    }
}
