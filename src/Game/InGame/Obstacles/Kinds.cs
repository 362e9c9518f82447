using Zemvora2.InGame.Data.Board;
using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Data.Triggers;
using Zemvora2.InGame.Handlers.Boards;
using Zemvora2.InGame.Handlers.Obstacles;
using Zemvora2.InGame.Handlers.Others;
using Zemvora2.InGame.Handlers.Triggers;
using Zemvora2.InGame.Layer;
using Zemvora2.InGame.Object.Obstacles;
using static Zemvora2.EObstacleType;
using Type = System.Type;

namespace Zemvora2;

/// <summary>Ties every kind to the classes that show it, act for it and carry its data. A new kind needs a row.</summary>
public static class Kinds
{
    /// <summary>Without a record class, a kind has the plain record of its family.</summary>
    sealed record ObstacleRow(Type View, Type? Handler, Type? Data = null);

    sealed record Row(Type? Handler = null, Type? Data = null);

    static readonly Dictionary<EObstacleType, ObstacleRow> Obstacles = new()
    {
        [WOOD] = new(typeof(ObstacleWood), typeof(WoodHandler)),
        [WOOD_MAX] = new(typeof(ObstacleWood), typeof(WoodHandler)),
        [JAIL] = new(typeof(ObstacleJail), typeof(JailHandler)),
        [CLOUD] = new(typeof(ObstacleCloud), typeof(CloudHandler)),
        [STONE] = new(typeof(ObstacleStone), typeof(StoneHandler)),
        [KING_MINION] = new(typeof(ObstacleKingMinion), typeof(KingMinionHandler), typeof(KingMinionData)),
        [GEAR] = new(typeof(ObstacleGear), typeof(GearHandler), typeof(GearData)),
        [VINE] = new(typeof(ObstacleVine), typeof(VineHandler), typeof(VineData)),
        [STEEL_BOX] = new(typeof(ObstacleSteelBox), typeof(SteelBoxHandler)),
        [SLOT_BOX] = new(typeof(ObstacleSlotBox), typeof(SlotBoxHandler), typeof(SlotBoxData)),
        [WATERWAY_GATE] = new(typeof(ObstacleWaterwayGate), typeof(WaterwayGateHandler), typeof(WaterwayGateData)),
        [ALIEN_JAIL] = new(typeof(ObstacleAlienJail), typeof(AlienJailHandler)),
        [OCTOPUS_ARM] = new(typeof(ObstacleOctopusArm), typeof(OctopusArmHandler), typeof(OctopusArmData)),
        [HAMMER] = new(typeof(ObstacleHammer), typeof(HammerHandler), typeof(HammerData)),
        [SPIDER_WEB_1] = new(typeof(ObstacleSpiderWeb), typeof(SpiderWebHandler)),
        [SPIDER_WEB_2] = new(typeof(ObstacleSpiderWeb), typeof(SpiderWebHandler)),
        [LOCK] = new(typeof(ObstacleLock), typeof(LockHandler), typeof(LockData)),
        [LOCK_CHAIN] = new(typeof(ObstacleLockChain), Handler: null),
        [ICE_1] = new(typeof(ObstacleIce), typeof(IceHandler)),
        [ICE_2] = new(typeof(ObstacleIce), typeof(IceHandler)),
        [PIPE] = new(typeof(ObstaclePipe), typeof(PipeHandler), typeof(PipeData)),
        [WEED] = new(typeof(ObstacleWeed), typeof(WeedHandler)),
        [WATER_TANK] = new(typeof(ObstacleWaterTank), typeof(WaterTankHandler), typeof(WaterTankData)),
        [CONVEYOR_GATE] = new(typeof(ObstacleConveyorGate), typeof(ConveyorGateHandler), typeof(ConveyorGateData)),
        [KIDNAP_CAPSULE] = new(typeof(ObstacleKidnapCapsule), typeof(KidnapCapsuleHandler)),
        [SPACE_PLANT] = new(typeof(ObstacleSpacePlant), typeof(SpacePlantHandler)),
        [SPACE_PLANT_JAIL] = new(typeof(ObstacleSpacePlantJail), typeof(SpacePlantJailHandler)),
        [SPACE_CAPSULE] = new(typeof(ObstacleSpaceCapsule), typeof(SpaceCapsuleHandler)),
        [LAZER] = new(typeof(ObstacleLazer), typeof(LazerHandler), typeof(LazerData)),
        [WORM_HOLE] = new(typeof(ObstacleWormHole), typeof(WormHoleHandler)),
        [SNOW_MAN] = new(typeof(ObstacleSnowMan), typeof(SnowManHandler), typeof(SnowManData)),
        [GERM] = new(typeof(ObstacleGerm), typeof(GermHandler), typeof(GermData)),
        [FAKE_NINJA] = new(typeof(ObstacleFakeNinja), typeof(FakeNinjaHandler), typeof(FakeNinjaData)),
        [STONE_MINION] = new(typeof(ObstacleStoneMinion), typeof(StoneMinionHandler), typeof(StoneMinionData)),
        [VINE_MINION] = new(typeof(ObstacleVineMinion), typeof(VineMinionHandler), typeof(VineMinionData)),
        [GREEDY_MINION] = new(typeof(ObstacleGreedyMinion), typeof(GreedyMinionHandler), typeof(GreedyMinionData)),
        [LUPIN_MINION] = new(typeof(ObstacleLupinMinion), typeof(LupinMinionHandler), typeof(LupinMinionData)),
        [ALIEN_MINION] = new(typeof(ObstacleAlienMinion), typeof(AlienMinionHandler), typeof(AlienMinionData)),
        [CARPENTER_MINION] = new(
            typeof(ObstacleCarpenterMinion),
            typeof(CarpenterMinionHandler),
            typeof(CarpenterMinionData)
        ),
        [OCTOPUS_MINION] = new(typeof(ObstacleOctopusMinion), typeof(OctopusMinionHandler), typeof(OctopusMinionData)),
        [NINJA_MINION] = new(typeof(ObstacleNinjaMinion), typeof(NinjaMinionHandler), typeof(NinjaMinionData)),
        [ICE_MINION] = new(typeof(ObstacleIceMinion), typeof(IceMinionHandler), typeof(IceMinionData)),
        [WEED_MINION] = new(typeof(ObstacleWeedMinion), typeof(WeedMinionHandler), typeof(WeedMinionData)),
        [FROG_MINION] = new(typeof(ObstacleFrogMinion), typeof(FrogMinionHandler), typeof(FrogMinionData)),
        [WATER_MINION] = new(typeof(ObstacleWaterMinion), typeof(WaterMinionHandler), typeof(WaterMinionData)),
        [BULL_MINION] = new(typeof(ObstacleBullMinion), typeof(BullMinionHandler), typeof(BullMinionData)),
        [GLASS_BOX] = new(typeof(ObstacleGlassBox), typeof(GlassBoxHandler), typeof(GlassBoxData)),
        [GLASS_BOX_2] = new(typeof(ObstacleGlassBox), typeof(GlassBoxHandler)),
        [GLASS_BOX_3] = new(typeof(ObstacleGlassBox), typeof(GlassBoxHandler)),
        [GIFT_BOX_1] = new(typeof(ObstacleGlassBox), typeof(GlassBoxHandler)),
        [GIFT_BOX_2] = new(typeof(ObstacleGlassBox), typeof(GlassBoxHandler)),
        [GIFT_BOX_3] = new(typeof(ObstacleGlassBox), typeof(GlassBoxHandler)),
        [WATER] = new(typeof(ObstacleWater), typeof(WaterHandler)),
        [RAINBOW_DICE] = new(typeof(ObstacleRainbowDice), typeof(RainbowDiceHandler), typeof(RainbowDiceData)),
        [BALLOON_BOX] = new(typeof(ObstacleBalloonBox), typeof(BalloonBoxHandler), typeof(BalloonBoxData)),
        [STEAM_MACHINE] = new(typeof(ObstacleSteamMachine), typeof(SteamMachineHandler), typeof(SteamMachineData)),
        [STEAM] = new(typeof(ObstacleSteam), typeof(SteamHandler)),
        [TURTLE] = new(typeof(ObstacleTurtle), typeof(TurtleHandler), typeof(TurtleData)),
        [TURTLE_GOAL] = new(typeof(ObstacleTurtleGoal), Handler: null),
        [WARP_CONVEYOR_GATE] = new(
            typeof(ObstacleWarpConveyorGate),
            typeof(ConveyorGateHandler),
            typeof(WarpConveyorGateData)
        ),
        [BILLIARD_BALL] = new(typeof(ObstacleBilliardBall), typeof(BilliardBallHandler), typeof(BilliardBallData)),
        [FIREWORK] = new(typeof(ObstacleFirework), typeof(FireworkHandler), typeof(FireworkData)),
        [CARPET_ROLLER] = new(typeof(ObstacleCarpetRoller), typeof(CarpetRollerHandler), typeof(CarpetRollerData)),
        [BONFIRE] = new(typeof(ObstacleBonfire), typeof(BonfireHandler), typeof(BonfireData)),
        [ENERGY_LOCK] = new(typeof(ObstacleLock), typeof(EnergyLockHandler), typeof(LockData)),
    };

    /// <summary>By the family of the tile. Tiles without a row only lie there.</summary>
    static readonly Dictionary<EBoardType, Row> Tiles = new()
    {
        [EBoardType.ICE_TILE] = new(Data: typeof(IceTileBoardData)),
        [EBoardType.WATERWAY] = new(typeof(WaterwayHandler), typeof(WaterwayBoardData)),
        [EBoardType.OBJECT_CREATOR] = new(typeof(ObjectCreatorHandler), typeof(ObjectCreatorBoardData)),
        [EBoardType.TELEPORTER] = new(typeof(TeleporterHandler), typeof(TeleporterBoardData)),
        [EBoardType.RAINBOW_TILE] = new(typeof(RainbowTileHandler), typeof(RainbowTileBoardData)),
        [EBoardType.WATER_TILE] = new(typeof(WaterTileHandler)),
        [EBoardType.CONVEYOR_BELT] = new(Data: typeof(ConveyorBeltBoardData)),
        [EBoardType.CONVEYOR_BELT_CIRCULAR] = new(
            typeof(ConveyorBeltCircularHandler),
            typeof(ConveyorBeltCircularBoardData)
        ),
        [EBoardType.CARPET_TILE] = new(typeof(CarpetTileHandler), typeof(CarpetTileBoardData)),
        [EBoardType.CARROT] = new(typeof(CarrotHandler)),
    };

    static readonly Dictionary<ETriggerType, Row> Triggers = new()
    {
        [ETriggerType.WARP] = new(typeof(WarpHandler), typeof(WarpTriggerData)),
        [ETriggerType.BLACK_HOLE_PROTECTOR] = new(Data: typeof(BlackHoleProtectorTriggerData)),
    };

    static readonly Dictionary<EOthersType, Row> Others = new()
    {
        [EOthersType.ICE_CREATOR] = new(typeof(IceCreatorHandler)),
        [EOthersType.KIDNAPPER] = new(typeof(KidnapperHandler)),
        [EOthersType.BLACK_HOLE] = new(typeof(BlackHoleHandler)),
    };

    // --- obstacles ---------------------------------------------------------

    public static Type? HandlerOf(EObstacleType key) => RowOf(key)?.Handler;

    public static Type? ViewOf(EObstacleType kind) => RowOf(kind)?.View;

    public static ObstacleData NewData(EObstacleType kind) => New<ObstacleData>(RowOf(kind)?.Data);

    /// <summary>Kinds that stand on the board without a turn of their own.</summary>
    public static bool NeedsNoHandler(EObstacleType key) => RowOf(key) is { Handler: null };

    /// <summary>The levels of wood between the first and the last have no names, and share the row of the last.</summary>
    static ObstacleRow? RowOf(EObstacleType kind) =>
        Obstacles.GetValueOrDefault(kind is > WOOD and < WOOD_MAX ? WOOD_MAX : kind);

    /// <summary>How far before the other obstacles a kind lies; none for most.</summary>
    public static EObstacleDepth? DepthOf(EObstacleType kind) =>
        kind switch
        {
            GLASS_BOX => EObstacleDepth.GLASS_BOX,
            WATERWAY_GATE => EObstacleDepth.WATERWAY_GATE,
            CONVEYOR_GATE => EObstacleDepth.CONVEYOR_GATE,
            GEAR => EObstacleDepth.GEAR,
            STEAM => EObstacleDepth.STEAM,
            _ => null,
        };

    // --- floor, triggers, others ------------------------------------------

    public static Type? HandlerOf(EBoardType kind) => Tiles.GetValueOrDefault(Board.GetBoardType(kind))?.Handler;

    public static BoardData NewData(EBoardType kind) =>
        New<BoardData>(Tiles.GetValueOrDefault(Board.GetBoardType(kind))?.Data);

    public static Type? HandlerOf(ETriggerType key) => Triggers.GetValueOrDefault(key)?.Handler;

    public static TriggerData NewData(ETriggerType kind) =>
        New<TriggerData>(Triggers.GetValueOrDefault(TriggerLayer.ChangeTypeException(kind))?.Data);

    public static Type? HandlerOf(EOthersType kind) => Others.GetValueOrDefault(kind)?.Handler;

    static T New<T>(Type? record)
        where T : class, new() => record is null ? new T() : (T)Activator.CreateInstance(record)!;
}
