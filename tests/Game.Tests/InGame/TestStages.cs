extern alias builder;
using System.Text;
using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;
using Zemvora2.Play;

namespace Zemvora2.Tests;

/// <summary>Small stages that show one kind of obstacle each, or several together. They are files of tests/Stages, written as those of the game.</summary>
static class TestStages
{
    static readonly StageName _name = new(EWorldType.ISLAND, 1);

    static string Folder => Path.Combine(AppContext.BaseDirectory, "Stages");
    public static IEnumerable<string> Names =>
        Directory
            .EnumerateFiles(Folder, "*.txt")
            .Select(static file => Path.GetFileNameWithoutExtension(file))
            .Order(StringComparer.Ordinal);

    /// <summary>Selects a stage, as the map does for those of the game.</summary>
    public static void Load(string name)
    {
        var source = SourceOf(name);
        TestStage.Select(
            Encoding.UTF8.GetString(new builder::ContentBuilder.StageRecord(source).Write()),
            (EWorldType)source.World
        );
    }

    static builder::ContentBuilder.StageSource SourceOf(string name) => new(Path.Combine(Folder, name + ".txt"));

    /// <summary>The colour that ghosts take the place of. The game reads it in the table of stages, which these aren't in.</summary>
    static ECharacterType GhostsOf(string name) =>
        SourceOf(name).Rules["qep"].FirstOrDefault() is { } rule
            ? Enum.Parse<ECharacterType>(rule.Words[^1], ignoreCase: true)
            : ECharacterType.NONE;

    /// <summary>Plays with moves that chance chooses, or with those of a player who wants to win.</summary>
    public static PlayedGame Play(string name, int seed, int moves, bool isClever)
    {
        return Game.Play(
            _name,
            0,
            seed,
            moves,
            Selected,
            isClever ? static engine => new AutoPlayer(engine).ChooseMove() : new RandomPlayer(seed).ChooseMove
        );

        bool Selected()
        {
            Load(name);
            return true;
        }
    }

    public static PlayedGame Play(
        string name,
        int seed,
        int moves,
        Func<GameEngine, (int From, int To)?> choose,
        EItemSubType? booster = null
    )
    {
        var ghosts = GhostsOf(name);
        return Game.Play(_name, 0, seed, moves, Selected, Choose, booster: booster);

        (int, int)? Choose(GameEngine engine)
        {
            GameInfo.QEP_BLOCK_TYPE = ghosts;
            return choose(engine);
        }

        bool Selected()
        {
            Load(name);
            return true;
        }
    }

    /// <summary>
    /// What a player sees: the bar, the blocks, and kind by kind what else lies on the board, with its strength, the label that it plays
    /// and by how much it is turned. A "~" marks what is locked. The effects are those that stay.
    /// </summary>
    public static string Describe(GameEngine engine)
    {
        var side = EConfig.Screen.HORIZONTAL;
        var rows = engine
            .blockBoard!.blocksData.Chunk(side)
            .Select(static row => string.Join(' ', row.Select(static block => NameOf(block) + LockOf(block))));
        var obstacles = engine.obstacleLayer.Obstacles.Select(static obstacle =>
            (
                Kind: $"{obstacle.Type}",
                Place: $"{obstacle.Index}:{StateOf(obstacle)}{LockOf(obstacle)}{LookOf(obstacle)}"
            )
        );
        var floor = engine
            .boardLayer.BoardTiles.Where(static tile => tile.Type != EBoardType.EXIST)
            .Select(static tile => (Kind: $"{tile.Type}", Place: $"{tile.Index}:{tile.HpValue}{LockOf(tile)}"));
        var effects = engine
            .gameEffector.Object.Children.Where(static effect => effect.IsActive && effect.Get<Figure>() is not null)
            .Select(static effect =>
                (Kind: $"effect {effect.Name}", Place: $"{Coordinate.ToIndex(effect.Position2.X, effect.Position2.Y)}")
            );
        var kinds = obstacles
            .Concat(floor)
            .Concat(effects)
            .GroupBy(static thing => thing.Kind, static thing => thing.Place);
        var text = new StringBuilder($"points {GameInfo.INDEX_SCORE}, moves {GameInfo.INDEX_REMAIN_TURN}, ");
        text.Append($"to go {GameInfo.MAIN_MISSION_REMAIN_COUNT}");
        if (GameInfo.SUB_MISSION_TOTAL_COUNT_2 > 0)
            text.Append($" ({GameInfo.SUB_MISSION_REMAIN_COUNT_1} {GameInfo.SUB_MISSION_REMAIN_COUNT_2})");
        text.Append('\n');
        foreach (var row in rows)
            text.Append($"  {row}\n");
        foreach (var kind in kinds)
            text.Append($"  {kind.Key} {string.Join(' ', kind.Order())}\n");
        return text.ToString();
    }

    static string NameOf(Block? block) =>
        block switch
        {
            null => "-",
            { Type: EBlockType.NORMAL } => $"{(int)block.CharacterType}",
            { Type: EBlockType.SPECIAL_BLIV_STRIPE_H } => $"{(int)block.CharacterType}h",
            { Type: EBlockType.SPECIAL_BLIV_STRIPE_V } => $"{(int)block.CharacterType}v",
            { Type: EBlockType.SPECIAL_BLIV_CIRCLE } => $"{(int)block.CharacterType}o",
            { Type: EBlockType.SPECIAL_BLIV_RANDOM } => "*",
            _ => $"{block.Type}:{(int)block.CharacterType}:{block.ConditionValue}",
        };

    static string LockOf(TileObject? thing) => thing is { IsActive: false } ? "~" : "";

    static string LookOf(Obstacle obstacle)
    {
        var turn = (int)MathF.Round(obstacle.Object.Rotation);
        return (obstacle.dragon_bone_object is { } figure ? $"/{figure.Figure.LastAnimation}" : "")
            + (turn == 0 ? "" : $"@{turn}");
    }

    static string StateOf(Obstacle obstacle) =>
        obstacle.Data switch
        {
            LockData padlock => $"{padlock.chargeCount}",
            SlotBoxData box => $"{box.currChargeCount}",
            WaterTankData tank => $"{tank.chargeCount}",
            FireworkData => $"{((ObstacleFirework)obstacle).HitCount}",
            RainbowDiceData dice => $"{dice.hp}{dice.currType}",
            GearData gear => $"{gear.angle}",
            _ => $"{obstacle.HpValue}",
        };
}
