/*
 * Runs a round of the candy contest. A make fills the waiting batch, a change may recolour one of
 * its candies, keeping moves it with its bonus into the box, and finishing a full box scores it
 * and starts a cleaning that blocks the next make. The calls share the CandyFactoryState on the
 * player, and its contents decide which step may follow. Calls that play pass through Enter, while
 * a mission claim only needs a joined contest. Where something is paid, the checks come first and
 * the batch, box or cleaning is written last. Hooks renew the state on joining and give juice.
 */
using System.Text.Json.Nodes;

namespace GameServer;

/// <summary>The candy factory. The client draws and shuffles; the server takes the prices and accepts only what the rules can give.</summary>
static class CandyFactory
{
    /// <summary>
    /// Paid tries and the advert share one number: a paid try adds 1 and the advert adds this mark,
    /// so the units digit holds the paid tries and a count from 10 up says that the advert is
    /// spent. Two paid tries and the advert make 12. The client gets this sum as it is in
    /// candy_make_cnt and box_repack_cnt.
    /// </summary>
    public const int AdvertMark = 10;

    const int Juice = 5;

    /// <summary>What "type" says of the payment.</summary>
    const int ByJuice = 0,
        ByRubies = 1,
        ByAdvert = 999;

    const int ChangePlacement = 208,
        RepackPlacement = 209,
        MakePlacement = 210;

    /// <summary>Also asked after a lost answer, so it shows all that the other calls change.</summary>
    [Api("candyfactory")]
    static void Show(Call call) =>
        call.Answer.Show("user_candy_factory", "user_candy_mission_set", "contest_item_set", "contest_member_set_set");

    /// <summary>
    /// The box grows only by whole batches of five, so a box that isn't full has room for all of
    /// this one. The ids are stored as drawn; Keep works out the bonus.
    /// </summary>
    [Api("candyfactory/candy/make")]
    static void Make(Call call)
    {
        var (contest, factory) = Enter(call);
        var batch = Candy.Read(call, "candy", Candy.BatchSize);
        Require(batch.All(candy => candy.Chance > 0), "such a candy is never drawn");
        Require(factory.Batch.Length == 0, "a batch still waits");
        Require(factory.Box.Length < Candy.BoxSize, "the box is full");
        Require(CleanEnd(call) <= call.Now, "the factory is being cleaned");
        // Payment can still refuse the call, so it comes before the batch is written.
        PayMake(call, factory, contest.Run.Settings);
        factory.Batch = Candy.Ids(batch);
        factory.Changes = 0;
    }

    /// <summary>
    /// An unknown type is refused here, whereas PayTry takes rubies for every type but the advert.
    /// </summary>
    static void PayMake(Call call, CandyFactoryState factory, Row settings)
    {
        switch (call.Number("type"))
        {
            case ByJuice:
                EventGoods.Spend(call, Juice, settings.Number("juice_need"));
                break;
            case ByRubies:
                var today = RubyMakesToday(call);
                Require(today < settings.Number("buy_juice_count"), "today's makes for rubies are used up");
                Goods.Pay(call, cash: settings.Number("juice_ruby"), coin: 0);
                (factory.RubyMakes, factory.LastRubyMake) = (today + 1, call.Now);
                break;
            case ByAdvert:
                Adverts.Spend(call, MakePlacement);
                break;
            default:
                throw new Refusal(ErrorCode.BadRequest, "there is no such way to pay");
        }
    }

    /// <summary>
    /// Candies are records and compare by value, so the two batches can be matched place by place.
    /// Exactly one place must differ. With no batch waiting there are no pairs, and the call is
    /// refused.
    /// </summary>
    [Api("candyfactory/candy/remake")]
    static void Change(Call call)
    {
        var (contest, factory) = Enter(call);
        var before = Candy.Of(call, factory.Batch);
        var after = Candy.Read(call, "candy", Candy.BatchSize);
        var changes = before.Zip(after).Where(pair => pair.First != pair.Second).ToList();
        Require(changes.Count == 1, "one candy of a waiting batch must change");
        var (old, changed) = changes[0];
        // A bonus of 0 means at most two candies of that colour, so a match of three can't be
        // broken up; the equal grade keeps a change from lifting the candy.
        Require(
            old.Grade == changed.Grade && old.BonusIn(before) == 0,
            "only the colour of an unmatched candy changes"
        );
        var prices = contest.Run.Settings.Text("change_candy_ruby");
        factory.Changes += PayTry(call, factory.Changes, prices, ChangePlacement);
        factory.Batch = Candy.Ids(after);
    }

    /// <summary>
    /// The client sends the batch as it looks after the bonus, and the server derives the same from
    /// the stored ids: three reds of grade 1 must arrive as grade 2, if the table has that row.
    /// With no batch waiting the comparison fails, since Read insists on five candies.
    /// </summary>
    [Api("candyfactory/box/add")]
    static void Keep(Call call)
    {
        var (contest, factory) = Enter(call);
        var batch = Candy.Upgraded(call, Candy.Of(call, factory.Batch));
        Require(batch.SequenceEqual(Candy.Read(call, "candy", Candy.BatchSize)), "that is not the batch that waits");
        AddScore(call, contest, Candy.Points(batch));
        factory.Box = [.. factory.Box, .. Candy.Ids(batch)];
        factory.Batch = [];
        factory.Changes = 0;
        // Counts the grades after the bonus. ClaimMission measures the missions by these counts,
        // which no claim lowers.
        foreach (var candy in batch)
            factory.Collected[candy.Grade] = factory.Collected.GetValueOrDefault(candy.Grade) + 1;
    }

    [Api("candyfactory/box/repack")]
    static void Repack(Call call)
    {
        var (contest, factory) = Enter(call);
        var box = Candy.Ids(Candy.Read(call, "box", Candy.BoxSize));
        // Sorting both sides compares the contents whatever their order, duplicates included. Read
        // asks for 25 ids, so only a full box can pass.
        Require(box.Order().SequenceEqual(factory.Box.Order()), "those are not the candies in the box");
        var prices = contest.Run.Settings.Text("repackaging_ruby");
        factory.Repacks += PayTry(call, factory.Repacks, prices, RepackPlacement);
        factory.Box = box;
    }

    [Api("candyfactory/box/finish")]
    static void Finish(Call call)
    {
        var (contest, factory) = Enter(call);
        Require(factory.Box.Length == Candy.BoxSize, "the box is not full");
        var box = Candy.Of(call, factory.Box);
        // Each line adds one to the multiplier, and a box without lines counts once. Candy scores
        // of 250 in all with 3 lines give 250 * 4 / 10 = 100 points.
        AddScore(call, contest, Candy.Points(box, multiplier: Candy.CountLines(box) + 1));
        factory.Box = [];
        factory.Repacks = 0;
        // The end is stored as a whole second, the unit in which clean_end goes to the client.
        factory.CleanEnd = (call.Now / 1000 + contest.Run.Settings.Number("clean_time")) * 1000;
    }

    /// <summary>A cleaning that has ended while the player thought about it costs nothing.</summary>
    [Api("candyfactory/clean")]
    static void EndCleaning(Call call)
    {
        var (contest, factory) = Enter(call);
        if (CleanEnd(call) <= call.Now)
            return;
        var wholePrice = contest.Run.Settings.Number("clean_ruby_max");
        // The seconds that one ruby covers. A clean_time of 3600 and a clean_ruby_max of 60 give
        // 60, so 150 seconds left cost 150 / 60 + 1 = 3 rubies. It is 0 if the maximum is 0 or
        // larger than the clean time; the price is then 1, with no division by zero.
        var secondsPerRuby = wholePrice == 0 ? 0 : contest.Run.Settings.Number("clean_time") / wholePrice;
        var secondsLeft = (CleanEnd(call) - call.Now) / 1000;
        Goods.Pay(call, cash: (secondsPerRuby == 0 ? 0 : secondsLeft / secondsPerRuby) + 1, coin: 0);
        factory.CleanEnd = 0;
    }

    /// <summary>
    /// The clock needs the length of a cleaning, which only the settings of a joined contest give;
    /// without one the stored end is returned as it is. Make, EndCleaning and the record all ask
    /// here, so they agree.
    /// </summary>
    static long CleanEnd(Call call)
    {
        var end = call.Player.CandyFactory.CleanEnd;
        var contest = Contest.Find(call, EventKind.CandyFactory);
        return contest is null ? end : call.Clock.End(end, contest.Run.Settings.Number("clean_time") * 1000L);
    }

    /// <summary>
    /// Nothing resets the count at midnight. If the last make for rubies lies on an earlier day,
    /// the answer is 0 whatever is stored.
    /// </summary>
    static int RubyMakesToday(Call call)
    {
        var factory = call.Player.CandyFactory;
        var last = call.Clock.Past(factory.LastRubyMake);
        return Records.Day(last) < Records.Day(call.Now) ? 0 : factory.RubyMakes;
    }

    /// <summary>What was collected can still be claimed in the reward time.</summary>
    [Api("candyfactory/mission/set")]
    static void ClaimMission(Call call)
    {
        if (Contest.Find(call, EventKind.CandyFactory) == null)
            throw new Refusal(ErrorCode.EventClosed, "the player is not in the candy factory");
        var factory = call.Player.CandyFactory;
        (var type, var step) = (call.Number("mission_type"), call.Number("step"));
        // The counts of the steps add up: if steps 1 and 2 ask for 5 and 10, step 2 is due at 15
        // collected.
        var steps = call.Tables["candy_factory_mission"]
            .Where(row => row.Number("type") == type && row.Number("step") <= step)
            .ToList();
        var isNext = step == factory.RewardedSteps.GetValueOrDefault(type) + 1;
        var isReached = factory.Collected.GetValueOrDefault(type) >= steps.Sum(row => row.Number("count"));
        // Empty for a step that the table lacks. Without this check, a step past the last would
        // count as reached on the sum of the earlier ones.
        var claimed = steps.FindAll(row => row.Number("step") == step);
        if (!isNext || !isReached || claimed.Count == 0)
            throw new Refusal(ErrorCode.NothingToClaim, $"step {step} of candy mission {type} is not due");
        factory.RewardedSteps[type] = step;
        Goods.Give(call, claimed[0].Text("item_ids"));
        Show(call);
    }

    static (Contest, CandyFactoryState) Enter(Call call)
    {
        Show(call);
        return (Contest.InPlay(call, EventKind.CandyFactory), call.Player.CandyFactory);
    }

    /// <summary>Takes the price of a change or a repack, and tells what that adds to their count.</summary>
    static int PayTry(Call call, int tries, string priceList, int placement)
    {
        if (call.Number("type") == ByAdvert)
        {
            Require(tries < AdvertMark, "the try by advert is spent");
            Adverts.Spend(call, placement);
            return AdvertMark;
        }
        var prices = priceList.Split(',', StringSplitOptions.RemoveEmptyEntries);
        var paid = tries % AdvertMark;
        // With three prices and a count of 12, two tries are paid and the next costs the third
        // price. No more than nine can be paid, because a tenth would carry into the digit that
        // marks the advert.
        Require(paid < Math.Min(prices.Length, AdvertMark - 1), "no try is left");
        Goods.Pay(call, cash: Goods.Parse(prices[paid]).Least, coin: 0);
        return 1;
    }

    /// <summary>
    /// The client's "score" must equal the server's own sum, or the call is refused before the
    /// contest is credited. The contest then caps the total.
    /// </summary>
    static void AddScore(Call call, Contest contest, int points)
    {
        Require(call.Number("score") == points, $"these candies score {points}");
        contest.AddScore(points);
    }

    static void Require(bool condition, string otherwise)
    {
        if (!condition)
            throw new Refusal(ErrorCode.BadRequest, otherwise);
    }

    // --- juice ---------------------------------------------------------------

    [Hook]
    static void StartSeason(Call call, ContestJoined joined)
    {
        if (joined.Contest.Kind != EventKind.CandyFactory)
            return;
        // The new state drops the batch, box, try counts and claimed steps of an earlier season.
        call.Player.CandyFactory = new();
        Show(call);
    }

    [Hook]
    static void GiveDaysJuice(Call call, ContestVisited visit)
    {
        if (visit.Contest.Kind != EventKind.CandyFactory)
            return;
        var juice = visit.Contest.Run.Settings.Number(visit.IsFirstDay ? "init_juice" : "login_juice");
        if (juice > 0)
            Goods.Reward(call, $"15:{Juice}:{juice}", "evt/candyfactory/att");
    }

    [Hook]
    static void GiveStagesJuice(Call call, ContestStagePlayed played)
    {
        if (played.Contest.Kind != EventKind.CandyFactory)
            return;
        // The order matters: PaysMost is asked first, so a stage that meets it gets
        // first_clear_juice even if it is cleared as well.
        var column =
            played.PaysMost(call) ? "first_clear_juice"
            : played.Stage.Cleared ? "clear_juice"
            : "fail_juice";
        EventGoods.Give(call, Juice, played.Contest.Run.Settings.Number(column));
    }

    // --- records -------------------------------------------------------------

    [Record("user_candy_factory")]
    static JsonObject FactoryRecord(Call call)
    {
        // Times go out in seconds. The score is 0 while the player is in no running contest.
        var factory = call.Player.CandyFactory;
        return new()
        {
            ["candy"] = string.Join(',', factory.Batch),
            ["box"] = string.Join(',', factory.Box),
            ["clean_end"] = Records.Text(CleanEnd(call) / 1000),
            ["juice_buy"] = Records.Text(RubyMakesToday(call)),
            ["juice_tm"] = Records.Text(call.Clock.Past(factory.LastRubyMake) / 1000),
            ["candy_make_cnt"] = Records.Text(factory.Changes),
            ["box_repack_cnt"] = Records.Text(factory.Repacks),
            ["score"] = Records.Text(Contest.Find(call, EventKind.CandyFactory)?.Score ?? 0),
        };
    }

    /// <summary>Names every grade, since a client keeps what an earlier season has shown it.</summary>
    [Record("user_candy_mission_set")]
    static JsonObject MissionRecords(Player player) =>
        Records.Set(
            Enumerable
                .Range(1, Candy.TopGrade)
                .ToDictionary(grade => grade, player.CandyFactory.Collected.GetValueOrDefault),
            mission => new JsonObject
            {
                ["count"] = Records.Text(mission.Value),
                ["step"] = Records.Text(player.CandyFactory.RewardedSteps.GetValueOrDefault(mission.Key)),
            }
        );
}
