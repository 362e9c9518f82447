using GameServer.Wire;

namespace Zemvora2.Play.Days;

/// <summary>Notices a reward that is paid twice: the same claim makes the same player richer again.</summary>
sealed class Ledger(Journal journal)
{
    /// <summary>Claims that never pay again. Any other one may on another day.</summary>
    static readonly HashSet<string> _onceForAll =
    [
        "coupon/use",
        "message/accept",
        "payment/cash/accept",
        "reward/invite/campaign",
        "stageext/star/mission",
    ];

    /// <summary>Calls that pay each time, for a price or for what has happened meanwhile.</summary>
    static readonly HashSet<string> _repeatable =
    [
        "ads/reward",
        "dailystage/reward",
        "episodeext/star/mission", // names no world, and pays once in each
        "fishing/end/rest",
        "fishing/fish",
        "fishing/set/bait",
        "friend/list", // an invited friend who has joined sends their thanks
        "friend/list/update",
        "gacharace/pick",
        "message/list",
        "message/stat",
        "payment/package",
        "stageext/friend/score",
        "stageext/friend/stage",
        "wonderland/buy/dice",
        "wonderland/finish",
        "zvroulette/pick",
    ];

    /// <summary>What the form brings beside a call's own arguments. The first is the time, which never comes twice.</summary>
    static readonly string[] _envelope = ["dummy", "device_id"];

    readonly HashSet<string> _paid = [];

    public sealed record Wealth(long Player, long Rubies, long Coins, long Hearts, long Items, int Letters)
    {
        public static Wealth? Of(Computer computer)
        {
            Wealth? wealth = null;
            computer.Visit(player =>
                wealth = new(
                    player.Id,
                    player.Cash,
                    player.Coin,
                    player.Heart,
                    player.Items.Values.Sum(static item => item.Count),
                    player.Mailbox.Count
                )
            );
            return wealth;
        }

        public bool HasMoreThan(Wealth other) =>
            Rubies > other.Rubies
            || Coins > other.Coins
            || Hearts > other.Hearts
            || Items > other.Items
            || Letters > other.Letters;
    }

    public void Enter(List<Entry> request, Wealth? before, Wealth? after)
    {
        if (before is null || after is null || !after.HasMoreThan(before))
            return;
        if (request.Exists(static call => _repeatable.Contains(call.Api)))
            return;

        var calls = string.Join(' ', request.Select(static call => call.Api));
        var day = request.Exists(static call => _onceForAll.Contains(call.Api)) ? 0 : ServerDay;
        if (!_paid.Add($"{after.Player} {day} {string.Join(' ', request.Select(ClaimOf))}"))
            journal.Fail($"{calls} has paid twice:", $"{before} became {after}");
    }

    static string ClaimOf(Entry call) =>
        new Entry(call.Api, call.Args.ExceptBy(_envelope, static argument => argument.Key).ToDictionary()).Mark;

    static long ServerDay => GameServer.Records.Day(Time.Clock.GetUtcNow().ToUnixTimeMilliseconds());
}
