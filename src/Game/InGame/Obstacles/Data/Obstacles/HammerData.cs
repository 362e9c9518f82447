namespace Zemvora2.InGame.Data.Obstacles;

public sealed class HammerData : ObstacleData
{
    public const int UsualDamage = 5;

    public int damage;
    public bool isHitAtThisTurn;

    public override bool HasCumtomDataForExport => true;

    public override void BindCustomData()
    {
        if (damage == 0)
            damage = UsualDamage;
    }

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json.SetText("damage", damage);
        json["className"] = "HammerObstacleData";
    }
}
