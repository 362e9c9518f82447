namespace Zemvora2;

/// <summary>What a hatch or a gate makes in turn, as stage files write it: four lists with one number for each thing.</summary>
public readonly record struct CreationTexts(int Count, string Types, string Specials, string HitPoints, string Turns)
{
    /// <summary>In these lists the code of lightning stands for any colour.</summary>
    public const int AnyColour = (int)ELegacyBlockType.LIGHTNING;

    /// <summary>Hatches and gates differ in how they read the codes of a block.</summary>
    public delegate BlockData BlockReader(int code, int special, int turns);

    public List<ObjectCreationData> Read(BlockReader blockOf)
    {
        var types = StageText.Ints(Types);
        var specials = StageText.Ints(Specials);
        var hitPoints = StageText.Ints(HitPoints);
        var turns = StageText.Ints(Turns);

        List<ObjectCreationData> things = [];
        for (var i = 0; i < Count; i++)
        {
            var (code, turn) = (types.ElementAtOrDefault(i), turns.ElementAtOrDefault(i));
            if (code > ObjectCreationData.ObstacleCodes)
            {
                var kind = (EObstacleType)(code - ObjectCreationData.ObstacleCodes);
                things.Add(new(-1, kind, hitPoints.ElementAtOrDefault(i), turn, isBlackHole: false));
            }
            else
                things.Add(ObjectCreationData.Like(blockOf(code, specials.ElementAtOrDefault(i), turn)));
        }
        return things;
    }
}
