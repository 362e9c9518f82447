/*
 * Holds one thing to be made, either a block or an obstacle, with object_type telling which. It is
 * built from a JSON record, from a finished block, or from a type with its conditions. The
 * constructors that take a type or a record pick the obstacle's class through Kinds.NewData, and
 * then fill in what that class needs. ExportCreationData writes the same two keys that the JSON
 * constructor reads.
 */
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2;

/// <summary>A block or an obstacle that something on the board makes.</summary>
public sealed class ObjectCreationData : BindableData
{
    public enum OBJECT_TYPE
    {
        /// <summary>
        /// Being 0, this is what object_type holds when a constructor doesn't set it, as those for
        /// blocks don't.
        /// </summary>
        BLOCK,
        OBSTACLE,
    }

    public const string OBJECT_TYPE_KEY = "object_type",
        DATA_KEY = "data";

    /// <summary>In lists of things to make, an obstacle is written as its code and this.</summary>
    public const int ObstacleCodes = 100;

    public int object_type;
    public ObstacleData? obstacle_data;
    public BlockData? block_data;

    public BaseData? TargetData => object_type == (int)OBJECT_TYPE.BLOCK ? block_data : obstacle_data;

    public ObjectCreationData(JsonNode node)
    {
        object_type = node.IntOf(OBJECT_TYPE_KEY);
        var data = node[DATA_KEY];
        // Any other number leaves both data fields null, so TargetData is null and the export is
        // an empty object.
        switch ((OBJECT_TYPE)object_type)
        {
            case OBJECT_TYPE.BLOCK:
                block_data = new();
                block_data.BindByJsonNode(data);
                // Set after the binding, so that a record without this key ends with NONE.
                block_data.character_type = (ECharacterType)data.IntOf("character_type", (int)ECharacterType.NONE);
                SetKindOfBlockObstacle(block_data);
                break;
            case OBJECT_TYPE.OBSTACLE:
                obstacle_data = Kinds.NewData(ObstacleLayer.ChangeTypeException((EObstacleType)data.IntOf("type")));
                obstacle_data.BindByJsonNode(data);
                break;
        }
    }

    public ObjectCreationData(BlockData block) => block_data = block;

    public ObjectCreationData(int index, EBlockType type, ECharacterType character, int condition)
    {
        // A colour with the number of CREATION_TURN_LAST means any colour.
        var colour = character == (ECharacterType)EBlockType.CREATION_TURN_LAST ? ECharacterType.RANDOM : character;
        block_data = new(index, type, colour, condition);
        SetKindOfBlockObstacle(block_data);
    }

    /// <summary>What the two conditions mean is up to the kind.</summary>
    public ObjectCreationData(int index, EObstacleType type, int condition1, int condition2, bool isBlackHole)
    {
        object_type = (int)OBJECT_TYPE.OBSTACLE;
        // The changed type only chooses the class; the record itself keeps the code that was
        // passed in.
        obstacle_data = Kinds.NewData(ObstacleLayer.ChangeTypeException(type));
        (obstacle_data.index, obstacle_data.type) = (index, (int)type);
        if (obstacle_data.IsPlain)
            BindObstacleEtcData(obstacle_data, (int)type);
        else
            FillIn(obstacle_data, condition1, condition2, isBlackHole ? condition2 : condition1);
    }

    /// <summary>The block of a record, for a cell that isn't known yet.</summary>
    public static ObjectCreationData Like(BlockData block) =>
        new(block.index, block.Kind, block.character_type, block.condition_value);

    public static void BindObstacleEtcData(ObstacleData data, int type) => data.SetByCode(type);

    /// <summary>
    /// Minions read the conditions directly; for the others value is condition2 from a black hole
    /// and condition1 otherwise.
    /// </summary>
    static void FillIn(ObstacleData data, int condition1, int condition2, int value)
    {
        switch (data)
        {
            case MinionData minion:
                // Must come before the binding, which takes healthPoint from hp: 12 gives 12 for
                // both, while 0 gives the usual 30. Kinds with their own binding may differ.
                minion.hp = condition1;
                minion.BindCustomData();
                if (minion is WaterMinionData water)
                    water.attackDirection = condition2;
                break;
            case HammerData hammer:
                hammer.damage = value < 1 ? InGame.Handlers.Obstacles.HammerHandler.DAMAGE_DEFAULT : value;
                break;
            case LazerData lazer:
                // The condition counts from 0 but the lazer from 1, where 0 is no direction: 0
                // becomes 1, up, and 3 becomes 4, left.
                lazer.direction = value + 1;
                break;
            case PipeData pipe:
                pipe.direction = value;
                break;
            case GermData germ:
                (germ.create_count, germ.hp) = (value, 1);
                break;
            case GlassBoxData box:
                box.BindCustomData();
                break;
        }
    }

    /// <summary>Blocks that behave like obstacles carry their code of the stage file as condition.</summary>
    static void SetKindOfBlockObstacle(BlockData block)
    {
        if (InGameTypeHelper.CheckBlockObstacleByLegacyType(block.condition_value))
            block.Kind = LegacyConvertHelper.GetBlockTypeByLegacyBlockType(block.condition_value);
    }

    public JsonNode ExportCreationData()
    {
        var json = JsonNode.Object();
        // With neither block nor obstacle the object stays empty, yet ExportList still gives it a
        // place in the array.
        if ((block_data?.Export() ?? obstacle_data?.ExportJsonObject()) is not { } data)
            return json;
        json[OBJECT_TYPE_KEY] = object_type;
        json[DATA_KEY] = data;
        return json;
    }

    /// <summary>Adds a list that isn't empty to the entry of its maker.</summary>
    public static void ExportList(JsonNode json, List<ObjectCreationData>? things)
    {
        if (things is { Count: > 0 })
            json["create_data_list"] = JsonNode.Array(things.Select(static thing => thing.ExportCreationData()));
    }
}
