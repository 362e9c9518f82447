/*
 * Decides by points whether a helper figure takes part in the stage, tells at which turn counts it
 * is due, and plays its visit. Init has to come first: it stores the manager through which the
 * engine is reached, and draws IsTargetStage. After that CheckSupportTurnAndGetOrder names a due
 * order, GetTargetIndices picks cells for it, and Co_Support takes both and changes the blocks.
 * The set of past arrivals ties the ends together: Co_Support fills it, and the check reads it so
 * that an order is not named again.
 */
using ServerStatics;
using static Zemvora2.EBlockType;

namespace Zemvora2;

/// <summary>From so many points on, the friend comes in so many stages of a hundred.</summary>
public readonly record struct SupportRate(int point, int rate);

/// <summary>Comes to help those who keep failing: three times in a stage it turns plain blocks into special ones.</summary>
public sealed class InGameSupportFriend : Behaviour
{
    public enum EOrder
    {
        NONE,
        FIRST,
        SECOND,
        THIRD,
    }

    readonly record struct BubbleInfo(DragonBonesAnimation bubble, int targetIndex);

    const string Sounds = ESoundGroup.SFX_INGAME;
    const int POINT_BY_FAIL = 5,
        POINT_BY_AWAKE = 1000,
        POINT_BY_ITEM = 1000;
    const int PoweredUpTargets = 4;
    const EItemSubType Booster = EItemSubType.CALLING_SUPPORT_GROUP;

    /// <summary>Over the board, below its bubbles.</summary>
    const int FriendOrder = 9;

    /// <summary>Each arrival, and the share of the stage's turns that is left at it.</summary>
    static readonly (EOrder Order, float Share)[] _arrivals =
    [
        (EOrder.FIRST, 1),
        (EOrder.SECOND, 0.66f),
        (EOrder.THIRD, 0.33f),
    ];

    readonly HashSet<EOrder> _arrived = [];
    GameManager _gameManager = null!;

    public DragonBonesAnimation DB_supportFriend { get; private set; } = null!;

    /// <summary>The friend comes in this stage.</summary>
    public bool IsTargetStage { get; private set; }

    /// <summary>
    /// Goes through the manager, so it can be used only after Init.
    /// </summary>
    GameEngine Engine => _gameManager.gameEngine;

    protected override void OnCreate()
    {
        DB_supportFriend = DragonBonesAnimation.Create("supporter", Object);
        DB_supportFriend.Object.Position2 = new(320, 640);
        DB_supportFriend.SetSortingOrder(FriendOrder);
        // Stays hidden until Co_Support shows it for a visit.
        DB_supportFriend.SetActive(false);
    }

    // --- whether and when ----------------------------------------------------------

    public void Init(GameManager manager)
    {
        _gameManager = manager;
        var stage = Engine.StageData.GetLocalStageInfo(GameManager.GetCurrStage());
        // Leaves before the draw, so a tutorial stage does not set IsTargetStage.
        if (stage is { IsTutorialStage: true })
            return;
        // Three counted failures make 15 points and a rate of 15. Either bonus of 1000 alone
        // passes the table's last row at 200, so the rate is 100 and the draw cannot miss.
        var points = 0;
        if (stage is not null && StageFailCount.Counts(stage))
            points += POINT_BY_FAIL * StageFailCount.Get((int)GameManager.GetCurrWorldType());
        if (ReturningPlayer.IsHelped)
            points += POINT_BY_AWAKE;
        if (Engine.PassiveItemController?.IsEquiped(Booster) == true)
            points += POINT_BY_ITEM;
        var rate = FindRateByPoint(points);
        IsTargetStage = rate > 0 && Rand.Game.Range(1, 100) <= rate;
    }

    public static List<SupportRate> GetSupportRateTable()
    {
        // The arrays pair up by position and Zip drops an entry without a partner, so a new row
        // needs a value in both.
        int[] points = [0, 5, 10, 15, 20, 25, 30, 35, 40, 50, 60, 70, 80, 90, 100, 120, 140, 160, 180, 200];
        int[] rates = [0, 5, 10, 15, 20, 25, 30, 35, 40, 45, 50, 55, 60, 65, 70, 75, 80, 85, 90, 100];
        return [.. points.Zip(rates, static (point, rate) => new SupportRate(point, rate))];
    }

    /// <summary>
    /// The last row whose point is reached wins, so the rows must rise by point: 47 points stop at
    /// the row of 40 and give 45. Below zero no row fits, and the default row gives 0.
    /// </summary>
    public static int FindRateByPoint(int points) => GetSupportRateTable().FindLast(row => points >= row.point).rate;

    /// <summary>The arrival that is due now.</summary>
    public EOrder CheckSupportTurnAndGetOrder()
    {
        if (!IsTargetStage)
            return EOrder.NONE;
        // The share is cut to a whole number and must match exactly: with 30 turns the arrivals
        // are due at 30, 19 and 9 left. The count stays the same until the next move, so the set
        // keeps an order from being named twice.
        foreach (var (order, share) in _arrivals)
            if (GameInfo.INDEX_REMAIN_TURN == (int)(GameInfo.INDEX_TOTAL_TURN * share) && !_arrived.Contains(order))
                return order;
        return EOrder.NONE;
    }

    // --- what it brings -------------------------------------------------------------

    public List<int> GetTargetIndices(EOrder order)
    {
        var usual = order == EOrder.FIRST ? 1 : 2;
        // A powered-up booster brings four cells whatever the order; otherwise it is one at the
        // first arrival and two later.
        return Engine.PickPlainCells(Engine.PassiveItemController!.IsPowerUp(Booster) ? PoweredUpTargets : usual);
    }

    /// <summary>
    /// One separate draw for each cell, so the same type may come up more than once.
    /// </summary>
    public static List<EBlockType> GetBlockType(EOrder order, int count) =>
        [.. Enumerable.Range(0, count).Select(static _ => GetSpecialBlockByRandom())];

    public static EBlockType GetSpecialBlockByRandom() =>
        Rand.Game.Range(0, 3) switch
        {
            0 => SPECIAL_BLIV_RANDOM,
            1 => SPECIAL_BLIV_CIRCLE,
            _ => PassiveItemController.DrawStripe(),
        };

    // --- the arrival ----------------------------------------------------------------

    public IEnumerator Co_Support(EOrder order, List<int> cells)
    {
        var speed = Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.summon_support_friend);
        // Marked before the first wait, so that a check during the visit no longer finds this
        // order due.
        _arrived.Add(order);
        DB_supportFriend.SetTimeScale(speed);
        DB_supportFriend.SetActive(true);
        // Runs beside the entrance, so the voice comes 0.4 seconds in without holding up the
        // animation.
        Engine.Run(Co_DelaySound(0.4f, "supporter_item_voice"));
        yield return Play("supporter_in", "supporter_start");

        var types = GetBlockType(order, cells.Count);
        // The animation starts here but is awaited only further down, so that the bubbles appear
        // and fly while it plays.
        var conjuring = Play(cells.Count == 1 ? "supporter_play_01" : "supporter_play_02", "supporter_play");
        yield return Wait.Seconds(1);
        // Bubble, type and cell belong together by index; the same types are used again when the
        // blocks change.
        var bubbles = cells
            .Select((cell, i) => MakeBubble(cell, types[i], GetBubbleStartPos(cells.Count, i), speed))
            .ToList();
        yield return Wait.Seconds(1.2 / speed);

        var flying = bubbles.Count;
        foreach (var (bubble, cell) in bubbles)
            MoveBubble(bubble, Coordinate.ToPosition(cell), () => flying--, speed);
        // Waits for the last bubble and for the animation, whichever takes longer. With no cells
        // the count is zero from the start and only the animation matters.
        yield return Wait.For(() => flying == 0 && conjuring.IsDone);

        // The blocks change only now, when the bubbles have landed on them.
        foreach (var (cell, type) in cells.Zip(types))
            Engine.ChangeBlockType(cell, type);
        yield return Play("supporter_out", "supporter_cheerup_voice");
        DB_supportFriend.SetTimeScale(1);
        DB_supportFriend.SetActive(false);
    }

    /// <summary>
    /// Starts animation and sound at the call, not at the yield; the returned wait only watches the
    /// flag that the animation's end sets.
    /// </summary>
    IWait Play(string label, string sound)
    {
        var isOver = false;
        DB_supportFriend.GotoAndPlay(label, () => isOver = true);
        SoundManager.Instance.Play(sound, Sounds);
        return Wait.For(() => isOver);
    }

    public static IEnumerator Co_DelaySound(float seconds, string sound)
    {
        yield return Wait.Seconds(seconds);
        SoundManager.Instance.Play(sound, Sounds);
    }

    BubbleInfo MakeBubble(int cell, EBlockType type, Vector2 place, float speed)
    {
        var bubble = Engine
            .gameEffector.GetBoneEffect(EInGameEffect.DB_SUPPORT_BLOCK_BUBBLE, place)
            .Play("play", speed);
        // Reads the colour of the block that is still on the cell, so this has to happen before
        // ChangeBlockType.
        bubble.Figure.Slot("blocks")?.Child?.Play(GetBubbleLabel(type, Engine.GetCharacterType(cell)));
        SoundManager.Instance.Play("supporter_block_create", Sounds);
        return new(bubble, cell);
    }

    /// <summary>
    /// A single bubble starts in the middle. Several alternate between left and right, so with
    /// four, indexes 0 and 2 share one place and 1 and 3 the other.
    /// </summary>
    public static Vector2 GetBubbleStartPos(int count, int index) =>
        count == 1 ? new(320, 490) : new(index % 2 == 0 ? 260 : 375, 503);

    /// <summary>
    /// The label joins the character's number and the kind: a horizontal stripe on character 2
    /// gives "c_2_1". Types not listed share one label that does not depend on the character.
    /// </summary>
    public static string GetBubbleLabel(EBlockType type, ECharacterType character) =>
        type switch
        {
            SPECIAL_BLIV_STRIPE_H => $"c_{(int)character}_1",
            SPECIAL_BLIV_STRIPE_V => $"c_{(int)character}_2",
            SPECIAL_BLIV_CIRCLE => $"c_{(int)character}_3",
            _ => "c_8_4",
        };

    public static void MoveBubble(
        DragonBonesAnimation bubble,
        Vector2 destination,
        Action onComplete,
        float timeScale
    ) =>
        bubble
            .Object.MoveTo(destination, timeScale * 0.5)
            .OnDone(() =>
            {
                // Hidden before the callback, which in Co_Support lowers the count of flying
                // bubbles and so may let the blocks change.
                bubble.Hide();
                SoundManager.Instance.Play("supporter_block_arrive", Sounds);
                onComplete();
            });
}
