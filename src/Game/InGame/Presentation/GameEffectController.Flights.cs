using ServerStatics;
using static Zemvora2.EBlockType;
using static Zemvora2.EInGameEffect;

namespace Zemvora2;

/// <summary>The bar over the board: where things fly that count for something. All places are in the board's space.</summary>
public interface IFlightTargets
{
    Vector2 MissionIconPos { get; }

    /// <summary>The middle of the plate on which the moves are counted.</summary>
    Vector2 GetTurnBGPos { get; }

    /// <summary>The icons of the partial goals, from 1.</summary>
    Vector2 GetSubIconPos(int order);

    /// <summary>The number of moves.</summary>
    Vector2 TextMove1WorldPos { get; }
}

// What a removed object brings counts when it arrives at the bar, and the mission is judged when nothing is on its way any more.
partial class GameEffectController
{
    const float FlightSeconds = EConfig.InGameSetting.MISSION_EFFECT_MOVE_SPEED;
    const int ScoreOfTriggerBlock = 35000;

    /// <summary>Where the bar is when nobody shows one.</summary>
    static readonly Vector2 _missionIcon = new(320, 960),
        _moves = new(120, 960);
    public Vector2 PlaceOfMoves => Targets?.TextMove1WorldPos ?? _moves;

    /// <summary>Gains on their way to the bar; everything that flies there counts itself here.</summary>
    int countingCount;

    public IFlightTargets? Targets { get; set; }

    /// <summary>Moves are on their way to the bar, or from it.</summary>
    public bool IsTurnCounting { get; set; }

    /// <summary>Something is still on its way to the bar.</summary>
    public bool IsCounting => countingCount > 0 || IsTurnCounting;

    Vector2 PlaceOfGoal => Targets?.MissionIconPos ?? _missionIcon;

    public Vector2 GetDestMissionPosByInOrder(int order) => Targets?.GetSubIconPos(order) ?? _missionIcon;

    /// <summary>Flies from a removed block to its goal's icon; the callback gets the goal's slot, or the block's kind when it is the main goal.</summary>
    public void DisplayMissionCountingEffect(Block block, int order, Action<Enum> done)
    {
        if (block is BlockTriggerable)
        {
            var above = block.Index - EConfig.Screen.HORIZONTAL;
            gameEngine.inGameScoreController?.ApplyScore(above, ECharacterType.RANDOM, ScoreOfTriggerBlock);
            DisplayTriggerBlockMissionCountingEffect(block, done);
            return;
        }
        Enum counted = order > 0 ? (MissionController.ESubMissionOrder)order : GetType(block);
        Count(Co_FlyToGoal(block, order > 0 ? GetDestMissionPosByInOrder(order) : PlaceOfGoal, () => done(counted)));
    }

    /// <summary>Energy, water or a snow ball has reached its end point.</summary>
    public void DisplayTriggerBlockMissionCountingEffect(Block block, Action<Enum> done)
    {
        var isBelowBoard = block.Index >= EConfig.Screen.BLOCK_TOTAL;
        var start = PlaceOf(isBelowBoard ? block.Index - EConfig.Screen.HORIZONTAL : block.Index);
        Count(Co_FlyTriggerBlock(block.Type, start, done));
    }

    IEnumerator Co_FlyTriggerBlock(EBlockType type, Vector2 start, Action<Enum> done)
    {
        const string pictures = "trigger_block_sprite";
        var (frame, arrival) = type switch
        {
            TRIGGER_WATER => (1, SA_WATER_ARRIVE_AT_UI),
            TRIGGER_SNOW_BALL => (2, SA_SNOWBALL_ARRIVE_AT_UI),
            _ => (0, GeneralDataManager.IsISLAND() ? SA_ENERGY_ARRIVE_AT_UI : DB_ENERGY_ARRIVE_AT_UI),
        };
        var item = new SceneObject(pictures, Object) { Position2 = start };
        item.Add(new SpriteView { SortingOrder = FlightOrder });
        item.Add(new BlockTriggerableSprite { Sprites = Assets.Find<SpriteSet>(pictures)?.Sprites ?? [] })
            .GotoAndStop(frame);
        yield return item.MoveTo(PlaceOfGoal, FlightSeconds);
        SoundManager.Instance.Play("arrive_block", Sounds);
        item.Destroy();
        done(type);
        if (App.IsHeadless)
            yield break;
        if (arrival == DB_ENERGY_ARRIVE_AT_UI)
            GetBoneEffect(arrival, PlaceOfGoal, FlightOrder).PlayAndHide("play");
        else
            GetSpriteAnimation(arrival, PlaceOfGoal, FlightOrder);
    }

    /// <summary>A found carrot shows itself and flies to the goal's icon.</summary>
    public void DisplayCarrotMissionCountingEffect(string name, Vector2 place, Action done)
    {
        Count(Fly());

        IEnumerator Fly()
        {
            var effect = GetBoneEffect(name, place, FlightOrder);
            yield return effect.Play("play");
            effect.Play("fly");
            var fade = effect.Figure.FadeTo(0, FlightSeconds);
            yield return effect.Object.MoveTo(PlaceOfGoal, FlightSeconds);
            fade.Kill();
            effect.Hide();
            done();
        }
    }

    /// <summary>Runs a flight; until it has ended the mission isn't judged.</summary>
    void Count(IEnumerator flight)
    {
        gameEngine.RunTurn(Counted(), this);

        IEnumerator Counted()
        {
            countingCount++;
            try
            {
                yield return flight;
            }
            finally
            {
                countingCount--;
            }
        }
    }

    /// <summary>What a block, an obstacle or a tile counts as.</summary>
    public static Enum GetType(object? item) =>
        item switch
        {
            Block block => block.Type,
            Obstacle obstacle => obstacle.Type,
            Board tile => tile.Type,
            _ => (EBlockType)(-1),
        };

    /// <summary>The effects with which a block flies and arrives, and their labels.</summary>
    public static (string Start, string Arrival, string StartLabel, string ArrivalLabel) GetAnimLabel(Block block) =>
        block.Type is MATCHABLE_GEMSTONE or MATCHABLE_SPACESHIP
            ? (DB_GEM_STONE_EXPLODE, DB_GEM_STONE_ARRIVE, "start", "jewel_arrive")
            : (DB_BLOCK_MISSION, DB_BLOCK_ARRIVE_AT_UI, "play", "play");

    /// <summary>Gives the flying effect the face of its block.</summary>
    public static void ChangeShape(string name, DragonBonesAnimation effect, Block block)
    {
        if (name != DB_BLOCK_MISSION || App.IsHeadless)
            return;
        var face = block.Type switch
        {
            SPECIAL_BLIV_RANDOM => "c_8_p",
            PASSIVE_LIGHTNING => $"c_{(int)ECharacterType.KETRAB}",
            NORMAL or STEEL_BLOCK_NORMAL => $"c_{(int)block.CharacterType}",
            _ => $"c_{(int)block.CharacterType}_p",
        };
        effect.Figure.Slot("faces")?.Child?.Play(face);
    }

    IEnumerator Co_FlyToGoal(Block block, Vector2 target, Action arrived)
    {
        var flight = GetAnimLabel(block);
        var effect = GetBoneEffect(flight.Start, PlaceOf(block.Index), FlightOrder).Play(flight.StartLabel);
        ChangeShape(flight.Start, effect, block);
        if (flight.Start == DB_GEM_STONE_EXPLODE && !App.IsHeadless)
            effect.GotoAndPlayAtBone(block.Type == MATCHABLE_SPACESHIP ? "ship" : "gem", "prize");
        yield return effect.Object.MoveTo(target, FlightSeconds);
        SoundManager.Instance.Play("arrive_block", Sounds);
        arrived();
        effect.Hide();
        if (!App.IsHeadless)
            GetBoneEffect(flight.Arrival, target, FlightOrder).PlayAndHide(flight.ArrivalLabel);
    }

    // --- turns -------------------------------------------------------------------

    /// <summary>Turns fly to the number of moves and count when they are there.</summary>
    public void DisplayTurnBlockExplodeEffect(Vector2 place, int turns) => Count(Co_GainTurns(place, turns));

    IEnumerator Co_GainTurns(Vector2 start, int turns)
    {
        IsTurnCounting = true;
        var effect = GetBoneEffect(DB_TURN_BLOCK, start, FlightOrder);
        SoundManager.Instance.Play("turn_block_explosion", Sounds);
        yield return effect.Play("turn_gain");
        SoundManager.Instance.Play("turn_block_move", Sounds);
        effect.Play("turn_move");
        yield return effect.Object.MoveTo(PlaceOfMoves, FlightSeconds);
        SoundManager.Instance.Play("turn_block_gain", Sounds);
        effect.Play("turn_score");
        if (!App.IsHeadless)
            effect.Figure.Slot("turns")?.Child?.Play($"n_{turns}");
        yield return effect;
        effect.Hide();
        GameInfo.INDEX_REMAIN_TURN += turns;
        IsTurnCounting = false;
    }

    // --- gem stones and ships ------------------------------------------------------

    /// <summary>A matched gem stone or ship grows to its new level.</summary>
    public void DisplayMatchableObjUpgrade(Vector2 place, BlockMatchableObj block, Action<int> done)
    {
        var (index, level) = (block.Index, block.ConditionValue);
        if (block.Type == MATCHABLE_SPACESHIP)
            DisplaySpriteAnimation(string.Format(SA_UPGRAGE_SPACE_SHIP, level), index, done);
        else if (level is 2 or 3)
            DisplayDragonBoneAnimation(
                string.Format(DB_GEM_STONE_UPGRADE, level),
                "play",
                place,
                _ => done(index),
                timeScale: Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.matchable_obj_upgrade)
            );
        else
            done(index);
    }
}
