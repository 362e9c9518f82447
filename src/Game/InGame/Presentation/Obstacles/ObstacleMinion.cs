using ServerStatics;

namespace Zemvora2;

/// <summary>A minion: it looks as strong as it is, and shows its strength once it has been hit or touched.</summary>
public abstract class ObstacleMinion : AnimatedObstacle
{
    // A label is one of these beginnings and one of the three strengths.
    public const string IDLE_ = "minion_",
        HIT_ = "hit_",
        ATTACK_ = "attack_";
    public const string HIGH = "high",
        MEDIUM = "medium",
        LOW = "low";
    public const string DIE = "minion_die";

    /// <summary>Before the wood that a carpenter builds under itself, behind a box that holds it.</summary>
    public const float StandingDepth = -0.5f;

    MinionGauge? _gauge;

    public new MinionData Data => (MinionData)base.Data!;

    protected override string IdleLabel => IDLE_ + GetHPLabel(Data);

    public static string GetHPLabel(MinionData data) =>
        data.hp > 2 * (data.healthPoint / 3) ? HIGH
        : data.hp > data.healthPoint / 3 ? MEDIUM
        : LOW;

    /// <summary>One whose stage names no strength begins with all of its health.</summary>
    public override void SetData(ObstacleData data)
    {
        if (data is MinionData { hp: 0 } minion)
            minion.hp = minion.healthPoint;
        base.SetData(data);
    }

    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        Object.Depth = StandingDepth;
        _gauge = MinionGauge.Create(Object, data.hp);
    }

    public override void SetLock(bool isLocked)
    {
        SetActiveGauge(false);
        IsActive = !isLocked;
        ShowLockedLook(isLocked);
    }

    // --- the gauge ---------------------------------------------------------------

    public int MaxHp() => _gauge?.MaxHp() ?? 0;

    public void RefreshGauge(int hp)
    {
        _gauge?.Refresh(hp);
        SetActiveGauge(true);
    }

    public void SetActiveGauge(bool show)
    {
        if (IsActive)
            _gauge?.Object.SetActive(show);
    }

    // --- animations --------------------------------------------------------------

    public void DisplayIdleAnimation(string hpLabel) => GotoAndPlay(IDLE_ + hpLabel);

    public virtual void HitMinion(int hp, string hpLabel)
    {
        DisplayHitAnimation(hpLabel, onDone: null);
        RefreshGauge(hp);
    }

    public virtual void DisplayHitAnimation(string hpLabel, Action? onDone) =>
        PlayThenIdle(HIT_ + hpLabel, hpLabel, onDone);

    public virtual void DisplayAttackAnimation(string hpLabel, Action? onDone)
    {
        dragon_bone_object!.SetTimeScale(Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.minion_attack));
        PlayThenIdle(ATTACK_ + hpLabel, hpLabel, SlowDown);

        void SlowDown()
        {
            dragon_bone_object.SetTimeScale(1);
            onDone?.Invoke();
        }
    }

    /// <summary>The same as a sequence, which also ends when the minion is taken away meanwhile.</summary>
    public IEnumerator DisplayAttackAnimation(string hpLabel)
    {
        var isOver = false;
        DisplayAttackAnimation(hpLabel, () => isOver = true);
        yield return Wait.For(() => isOver || !this.Exists());
    }

    public void DisplayDieAnimation(Action onDone)
    {
        _gauge?.Object.Destroy();
        _gauge = null;
        GotoAndPlay(DIE, onDone);
    }

    protected void PlayThenIdle(string label, string hpLabel, Action? onDone)
    {
        GotoAndPlay(label, GoOn);

        void GoOn()
        {
            DisplayIdleAnimation(hpLabel);
            onDone?.Invoke();
        }
    }
}
