// Stand-ins, so that the declarations of the board compile before those of the stage and its layers are here.
// Whoever brings the real ones deletes this file.
using Zemvora2.InGame;

namespace Zemvora2
{
    public abstract class BaseData { public int index, type; }
    public sealed class BlockData : BaseData { public ECharacterType character_type; public int condition_value; public bool initSprite; public EBlockType Kind => (EBlockType)type; }
    public class BoardData : BaseData { public int hp; }
    public sealed class ObjectCreationData;
    public sealed class GameEngine : Behaviour;
    public static class GameInfo { public static bool IsQepEnable() => false; }
    public sealed class InGameAnimationInfo;
    public enum EGameFlow;
    public enum EBoardType;
    public enum EObstacleAttributeType { CanNotChangeBlockState }
    public abstract class Obstacle : TileObject { public bool HasAttribute(EObstacleAttributeType _) => false; }
    public enum EObstacleType
    {
        GEAR = 14, STEEL_BOX = 16, SLOT_BOX, WATERWAY_GATE, ALIEN_JAIL, HAMMER = 22, LOCK = 25, LOCK_CHAIN, ICE_1, ICE_2, PIPE, WATER_TANK = 34, CONVEYOR_GATE,
        SPACE_PLANT = 37, SPACE_PLANT_JAIL, LAZER = 40, WORM_HOLE = 42, GLASS_BOX = 91, GIFT_BOX_3 = 96, WATER, STEAM = 102, TURTLE_GOAL = 104, WARP_CONVEYOR_GATE,
        BILLIARD_BALL, CARPET_ROLLER = 108, ENERGY_LOCK = 110,
    }
    public interface IGameFlowSubscriber;
}

namespace Zemvora2.InGame
{
    public abstract class Handler;
}
