using ServerStatics;
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2;

/// <summary>A minion: it looks as strong as it is, and shows its strength once it has been hit or touched.</summary>
public abstract class ObstacleMinion : AnimatedObstacle
{
    MinionGauge? _gauge;

    public new MinionData Data => (MinionData)base.Data!;
    public virtual string HPLabel => Data.GetHPLabel();

    protected override string IdleLabel => $"minion_{HPLabel}";
    protected virtual string DieLabel => "minion_die";

    /// <summary>Between 0 and 1.</summary>
    protected virtual float Strength => (float)Data.hp / Data.healthPoint;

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
        // It may stand on something that came later.
        Object.Depth = -1;
        if (!App.IsHeadless)
            _gauge = new SceneObject("MinionGauge", Object)
            {
                Position = new(0, EConfig.TileObject.HEIGHT * -0.36f, -10),
            }.Add<MinionGauge>();
        SetActiveGauge(false);
    }

    public void SetActiveGauge(bool isShown)
    {
        if (_gauge is null || !IsActive)
            return;
        _gauge.Refresh(Strength);
        _gauge.Object.SetActive(isShown);
    }

    public void HitMinion()
    {
        PlayOnce($"hit_{HPLabel}");
        SetActiveGauge(true);
    }

    public IEnumerator Co_DisplayAttackAnimation()
    {
        dragon_bone_object!.SetTimeScale(Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.minion_attack));
        yield return PlayToEnd($"attack_{HPLabel}");
        dragon_bone_object.SetTimeScale(1);
        PlayIdle();
    }

    /// <summary>It is off the board already, and dies before everybody's eyes.</summary>
    public override void Destroy()
    {
        _gauge?.Object.Destroy();
        GotoAndPlay(DieLabel, base.Destroy);
    }
}
