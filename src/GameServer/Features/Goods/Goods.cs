/*
 * Reads goods strings, hands out what they name and takes payment. Give and Mail split a list, let
 * Parse read each part and draw a count from its range. Give passes a good to the giver registered
 * for its type, such as GiveRubies for 1, GiveCoins for 2 and GiveItem for 3; a negative type
 * becomes a letter instead. Both return the goods with the counts drawn, so callers can report
 * what really arrived.
 */
using System.Globalization;

namespace GameServer;

/// <summary>Everything that can be given, written as "type:sub id:count" and joined by commas. A count may be a range: "100-500".</summary>
static class Goods
{
    const int MinuteInMilliseconds = 60_000;

    /// <summary>Gives a list of goods and says what it was, with the counts drawn. A negative type goes to the mailbox.</summary>
    public static string Give(Call call, string goods, int times = 1)
    {
        var given = new List<string>();
        foreach (var good in Split(goods))
        {
            var (type, subId, least, most) = Parse(good);
            // Next leaves out its upper bound, hence the + 1. The count is drawn once and then
            // multiplied: "3:12:2-4" with times 3 gives 6, 9 or 12, never 7.
            var count = call.Luck.Next(least, most + 1) * times;
            var text = $"{Math.Abs(type)}:{subId}:{count}";
            if (type < 0)
                Mailbox.Send(call, call.Player, text);
            else
                Features.GiverOf(type)(call, subId, count);
            given.Add(text);
        }
        return string.Join(',', given);
    }

    /// <summary>Sends the call's player each good in a letter of its own, since a letter shows only one. Says what they hold.</summary>
    public static string Mail(Call call, string goods, int letterType, EventKind? fromEvent = null)
    {
        var mailed = new List<string>();
        foreach (var good in Split(goods))
        {
            var (type, subId, least, most) = Parse(good);
            // The sign of the type makes no difference here, as everything is mailed.
            var text = $"{Math.Abs(type)}:{subId}:{call.Luck.Next(least, most + 1)}";
            var letter = Mailbox.Send(call, call.Player, text, letterType);
            if (fromEvent is { } kind)
                letter.Details["event_id"] = (int)kind;
            mailed.Add(text);
        }
        return string.Join(',', mailed);
    }

    /// <summary>
    /// Empty parts vanish, so an empty list gives nothing and a trailing comma does no harm.
    /// </summary>
    static string[] Split(string goods) =>
        goods.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    /// <summary>
    /// A single count is both ends of its range: "3:12:5" gives 5 and 5, "3:12:2-4" gives 2 and 4.
    /// Only the type and sub id can be negative, because a minus in the count splits it and leaves
    /// an empty number, which throws.
    /// </summary>
    public static (int Type, int SubId, int Least, int Most) Parse(string good)
    {
        var parts = good.Split(':');
        var range = parts.Length < 3 ? [] : parts[2].Split('-');
        return
            range.Length is 1 or 2
            && Integer(parts[0], out var type)
            && Integer(parts[1], out var subId)
            && Integer(range[0], out var least)
            && Integer(range[^1], out var most)
            && most >= least
            ? (type, subId, least, most)
            : throw new InvalidDataException($"\"{good}\" in a table names no goods");
    }

    /// <summary>Gives goods whose arrival the client shows: it picks them up under the reason.</summary>
    public static void Reward(Call call, string goods, string reason)
    {
        if (goods == "")
            return;
        call.Answer.AddReward(Give(call, goods), reason);
    }

    /// <summary>
    /// Both balances are checked before either is lowered, so a refusal leaves them as they were.
    /// </summary>
    public static void Pay(Call call, long cash, long coin)
    {
        call.Answer.Show("user_attr");
        if (call.Player.Cash < cash)
            throw new Refusal(ErrorCode.NotEnoughRubies, $"{cash} rubies asked for, {call.Player.Cash} there");
        if (call.Player.Coin < coin)
            throw new Refusal(ErrorCode.NotEnoughCoins, $"{coin} coins asked for, {call.Player.Coin} there");
        call.Player.Cash -= cash;
        call.Player.Coin -= coin;
    }

    [Api("userattr")]
    static void ShowBalances(Call call) => call.Answer.Show("user_attr");

    [Api("item")]
    static void ShowItems(Call call) => call.Answer.Show("item_set");

    /// <summary>item_use: paid boosters, and items during play.</summary>
    [Api("item/use")]
    public static void UseItems(Call call)
    {
        call.Answer.Show("item_set");
        foreach (var (key, value) in call.Object("items_count_set"))
        {
            if (!Integer(key, out var subId) || !Integer(value.ToString(), out var count) || count < 0)
                throw new Refusal(ErrorCode.BadRequest, $"\"{key}\": {value} is no item use");
            // Null for an item the player never had; then only a count of 0 gets through, and it
            // changes nothing.
            var item = call.Player.Items.GetValueOrDefault(subId);
            if (count > (item?.Count ?? 0))
                throw new Refusal(
                    ErrorCode.NotEnoughItems,
                    $"{count} of item {subId} asked for, {item?.Count ?? 0} there"
                );
            if (item != null)
                item.Count -= count;
        }
    }

    [GoodsKind(1)]
    static void GiveRubies(Call call, int subId, int count)
    {
        call.Player.Cash += count;
        call.Answer.Show("user_attr");
    }

    [GoodsKind(2)]
    static void GiveCoins(Call call, int subId, int count)
    {
        call.Player.Coin += count;
        call.Answer.Show("user_attr");
    }

    /// <summary>
    /// A table row with a "value" above 0 makes the item a timed one, whose count stays 1 while its
    /// end moves. Without a row or value the item is simply counted.
    /// </summary>
    [GoodsKind(3)]
    static void GiveItem(Call call, int subId, int count)
    {
        call.Answer.Show("item_set");
        var player = call.Player;
        if (!player.Items.TryGetValue(subId, out var item))
            player.Items[subId] = item = new Item();
        var minutes = call.Tables.Find("item", "id", subId)?.Number("value") ?? 0;
        if (minutes > 0)
        {
            item.Count = 1;
            // Time is added to what still runs: with 10 minutes left, two items of 30 minutes end
            // 70 minutes from now. The cast comes first because 30 items of 1,440 minutes already
            // exceed an int in milliseconds.
            item.ExpireAt = Math.Max(item.End(call.Clock), call.Now) + (long)minutes * count * MinuteInMilliseconds;
            // Set last, since End above still needs the earlier TimedAt together with the earlier
            // ExpireAt.
            item.TimedAt = call.Now;
        }
        else
            item.Count += count;
    }

    /// <summary>
    /// The invariant culture makes table and client text read alike on every server.
    /// </summary>
    static bool Integer(string text, out int value) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out value);
}
