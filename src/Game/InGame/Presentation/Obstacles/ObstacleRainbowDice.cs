/*
 * Shows a dice whose labels are chosen by its hit points and whose faces are recoloured slot by
 * slot. Draw colours the faces once the base has drawn the figure, and ChangeType does it again
 * for a new colour. SetLock and DisplayIdleAnimation stop or run the figure's time, which a roll
 * sets going, so DisplayIdleAnimation has to follow a roll to bring a locked dice to rest.
 */
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleRainbowDice : AnimatedObstacle
{
    static readonly string[] _colouredSlots =
    [
        "head",
        "glow",
        "bside2",
        "aside2",
        "bside4",
        "aside4",
        "bside2_2",
        "aside2_2",
        "bside4_2",
        "aside4_2",
        "right",
        "left",
        "side_bottom",
        "side_top",
    ];

    protected override string IdleLabel => $"idle_{HpValue}";

    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        // RANDOM and the values below it name no colour, so the slots stay as the base drew them.
        if (((RainbowDiceData)data).currType is > ECharacterType.RANDOM and var colour)
            ChangeType(colour);
    }

    /// <summary>Empty for what is none of the six colours.</summary>
    public static string GetLabel(ECharacterType colour) =>
        colour is >= ECharacterType.TIRPO and <= ECharacterType.WIXA ? colour.ToString().ToLowerInvariant() : "";

    public void ChangeType(ECharacterType colour)
    {
        foreach (var slot in _colouredSlots)
            GotoAndPlayAtBone(GetLabel(colour), slot);
    }

    public override void SetLock(bool isLocked)
    {
        base.SetLock(isLocked);
        DisplayIdleAnimation();
    }

    /// <summary>A locked dice stands still.</summary>
    public void DisplayIdleAnimation()
    {
        PlayIdle();
        dragon_bone_object?.SetTimeScale(IsActive ? 1 : 0);
    }

    /// <summary>onTurn comes when another side is to show. A locked dice rolls too.</summary>
    public void DisplayRollAnimation(Action onTurn, Action onDone)
    {
        // A locked dice has a time scale of 0, at which the roll would not advance to onTurn or
        // onDone.
        dragon_bone_object?.SetTimeScale(1);
        GotoAndPlay($"roll_{HpValue}", complete: onDone, trigger: onTurn);
    }

    /// <summary>Its top floor falls.</summary>
    public void DisplayDestroyAnimation(Action onDone) => GotoAndPlay($"destroy_{HpValue}", onDone);
}
