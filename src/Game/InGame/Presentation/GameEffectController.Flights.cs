using ServerStatics;
using Zemvora2.InGame.Handlers.Boards;
using static Zemvora2.EBlockType;

namespace Zemvora2;

/// <summary>The bar over the board: where things fly that count for something. All places are in the board's space.</summary>
public interface IFlightTargets
{
    Vector2 MissionIconPos { get; }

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
    const int BowWidth = 70;

    /// <summary>Where the bar is when nobody shows one.</summary>
    static readonly Vector2 _missionIcon = new(320, 960),
        _moves = new(120, 960);
    public Vector2 PlaceOfMoves => Targets?.TextMove1WorldPos ?? _moves;

    /// <summary>Gains on their way to the bar; everything that flies there counts itself here.</summary>
    int _countingCount;

    public IFlightTargets? Targets { get; set; }

    /// <summary>Something is still on its way to the bar.</summary>
    public bool IsCounting => _countingCount > 0;

    /// <summary>Flies from a removed block to its goal's icon; the callback gets the goal's slot, or the block's kind when it is the main goal.</summary>
    public void DisplayMissionCountingEffect(Block block, int order, Action<Enum> done)
    {
        Enum counted = order > 0 ? (MissionController.ESubMissionOrder)order : block.Type;
        var target = order > 0 ? Targets?.GetSubIconPos(order) : Targets?.MissionIconPos;
        if (block is BlockTriggerable)
            gameEngine.inGameScoreController?.ApplyScore(
                block.Index - EConfig.Screen.HORIZONTAL,
                ECharacterType.RANDOM,
                ScoreOfTriggerBlock
            );
        Count(Co_FlyToGoal(FlightOf(block), StartOf(block), target ?? _missionIcon, () => done(counted)));
    }

    /// <summary>A found carrot shows itself and flies to the goal's icon.</summary>
    public void DisplayCarrotMissionCountingEffect(Board carrot, Action done)
    {
        var (columns, rows) = CarrotHandler.SizeOf(carrot.Type);
        var target = Targets?.MissionIconPos ?? _missionIcon;
        Count(Fly());

        IEnumerator Fly()
        {
            var effect = GetBoneEffect($"db_space_carrot_{columns}_{rows}", carrot.Middle, FlightOrder);
            yield return effect.Play("play");
            effect.Play("fly");
            yield return effect.Object.MoveTo(target, FlightSeconds);
            done();
            effect.Hide();
        }
    }

    /// <summary>Runs a flight; until it has ended the mission isn't judged.</summary>
    void Count(IEnumerator flight)
    {
        gameEngine.RunTurn(Counted(), this);

        IEnumerator Counted()
        {
            _countingCount++;
            try
            {
                yield return flight;
            }
            finally
            {
                _countingCount--;
            }
        }
    }

    /// <summary>How a block flies and arrives; the face is what its figure shows in the slot "faces".</summary>
    readonly record struct Flight(
        string Start,
        string Label,
        string Arrival,
        string ArrivalLabel = "play",
        string? Face = null
    );

    static Flight FlightOf(Block block) =>
        block.Type switch
        {
            MATCHABLE_GEMSTONE or MATCHABLE_SPACESHIP => new(
                "db_gem_stone_explode",
                "start",
                "db_gem_stone_arrive",
                "jewel_arrive"
            ),
            TRIGGER_ENERGY => new(
                "BlockEnergy",
                "play",
                GeneralDataManager.IsISLAND() ? "sa_energy_arrive_at_ui" : "db_energy_arrive_at_ui"
            ),
            TRIGGER_WATER => new("BlockWater", "play", "sa_water_arrive_at_ui"),
            TRIGGER_SNOW_BALL => new("BlockSnowBall", "play", "sa_snowball_arrive_at_ui"),
            _ => new("db_block_mission", "play", "db_block_arrive_at_ui", Face: FaceOf(block)),
        };

    static string FaceOf(Block block) =>
        block.Type switch
        {
            SPECIAL_BLIV_RANDOM => "c_8_p",
            PASSIVE_LIGHTNING => $"c_{(int)ECharacterType.KETRAB}",
            NORMAL or STEEL_BLOCK_NORMAL => $"c_{block.CharacterType.ToNumberString("0")}",
            _ => $"c_{block.CharacterType.ToNumberString("0")}_p",
        };

    /// <summary>A block that has left through an end point starts from the last row.</summary>
    static Vector2 StartOf(Block block) =>
        Coordinate.ToPosition(
            block.Index >= EConfig.Screen.BLOCK_TOTAL ? block.Index - EConfig.Screen.HORIZONTAL : block.Index,
            excludeMinusIndex: false
        );

    IEnumerator Co_FlyToGoal(Flight flight, Vector2 start, Vector2 target, Action arrived)
    {
        var effect = GetBoneEffect(flight.Start, start, FlightOrder).Play(flight.Label);
        if (flight.Face is not null && !App.IsHeadless)
            effect.Figure.Slot("faces")?.Child?.Play(flight.Face);
        // Those of one match part on their way and meet again at the goal.
        var bow = new Vector2(RandomHelper.Range(-BowWidth, BowWidth + 1), 0);
        yield return effect
            .Object.MoveAlong([Vector2.Lerp(start, target, 0.4f) + bow, target], FlightSeconds)
            .Ease(Eases.InOutQuad);
        SoundManager.Instance.Play("arrive_block", Sounds);
        arrived();
        effect.Hide();
        if (!App.IsHeadless)
            GetBoneEffect(flight.Arrival, target, FlightOrder).PlayAndHide(flight.ArrivalLabel);
    }

    // --- turns -------------------------------------------------------------------

    /// <summary>The turns of the block fly to the moves, once. In the end bonus they are worth nothing more.</summary>
    public void DisplayTurnBlockExplodeEffect(BlockTurn block)
    {
        if (gameEngine.IsLastBlivRunning || block.isTurnAdded)
        {
            DisplaySpriteAnimation("sa_explode_block_normal", block.Index);
            return;
        }
        block.isTurnAdded = true;
        Count(Co_GainTurns(Coordinate.ToPosition(block.Index), block.ConditionValue));
    }

    IEnumerator Co_GainTurns(Vector2 start, int turns)
    {
        var effect = GetBoneEffect("db_turn_block_effect", start, FlightOrder);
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
    }

    // --- gem stones and ships ------------------------------------------------------

    /// <summary>A matched gem stone or ship grows to its new level.</summary>
    public void DisplayMatchableObjUpgrade(BlockMatchableObj block, Action done)
    {
        if (block.Type == MATCHABLE_SPACESHIP)
            DisplaySpriteAnimation($"sa_upgrade_space_ship_{block.ConditionValue}", block.Index, done);
        else if (block.ConditionValue > BlockMatchableObj.MATCHABLE_OBJ_START_CONDITION)
        {
            var effect = GetBoneEffect(
                $"db_gem_stone_upgrade{block.ConditionValue}",
                Coordinate.ToPosition(block.Index)
            );
            effect.Figure.Speed = Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.matchable_obj_upgrade);
            effect.PlayAndHide("play", done);
        }
        else
            done();
    }
}
