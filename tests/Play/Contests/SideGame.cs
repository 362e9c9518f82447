/*
 * Holds one way of playing per contest, chosen by SideGame.Of. After each stage the contestant
 * first asks PointsOf for the stage's own score and then calls Play to spend what was earned;
 * Leave comes at the end of a sitting. The base methods do nothing, so a contest overrides only
 * what it needs. Goods and progress live in the server's Player, and the loops end only because
 * the requests change them there.
 */
using GameServer;

namespace Zemvora2.Play.Contests;

/// <summary>What a contestant does between two stages, without paying, and what a stage itself scores.</summary>
abstract class SideGame(Contestant me)
{
    protected Contestant Me => me;

    public static SideGame Of(EventKind kind, Contestant me) =>
        kind switch
        {
            EventKind.Fishing => new FishingPlay(me),
            EventKind.Bakery => new BakeryPlay(me),
            EventKind.DiceBoard => new DicePlay(me),
            EventKind.CandyFactory => new CandyPlay(me),
            _ => new StagesPlay(kind, me),
        };

    public virtual int PointsOf(Outcome outcome) => 0;

    public virtual void Play() { }

    public virtual void Leave(int secondsAway) { }

    protected long Held(int good) => me.Player.EventGoods.GetValueOrDefault(good);
}

/// <summary>The contests in which the stages score by themselves.</summary>
sealed class StagesPlay(EventKind kind, Contestant me) : SideGame(me)
{
    const int FirstClearFactor = 5;

    /// <summary>
    /// The order of the cases matters: Gacha also scores for a lost stage, so it comes before the
    /// case that gives 0 for every other loss. In Running, a win with 4 turns left scores 20, and
    /// one with none left scores 0.
    /// </summary>
    public override int PointsOf(Outcome outcome) =>
        kind switch
        {
            EventKind.Gacha => Me.Settings.Number(outcome.IsWon ? "first_stage_clear_swan" : "stage_fail_swan"),
            _ when !outcome.IsWon => 0,
            EventKind.Running => FirstClearFactor * outcome.TurnsLeft,
            _ => LanternsOf(outcome.Specials) * HotTimeFactor,
        };

    /// <summary>
    /// The run's settings name the kind that counts. With 1 random, 19 straight and 3 circle
    /// blocks, item 2 gives 19, and a number outside 1 to 3 gives all 23.
    /// </summary>
    int LanternsOf((int Random, int Straight, int Circle) made) =>
        Me.Settings.Number("item_id") switch
        {
            1 => made.Random,
            2 => made.Straight,
            3 => made.Circle,
            _ => made.Random + made.Straight + made.Circle,
        };

    /// <summary>
    /// Stays 1 when no hot time is live, or when its row names no multiple.
    /// </summary>
    int HotTimeFactor =>
        Me.Tables.Calendar.Live(EventKind.FestivalHotTime, Me.Now)?.Etc.Number("multiple", missing: 1) ?? 1;
}

sealed class FishingPlay(Contestant me) : SideGame(me)
{
    const int Lure = 1,
        MostCasts = 10;

    public override void Play()
    {
        var pond = Me.Player.Pond;
        // The pond keeps its times in seconds, while Now is in milliseconds.
        if (pond.HasFreeBait && pond.BaitEnd * 1000 <= Me.Now && !IsBaited)
            Me.Ask("fishing/set/bait");
        // Casts as often as the limit, the fish and the lures allow: 25 lures and 7 fish make 7
        // casts. The pond was fetched once, so the loop relies on the server changing that same
        // object.
        while (Held(Lure) > 0 && pond.RestEnd * 1000 <= Me.Now)
            Me.Ask("fishing/fish", ("is_paid", 0), ("count", Math.Min(Math.Min(MostCasts, pond.Fish), Held(Lure))));
    }

    bool IsBaited => Me.Tables.Calendar.Live(EventKind.FishingFreeBait, Me.Now) != null;
}

sealed class BakeryPlay(Contestant me) : SideGame(me)
{
    public override void Play()
    {
        if (GameServer.Records.Day(Me.Player.Kitchen.FreeTakenAt) < GameServer.Records.Day(Me.Now))
            Me.Ask("bakery/material/buy", ("is_free", true));
        // The place in the list is also the oven's id. Recipe 0 marks an empty oven, which has
        // nothing to complete.
        for (var place = 0; place < Ovens.Count; place++)
            if (Ovens[place].Recipe != 0 && Ovens[place].End * 1000 <= Me.Now)
                Me.Ask("bakery/cook/complete", ("oven_id", place), ("is_instant", false));
    }

    /// <summary>Materials bring the most in what bakes for long, so everything is baked in the time away.</summary>
    public override void Leave(int secondsAway)
    {
        // The recipe is chosen anew for each empty oven, because starting one may use up materials
        // that the next would need.
        for (var place = 0; place < Ovens.Count; place++)
            if (Ovens[place].Recipe == 0 && BestRecipe(secondsAway) is > 0 and var recipe)
                Me.Ask("bakery/cook/start", ("oven_id", place), ("cook_id", recipe));
    }

    List<Oven> Ovens => Me.Player.Kitchen.Ovens;

    /// <summary>
    /// Gives 0 when nothing can be baked in the time or from the materials held; Leave then keeps
    /// the oven empty. Recipes with equal reward keep the order of the table.
    /// </summary>
    int BestRecipe(int seconds) =>
        Me.Tables["bakery_cook_data"]
            .Where(recipe => recipe.Number("cook_duration") <= seconds)
            .Where(recipe => recipe.Text("material").Split(',').All(IsThere))
            .OrderByDescending(recipe => recipe.Number("reward_hat"))
            .Select(recipe => recipe.Number("id"))
            .FirstOrDefault();

    bool IsThere(string material) => Goods.Parse(material) is var good && Held(good.SubId) >= good.Least;
}

sealed class DicePlay(Contestant me) : SideGame(me)
{
    const int Dice = 2,
        Faces = 6,
        ThrowsToADouble = 3;

    public override void Play()
    {
        while (Held(Dice) > 0)
        {
            var season = Me.Player.DiceBoard;
            // Every third throw is made with two dice: those that begin with Throws at 2, 5, 8 and
            // so on.
            var dice = season.Throws % ThrowsToADouble == ThrowsToADouble - 1 ? 2 : 1;
            var pips = Enumerable.Range(0, dice).Sum(_ => 1 + Me.Luck.Next(Faces));
            var factor = season.Run.Card is { Kind: DiceCardKind.DoubleDice } card ? card.Value : 1;
            // The request names the tile reached, not the steps, and a throw beyond the end stops
            // on the last tile.
            var tile = Math.Min(DiceThrow.LastTile, season.Run.Tile + pips * factor);
            Me.Ask("wonderland/update/index", ("index", tile));
            // Reads the tile again after the request. Only a round that has reached the last tile
            // goes on to the roulette and the finish.
            if (season.Run.Tile < DiceThrow.LastTile)
                continue;
            Me.Ask("wonderland/roulette", ("is_paid", 0));
            Me.Ask("wonderland/roulette", ("is_paid", 1));
            Me.Ask("wonderland/finish");
        }
    }
}

sealed class CandyPlay(Contestant me) : SideGame(me)
{
    const int Juice = 5,
        Colors = 4;

    public override void Play()
    {
        var factory = Me.Player.CandyFactory;
        while (Held(Juice) >= Me.Settings.Number("juice_need") && factory.CleanEnd <= Me.Now)
        {
            Me.Ask("candyfactory/candy/make", ("type", 0), ("candy", string.Join(',', Draw())));
            var call = Me.CallOf("candyfactory");
            var batch = Candy.Upgraded(call, Candy.Of(call, factory.Batch));
            Me.Ask(
                "candyfactory/box/add",
                ("candy", string.Join(',', Candy.Ids(batch))),
                ("score", Candy.Points(batch))
            );
            // Batches are added until the box is full; only then is it scored and finished.
            if (factory.Box.Length < Candy.BoxSize)
                continue;
            // The second argument is the number of lines plus one, so a box without any line still
            // passes 1.
            var box = Candy.Of(call, factory.Box);
            Me.Ask("candyfactory/box/finish", ("score", Candy.Points(box, Candy.CountLines(box) + 1)));
        }
    }

    /// <summary>As the client draws: so many of one colour, the others of any, and a grade for each.</summary>
    int[] Draw()
    {
        var alike = DrawAlike();
        var color = 1 + Me.Luck.Next(Colors);
        var colors = Enumerable
            .Range(0, Candy.BatchSize)
            .Select(place => place < alike ? color : 1 + (color + place) % Colors);
        // Puts colour and grade into one number: colour 3 with grade 2 becomes 32.
        return [.. colors.Select(drawn => drawn * 10 + DrawGrade())];
    }

    int DrawAlike()
    {
        // Each entry is a count and its weight. With "3:70,4:30" a draw of 80 falls to 10 at the
        // first entry and below zero at the second, which gives 4. The draw is less than the sum
        // of the weights, so some entry always matches.
        var shares = Me.Settings.Text("candy_match_prob").Split(',').Select(share => share.Split(':')).ToList();
        var drawn = Me.Luck.Next(shares.Sum(share => int.Parse(share[1])));
        return int.Parse(shares.First(share => (drawn -= int.Parse(share[1])) < 0)[0]);
    }

    int DrawGrade()
    {
        // Only the first TopGrade rows can be drawn, so the order of the table decides which
        // grades come up.
        var grades = Me.Tables["candy_factory_candy"].Take(Candy.TopGrade).ToList();
        return Me.CallOf("candyfactory").Draw(grades, "chance").Number("grade");
    }
}
