namespace Zemvora2;

/// <summary>Its condition value, 0 to 99, stands on the ball: one digit in the middle, two side by side.</summary>
public sealed class BlockSnowBall : BlockTriggerable
{
    public bool IsMadeAtThisStep { get; set; }

    public override void Draw(BlockData record)
    {
        base.Draw(record);
        RefreshHp();
    }

    public void RefreshHp()
    {
        var (tens, units) = Math.DivRem(ConditionValue, 10);
        View?.PlayAtSlot(tens == 0 ? "none" : $"n_{tens}", "tens_place_num");
        View?.PlayAtSlot(tens == 0 ? "none" : $"n_{units}", "unit_place_num");
        View?.PlayAtSlot(
            tens > 0 ? "none"
                : units == 0 ? "end"
                : $"n_{units}",
            "single_place_num"
        );
    }
}
