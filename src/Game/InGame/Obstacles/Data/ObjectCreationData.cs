namespace Zemvora2;

/// <summary>A block or an obstacle that something on the board makes.</summary>
public sealed class ObjectCreationData : BindableData
{
    const int Block = 0,
        Obstacle = 1;
    const int ObstacleCodes = 100;

    public int object_type;
    public ObstacleData? obstacle_data;
    public BlockData? block_data;

    public BaseData? TargetData => object_type == Block ? block_data : obstacle_data;

    public ObjectCreationData(JsonNode node)
    {
        object_type = node["object_type"].Value.ToInt();
        var data = node["data"];
        switch (object_type)
        {
            case Block:
                block_data = new();
                block_data.BindByJsonNode(data);
                block_data.character_type = (ECharacterType)(
                    data.Has("character_type") ? data["character_type"].Value.ToInt() : (int)ECharacterType.NONE
                );
                SetKindOfBlockObstacle(block_data);
                break;
            case Obstacle:
                obstacle_data = Kinds.NewData((EObstacleType)data["type"].Value.ToInt());
                obstacle_data.BindByJsonNode(data);
                break;
        }
    }

    public ObjectCreationData(BlockData block) => block_data = block;

    public ObjectCreationData(int index, EBlockType type, ECharacterType character, int condition)
    {
        block_data = new(
            index,
            type,
            character == (ECharacterType)EBlockType.CREATION_TURN_LAST ? ECharacterType.RANDOM : character,
            condition
        );
        SetKindOfBlockObstacle(block_data);
    }

    public ObjectCreationData(int index, EObstacleType type, int condition1, int condition2, bool isBlackHole)
    {
        object_type = Obstacle;
        obstacle_data = Kinds.NewData(type);
        (obstacle_data.index, obstacle_data.type) = (index, (int)type);
        obstacle_data.SetCreationValues(condition1, condition2, isBlackHole);
    }

    /// <summary>What something makes in turn, as stage files write it: codes of blocks, or of obstacles from 100 on, then for each its state, its hit points and its turns.</summary>
    public static List<ObjectCreationData> ReadList(
        int count,
        string types,
        string states,
        string hitPoints,
        string turns
    )
    {
        var (type, state, hp, turn) = (
            StageText.Ints(types),
            StageText.Ints(states),
            StageText.Ints(hitPoints),
            StageText.Ints(turns)
        );
        return
        [
            .. Enumerable
                .Range(0, count)
                .Select(i =>
                    type.ElementAtOrDefault(i) > ObstacleCodes
                        ? new ObjectCreationData(
                            -1,
                            (EObstacleType)(type[i] - ObstacleCodes),
                            hp.ElementAtOrDefault(i),
                            turn.ElementAtOrDefault(i),
                            isBlackHole: false
                        )
                        : new ObjectCreationData(
                            LegacyConvertHelper.GetBlockDataByLegacyData(
                                -1,
                                type.ElementAtOrDefault(i),
                                state.ElementAtOrDefault(i),
                                turn.ElementAtOrDefault(i)
                            )
                        )
                ),
        ];
    }

    /// <summary>Blocks that behave like obstacles carry their code of the stage file as condition.</summary>
    static void SetKindOfBlockObstacle(BlockData block)
    {
        if (InGameTypeHelper.CheckBlockObstacleByLegacyType(block.condition_value))
            block.Kind = LegacyConvertHelper.GetBlockTypeByLegacyBlockType(block.condition_value);
    }
}
