namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleRainbowDice : AnimatedObstacle
{
    protected override string IdleLabel => $"idle_{HpValue}";

    public void ChangeType(ECharacterType colour) => GotoAndPlayAtBone(colour.ToString().ToLowerInvariant(), "head");

    /// <summary>A locked dice stands still.</summary>
    public void DisplayIdleAnimation()
    {
        PlayIdle();
        dragon_bone_object?.SetTimeScale(IsActive ? 1 : 0);
    }

    /// <summary>onTurn comes when another side is to show. A locked dice rolls too.</summary>
    public void DisplayRollAnimation(Action onTurn, Action onDone)
    {
        dragon_bone_object?.SetTimeScale(1);
        GotoAndPlay($"roll_{HpValue}", complete: onDone, trigger: onTurn);
    }

    /// <summary>Its top floor falls.</summary>
    public void DisplayDestroyAnimation(Action onDone) => GotoAndPlay($"destroy_{HpValue}", onDone);
}
