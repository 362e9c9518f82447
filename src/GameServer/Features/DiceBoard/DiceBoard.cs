/*
 * Runs the "wonderland" contest on the state in call.Player.DiceBoard. Joining the contest makes a
 * new season and its first run, and visits and played stages bring dice. Throw moves the piece
 * through DiceThrow until it stands on the last tile, Spin then stores a prize, and Finish turns
 * score and prize into contest points and begins the next run. Missions are claimed apart from
 * this cycle, measured by finishes or by the contest's score.
 */
using GameServer.Content;
using static GameServer.Records;

namespace GameServer;

/// <summary>The dice board: stages bring dice, a run gathers points, and at the finish a roulette adds to them before they count.</summary>
static class DiceBoard
{
    /// <summary>
    /// ScoreTile must equal the Score kind of a tile in DiceThrow, and MissionsInAGroup must fit
    /// the ids in "wonderland_mission": 1 to 10 for the first group, 11 to 20 for the second.
    /// </summary>
    const int Dice = 2,
        ThrowsToADouble = 3,
        MissionsInAGroup = 10,
        ScoreTile = 4;

    // values of DiceRun.Spins
    const int SpunOnce = 1,
        SpunTwice = 11,
        SpunOut = 14;

    // types of the roulette's rows; the others give goods
    const int Multiplies = 1,
        Adds = 2;

    /// <summary>With the scores, for a client that has missed the answer to its finish.</summary>
    [Api("wonderland")]
    static void Tell(Call call)
    {
        // Show instead of Enter, so this call doesn't ask for a contest in play.
        Show(call);
        call.Answer.Show("contest_member_set_set");
    }

    [Api("wonderland/update/index")]
    static void Throw(Call call)
    {
        Enter(call);
        var season = call.Player.DiceBoard;
        // Must be made before Play, since it keeps the card of the throw before, which Play clears
        // from the run.
        var roll = new DiceThrow(call, season.Run);
        var tile = call.Number("index");
        // Throws counts from 0 over the whole season, so two dice fall when it is 2, 5, 8 and so
        // on. They allow 2 to 12 pips, one die 1 to 6.
        var dice = season.Throws % ThrowsToADouble == ThrowsToADouble - 1 ? 2 : 1;
        if (!roll.CanReach(tile, dice))
            throw new Refusal(ErrorCode.BadRequest, $"{dice} dice don't lead from tile {season.Run.Tile} to {tile}");
        // A throw costs one of the goods even with two dice. A free one still counts in Throws and
        // so moves the turn of the double.
        if (!roll.IsFree)
            EventGoods.Spend(call, Dice, 1);
        season.Throws++;
        roll.Play(tile);
    }

    /// <summary>Only the last spin's prize is given, at the finish.</summary>
    [Api("wonderland/roulette")]
    static void Spin(Call call)
    {
        var settings = Enter(call).Run.Settings;
        var run = call.Player.DiceBoard.Run;
        var isAgain = call.Number("is_paid") == 1;
        // "is_paid" must be 1 for every spin after the first, even for the second, which costs
        // nothing.
        if (run.Tile != DiceThrow.LastTile || run.Spins >= SpunOut || isAgain != run.Spins > 0)
            throw new Refusal(ErrorCode.NothingToClaim, "no such spin is due");
        if (run.Spins >= SpunTwice)
            Goods.Pay(call, settings.Number("roulette_ruby"), coin: 0);
        // Spins runs 0, 1, 11, 12, 13, 14. The price is due from 11 on, so a run has two free
        // spins and at most three paid ones.
        run.Spins = run.Spins == SpunOnce ? SpunTwice : run.Spins + 1;
        run.Prize = Roulette.Draw(call, [.. call.Tables["wonderland_roulette"]]).Number("id");
    }

    [Api("wonderland/finish")]
    static void Finish(Call call)
    {
        var contest = Enter(call);
        var season = call.Player.DiceBoard;
        // Prize is 0 until a spin, and Spin demands the last tile, so a prize also proves that the
        // run has reached its end.
        if (call.Tables.Find("wonderland_roulette", "id", season.Run.Prize) is not { } prize)
            throw new Refusal(ErrorCode.NothingToClaim, "the roulette at the finish has not been spun");

        // With a score of 1200, a multiplying reward of 3 makes 3600 and an adding one of 300
        // makes 1500. With any other type the 1200 stay and the reward is given as goods.
        var points = season.Run.Score;
        if (prize.Number("type") == Multiplies)
            points *= prize.Number("reward");
        else if (prize.Number("type") == Adds)
            points += prize.Number("reward");
        else
            Goods.Give(call, prize.Text("reward"));
        contest.AddScore(points);
        // Counted before BeginRun, which picks the next layout by it. The new run has no prize, so
        // the same finish can't be claimed twice.
        season.Finishes++;
        BeginRun(call, contest);
    }

    [Api("wonderland/buy/dice")]
    static void BuyDice(Call call)
    {
        var settings = Enter(call).Run.Settings;
        Goods.Pay(call, settings.Number("dice_ruby"), coin: 0);
        Goods.Reward(call, $"15:{Dice}:{settings.Number("buy_dice_count")}", "evt/wonderland/buy/dice");
    }

    /// <summary>Also in the time of the rewards. A mission's condition comes on top of those before it.</summary>
    [Api("wonderland/mission")]
    static void ClaimMission(Call call)
    {
        Show(call);
        var contest =
            Contest.Find(call, EventKind.DiceBoard)
            ?? throw new Refusal(ErrorCode.EventClosed, "the player is not in the dice board's contest");
        var id = call.Number("static_id");
        var mission =
            call.Tables.Find("wonderland_mission", "id", id)
            ?? throw new Refusal(ErrorCode.BadRequest, $"there is no mission {id}");

        var season = call.Player.DiceBoard;
        var group = mission.Number("type") - 1;
        // In the second group with nothing claimed, the larger of 0 and 10 plus 1 makes 11 the
        // first id due. Claims must follow the ids without a gap.
        var next = Math.Max(season.Claimed[group], group * MissionsInAGroup) + 1;
        // Conditions of 1, 2 and 3 make a goal of 6 for the third mission.
        var goal = call.Tables["wonderland_mission"]
            .Where(row => row.Number("type") == mission.Number("type") && row.Number("id") <= id)
            .Sum(row => row.Number("condition"));
        // The first group is measured by finished runs, the other by the contest's score.
        if (id != next || (group == 0 ? season.Finishes : contest.Score) < goal)
            throw new Refusal(ErrorCode.NothingToClaim, $"mission {id} is not due");
        season.Claimed[group] = id;
        Goods.Reward(call, mission.Text("reward"), "wonderland/mission");
    }

    static void Show(Call call) => call.Answer.Show("wonderland_info", "contest_item_set");

    static Contest Enter(Call call)
    {
        Show(call);
        return Contest.InPlay(call, EventKind.DiceBoard);
    }

    /// <summary>The layouts take turns; the variant of their points is drawn.</summary>
    static void BeginRun(Call call, Contest contest)
    {
        var season = call.Player.DiceBoard;
        var layouts = call.Tables["wonderland_board"].GroupBy(row => row.Number("board_id")).ToList();
        // With three layouts, finishes 0, 1, 2, 3 give the first, second, third and first again.
        var layout = layouts[season.Finishes % layouts.Count];
        // DiceThrow picks a score tile's points by Variant - 1, so the tile with the fewest
        // numbers sets the limit: "10,20,30" and "10,20" allow variants 1 and 2. Each layout needs
        // a score tile, as Min throws on an empty sequence.
        var variants = layout
            .Where(row => row.Number("type") == ScoreTile)
            .Min(row => row.Text("sub").Split(',').Length);
        season.Run = new()
        {
            Layout = layout.Key,
            Variant = call.Luck.Next(variants) + 1,
            Score = contest.Run.Settings.Number("init_score"),
        };
    }

    [Record("wonderland_info")]
    static JsonObject Info(Player player)
    {
        var season = player.DiceBoard;
        var run = season.Run;
        // "dice_count" is the number of throws, not of dice in hand. "stepped_squares" is the bit
        // set as a decimal number: tiles 1 and 3 give 10.
        return new()
        {
            ["index"] = Text(run.Tile),
            ["score"] = Text(run.Score),
            ["roulette_count"] = Text(run.Spins),
            ["roulette_result"] = Text(run.Prize),
            ["board_id"] = $"{run.Layout}:{run.Variant}",
            ["mission_ids"] = string.Join(':', season.Claimed),
            ["finish_count"] = Text(season.Finishes),
            ["stepped_squares"] = Text(run.UsedTiles),
            ["dice_count"] = Text(season.Throws),
            ["cheshire_effect"] = run.Card is { } card ? $"{(int)card.Kind}:{card.Value}" : "",
        };
    }

    [Hook]
    static void OpenGarden(Call call, ContestJoined joined)
    {
        if (joined.Contest.Kind != EventKind.DiceBoard)
            return;
        // A new season clears throws, finishes and claims. It must come before BeginRun, which
        // reads Finishes and stores the run in it.
        call.Player.DiceBoard = new();
        BeginRun(call, joined.Contest);
        EventGoods.Give(call, Dice, joined.Contest.Run.Settings.Number("init_dice"));
        Show(call);
    }

    [Hook]
    static void GiveDaysDice(Call call, ContestVisited visit)
    {
        if (visit.Contest.Kind == EventKind.DiceBoard)
            Goods.Reward(call, $"15:{Dice}:{visit.Contest.Run.Settings.Number("login_dice")}", "evt/wonderland/att");
    }

    [Hook]
    static void GiveStagesDice(Call call, ContestStagePlayed played)
    {
        if (played.Contest.Kind != EventKind.DiceBoard)
            return;
        // A failed stage is sorted out first, so PaysMost is asked only about a cleared one.
        var column =
            !played.Stage.Cleared ? "fail_dice"
            : played.PaysMost(call) ? "first_clear_dice"
            : "re_clear_dice";
        EventGoods.Give(call, Dice, played.Contest.Run.Settings.Number(column));
    }
}
