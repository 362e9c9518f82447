using Zemvora2.InGame;
using static Zemvora2.EGameFlow;

namespace Zemvora2;

/// <summary>
/// The end bonus: the special blocks that are left explode one by one, then every turn that is left flies to a block as a bubble and pops it.
/// The turn's steps call <see cref="StartLastBlivStep1"/> again after every cascade until the stage ends.
/// </summary>
public sealed class InGameLastBliv : Behaviour
{
    /// <summary>A bubble, the cell whose block it pops, -1 when no block is left for it, and how many came before it.</summary>
    readonly record struct BubbleTarget(SceneObject effect, int cell, int number)
    {
        public bool isTarget => cell >= 0;
        public Vector2 targetPos => isTarget ? Coordinate.ToPosition(cell) : _idleTarget;
    }

    const string Sounds = "ingame";
    const int ScorePerBubble = 3000;
    const int MostCharacters = 6;
    const int BonusSteps = 10;
    const int MetresPerTurnOfFirstClear = 5;
    const double SecondsBetweenBubbles = 0.05,
        FlightSeconds = 1,
        DistanceShownSeconds = 1;

    static readonly Vector2 _balloonPlace = new(-280, 500),
        _idleTarget = new(240, 750);

    public GameEngine GameEngine { get; set; } = null!;
    public bool IsLastBlivRunning { get; private set; }

    /// <summary>The bubbles are done.</summary>
    public bool IsLastBliv2End { get; private set; }

    /// <summary>So much of the score's extra part has been counted up already.</summary>
    public int PaidOnTop { get; private set; }

    /// <summary>The counter of the running contest's metres; none without that contest.</summary>
    public SceneObject? OBJ_distance => TXT_distance?.Object;
    public Label? TXT_distance { get; private set; }

    /// <summary>Before the board.</summary>
    const float Depth = -70;

    readonly List<SceneObject> _bubbles = [];

    protected override void OnCreate() => Object.Depth = Depth;

    static bool IsIsland => GameManager.GetCurrWorldType() == EWorldType.ISLAND;

    public void StartLastBlivStep1()
    {
        if (!IsLastBlivRunning)
            Begin();
        if (ExplodeRemainSpecialBliv())
            return;
        if (IsLastBliv2End)
        {
            GameEngine.RunTurn(Co_LastBlivStep3());
            return;
        }
        GameEngine.RunTurn(Co_LastBlivStep2());
    }

    /// <summary>Nothing more flies, pops and pays.</summary>
    public void Stop()
    {
        foreach (var shown in Object.Children.Concat(_bubbles).ToArray())
            shown.Destroy();
        _bubbles.Clear();
    }

    void Begin()
    {
        IsLastBlivRunning = true;
        // With few colours the cascades would go on and on and make new specials for ever.
        for (var character = ECharacterType.TIRPO; (int)character <= MostCharacters; character++)
            if (!GameInfo.BLOCK_KIND.Contains(character))
                GameInfo.BLOCK_KIND.Add(character);
        GameInfo.QEP_BLOCK_TYPE = GameInfo.SUPPORT_BLOCK_TYPE = ECharacterType.RANDOM;
        GameInfo.LAST_BLIV_BUBBLE = GameInfo.INDEX_REMAIN_TURN_AT_CLEAR = GameInfo.INDEX_REMAIN_TURN;
        SoundManager.Instance.StopGroup("bgm");
        GameInfo.INDEX_SCORE = Math.Max(GameInfo.INDEX_SCORE, StageDataManager.it.GetGoalInfo()?.gScore_Star1 ?? 0);
        if (GetRemainSpecialBlivCount() > 0 || GameInfo.INDEX_REMAIN_TURN > 0)
            GameEngine.gameManager?.inGameBottomUI?.ActivateLastBlivSkipButton();
    }

    IEnumerable<int> FreeCells(Func<Block, bool> wanted) =>
        Enumerable
            .Range(0, EConfig.Screen.BLOCK_TOTAL)
            .Where(cell =>
                GameEngine.GetBlock(cell) is { } block && wanted(block) && !GameEngine.obstacleLayer.IsExist(cell)
            );

    public int GetRemainSpecialBlivCount() => FreeCells(InGameTypeHelper.IsSpecialBliv).Count();

    /// <summary>Sets the first special block off; false when there is none.</summary>
    public bool ExplodeRemainSpecialBliv()
    {
        var cell = FreeCells(InGameTypeHelper.IsSpecialBliv).FirstOrDefault(-1);
        if (cell < 0)
            return false;
        GameEngine.SetAnimation(cell, EAnimation.EXPLODE_SPECIAL);
        return true;
    }

    // --- a bubble for each turn ---------------------------------------------------

    IEnumerator Co_LastBlivStep2()
    {
        var bubbles = GameInfo.INDEX_REMAIN_TURN;
        if (bubbles == 0)
        {
            yield return Co_LastBlivStep3();
            yield break;
        }
        SoundManager.Instance.Play(IsIsland ? "lastbliv_start" : "lastbliv_start_space", Sounds);
        SoundManager.Instance.Play("lastbliv_start_voice", Sounds);
        var isRunning = CheckRunningEndEvent();
        var balloon = InitLastBlivEffect(
            isRunning ? "last_bliv_running"
            : IsIsland ? "last_bliv"
            : "last_bliv_space"
        );
        yield return Play(balloon, "balloon_in", "ani_in");
        Play(balloon, "balloon_hold", "ani_hold");
        if (isRunning)
        {
            TXT_distance = Layout.Create<RunningDistanceSign>(Object).TXT_distance;
            balloon.Slot("text")?.Display = OBJ_distance;
        }
        yield return Co_CreateBubble(bubbles, isRunning);
        if (isRunning)
            yield return Wait.Seconds(DistanceShownSeconds);
        yield return Play(balloon, "balloon_out", "ani_out");
        balloon.Object.Destroy();
        IsLastBliv2End = true;
        GameEngine.gameFlowController!.AddFlow(FLOW_SLIDING_EXIST_BLOCK);
    }

    /// <summary>The player is in a running contest whose metres still count.</summary>
    public static bool CheckRunningEndEvent() =>
        GameEventScheduler
            .Instance.GetPlayingIds()
            .Any(static id => Statics.Instance.game_event[id].event_id == (int)EGameEventId.RUNNING_END);

    Figure InitLastBlivEffect(string name) => Show(name, Object, _balloonPlace);

    static bool IsFirstClear() =>
        !ExtensionMethod.IsIGMTScene()
        && StageManager.Instance.GetStage((int)GameManager.GetCurrWorldType(), GameManager.GetCurrStage())
            is { Score: 0, StarCount: 0 };

    List<int> GetBubbleTargetIndices()
    {
        var cells = FreeCells(InGameTypeHelper.IsNormalBlock).ToList();
        Rand.Game.Shuffle(cells);
        return cells;
    }

    IEnumerator Co_CreateBubble(int bubbles, bool isRunning)
    {
        var metresPerTurn = isRunning && IsFirstClear() ? MetresPerTurnOfFirstClear : 1;
        var targets = GetBubbleTargetIndices();
        var flying = bubbles;
        for (var i = 0; i < bubbles; i++)
        {
            SoundManager.Instance.Play("lastbliv_bubble_create", Sounds).Raise(StepOf(i));
            if (isRunning)
                TXT_distance?.Text = $"{metresPerTurn * (i + 1)}";
            GameInfo.DecreaseRemainTurn(1);
            var effect = Show(
                EInGameEffect.DB_LAST_BLIV_BUBBLE,
                GameEngine.gameEffector.Object,
                IsIsland ? new(290, 680) : new(268, 778)
            );
            _bubbles.Add(effect.Object);
            TweenBubble(new(effect.Object, i < targets.Count ? targets[i] : -1, i), () => flying--);
            yield return Wait.Seconds(SecondsBetweenBubbles);
        }
        yield return Wait.For(() => flying == 0);
    }

    /// <summary>The bubbles sound up the scale, from an octave below to one above, down again, and so on.</summary>
    static int StepOf(int bubble)
    {
        const int Octave = SoundPitch.StepsOfOctave,
            Highest = 2 * Octave;
        return Highest - Math.Abs(bubble % (2 * Highest) - Highest) - Octave;
    }

    void TweenBubble(BubbleTarget bubble, Action arrived)
    {
        bubble.effect.SetScale(0.2f);
        bubble.effect.ScaleTo(1, FlightSeconds);
        bubble
            .effect.MoveTo(bubble.targetPos, FlightSeconds)
            .OnDone(() =>
            {
                arrived();
                OnTweenBubbleComplete(bubble);
            });
    }

    void OnTweenBubbleComplete(BubbleTarget bubble)
    {
        bubble.effect.Destroy();
        _bubbles.Remove(bubble.effect);
        GameInfo.LAST_BLIV_BUBBLE = Math.Max(0, GameInfo.LAST_BLIV_BUBBLE - 1);
        SoundManager
            .Instance.Play(IsIsland ? "lastbliv_bubble_explode" : "lastbliv_bubble_explode_space", Sounds)
            .Raise(StepOf(bubble.number));
        if (bubble.isTarget)
            GameEngine.blockBoard?.RemoveBlockWithExplodeAnimation(bubble.cell);
        GameInfo.AddScore(ScorePerBubble);
    }

    // --- the bonus of those who cleared the whole island -----------------------------

    IEnumerator Co_LastBlivStep3()
    {
        var percent = (int)IslandStageAllClearAssistant.GetBonusScorePercent();
        if (percent > 0)
        {
            var effect = Show(EInGameEffect.DB_BONUS_SCORE, GameEngine.gameEffector.Object, new(310, 510));
            effect.Play("play");
            effect.Slot("two_digit_tens_place")?.Child?.Play($"n_{percent / 10}");
            effect.Slot("two_digit_units_place")?.Child?.Play($"n_{percent % 10}");
            effect.Slot("two_digit_percent")?.Child?.Play("p_0");
            yield return Wait.Seconds(1);
            var step = (int)(GameInfo.INDEX_SCORE * (percent / 100f) / BonusSteps);
            for (var i = 0; i < BonusSteps; i++)
            {
                GameInfo.AddScore(step);
                PaidOnTop += step;
                yield return Wait.Seconds(0.05);
            }
        }
        GameEngine.gameFlowController!.AddFlow(FLOW_END);
    }

    // --- figures ------------------------------------------------------------------------

    static Figure Show(string name, SceneObject parent, Vector2 place)
    {
        var figure = new SceneObject(name, parent) { Position2 = place }.Add<Figure>();
        figure.Source = name;
        return figure;
    }

    /// <summary>Balloon and pilot each play an animation; it is done with the balloon's first run.</summary>
    static IWait Play(Figure balloon, string animation, string pilot)
    {
        var isDone = false;
        balloon.Event += OnEvent;
        balloon.Play(animation);
        balloon.Slot("pilot_ani")?.Child?.Play(pilot);
        return Wait.For(() => isDone);

        void OnEvent(Figure _, string name)
        {
            if (name != "loopComplete")
                return;
            balloon.Event -= OnEvent;
            isDone = true;
        }
    }
}
