namespace Zemvora2;

/// <summary>Its condition value, 0 to 99, stands on the ball.</summary>
public sealed class BlockSnowBall : BlockTriggerable
{
    public bool IsMadeAtThisStep { get; set; }

    public void RefreshHp() => View?.Draw();
}
