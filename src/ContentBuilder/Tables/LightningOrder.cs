using Zemvora2;

namespace ContentBuilder;

/// <summary>The order in which lightning seeks its targets. Obstacles that the table doesn't name come right after those that it does.</summary>
static class LightningOrder
{
    public const string Table = "lightning_priority";
    const int Obstacle = 1;

    /// <summary>Stages name the rows by their ids, so these stay, and the missing ones follow without a gap.</summary>
    public static IEnumerable<string> MissingRows(List<TableRow> rows)
    {
        var named = rows.Where(row => row.Number("type") == Obstacle).ToList();
        var priority = named.Max(row => row.Number("priority"));
        var id = rows.Max(row => row.Number("id"));
        return ObstacleTraits
            .Rows.Keys.Where(IsSought)
            .Except(named.Select(row => (EObstacleType)row.Number("subType")))
            .Select(kind =>
                $$"""{"id": {{++id}}, "priority": {{priority}}, "type": {{Obstacle}}, "subType": {{(int)kind}}}"""
            );
    }

    static bool IsSought(EObstacleType kind) =>
        !kind.Has(EObstacleTrait.NoHit) && !kind.Has(EObstacleTrait.Unsought) && !kind.Has(EObstacleTrait.Unmade);
}
