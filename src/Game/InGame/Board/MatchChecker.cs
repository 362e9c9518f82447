using static Zemvora2.ERemoveBlockInfo;

namespace Zemvora2;

/// <summary>Finds what matches around a cell.</summary>
public sealed class MatchChecker(GameEngine engine)
{
    readonly List<int> _steam = engine.StageData.GetSteamIndexList() ?? [];

    /// <summary>
    /// The colour as which a cell's block matches; none when it can't. Before the stage's obstacles exist, isForInit reads them from its data.
    /// </summary>
    public ECharacterType GetCharacterType(int index, bool isForInit)
    {
        if (
            (uint)index >= EConfig.Screen.BLOCK_TOTAL
            || engine.blockBoard?.blocksData[index] is not { IsMatchable: true } block
        )
            return ECharacterType.NONE;
        if (isForInit ? IsCoveredAtStart(index) : IsCovered(index))
            return ECharacterType.NONE;
        if (InGameTypeHelper.IsMatchableMissionBlock(block))
            return block.ConditionValue switch
            {
                1 => ECharacterType.MATCHABLE_OBJ_1,
                2 => ECharacterType.MATCHABLE_OBJ_2,
                _ => ECharacterType.NONE,
            };
        return block.CharacterType > 0 ? block.CharacterType : ECharacterType.NONE;
    }

    bool IsCovered(int index)
    {
        foreach (var obstacle in engine.obstacleLayer.GetObstacle(index))
            if (!obstacle.HasAttribute(EObstacleAttributeType.CanMatchBlock))
                return true;
        return false;
    }

    bool IsCoveredAtStart(int index) =>
        engine.StageData.GetObstacleData(index)?.Exists(InGameTypeHelper.IsLockableObstacle) == true
        || _steam.Contains(index);

    /// <summary>The colours of the whole board, for many questions at once.</summary>
    public void ReadColours(Span<ECharacterType> colours, bool isForInit)
    {
        for (var i = 0; i < colours.Length; i++)
            colours[i] = GetCharacterType(i, isForInit);
    }

    /// <summary>The shape around a cell if it had that colour. The cell left out counts as empty.</summary>
    internal static MatchShape ShapeAround(
        ReadOnlySpan<ECharacterType> colours,
        int index,
        ECharacterType colour,
        int leftOut = -1
    )
    {
        return new(
            Arm(colours, EDirection.TOP),
            Arm(colours, EDirection.RIGHT),
            Arm(colours, EDirection.BOTTOM),
            Arm(colours, EDirection.LEFT)
        );

        int Arm(ReadOnlySpan<ECharacterType> colours, EDirection direction)
        {
            var length = 0;
            for (
                var at = IndexChecker.CalcDirection(index, direction);
                at >= 0 && at != leftOut && length < 2 && colours[at] == colour;
                length++
            )
                at = IndexChecker.CalcDirection(at, direction);
            return length;
        }
    }

    /// <summary>The match around a cell, or none.</summary>
    public RemoveBlocksInfo? FindMatch(ReadOnlySpan<ECharacterType> colours, int index)
    {
        if (colours[index] == ECharacterType.NONE)
            return null;
        var shape = ShapeAround(colours, index, colours[index]);
        if (shape.Kind == NONE)
            return null;
        var cells = shape.Cells(index);
        var block = engine.blockBoard!.blocksData[index]!;
        return new()
        {
            specialMatchType = shape.Kind,
            indexs = cells,
            crossIndex = cells.IndexOf(index),
            matchedType = block.Type,
            matchedCharacterType = block.CharacterType,
            qepExplodeIndexList = shape.Kind is MATCH_SINGLE_THREE or MATCH_SINGLE_STRIPE ? cells[1..^1] : [.. cells],
        };
    }
}
