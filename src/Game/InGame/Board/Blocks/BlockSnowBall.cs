namespace Zemvora2;

/// <summary>Its condition value, 0 to 99, stands on the ball.</summary>
public sealed class BlockSnowBall : BlockTriggerable
{
    public bool IsMadeAtThisStep { get; set; }

    public override void DrawItem()
    {
        base.DrawItem();
        RefreshHp();
    }

    public void RefreshHp()
    {
        var (tens, units) = Math.DivRem(ConditionValue, 10);
        View?.PlayAtSlot(tens == 0 ? "none" : $"n_{tens}", "tens_place_num");
        View?.PlayAtSlot(ConditionValue == 0 ? "end" : $"n_{units}", "unit_place_num");
    }
}
