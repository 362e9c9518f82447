/*
 * Keeps how hard a hammer strikes, and a hit mark for the turn that Export leaves out.
 */
namespace Zemvora2.InGame.Data.Obstacles;

public sealed class HammerData : ObstacleData
{
    public int damage;
    public bool isHitAtThisTurn;

    public override bool HasCumtomDataForExport => true;

    public override void BindCustomData()
    {
        // Zero counts as not given; the default put here is also what Export then writes.
        if (damage == 0)
            damage = Handlers.Obstacles.HammerHandler.DAMAGE_DEFAULT;
    }

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json.SetText("damage", damage);
        json["className"] = "HammerObstacleData";
    }
}
