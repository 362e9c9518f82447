/*
 * Puts the spin board and the ticket roulette through each kind of mishap and checks that a single
 * press is charged once. Each test earns what the game costs, opens it from the map and hands
 * Suffer the call, the button to press and the expected change of Books. Fetch brings the server's
 * state for the event that is running.
 */
using KZMGameEventMachine;
using static KZMGameEventMachine.GameEventMachine_SPIN;

namespace Zemvora2.Tests;

/// <summary>The two games that are a single press: the spin board and the ticket roulette.</summary>
public sealed class WheelMishapTests : SideGameMishapTest
{
    const int Ticket = 31;

    public static TheoryData<Mishap> Mishaps => [.. Enum.GetValues<Mishap>()];

    /// <summary>
    /// The expected changes follow this order: coins, spins, tickets. A spin is therefore minus its
    /// cost, 1 and 0, and a roll is 0, 0 and -1.
    /// </summary>
    protected override long[] Books => [LuckyCoins, SpinsMade, Model.GetItem(Ticket)?.count ?? 0];

    [Theory, MemberData(nameof(Mishaps))]
    public void A_spin_costs_its_coins_once(Mishap mishap)
    {
        StartOnMap(stage: 5, events: [EGameEventId.SPIN]);
        var result = new GameResult(1, 1, (int)EStageClearType.Clear_SameStars, 300, 3);
        // Ninety stripes finish the first day's mission, and its coins pay for the spin.
        Finish(Current!.OnStageEnd(result.Set(GameResult.EKey.StraightBlivCount, 90)));
        Current.ShowIndicator();
        Press(SceneManager.FindFirst<WorldMapBanner_SPIN>()!.BTN_Button);

        // The button is given as a function, so the popup is looked up when the press is due and
        // not while the test is being set up.
        Suffer(
            mishap,
            new("zvroulette/pick", static () => Opened<PopupSpinBoardMain>().BTN_roullet, [-COST_ROULETTE, 1, 0])
        );
    }

    [Theory, MemberData(nameof(Mishaps))]
    public void A_roll_costs_its_ticket_once(Mishap mishap)
    {
        if (mishap is Mishap.LostAnswer or Mishap.Restart)
            LoggedErrors.Expect("The server did not answer");
        StartOnMap(events: [EGameEventId.ROULETTE]);
        // Two stages give two tickets, so a roll charged twice would be affordable and would show
        // as -2.
        foreach (var stage in (int[])[1, 2])
        {
            Clear(stage);
            SkipToRest();
        }
        Press(SceneManager.FindFirst<WorldMapBanner_ROULETTE>()!.BTN_Button);

        Suffer(mishap, new("zvroulette/pick", static () => Opened<PopupRoulette>().BTN_btnGetOne, [0, 0, -1]));
    }

    protected override void Fetch(Callback done)
    {
        // Without a usable spin event the only book that can change is the ticket count, which
        // comes with the items.
        if (Current is { IsUsable: true })
            Server.Instance.spinboard(done);
        else
            Server.Instance.item(done);
    }
}
