/*
 * Works out what a tile adds to the score and shows it with roses, vase and a counting label.
 * Score and Multi tiles come through ApplyBoardScore, cards and the finish through
 * ApplyScoreWithVaseMotion, and both count from _prevScore, which RollDice set before its request.
 * Only the display changes here; the record is left alone.
 */
using System.Numerics;
using KZMFramework;
using static KZMGameEventMachine.GameEventMachine_WONDER;

namespace Zemvora2;

// Points on their way into the vase.
public sealed partial class PopupWonderlandMain
{
    const int ManyRoses = 10,
        FewRoses = 5,
        MostPointsForFewRoses = 100,
        CountingSteps = 20;

    static readonly Vector2 VaseMouth = new(0, 100);

    readonly List<WonderlandMovingRose> _movingReses = [];
    Step? _countUp;

    void SetEffect()
    {
        while (_movingReses.Count < ManyRoses)
        {
            var rose = Layout.Create<WonderlandMovingRose>(OBJ_roses);
            rose.SetActive(false);
            _movingReses.Add(rose);
        }
    }

    IEnumerator ApplyBoardScore(WonderlandBoardItem tile)
    {
        var isMulti = tile.Type == EBoard_Type.Multi;
        // A loss is not multiplied: -50 stays -50 even when a card has set the factor to 2.
        if (tile.Score < 0)
            _scoreDoubleEffect = NoFactor;
        var factor = _scoreDoubleEffect == NoFactor ? 1 : _scoreDoubleEffect;
        // A Multi tile adds the difference to the product: 120 points and value 3 add 240, which
        // makes 360. A Score tile of 30 with factor 2 adds 60.
        var added = isMulti ? _prevScore * (tile.Value - 1) : tile.Score * factor;
        if (added == 0)
            yield break;

        CountUpSoon(added);
        if (added < 0)
        {
            PlayThenIdle(SSP_vase, "wither");
            yield break;
        }

        _IS_PLAYING_EFFECT = true;
        Sound("char_gotPoint");
        if (isMulti)
        {
            Sound("Point_X2");
            PlayThenIdle(SSP_vase, "get_multy");
        }
        else
            yield return Co_FlyRoses(tile.Place, added > MostPointsForFewRoses ? ManyRoses : FewRoses);
        yield return Wait.Seconds(0.5);
        _IS_PLAYING_EFFECT = false;
    }

    IEnumerator Co_FlyRoses(Vector2 start, int count)
    {
        Sound("got_point");
        SSP_vase.PlayAnimation("get_point", loop: false);
        // Take copes with a list that SetEffect has not filled: then no rose flies and the count
        // still runs.
        foreach (var rose in _movingReses.Take(count))
        {
            rose.SetActive(true);
            rose.Object.Position2 = start;
            rose.PlayAnim();
            rose.Object.MoveTo(SSP_vase.Object.Position2 + VaseMouth, 0.4).OnDone(() => rose.SetActive(false));
            yield return Wait.Seconds(0.07);
        }
        SSP_vase.PlayAnimation("idle", loop: true);
    }

    void ApplyScoreWithVaseMotion(int points)
    {
        CountUpSoon(points);
        PlayThenIdle(SSP_vase, points < 1 ? "wither" : "get_multy");
    }

    void CountUpSoon(int addedPoints)
    {
        // Two counts at once would write to the same label in turn.
        _countUp?.Stop();
        _countUp = Run(ApplyScore(addedPoints));
    }

    IEnumerator ApplyScore(int addedPoints)
    {
        var shown = _prevScore; // read now: the next throw may begin during the wait
        var final = Math.Max(0, shown + addedPoints);
        var direction = Math.Sign(addedPoints);
        // A gain of 500 moves by 25. A gain of 7 would divide to 0 and never arrive, so the step
        // is at least 1.
        var step = direction * Math.Max(1, Math.Abs(addedPoints) / CountingSteps);
        yield return Wait.Seconds(0.5);
        // Multiplying by the direction lets one test serve rising and falling. A loss of 100 from
        // 30 steps by -5 through 25, 20 and so on, and the line after the loop writes the exact
        // end, 0.
        for (shown += step; (final - shown) * direction > 0; shown += step)
        {
            TXT_txtScore.Text = shown.ToCommaString();
            yield return Wait.Seconds(0.02);
        }
        TXT_txtScore.Text = final.ToCommaString();
    }
}
