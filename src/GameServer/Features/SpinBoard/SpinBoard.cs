namespace GameServer;

/// <summary>Daily missions pay lucky coins, and those turn a wheel. Every fifth spin pays its prize twice.</summary>
static class SpinBoard
{
    const int SpinPrice = 10;
    const int DoubleEvery = 5;
    const long Day = 86_400_000;

    /// <summary>Missions from this type on count the special blocks of a stage; those below count one deed at a time.</summary>
    const int FirstBlockMission = 4;
    const int MostBlocksPerStage = 100;
    const int WakeMission = 1,
        InviteMission = 3;

    static readonly SpinMission NotBegun = new(0, 0, 0);

    [Api("spinboard")]
    static void Show(Call call) => Today(call);

    /// <summary>Takes the new count of the step in progress. What exceeds its goal counts for the next steps.</summary>
    [Api("spinboard/update")]
    static void Count(Call call)
    {
        var board = Today(call);
        var type = call.Number("type");
        var steps = Steps(call).Where(row => row.Number("day") == board.Day && row.Number("type") == type).ToList();
        if (call.Number("day") != board.Day || steps.Count == 0)
            throw new Refusal(ErrorCode.BadRequest, $"mission {type} of that day is not on now");

        var (done, before, _) = board.Missions.GetValueOrDefault(type, NotBegun);
        var most = type >= FirstBlockMission ? MostBlocksPerStage : 1;
        var count = Math.Clamp(call.Number("count"), before, before + most);
        foreach (var step in steps.OrderBy(row => row.Number("step")).Skip(done))
        {
            if (count < step.Number("goal_count"))
                break;
            count -= step.Number("goal_count");
            board.Coins += step.Number("reward");
            done++;
        }
        board.Missions[type] = new(done, done < steps.Count ? count : 0, call.Now);
    }

    public static void Spin(Call call)
    {
        var board = Today(call);
        if (board.Coins < SpinPrice)
            throw new Refusal(ErrorCode.NotEnoughItems, $"{SpinPrice} lucky coins asked for, {board.Coins} there");
        board.Coins -= SpinPrice;
        board.Spins++;

        var prize = Roulette.Draw(call, (int)EventKind.SpinBoard);
        Goods.Reward(call, prize, "roulette/spinboard");
        if (board.Spins % DoubleEvery == 0)
            Goods.Reward(call, prize, "roulette/spinboard/double");
    }

    /// <summary>The player's board, brought to this season and day. Days are counted back from the end, as the game does.</summary>
    static SpinBoardState Today(Call call)
    {
        var run = call.Tables.Calendar.Require(EventKind.SpinBoard, call);
        var player = call.Player;
        if (player.SpinBoard.Season != run.Season)
        {
            var other = player.OtherSpinBoard;
            player.OtherSpinBoard = player.SpinBoard;
            player.SpinBoard = other?.Season == run.Season ? other : new() { Season = run.Season };
        }

        var board = player.SpinBoard;
        var day = Steps(call).Max(row => row.Number("day")) - (int)((run.RewardAt - call.Now) / Day);
        if (board.Day != day)
        {
            board.OtherDays[board.Day] = board.Missions;
            board.Missions = board.OtherDays.GetValueOrDefault(day, []);
            board.Day = day;
        }
        if (!Friends.HasAnyToWake(call))
            Finish(call, board, WakeMission);
        if (!Invitations.HasAnyToInvite(call))
            Finish(call, board, InviteMission);
        call.Answer.Show("spinboard_info", "spinboard_step_set");
        return board;
    }

    /// <summary>Nobody is left for today's mission, so it counts as done, and all its coins are paid: to a guest from the start.</summary>
    static void Finish(Call call, SpinBoardState board, int type)
    {
        var steps = Steps(call).Where(row => row.Number("day") == board.Day && row.Number("type") == type).ToList();
        var done = board.Missions.GetValueOrDefault(type, NotBegun).StepsDone;
        if (done == steps.Count)
            return;
        board.Coins += steps.OrderBy(row => row.Number("step")).Skip(done).Sum(step => step.Number("reward"));
        board.Missions[type] = new(steps.Count, 0, call.Now);
    }

    static IEnumerable<Row> Steps(Call call) => call.Tables["spinboard_event"];

    [Record("spinboard_info")]
    static JsonObject Info(Player player) =>
        new()
        {
            ["lucky_coin"] = Records.Text(player.SpinBoard.Coins),
            ["spin_count"] = Records.Text(player.SpinBoard.Spins),
            ["season"] = Records.Text(player.SpinBoard.Season),
            ["day"] = Records.Text(player.SpinBoard.Day),
        };

    /// <summary>Names every type, since a client keeps yesterday's record of one that is left out.</summary>
    [Record("spinboard_step_set")]
    static JsonObject Missions(Call call)
    {
        var records = new JsonObject();
        foreach (var type in Steps(call).Select(row => row.Number("type")).Distinct())
        {
            var mission = call.Player.SpinBoard.Missions.GetValueOrDefault(type, NotBegun);
            records[Records.Text(type)] = new JsonObject
            {
                ["step"] = Records.Text(mission.StepsDone),
                ["count"] = Records.Text(mission.Count),
                ["updated"] = Records.Date(mission.Updated),
            };
        }
        return records;
    }
}
