namespace GameServer;

/// <summary>One player's promotions, as one app may change them. A reward goes to the mailbox when its record becomes complete.</summary>
sealed class PromotionAccount
{
    /// <summary>The game whose players this server keeps. The others are made up, and played by the clock.</summary>
    const int OwnApp = 4;
    const int RewardLetter = 61;

    /// <summary>The value by which the source marks a reward as shown.</summary>
    const int RewardShown = 999;
    const int TakenAsOffer = 3,
        ChangedToOffer = 4;

    /// <summary>Records carry the service's local time.</summary>
    const long LocalOffset = 9 * 3_600_000;

    /// <summary>How long a stage of a made-up game takes.</summary>
    const long StageMilliseconds = 120_000;

    /// <summary>The goods that a promotion's "reward_key" stands for, without their count.</summary>
    static readonly Dictionary<string, string> s_goods = new()
    {
        ["ruby"] = "1:0",
        ["coin"] = "2:0",
        ["heart"] = "5:0",
    };

    readonly Call _call;
    readonly string _platformId;
    readonly int _app;
    readonly Player _player;
    readonly List<PromotionRecord> _records;

    public PromotionAccount(Call call)
    {
        _call = call;
        _platformId = call.Text("platform_id");
        _app = call.Number("app_id");
        _player =
            call.Players.FindByPlatform(_platformId) ?? throw new Refusal(ErrorCode.UnknownPlayer, "no such player");
        _records = RecordsOf(call, _platformId);
        if (_records.Exists(record => record.Expires < call.Now))
            CatchUp(); // what was reached in time is paid, however late its player comes back
        _records.RemoveAll(record => record.Expires < call.Now);
    }

    static List<PromotionRecord> RecordsOf(Call call, string platformId) =>
        call.Shared.Get<List<PromotionRecord>>($"xpromo/records/{platformId}");

    [Hook]
    static void Forget(Call call, Deleted deleted) => RecordsOf(call, deleted.Player.PlatformId).Clear();

    /// <summary>Whoever has taken up a promotion of a made-up game has installed it, and has been playing since.</summary>
    public void CatchUp()
    {
        foreach (var record in _records.Where(record => record.Status == PromotionStatus.Progressing))
        {
            if (PromotionOf(record.PromotionId) is not { } promotion || promotion.Number("dest_app_id") == OwnApp)
                continue;
            var goal = promotion.Number("rqre_value");
            var stages = (_call.Now - _call.Clock.Past(record.Created)) / StageMilliseconds;
            record.Value = promotion.Text("rqre_key") == "install" ? goal : (int)Math.Clamp(stages, 0, goal);
            if (record.Value >= goal)
                Finish(record, promotion);
        }
    }

    /// <summary>One that is under way or complete stays as it is.</summary>
    public void TakeUp(string promotionId, int type)
    {
        if (!int.TryParse(promotionId, out var id) || PromotionOf(id) is not { } promotion || !IsOffered(promotion))
            throw new Refusal(ErrorCode.BadRequest, "the app offers no such promotion");
        _records.RemoveAll(record => record.PromotionId == id && record.Status == PromotionStatus.Cancelled);
        if (_records.Exists(record => record.PromotionId == id))
            return;
        var days = promotion.Number("expire_day");
        _records.Add(
            new PromotionRecord
            {
                Id = NextId(),
                PromotionId = id,
                Type = type,
                Status = PromotionStatus.Progressing,
                Created = _call.Now,
                Modified = _call.Now,
                Expires = days > 0 ? _call.Now + days * PromotionTables.Day : null,
            }
        );
    }

    public void Complete(string recordId)
    {
        var (record, promotion) = Find(recordId);
        if (!IsDestinationOf(promotion))
            throw new Refusal(ErrorCode.BadRequest, "only the promoted app completes a promotion");
        if (record.Status == PromotionStatus.Progressing)
            Finish(record, promotion);
    }

    public void Cancel(string recordId)
    {
        var (record, _) = Find(recordId);
        if (record.Status == PromotionStatus.Progressing)
            (record.Status, record.Modified) = (PromotionStatus.Cancelled, _call.Now);
    }

    /// <summary>The promoted app counts; the source only marks a reward as shown.</summary>
    public void SetValue(string recordId, int value)
    {
        var (record, promotion) = Find(recordId);
        var isAllowed = IsDestinationOf(promotion)
            ? record.Status == PromotionStatus.Progressing
            : record.Status == PromotionStatus.Complete && value == RewardShown;
        if (isAllowed)
            (record.Value, record.Modified) = (value, _call.Now);
    }

    public void SetType(string recordId, int type)
    {
        var (record, _) = Find(recordId);
        if (record.Status == PromotionStatus.Progressing)
            (record.Type, record.Modified) = (type, _call.Now);
    }

    public JsonObject Show() =>
        new(_records.Select(record => KeyValuePair.Create(record.Id, (JsonNode?)ColumnsOf(record))));

    JsonObject ColumnsOf(PromotionRecord record) =>
        new()
        {
            ["id"] = record.Id,
            ["platform_id"] = _platformId,
            ["promo_id"] = record.PromotionId,
            ["val"] = Records.Text(record.Value),
            ["type"] = record.Type,
            ["status"] = (int)record.Status,
            ["expired"] = record.Expires is { } end ? PromotionTables.DateText(end + LocalOffset) : "",
            ["created"] = PromotionTables.DateText(record.Created + LocalOffset),
            ["modified"] = PromotionTables.DateText(record.Modified + LocalOffset),
        };

    void Finish(PromotionRecord record, Row promotion)
    {
        (record.Status, record.Modified) = (PromotionStatus.Complete, _call.Now);
        if (promotion.Number("src_app_id") != OwnApp || RewardOf(record, promotion) is not { } goods)
            return;
        _player.Mailbox.Add(
            new Letter
            {
                Id = Guid.NewGuid().ToString("N"),
                Type = RewardLetter,
                Sent = _call.Now,
                ItemIds = goods,
                Details = new() { ["xpromo_id"] = Records.Text(record.PromotionId) },
            }
        );
    }

    string? RewardOf(PromotionRecord record, Row promotion)
    {
        var offer = record.Type is TakenAsOffer or ChangedToOffer
            ? PromotionTables.Find(_call, "special_offer", "related_xpromo_id", record.PromotionId)
            : null;
        if (offer?.Text("reward_item_ids") is { Length: > 0 } promised)
            return promised;
        return s_goods.TryGetValue(promotion.Text("reward_key"), out var kind)
            ? $"{kind}:{promotion.Number("reward_value")}"
            : null;
    }

    /// <summary>A device remembers announced ids for all its players and for ever, so none may come twice, even from a new database.</summary>
    string NextId()
    {
        var serial = _call.Shared.Get<PromotionSerial>("xpromo/serial");
        serial.Last = Math.Max(serial.Last + 1, _call.Now / 1000);
        return Records.Text(serial.Last);
    }

    (PromotionRecord Record, Row Promotion) Find(string recordId) =>
        _records.Find(record => record.Id == recordId) is { } found && PromotionOf(found.PromotionId) is { } promotion
            ? (found, promotion)
            : throw new Refusal(ErrorCode.BadRequest, "the player has no such record");

    Row? PromotionOf(int id) => PromotionTables.Find(_call, "xpromo", "id", id);

    bool IsOffered(Row promotion) => promotion.Number("enabled") == 1 && promotion.Number("src_app_id") == _app;

    bool IsDestinationOf(Row promotion) => promotion.Number("dest_app_id") == _app;
}
