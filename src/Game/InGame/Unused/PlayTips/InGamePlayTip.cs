/*
 * Places a bubble, a finger and a twinkle around one cell of the board and fills in the text for
 * an event. InGamePlayTipManager decides when; ShowSpeechBubble works out the places from the cell
 * and then corrects them for notices, the power gauge and the fixed starting place. All three
 * pieces are shown or hidden afresh on each call, so a new tip simply replaces the last one.
 */
using static Zemvora2.EConfig.Screen;
using static Zemvora2.EConfig.TileObject;
using static Zemvora2.GamePlayTip;
using static Zemvora2.GamePlayTip.ETipEvent;

namespace Zemvora2;

/// <summary>A speech bubble beside a cell, with a finger or a twinkle on the cell.</summary>
public sealed partial class InGamePlayTip : KzmUI
{
    /// <summary>Beyond this column and row the bubble lies on the other side of its cell.</summary>
    const int Middle = 4;

    /// <summary>Over the bars, on which a notice lies.</summary>
    const int TipOrder = 40;

    static readonly Vector2 _toBubble = new(HALF_WIDTH + 115, HALF_HEIGHT + 70);
    static readonly Vector2 _toFinger = new(0, HALF_HEIGHT + 30);
    static readonly Vector2 _noticePlace = new(320, 1000);

    /// <summary>The gauge of the power, left below the board.</summary>
    static readonly Vector2 _powerPlace = new(
        BASE_GAME_WIDTH / 2 - 3 * WIDTH - HALF_WIDTH,
        START_POS_Y + HALF_HEIGHT - HEIGHT * (REGULAR_SIZE + 2) + HALF_HEIGHT
    );

    static readonly ETipEvent[] _notices =
    [
        E_S_NOTICE_AT_ACTIVATE_POWER,
        E_S_NOTICE_AFTER_BOSS_MOVE,
        E_S_NOTICE_CHARACTER_WALK_END,
        E_S_NOTICE_AFTER_GAME_START,
        E_S_NOTICE_AFTER_SCROLL,
    ];

    protected override void OnCreate()
    {
        SpeechBubble.SortingOrder = txtComment.SortingOrder = TipOrder;
        Finger.SetSortingOrder(TipOrder);
        twinkle.SetSortingOrder(TipOrder);
    }

    public void ShowSpeechBubble(int cell, ETipEvent tipEvent, bool arrow)
    {
        var point = Coordinate.ToPosition(cell);
        // The signs turn the offset around in the far half: column 5 gives -1 for x, column 4
        // still gives 1, and rows work likewise.
        var side = new Vector2(cell % HORIZONTAL > Middle ? -1 : 1, cell / HORIZONTAL > Middle ? -1 : 1);
        var bubble = point + side * _toBubble;
        var isNotice = _notices.Contains(tipEvent);
        // A notice moves only the bubble; the point stays on the cell, where a twinkle may still
        // be shown.
        if (isNotice)
            bubble = _noticePlace;
        else if (tipEvent == E_S_CHARGED_POWER)
            (point, bubble) = (_powerPlace, _powerPlace + _toBubble - new Vector2(0, HALF_HEIGHT));
        else if (tipEvent == E_S_GAME_START_FIX_POS)
            point += Coordinate.ToMiddleOfSquare;

        SpeechBubble.SetActive(true);
        SpeechBubble.Object.WorldPosition2 = bubble;
        // Event 3 on stage 12 reads "GAME_PLAY_TIP_S12_E3", with "S2_" before it in the space
        // world.
        var world = GeneralDataManager.IsSPACE() ? "S2_" : "";
        txtComment.Text = $"{world}GAME_PLAY_TIP_S{StageDataManager.it.GetStageIndex()}_E{(int)tipEvent}".Locale();
        // A notice has no finger even when an arrow is asked for, and then no twinkle either.
        Mark(Finger, arrow && !isNotice, point + _toFinger, "animation");
        Mark(twinkle, !arrow, point, "Tutorial_FX_1");
    }

    static void Mark(DragonBonesAnimation mark, bool isShown, Vector2 place, string label)
    {
        mark.SetActive(isShown);
        mark.Object.WorldPosition2 = place;
        if (isShown)
            AnimationMethods.Play(mark.Figure, label, isLoop: true);
    }

    public void HideSpeechBubble()
    {
        SpeechBubble.SetActive(false);
        Finger.SetActive(false);
        twinkle.SetActive(false);
    }

    public void Clear() => HideSpeechBubble();
}
