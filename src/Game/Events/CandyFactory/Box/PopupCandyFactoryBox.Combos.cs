/*
 * Finds the lines of three in a box and plays them one after another while the score rises.
 * Co_DisplayCombos first sets score for the whole box, then walks through the matches of
 * Find3Match, each shown by ShowCombo and cleared by HideCombo. _combos holds the running step,
 * which IsBusy reads to hold back the buttons. StartCombos must come after Refresh, which sets
 * _box and puts score back to 0.
 */
using static KZMGameEventMachine.GameEventMachine_CANDY_FACTORY;
using static Zemvora2.CandyFactoryEffects;

namespace Zemvora2;

// The lines of a full box. Each of them adds the score of its candies once more.
public sealed partial class PopupCandyFactoryBox
{
    const double FirstComboDelay = 1,
        ComboSeconds = 0.5,
        BadgeSeconds = 0.4;

    static readonly Vector2 _burstAbovePlace = new(0, 100);

    /// <summary>By <see cref="EDirection"/>.</summary>
    static readonly (int Rows, int Columns)[] _steps =
    [
        (-1, 0),
        (-1, 1),
        (0, 1),
        (1, 1),
        (1, 0),
        (1, -1),
        (0, -1),
        (-1, -1),
    ];

    /// <summary>
    /// One entry for each axis, so a middle place yields a line once and not again from the
    /// opposite side.
    /// </summary>
    static readonly (EDirection, EDirection)[] _directionPairs =
    [
        (EDirection.TOP, EDirection.BOTTOM),
        (EDirection.TR, EDirection.BL),
        (EDirection.RIGHT, EDirection.LEFT),
        (EDirection.BR, EDirection.TL),
    ];

    Step? _combos;

    /// <summary>Four in a line count twice, five three times.</summary>
    public static List<CandyMatchedInfo> Find3Match(string box)
    {
        var colors = (GetCandyIdList(box) ?? []).ConvertAll(static id => CandyInfo.FromId(id).color);
        List<CandyMatchedInfo> matches = [];
        foreach (var (place, color) in colors.Index())
        {
            foreach (var (one, other) in _directionPairs)
            {
                // The place is the middle of the line: four alike at 0 to 3 match around 1 and
                // around 2, hence two lines.
                List<int> line = [place, NeighbourOf(place, one), NeighbourOf(place, other)];
                // As uint, -1 becomes larger than any count, so a neighbour outside the box fails
                // before colors is indexed.
                if (line.TrueForAll(index => (uint)index < colors.Count && colors[index] == color))
                    matches.Add(new() { matchedColor = color, matchedIndexList = line });
            }
        }
        return matches;
    }

    /// <summary>-1 outside the box.</summary>
    static int NeighbourOf(int place, EDirection direction)
    {
        var row = place / CandyBoard.COL_COUNT + _steps[(int)direction].Rows;
        var column = place % CandyBoard.COL_COUNT + _steps[(int)direction].Columns;
        // Row and column are checked apart: right of place 4 is column 5, which gives -1 and not
        // place 5 in the next row.
        var isInside = (uint)row < CandyBoard.ROW_COUNT && (uint)column < CandyBoard.COL_COUNT;
        return isInside ? row * CandyBoard.COL_COUNT + column : -1;
    }

    static int ComboGradeOf(int multiplier) =>
        multiplier switch
        {
            < 3 => 1,
            < 5 => 2,
            < 11 => 3,
            < 16 => 4,
            _ => 5,
        };

    void StartCombos() => _combos = Run(Co_DisplayCombos());

    IEnumerator Co_DisplayCombos()
    {
        var sum = GetCandyScoreSum(_box);
        if (sum == 0)
            yield break;
        var matches = Find3Match(_box);
        // Holds the final value before the display starts: a sum of 100 with three lines gives
        // 400, and the loop rolls through 200 and 300 to it.
        score = sum * (matches.Count + 1);
        OBJ_pack.SetActive(false);
        BTN_ads.SetActive(false);
        BTN_tuto.SetActive(false);
        yield return Wait.Seconds(FirstComboDelay);

        foreach (var (index, match) in matches.Index())
        {
            var multiplier = index + 2;
            ShowCombo(match, multiplier);
            _rollingText.Roll(sum * (multiplier - 1), sum * multiplier);
            yield return Wait.Seconds(ComboSeconds);
            HideCombo();
        }

        OBJ_pack.SetActive(true);
        BTN_tuto.SetActive(true);
        SetAds();
    }

    void ShowCombo(CandyMatchedInfo match, int multiplier)
    {
        foreach (var (highlight, place) in ABC_highlight.Zip(match.matchedIndexList))
        {
            highlight.SetActive(true);
            // Frames count from 0, the colours from RED = 1.
            highlight.GotoAndStop((int)match.matchedColor - 1);
            highlight.Object.WorldPosition2 = IMG_candy[place].Object.WorldPosition2;
        }

        var grade = ComboGradeOf(multiplier);
        // The middle place comes first in matchedIndexList, so the burst rises from the centre of
        // the line. Read only after the loop has moved the highlight there.
        var above = ABC_highlight[0].Object.Position2 + _burstAbovePlace;
        SSP_combo.Object.Position2 = above;
        SSP_combo.PlayAnimationAndHide($"animation{grade}");
        AIMG_combo.SetSprite($"x{multiplier}");
        FloatUp(CG_combo, above, BadgeSeconds, Eases.InExpo);
        PlayUiSound($"score_multiply_{grade}");
    }

    void HideCombo()
    {
        ABC_highlight.ForEach(static highlight => highlight.SetActive(false));
        CG_combo.SetActive(false);
    }
}
