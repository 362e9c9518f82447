using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2;

/// <summary>Carries the number of the moves that it has stolen.</summary>
public sealed class ObstacleLupinMinion : ObstacleMinion
{
    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        Refresh(data);
    }

    public override void Refresh(ObstacleData data)
    {
        if (App.IsHeadless)
            return;
        var (tens, units) = Math.DivRem(((LupinMinionData)data).stolenTurn, 10);
        Write("tens_place", tens > 0 ? tens : null);
        Write("units_place", tens > 0 ? units : null);
        Write("single_units_place", tens > 0 ? null : units);
    }

    void Write(string slot, int? digit) =>
        dragon_bone_object!.GotoAndPlayAtBone(digit is null ? "n_none" : $"n_{digit}", slot);
}
