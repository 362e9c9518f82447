/*
 * Plays the dice board with the screen and the server side by side and checks that both tell the
 * same story. Tests first write their own tables with WriteTable and WriteBoard, then start on the
 * map, open the garden and throw. Since dice fall by chance, the boards are laid so that any throw
 * leads to the same result, for example with portals on the first six tiles. Throw ends in
 * AwaitEndOfTurn, which compares score and piece with the client's record, so a test may check
 * much without an assertion of its own. A run ends at the wheel, which SpinAndTake or Take
 * settles.
 */
using KZMFramework;
using KZMGameEventMachine;
using Zemvora2.ClientDatas;
using static KZMGameEventMachine.GameEventMachine_WONDER;
using Card = Zemvora2.PopupWonderlandMain.ECard_Type;

namespace Zemvora2.Tests;

/// <summary>The dice board through its own buttons, against the real server.</summary>
public sealed class DiceBoardTests : GameTest
{
    const int FirstDice = 10;

    static GameEventMachine_WONDER Machine => Current!;
    /// <summary>
    /// Looked up anew at each use, because a restart replaces the screen and a kept reference would
    /// point to the old one.
    /// </summary>
    static PopupWonderlandMain Garden => SceneManager.FindFirst<PopupWonderlandMain>()!;
    static long Rubies => Me.Instance.GetMoney(EItemType.RUBY);
    /// <summary>
    /// Tile, points and throws are read from the client's record and not from the labels, so they
    /// can serve to check the labels.
    /// </summary>
    static int Tile => GameEventMachine_WONDER.Record.index.ToInt();
    static int Points => GameEventMachine_WONDER.Record.score.ToInt();
    static int Throws => GameEventMachine_WONDER.Record.dice_count.ToInt();

    [Fact]
    public void A_player_walks_boards_buys_dice_spins_claims_a_mission_and_gets_the_rank_paid()
    {
        StartOnMap(stage: 12, events: [EGameEventId.WONDER]);
        Clear(12);
        SkipToRest();
        Assert.Equal(FirstDice + 2, Machine.DiceCount);
        OpenGarden();
        var rubies = Rubies;
        // Goes on until both have happened: dice were bought, and a finished run has scored. Luck
        // decides which comes first.
        while (Rubies == rubies || Machine.ScoreComponent.MyScore == 0)
        {
            Throw();
            if (TopPopup is PopupWonderlandRoulette)
                SpinAndTake();
        }
        // Dice cost 10 rubies a purchase, and SpinAndTake uses the first spin alone, so nothing
        // else may show in the bill.
        Assert.Equal(0, (rubies - Rubies) % 10);

        var dice = Machine.DiceCount;
        Assert.True(Garden.SDB_gift.IsActiveAndEnabled);
        Press(Garden.BTN_btnGift);
        Press(Opened<PopupWonderlandGift>().BTN_btnReward[0]);
        Opened<PopupReward>();
        SkipTo<PopupWonderlandMain>();
        Assert.Equal($"{dice + 3}", Garden.TXT_txtDiceCount.Text);

        SimplePopup.Alert<SystemPopupManager>("TITLE_ALARM", "E_NETWORK_ERROR"); // the result waits until it is read
        Now = Event!.RewardAt + TimeSpan.FromSeconds(1);
        for (var reset = 0; reset < 2; reset++)
            GameEventScheduler.Instance.Reset(); // as when other events change at the same moment
        Pass(1);
        AnswerAlert();
        Opened<PopupContestEventReward>();
        SkipTo<PopupWonderlandMain>();
        // Two resets and a waiting alert could each have asked for the reward again; one call must
        // have gone out.
        Assert.Single(Network.Asked, static call => call == "contest/reward");
        Assert.True(Machine.RewardComponent.IsRewarded);
        Assert.False(Garden.CheckEnableRoll());
    }

    [Theory]
    [InlineData(Card.MOVE_FRONT)]
    [InlineData(Card.MOVE_BACK)]
    [InlineData(Card.GET_POINT)]
    [InlineData(Card.DECR_POINT)]
    [InlineData(Card.DOUBLE_DICE)]
    [InlineData(Card.ONE_MORE)]
    [InlineData(Card.FINISH)]
    [InlineData(Card.GET_DOUBLE)]
    [InlineData(Card.MULIT_SCORE)]
    public void Screen_and_server_agree_after_every_card(Card card)
    {
        // With a single card in the table, any card tile draws the one under test.
        WriteTable("wonderland_card", $$"""[{"id": {{(int)card}}, "noti": "card", "msg": "[value]", "value": "7"}]""");
        // One die reaches tile 6 at most, so the first throw is sure to land on a card. Beyond it,
        // tiles give 120 points or take 50, which shows a card's effect on the next throw.
        WriteBoard(tile => tile <= 6 ? (6, "") : (4, tile % 4 == 0 ? "-50" : "120"));
        StartOnMap(events: [EGameEventId.WONDER]);
        OpenGarden();

        Throw();
        Assert.Equal(FirstDice - 1, Machine.DiceCount);
        // This card leads straight to the last tile and its 500 points. The wheel is then open and
        // no second throw is possible; for the other cards that throw brings the comparison in
        // AwaitEndOfTurn.
        if (card == Card.FINISH)
            Assert.Equal((50, 500), (Tile, Points));
        else
            Throw();
    }

    [Fact]
    public void The_piece_goes_as_far_as_the_dice_say_and_every_third_throw_has_two()
    {
        // Six throws go 48 tiles at most, four times 6 and twice 12, so the finish is out of reach
        // and nothing but the dice moves the piece.
        WriteBoard(_ => (0, ""));
        StartOnMap(events: [EGameEventId.WONDER]);
        OpenGarden();
        List<int> dice = [];
        for (var turn = 0; turn < 6; turn++)
        {
            var start = Tile;
            PressRoll();
            Label[] numbers = [];
            // Collects the numbers that are visible and waits until there is at least one. A throw
            // with one die leaves the other label hidden, so the length of the list is the number
            // of dice.
            Until(() =>
                (
                    numbers = [
                        .. ((Label[])[Garden.TXT_txtDice1, Garden.TXT_txtDice2]).Where(static number =>
                            number.IsActiveAndEnabled
                        ),
                    ]
                )
                    is not []
            );
            dice.Add(numbers.Length);
            Assert.Equal(Tile - start, numbers.Sum(static number => number.Text.ToInt()));
            AwaitEndOfTurn();
        }
        Assert.Equal([1, 1, 2, 1, 1, 2], dice);
    }

    [Theory]
    [InlineData("60", 120)]
    [InlineData("-50", -50)]
    public void A_doubling_card_doubles_what_the_next_tile_gives_and_not_what_it_takes(string tile, int change)
    {
        const int LastCard = 18; // two dice don't reach beyond
        WriteTable(
            "wonderland_card",
            $$"""[{"id": {{(int)Card.GET_DOUBLE}}, "noti": "card", "msg": "-", "value": "2"}]"""
        );
        // The first tiles fill the vase, so that there are points to lose. From tile 6 two dice
        // reach 18 at most, so the piece cannot jump over the cards and has drawn at least one
        // before it meets the tile under test.
        WriteBoard(place =>
            place switch
            {
                <= 6 => (4, "300"),
                <= LastCard => (6, ""),
                _ => (4, tile),
            }
        );
        StartOnMap(events: [EGameEventId.WONDER]);
        OpenGarden();
        var before = 0;
        // Keeps the points from before the last throw. Several cards may be drawn on the way, yet
        // the tile of 60 must give 120 and not a further doubling.
        while (Tile <= LastCard)
        {
            before = Points;
            Throw();
        }
        Assert.Equal(before + change, Points);
    }

    [Fact]
    public void A_card_says_what_it_does_and_acts_when_it_has_been_read()
    {
        WriteTable("wonderland_card", """[{"id": 3, "noti": "card", "msg": "Win [value]", "value": "7"}]""");
        WriteBoard(_ => (6, ""));
        StartOnMap(events: [EGameEventId.WONDER]);
        OpenGarden();
        PressRoll();
        var card = Opened<PopupWonderlandCard>();
        Until(() => card.TXT_txtMsg.IsActiveAndEnabled);
        // The card already names its 7 points while the vase still shows 0; they are added after
        // OK.
        Assert.Equal(("Win 7", "0"), (card.TXT_txtMsg.Text, Garden.TXT_txtScore.Text));
        Press(card.BTN_btnOk);
        AwaitEndOfTurn();
        Assert.Equal("7", Garden.TXT_txtScore.Text);
    }

    [Fact]
    public void A_free_throw_that_was_cut_off_still_needs_no_die()
    {
        // One die in all, so the second throw can take place only if the free one from the card
        // has survived the restart.
        WriteTable("wonderland_event", """[{"id": 1, "init_dice": 0, "login_dice": 1}]""");
        WriteTable("wonderland_card", """[{"id": 6, "noti": "card", "msg": "card", "value": "1"}]""");
        WriteBoard(tile => tile <= 6 ? (6, "") : (0, ""));
        StartOnMap(events: [EGameEventId.WONDER]);
        OpenGarden();
        PressRoll();
        Opened<PopupWonderlandCard>();
        Restart();
        OpenGarden();
        Assert.Equal(0, Machine.DiceCount);
        PressRoll();
        AwaitEndOfTurn();
        // Two throws were booked for one die.
        Assert.Equal((0, 2), (Machine.DiceCount, Throws));
    }

    [Fact]
    public void A_game_that_stays_open_shows_the_dice_of_each_day()
    {
        StartOnMap(events: [EGameEventId.WONDER]);
        Now += TimeSpan.FromDays(1);
        Clear(1);
        // The day's five dice arrive while the game stays open, with no new start.
        Assert.Contains("x5", TextOf(SkipTo<PopupReward>()));
        SkipToRest();
        // The reward has been shown and must not wait in the queue to be shown once more.
        Assert.False(RewardManager.Instance.GetRewards(RewardReason.GAMEEVENT_WONDER_ATTENDANCE, out _));
    }

    [Fact]
    public void A_tile_multiplies_the_points_that_are_in_the_vase()
    {
        WriteBoard(tile => tile <= 6 ? (4, "100") : (5, "3"));
        StartOnMap(events: [EGameEventId.WONDER]);
        OpenGarden();
        var before = 0;
        // Ends with the first throw beyond tile 6. That tile triples what was there before: 100
        // points become 300.
        while (Tile <= 6)
        {
            before = Points;
            Throw();
        }
        Assert.Equal((before * 3).ToCommaString(), Garden.TXT_txtScore.Text);
    }

    [Fact]
    public void Portals_carry_the_piece_and_a_run_left_on_the_last_tile_is_finished_at_the_next_arrival()
    {
        WriteBoard(tile => tile <= 6 ? (3, "49") : (3, ""));
        StartOnMap(events: [EGameEventId.WONDER]);
        // One die cannot reach tile 7. A wheel, a finish and an unearned mission are refused as
        // well while the piece stands at the start.
        Assert.False(Ask(done => Server.Instance.wonderland_update_index(done, index: 7)));
        Assert.False(Ask(done => Server.Instance.wonderland_roulette(done, is_paid: 0)));
        Assert.False(Ask(done => Server.Instance.wonderland_finish(done)));
        Assert.False(Ask(done => Server.Instance.wonderland_mission(done, static_id: 1)));
        SkipToRest();
        OpenGarden();
        Throw();
        Assert.Equal(49, Tile);
        // The portal has put the piece on 49, one step before the last tile, so any number on the
        // dice ends the run.
        Throw();

        // Leaves with the run ended but not settled; the wheel must come up by itself on the next
        // arrival.
        StartToWorlds();
        EnterMap();
        Until(() => TopPopup is PopupWonderlandRoulette);
        var wheel = Opened<PopupWonderlandRoulette>();
        var rubies = Rubies;
        Press(wheel.BTN_btnSpin);
        PressWhenStill(wheel.BTN_btnSpinFree);
        // After the first spin and a free one, three more are for sale at 5 rubies each, which
        // makes the 15 below.
        foreach (var left in (string[])["2", "1", "0"])
        {
            PressWhenStill(wheel.BTN_btnSpinRuby);
            AnswerAlert();
            Until(() => wheel.TXT_txtCount.Text == left);
        }
        Assert.False(wheel.BTN_btnSpinRuby.IsActiveAndEnabled);
        Assert.Equal(rubies - 15, Rubies);
        Take(wheel);
        Assert.Equal(0, Tile);
    }

    [Theory]
    [InlineData("lost answer")]
    [InlineData("refusal")]
    [InlineData("double press")]
    [InlineData("escape")]
    [InlineData("restart")]
    public void A_mishap_in_a_throw_costs_one_die_and_leaves_the_board_true(string mishap)
    {
        // Each of the six tiles in reach leads to 20, so the expected place does not depend on the
        // die.
        WriteBoard(tile => tile <= 6 ? (3, "20") : (0, ""));
        StartOnMap(events: [EGameEventId.WONDER]);
        OpenGarden();
        if (mishap == "lost answer")
            Network.LoseAnswerOnce("wonderland/update/index");
        if (mishap == "refusal")
        {
            // Another device has thrown meanwhile.
            Assert.True(Ask(done => Server.Instance.wonderland_update_index(done, index: 1)));
            // The server has moved on while the client is set back to the start. Its throw is
            // refused, and it must take over the server's state: the other device's throw is the
            // one that counts.
            GameEventMachine_WONDER.Record.index = "0";
        }
        PressRoll();
        // Half a second puts the mishaps below into the middle of the throw.
        Pass(0.5);
        if (mishap == "double press")
            PressRoll();
        if (mishap == "escape")
            Input.Press(Key.Escape);
        if (mishap == "restart")
        {
            Restart();
            OpenGarden();
        }
        AwaitEndOfTurn();
        // Whatever went wrong, one die of ten is gone, one throw is booked and the piece stands
        // where the portal led.
        Assert.Equal((FirstDice - 1, 1, 20), (Machine.DiceCount, Throws, Tile));
    }

    [Fact]
    public void A_finish_whose_answer_was_lost_counts_once()
    {
        WalkToFinish();
        Press(Opened<PopupWonderlandRoulette>().BTN_btnSpin);
        // Set after the walk and the spin, so that it strikes the call that closes the run.
        Network.LoseAnswerOnce("wonderland/finish");
        PressWhenStill(Opened<PopupWonderlandRoulette>().BTN_btnGetPoint);
        AnswerAlert();
        AwaitEndOfTurn();
        Assert.Equal((0, "1"), (Tile, GameEventMachine_WONDER.Record.finish_count));
        Assert.True(Machine.ScoreComponent.MyScore >= 500);

        // A second run shows that the lost answer has not blocked the count: the next finish takes
        // it from 1 to 2.
        while (TopPopup is not PopupWonderlandRoulette)
            Throw();
        SpinAndTake();
        Assert.Equal((0, "2"), (Tile, GameEventMachine_WONDER.Record.finish_count));
    }

    [Fact]
    public void After_a_refused_or_unanswered_spin_the_wheel_shows_what_the_server_has_drawn()
    {
        WalkToFinish();
        var wheel = Opened<PopupWonderlandRoulette>();
        var rubies = Rubies;
        // Another device has spun meanwhile.
        Assert.True(Ask(done => Server.Instance.wonderland_roulette(done, is_paid: 0)));
        // Makes the client believe that the first spin is still to come, so its request is refused
        // and the wheel has to catch up with the server.
        GameEventMachine_WONDER.Record.roulette_count = "0";
        Press(wheel.BTN_btnSpin);
        AnswerAlertsUntil(() => wheel.BTN_btnSpinFree.IsActiveAndEnabled);
        PressWhenStill(wheel.BTN_btnSpinFree);
        // A second click in the same moment must not use up another spin.
        wheel.BTN_btnSpinFree.Click();

        PressWhenStill(wheel.BTN_btnSpinRuby);
        // The spin is drawn and paid on the server although its answer is lost, so the number left
        // must drop to 2 without a second payment.
        Network.LoseAnswerOnce("wonderland/roulette");
        AnswerAlert();
        AnswerAlertsUntil(() => wheel.TXT_txtCount.Text == "2");
        PressWhenStill(wheel.BTN_btnSpinRuby);
        AnswerAlert();
        Until(() => wheel.TXT_txtCount.Text == "1");
        Take(wheel);
        // Two paid spins at 5 rubies, one of them with a lost answer.
        Assert.Equal(rubies - 10, Rubies);
    }

    /// <summary>
    /// The portals give no points, so the finish brings its plain 500. Type 1 makes that 3 times
    /// 500, and type 2 adds 300.
    /// </summary>
    [Theory]
    [InlineData(1, "3", 1500)]
    [InlineData(2, "300", 800)]
    public void The_wheels_prize_multiplies_the_points_of_the_finish_or_adds_to_them(int type, string reward, int score)
    {
        WriteTable("wonderland_roulette", $$"""[{"id": 1, "rate": 1, "type": {{type}}, "reward": "{{reward}}"}]""");
        WalkToFinish();
        var wheel = Opened<PopupWonderlandRoulette>();
        Press(wheel.BTN_btnSpin);
        Take(wheel);
        Assert.Equal(score, Machine.ScoreComponent.MyScore);
    }

    [Fact]
    public void Escape_in_every_frame_lets_a_board_be_walked_and_counted()
    {
        WriteTable("wonderland_card", """[{"id": 1, "noti": "card", "msg": "[value]", "value": "7"}]""");
        WriteTable("wonderland_roulette", """[{"id": 1, "rate": 1, "type": 2, "reward": "300"}]""");
        WriteBoard(tile => tile <= 6 ? (6, "") : (3, "49"));
        StartOnMap(events: [EGameEventId.WONDER]);
        OpenGarden();
        // The condition itself plays the game: it clicks the wheel, rolls when the garden is idle
        // and presses Escape otherwise. It ends with an idle garden and a score above 0, which
        // means that a run has been counted.
        Until(() =>
        {
            var wheel = TopPopup as PopupWonderlandRoulette;
            wheel?.BTN_btnSpin.Click();
            wheel?.BTN_btnGetPoint.Click();
            var isIdle = TopPopup == Garden && Garden.IsTouchable();
            if (isIdle && Machine.ScoreComponent.MyScore > 0)
                return true;
            if (isIdle)
                PressRoll();
            else
                Input.Press(Key.Escape);
            return false;
        });
        // Every throw has cost one die, however often Escape cut its animation short.
        Assert.Equal((FirstDice - Throws, 0), (Machine.DiceCount, Tile));
        Assert.Equal("1", GameEventMachine_WONDER.Record.finish_count);
    }

    [Theory]
    [InlineData("lost answer")]
    [InlineData("refusal")]
    [InlineData("double press")]
    [InlineData("escape")]
    [InlineData("restart")]
    public void A_mishap_in_a_claim_gives_the_dice_once_and_the_garden_shows_them(string mishap)
    {
        // A condition of 0 makes the mission ready at once, so the claim needs no throw.
        WriteTable("wonderland_mission", """[{"id": 1, "type": 1, "condition": 0, "reward": "15:2:3"}]""");
        StartOnMap(events: [EGameEventId.WONDER]);
        OpenGarden();
        Press(Garden.BTN_btnGift);
        var claim = Opened<PopupWonderlandGift>().BTN_btnReward[0];
        if (mishap == "lost answer")
        {
            Network.LoseAnswerOnce("wonderland/mission");
            Press(claim);
            Pass(1);
            // Back to the gifts, where the claim is pressed again below; the server has already
            // booked the first one and must not give the dice twice.
            SkipTo<PopupWonderlandGift>();
        }
        if (mishap == "refusal")
        {
            Assert.True(Ask(done => Server.Instance.wonderland_mission(done, static_id: 1)));
            // Puts the client back to before the claim that the server has just booked, so the
            // press below is refused.
            GameEventMachine_WONDER.Record.mission_ids = "0:0";
        }
        Press(claim);
        if (mishap == "double press")
            claim.Click();
        if (mishap == "escape")
            Input.Press(Key.Escape);
        if (mishap == "restart")
        {
            // One step lets the request go out before the restart cuts it off.
            App.Step();
            Restart();
            OpenGarden();
        }
        Pass(1);
        SkipTo<PopupWonderlandMain>();
        Assert.Equal($"{FirstDice + 3}", Garden.TXT_txtDiceCount.Text);
        // With its one mission claimed the garden must no longer point to a gift.
        Assert.False(Garden.SDB_gift.IsActiveAndEnabled);
    }

    [Fact]
    public void A_mission_counts_on_from_those_before_it_and_a_group_is_complete_after_its_tenth()
    {
        // Ten missions for each of two groups: ids 1 to 10 ask for 1 each, ids 11 to 20 for 100
        // each.
        var missions = Enumerable
            .Range(1, 20)
            .Select(static id =>
                $$"""{"id": {{id}}, "type": {{(id > 10 ? 2 : 1)}}, "condition": {{(id > 10 ? 100 : 1)}}, "reward": "15:2:3"}"""
            );
        WriteTable("wonderland_mission", $"[{string.Join(',', missions)}]");
        StartOnMap(events: [EGameEventId.WONDER]);
        OpenGarden();
        // The last mission claimed in each group. The first group is through with id 10, while the
        // second has claimed 11 and 12, which used 200 points. Of 250 points 50 remain for the
        // next hundred.
        GameEventMachine_WONDER.Record.mission_ids = "10:12";
        Model.contest_member_set_set["7"][$"{Model.user_id}"].score = "250";
        Press(Garden.BTN_btnGift);
        var gift = Opened<PopupWonderlandGift>();

        Assert.Equal([true, false], gift.IMG_abMissionComplete.Select(static mark => mark.IsActiveAndEnabled));
        Assert.Equal("50/100", gift.TXT_txtMissionCount[1].Text);
        Assert.DoesNotContain(gift.BTN_btnReward, static button => button.IsActiveAndEnabled);

        // The third mission needs 300 in all, so 299 must fall short and 300 must do.
        Model.contest_member_set_set["7"][$"{Model.user_id}"].score = "299";
        Assert.False(Machine.IsExistMissionReward());
        Model.contest_member_set_set["7"][$"{Model.user_id}"].score = "300";
        Assert.True(Machine.IsExistMissionReward());
    }

    [Fact]
    public void Dice_are_paid_once_when_the_answer_is_lost_and_a_film_brings_one_more()
    {
        // Each tile in reach carries the piece back to the start, so the ten dice can be used up
        // without meeting the wheel.
        WriteBoard(_ => (3, "0"));
        StartOnMap(events: [EGameEventId.WONDER]);
        OpenGarden();
        while (Machine.DiceCount > 0)
            Throw();
        var rubies = Rubies;
        Model.user_attr.cash = 10; // just enough
        Network.LoseAnswerOnce("wonderland/buy/dice");
        PressRoll();
        // A double press on the way to a purchase must not lead to a second one.
        PressRoll();
        AnswerAlert();
        Assert.Contains("TITLE_BUY_FAIL".Locale(), AnswerAlert());
        AnswerAlert(); // that of the network
        Assert.Same(Garden, TopPopup);
        // The client has not yet seen the dice it paid for, so Throw goes through the purchase
        // again and makes no throw. Both attempts together cost 10 rubies and bring five dice.
        Throw();
        Assert.Equal((rubies - 10, "5"), (Rubies, Garden.TXT_txtDiceCount.Text));

        Press(Garden.BTN_ads);
        Opened<PopupAdsReward>();
        SkipTo<PopupWonderlandMain>();
        Assert.Equal("6", Garden.TXT_txtDiceCount.Text);
    }

    [Fact]
    public void The_end_of_play_greys_the_open_garden_and_takes_no_die_from_a_held_button()
    {
        StartOnMap(events: [EGameEventId.WONDER]);
        OpenGarden();
        // The button is held across the end of play. Letting it go afterwards must not start a
        // throw, so all ten dice remain and the piece stays at the start.
        Garden.OnButtonDown();
        Now = Event!.RewardAt;
        Pass(1);
        Garden.OnButtonUp();
        AwaitEndOfTurn();
        Assert.Equal((FirstDice, 0), (Machine.DiceCount, Tile));
        Assert.False(Garden.CheckEnableRoll());

        // Even after the end of the event the gifts of the open garden can be looked at and left.
        Now = Event.End + TimeSpan.FromMinutes(1);
        Pass(1);
        Press(Garden.BTN_btnGift);
        Opened<PopupWonderlandGift>();
        SkipToRest();
    }

    [Fact]
    public void The_end_of_play_before_the_first_spin_lets_the_player_out()
    {
        WalkToFinish();
        var wheel = Opened<PopupWonderlandRoulette>();
        Now = Event!.RewardAt;
        // Brings the client up to date while the wheel is still open; the outcome of the call does
        // not matter here.
        Ask(done => Server.Instance.wonderland(done));
        Press(wheel.BTN_btnSpin);
        Assert.Contains("FINISH_CONTEST_PERIOD_MESSAGE".Locale(), AnswerAlert());
        Until(static () => TopPopup == Garden);
        SkipToRest();
        // The run was not settled before the end of play, so its points are not counted.
        Assert.Equal(0, Machine.ScoreComponent.MyScore);
    }

    /// <summary>A board with these kinds and subs between its start and its finish; the tile before the finish gives points.</summary>
    void WriteBoard(Func<int, (int Type, string Sub)> tileAt)
    {
        // Tiles 0, 48 and 50 are fixed whatever tileAt says. As the tests use them, kind 0 does
        // nothing, 3 is a portal with its target as sub, 4 gives or takes points, 5 multiplies
        // them and 6 draws a card. Ids begin at 1 and indexes at 0. Callers write the board before
        // they start the game.
        var rows = Enumerable
            .Range(0, 51)
            .Select(tile =>
                tile switch
                {
                    0 => (1, ""),
                    48 => (4, "10"),
                    50 => (2, ""),
                    _ => tileAt(tile),
                }
            )
            .Select(
                (tile, index) =>
                    $$"""{"id": {{index + 1}}, "board_id": 1, "index": {{index}}, "type": {{tile.Item1}}, "sub": "{{tile.Item2}}"}"""
            );
        WriteTable("wonderland_board", $"[{string.Join(',', rows)}]");
    }

    void WalkToFinish()
    {
        // Two throws are enough whatever the dice show: the first is carried to 49, and the second
        // cannot miss the last tile.
        WriteBoard(tile => tile <= 6 ? (3, "49") : (3, ""));
        StartOnMap(events: [EGameEventId.WONDER]);
        OpenGarden();
        Throw();
        Throw();
    }

    static void PressBanner() => Press(SceneManager.FindFirst<WorldMapBanner_WONDER>()!.BTN_Banner);

    static void OpenGarden()
    {
        PressBanner();
        Opened<PopupWonderlandMain>();
    }

    static void PressRoll()
    {
        // A click at the button's place and a single step, without waiting for the garden to be
        // ready. This lets tests press in the middle of a throw.
        Input.Click(Autopilot.PlaceOf(Garden.BTN_Roll)!.Value);
        App.Step();
    }

    /// <summary>Without dice it buys some instead.</summary>
    static void Throw()
    {
        // Read before the press, which may change the number. After a purchase no die has been
        // thrown yet, so callers that need a throw repeat the call.
        var isBuying = Machine.DiceCount == 0;
        PressRoll();
        if (isBuying)
        {
            AnswerAlert();
            Opened<PopupReward>();
        }
        AwaitEndOfTurn();
    }

    /// <summary>What the screen has worked out by itself must be what the server has booked.</summary>
    static void AwaitEndOfTurn()
    {
        // Popups other than the garden and the wheel, such as cards and rewards, are passed on the
        // way. The turn is over when the wheel is up or the garden takes touches again.
        Until(() =>
        {
            if (TopPopup is not (PopupWonderlandMain or PopupWonderlandRoulette))
                Autopilot.SkipPopup();
            return TopPopup is PopupWonderlandRoulette || (TopPopup == Garden && Garden.IsTouchable());
        });
        // Gives the counting score label time to reach its last value before it is compared.
        Pass(1.2);
        Assert.Equal(Points.ToCommaString(), Garden.TXT_txtScore.Text);
        // Compared with the garden on top alone, since an open wheel means that the run is not
        // settled yet.
        if (TopPopup == Garden)
            Assert.Equal(Garden.boardItems[Tile].Place, Garden.SSP_player.Object.Position2);
    }

    static void AnswerAlertsUntil(Func<bool> condition) =>
        Until(() =>
        {
            // Alerts are passed before the condition is tested, so it does not matter how many
            // come up or in which order.
            if (TopPopup is SimplePopup)
                Autopilot.SkipPopup();
            return condition();
        });

    static void PressWhenStill(Button button)
    {
        Until(() => button.IsActiveAndEnabled);
        // A button that has just appeared may still be moving, so it gets a second to settle.
        Pass(1);
        Press(button);
    }

    static void SpinAndTake()
    {
        var wheel = Opened<PopupWonderlandRoulette>();
        Press(wheel.BTN_btnSpin);
        Take(wheel);
        AwaitEndOfTurn();
    }

    static void Take(PopupWonderlandRoulette wheel)
    {
        // Must be read before the press that closes the run, as the tally is checked against the
        // old score plus the promised points.
        var before = Machine.ScoreComponent.MyScore;
        PressWhenStill(wheel.BTN_btnGetPoint);
        var promised = wheel.TXT_txtScore.Text.Replace(",", "").ToInt();
        var tally = Opened<PopupWonderlandPoint>();
        Pass(1.5);
        // If the score has not changed, the run has not been booked and there is no sum to check.
        // Otherwise the points have run down to 0 while the total has grown by the promised
        // amount.
        if (before != Machine.ScoreComponent.MyScore)
            Assert.Equal(
                ("0", (before + promised).ToCommaString()),
                (tally.TXT_txtScore.Text, tally.TXT_txtTotalScore.Text)
            );
        Press(tally.BTN_btnOk);
    }
}
