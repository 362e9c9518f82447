/*
 * Lets the player spin for a prize at the end of a run and shows what it adds to the run's points.
 * A spin goes from the button to RequestSpin, which waits for the server, turns the wheel to the
 * prize now in the record, sets the buttons anew and counts the points up. Nothing about the prize
 * is decided or stored here: angle, points and buttons are all derived from the shared Record.
 * Once the popup closes, SetFinish goes on to the point popup if the run is still waiting to be
 * finished.
 */
using KZMFramework;
using ServerStatics;
using static KZMGameEventMachine.GameEventMachine_WONDER;

namespace Zemvora2;

/// <summary>The wheel at the finish. It may be spun again, once for free and three times for rubies; the last prize counts.</summary>
public sealed partial class PopupWonderlandRoulette : KzmPopup
{
    const int FREE = 0,
        NOT_FREE = 1,
        MAX_ROULLETTE_COUNT = 4;

    const int TYPE_SCORE_MULTIPLE = 1,
        TYPE_SCORE_ADD = 2,
        TYPE_DICE = 3,
        TYPE_ITEM = 4;

    /// <summary>The server counts 0, 1, and from the free second spin on 11 to 14.</summary>
    const int CountBase = 10;
    const int RubiesToBeAsked = 5,
        CountingSteps = 20,
        FiveTurns = 1800;

    /// <summary>By the id of the prize.</summary>
    static readonly float[] angles = [-1, 0, 45, 90, 135, 180, 225, 270, 315];

    bool _IS_RUNNING;

    static int Score => Record.score.ToInt();
    static int Result => Record.roulette_result.ToInt();
    static WonderlandRoulette? Prize => Statics.Instance.wonderland_roulette.GetValueOrDefault(Result);
    /// <summary>
    /// Result 3 gives 90 degrees. Result 0 finds the -1 and an unknown id finds nothing, and both
    /// leave the wheel at 0.
    /// </summary>
    static float Angle => Math.Max(0, angles.ElementAtOrDefault(Result));

    /// <summary>
    /// Only what comes on top of Score: with 300 points a prize of x3 adds 600, so that the sum
    /// shows 900. Dice and items add no points.
    /// </summary>
    static int AddedPoints =>
        Prize switch
        {
            { type: TYPE_SCORE_MULTIPLE } prize => Score * (prize.reward.ToInt() - 1),
            { type: TYPE_SCORE_ADD } prize => prize.reward.ToInt(),
            _ => 0,
        };

    /// <summary>
    /// The ways out are the button that takes the points, a missing machine and a failed spin that
    /// can't be recovered.
    /// </summary>
    public override bool OnCloseBackButton() => false;

    public override void OnButtonEvent(Button button)
    {
        if (_IS_RUNNING)
            return;
        // The free second spin sends NOT_FREE too, just like the one for rubies; they differ here
        // only in the question asked first.
        if (button == BTN_btnSpin)
            Run(RequestSpin(FREE));
        else if (button == BTN_btnSpinFree)
            Run(RequestSpin(NOT_FREE));
        else if (button == BTN_btnSpinRuby)
            OfferSpin();
        else if (button == BTN_btnGetPoint)
            Close();
    }

    protected override void PrevOpen()
    {
        Decorate("idle");
        LabelWheel();
        ShowRecord();
    }

    void ShowRecord()
    {
        IMG_abRoulette.Object.Rotation = Angle;
        AddPoint();
        Refresh();
    }

    void Decorate(string animation)
    {
        SDB_back.PlayAnimation(animation);
        SDB_front.PlayAnimation(animation);
    }

    void LabelWheel()
    {
        // Prize ids start at 1, so slice 0 shows prize 1. Points, and goods that can't be parsed,
        // get the rose with "x" or "+" before the reward.
        foreach (var (place, slice) in CLS_slice_LIST.Index())
        {
            var prize = Statics.Instance.wonderland_roulette.GetValueOrDefault(place + 1);
            if (prize?.type is TYPE_DICE or TYPE_ITEM && ItemIdsData.ParseItemIDs(prize.reward) is [var goods, ..])
            {
                WonderlandPrompts.ShowIcon(slice.AIMG_icon, goods);
                slice.TXT_amount.Text = $"+{goods.item_count}";
                continue;
            }
            slice.AIMG_icon.SetSprite("wonder_tile_rose", "item_5_0");
            slice.TXT_amount.Text = (prize?.type == TYPE_SCORE_MULTIPLE ? "x" : "+") + prize?.reward;
        }
    }

    void AddPoint() => TXT_txtScore.Text = (Score + AddedPoints).ToCommaString();

    void Refresh()
    {
        var count = Record.roulette_count.ToInt();
        var isFirst = count % CountBase == FREE;
        var isSecond = count == 1;
        var isForRubies = !isFirst && !isSecond && count % CountBase < MAX_ROULLETTE_COUNT;
        BTN_btnSpin.SetActive(isFirst);
        BTN_btnSpinFree.SetActive(isSecond);
        BTN_btnSpinRuby.SetActive(isForRubies);
        BTN_btnGetPoint.SetActive(!isFirst || Result is not (0 or CountBase));
        IMG_abDimmedBtn.SetActive(false);
        // Spins left for rubies: counts 0, 1 and 11 all give 3, then 12 gives 2, 13 gives 1 and 14
        // gives 0.
        var left = CountBase + MAX_ROULLETTE_COUNT - Math.Max(count, CountBase + 1);
        if (left >= 0)
            TXT_txtCount.Text = $"{left}";
    }

    void OfferSpin()
    {
        var price = Current?.WonderlandEvent?.roulette_ruby ?? 0;
        var question = "WONDERLAND_ROULETTE_BY_RUBY".Locale().Replace("[cost]", $"{price}");
        WonderlandPrompts.OfferForRubies(RubiesToBeAsked, question, () => Run(RequestSpin(NOT_FREE)));
    }

    IEnumerator RequestSpin(int isPaid)
    {
        if (Current is not { } machine)
        {
            Close();
            yield break;
        }

        _IS_RUNNING = true;
        var reply = new Reply();
        machine.RequestSpinCall(isPaid, reply.Take);
        yield return reply;
        if (reply.IsSuccess)
        {
            yield return Co_Turn();
            // Co_Turn has hidden the buttons, and this brings back those that fit the new count.
            // They don't react until the points are counted, as _IS_RUNNING is still set.
            Refresh();
            yield return AddPointWithMotion();
        }
        else
            yield return Co_RecoverFromFailedSpin();
        _IS_RUNNING = false;
    }

    /// <summary>The wheel must show the prize that the server would give. After the end of play it closes, and who opened it says why.</summary>
    IEnumerator Co_RecoverFromFailedSpin()
    {
        if (Current is { IsContestPeriod: true })
            yield return WonderlandPrompts.SystemAlert("GAMEEVENT_SPIN_ERROR_MESSAGE");
        yield return FetchRecord();
        // Current is read again because the scheduler may have replaced the machine during the
        // waits.
        if (Current?.CheckRouletteInfo() == true)
            ShowRecord();
        else
            Close(); // no spin can succeed any more, and before the first one there is no other way out
    }

    IEnumerator Co_Turn()
    {
        SoundManager.Instance.Play("roullet_spin", ESoundGroup.SFX_UI);
        // The record already holds the new prize, so only the bare score may be shown; the sum
        // would give the result away before the wheel stops.
        TXT_txtScore.Text = Score.ToCommaString();
        foreach (var button in (Button[])[BTN_btnSpin, BTN_btnSpinFree, BTN_btnSpinRuby, BTN_btnGetPoint])
            button.SetActive(false);
        Decorate("go");
        yield return IMG_abRoulette.Object.RotateTo(Angle - FiveTurns, 3);
        // Looks the same as where the turn ended, since 1800 degrees are five full turns: prize 3
        // stops at -1710 and is set to 90. Without this the next spin would start near its target
        // and make less than one turn.
        IMG_abRoulette.Object.Rotation = Angle;
        Decorate("done");
        SoundManager.Instance.Play("catchbliv_reward", ESoundGroup.SFX_UI);
    }

    IEnumerator AddPointWithMotion()
    {
        if (Prize is null)
            yield return WonderlandPrompts.SystemAlert("GAMEEVENT_SPIN_ERROR_MESSAGE");
        if (AddedPoints < 1)
            yield break;
        // For 45 points the step is 2, which shows 2 to 44, and AddPoint then sets the exact sum.
        var step = Math.Max(1, AddedPoints / CountingSteps);
        for (var added = step; added < AddedPoints; added += step)
        {
            TXT_txtScore.Text = (Score + added).ToCommaString();
            yield return Wait.Seconds(0.03);
        }
        AddPoint();
    }
}
