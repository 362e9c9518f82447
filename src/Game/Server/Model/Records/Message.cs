/*
 * Keeps one mailbox message, whose id, sender, time and kind pass through Set, while the parts
 * that only some messages have are plain fields. ReadExtras fills those fields by hand from the
 * answer and keeps the whole answer in jsonNode for features that look up other keys. EncodeAsJson
 * writes fields back only where they hold something. The item type, subtype and quantity aren't
 * stored on their own: they are views of the text in item_ids, parsed and rebuilt through Reward.
 */
using System.Text.Json.Serialization;
using Zemvora2;

namespace ServerDatas;

/// <summary>A message in the mailbox.</summary>
public sealed class Message : KzmServerModelDataBase
{
    public string id { get; set => Set(ref field, value); } = "";
    public string sender { get; set => Set(ref field, value); } = "";
    public string tm { get; set => Set(ref field, value); } = ""; // unix milliseconds
    public int m_type { get; set => Set(ref field, value); }

    // What only some messages have.
    public string item_ids = ""; // one item
    /// <summary>
    /// Assigning these fields doesn't go through Set, unlike the properties above.
    /// </summary>
    public string title = "", msg_text = "", body = "", campaign = "", gift_code = "", data = "", sub_info = "";
    public int user_event_gift_id, day, event_id, offer_id, msg_notice_id;

    // No answer fills these: features read such members from jsonNode.
    public string type = "", times = "", sender_name = "", url = "", agreement = "", payment_id = "", xpromo_id = "", cnt = "";

    /// <summary>All that the message holds.</summary>
    public JsonNode jsonNode { get; private set; } = JsonNode.Object();

    public EItemType ItemType
    {
        get => (EItemType)Reward.item_type;
        // Setting one part rewrites the whole of item_ids. If the text wasn't a single item
        // before, the other parts start from their defaults.
        set => Reward = Reward with { item_type = (int)value };
    }

    [JsonIgnore]
    public int rewardSubType
    {
        get => Reward.item_subId;
        set => Reward = Reward with { item_subId = value };
    }

    [JsonIgnore]
    public int rewardQuantity
    {
        get => Reward.item_count;
        set => Reward = Reward with { item_count = value };
    }

    /// <summary>In local server time.</summary>
    public DateTime ReceivedDate
    {
        // An empty time gives plain 1970, without the shift to local time.
        get => tm.IsNullOrEmpty() ? KZMCommon.Time1970 : ToLocalDate(tm.ToDouble());
        set => Quietly(() => tm = ToStamp(value).ToString());
    }

    /// <summary>
    /// This word has no colons, so Reward finds no item in it.
    /// </summary>
    public bool isEventGiftReward => item_ids == "event_gifts";

    /// <summary>Nothing unless the message holds exactly one item.</summary>
    ItemIdsData Reward
    {
        // A single item has three parts between colons; an empty text or a longer list has another
        // number of parts and yields the default.
        get => item_ids.Split(':').Length == 3 ? new(item_ids) : default;
        set => item_ids = value.GetItemIds();
    }

    /// <summary>Leaves out what the message doesn't have.</summary>
    public override JsonNode EncodeAsJson()
    {
        var node = base.EncodeAsJson();
        // The text is rebuilt from the parsed item, not copied from item_ids.
        if (ItemType != EItemType.UNKNOWN)
            node[nameof(item_ids)] = Reward.GetItemIds();
        AddText(nameof(title), title);
        AddText(nameof(msg_text), msg_text);
        AddText(nameof(body), body);
        AddText(nameof(campaign), campaign);
        AddText(nameof(gift_code), gift_code);
        AddNumber(nameof(user_event_gift_id), user_event_gift_id);
        AddText(nameof(data), data);
        AddNumber(nameof(day), day);
        AddNumber(nameof(event_id), event_id);
        AddNumber(nameof(offer_id), offer_id);
        AddNumber(nameof(msg_notice_id), msg_notice_id);
        return node;

        void AddText(string key, string text)
        {
            if (!text.IsNullOrEmpty())
                node[key] = text;
        }

        void AddNumber(string key, int number)
        {
            // Zero counts as absent, and other numbers go out as text: a day of 3 becomes "3".
            if (number != 0)
                node[key] = $"{number}";
        }
    }

    protected override void ReadExtras(JsonNode node)
    {
        // Writing the node out and parsing it again gives jsonNode a tree of its own, apart from
        // the caller's.
        jsonNode = JsonNode.Parse(node.ToString());
        item_ids = Text(nameof(item_ids), item_ids);
        title = Text(nameof(title), title);
        msg_text = Text(nameof(msg_text), msg_text);
        body = Text(nameof(body), body);
        campaign = Text(nameof(campaign), campaign);
        gift_code = Text(nameof(gift_code), gift_code);
        data = Text(nameof(data), data);
        sub_info = Text(nameof(sub_info), sub_info);
        user_event_gift_id = Number(nameof(user_event_gift_id), user_event_gift_id);
        day = Number(nameof(day), day);
        event_id = Number(nameof(event_id), event_id);
        offer_id = Number(nameof(offer_id), offer_id);
        msg_notice_id = Number(nameof(msg_notice_id), msg_notice_id);

        // A missing key keeps the present value, so a partial answer doesn't wipe what an earlier
        // one brought.
        string Text(string key, string present) => node.TryGet(key, out var value) ? value.Value : present;

        int Number(string key, int present) => node.TryGet(key, out var value) ? value.Value.ToInt() : present;
    }
}
