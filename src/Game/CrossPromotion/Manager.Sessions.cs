/*
 * Turns what the player does in this app into progress on the promotions that lead here, reports
 * reached goals and announces completed records. An event passes through ApplyXPromoValue, which
 * picks the matching records and puts those at their goal into userPromoSetByType.
 * SendToServerCompleteXPromo sends the ids waiting there, and OnCompletionsReported takes up the
 * records that came back complete. StartSession runs this whole chain after fetching the records.
 * Announced ids are held in _showPromoReward and mirrored in Prefs, so that a later run does not
 * announce them again.
 */
using CrossPromotion.Server;
using CrossPromotion.Static;

namespace CrossPromotion;

// What the player does here counts for promotions that lead here; completed ones are announced once.
public sealed partial class Manager
{
    public enum Type
    {
        INSTALL = 0,
        STAGE_CLEAR = 1,
        STAGE_PLAY = 2,
    }

    const string KEY_SHOWED_PROMO_LIST = "ShowedPromoList";

    /// <summary>The records whose goal is reached, by their ids. They are reported until the service calls them complete.</summary>
    readonly OrderedDictionary<Type, OrderedDictionary<string, UserPromo>> userPromoSetByType = new()
    {
        [Type.INSTALL] = [],
        [Type.STAGE_CLEAR] = [],
        [Type.STAGE_PLAY] = [],
    };

    /// <summary>The ids of the records that were announced.</summary>
    readonly List<string> _showPromoReward = [];

    /// <summary>
    /// Before Init nothing is fetched and the session callback stays silent. The outcome of the
    /// fetch is ignored, so after a failure the session goes on with the records already held.
    /// </summary>
    public static void StartSession() => Started?.GetAllUserPromo(static _ => Instance.ContinueSession());

    public static void EndSession() { }

    void ContinueSession()
    {
        // Both events must come before the report, because they fill the waiting sets that it
        // reads.
        SendInstallEvent();
        // Replays the last known stage, since the records just fetched may include one whose goal
        // that stage already meets.
        SendStageClearEvent(_currentStage);
        if (SendToServerCompleteXPromo())
        {
            // Nothing is announced on this path; OnCompletionsReported does it once the report has
            // been answered.
            OnSessionCallback?.Invoke(false);
            return;
        }
        var completed = CheckExistCompleteXPromotion();
        OnSessionCallback?.Invoke(true);
        Announce(completed);
    }

    // --- events; each is true when any record has reached its goal ---------------

    public static bool SendInstallEvent() => Instance.ApplyXPromoValue(Type.INSTALL, 1);

    public static bool SendStageClearEvent(int stage)
    {
        // Kept even when no record matches: ContinueSession sends it again, and the StageClear
        // condition of special offers reads it.
        Instance._currentStage = stage;
        return Instance.ApplyXPromoValue(Type.STAGE_CLEAR, stage);
    }

    /// <summary>
    /// The count is added to what the record holds, so pass the plays since the last call and not a
    /// total. With a goal of 10 and a value of 7, a count of 3 makes 10 and the record starts
    /// waiting to be reported.
    /// </summary>
    public static bool SendStagePlayEvent(int count) => Instance.ApplyXPromoValue(Type.STAGE_PLAY, count);

    public static RequiredKey TypeToRequiredKey(Type type)
    {
        switch (type)
        {
            case Type.INSTALL:
                return RequiredKey.install;
            case Type.STAGE_CLEAR:
                return RequiredKey.goal_stage;
            case Type.STAGE_PLAY:
                return RequiredKey.play_count;
            default:
                Log.Error($"[CrossPromotion.TypeToRequiredKey] Found Invalid Type. {type}");
                return RequiredKey.MAX;
        }
    }

    bool ApplyXPromoValue(Type type, int value)
    {
        var key = TypeToRequiredKey(type);
        List<string> cancelled = [];
        // CurrentRecords hands over a finished list, so the loop does not depend on the record set
        // staying unchanged while values are counted and sent.
        foreach (var (record, promotion) in CurrentRecords())
        {
            if (promotion.dest_app_id != _appId || promotion.RequiredKey != key)
                continue;
            if (!promotion.IsAvailableDestVersion())
                cancelled.Add(record.id);
            else if (record.Status == Status.progressing && !CheckExpried(record.expired))
                Count(record, promotion, type, value);
        }
        // The ids are gathered in the loop and cancelled in one request after it.
        if (cancelled.Count > 0)
            RequestCancelUserPromos(null, cancelled);
        // Looks at the waiting sets of all three types, so it can be true because of an earlier
        // event of another type.
        return userPromoSetByType.Values.Any(static waiting => waiting.Count > 0);
    }

    /// <summary>Plays add up to their goal; an install or a stage counts once, and whole.</summary>
    void Count(UserPromo record, Xpromo promotion, Type type, int value)
    {
        var waiting = userPromoSetByType[type];
        if (type == Type.STAGE_PLAY)
        {
            // The value must rise before it is compared, or the play that reaches the goal would
            // be missed until the next one.
            IncreaseUserPromoValue(record, value);
            if (record.Value >= promotion.rqre_value)
                waiting.TryAdd(record.id, record);
            return;
        }
        var isReached = type == Type.INSTALL || value >= promotion.rqre_value;
        // TryAdd is what makes it count once: it refuses a record that already waits, so a
        // replayed install or stage adds nothing. With a goal of 20, stage 25 takes the value from
        // 0 to 25, and stage 26 then leaves it there.
        if (isReached && waiting.TryAdd(record.id, record))
            IncreaseUserPromoValue(record, value);
    }

    void IncreaseUserPromoValue(UserPromo record, int value)
    {
        record.SetValue(record.Value + value);
        UpdateUserPromoVals(null);
    }

    /// <summary>The records whose promotions are within their dates.</summary>
    static List<(UserPromo Record, Xpromo Promotion)> CurrentRecords()
    {
        var now = TimeManager.GetUtcNow();
        return [.. WithPromotions(Records).Where(pair => pair.Promotion.IsAvailableDate(now))];
    }

    /// <summary>
    /// Skips empty entries and records whose promotion is not in the tables. It is lazy: records
    /// are read and looked up only while the caller enumerates.
    /// </summary>
    static IEnumerable<(UserPromo Record, Xpromo Promotion)> WithPromotions(IEnumerable<UserPromo?> records)
    {
        foreach (var record in records)
            if (record is not null && GetXpromo(record.promo_id) is { } promotion)
                yield return (record, promotion);
    }

    /// <summary>date: in the service's local time. An empty one never comes, an unreadable one has passed.</summary>
    public static bool CheckExpried(string? date) =>
        !Util.IsNullOrEmpty(date) && (Util.DateValue(date) ?? DateTime.MinValue) < TimeManager.GetServiceNow();

    // --- completions ---------------------------------------------------------------

    /// <summary>True when there was something to report. What the service does not confirm is reported again the next time.</summary>
    public static bool SendToServerCompleteXPromo()
    {
        var waiting = Instance.userPromoSetByType.Values.SelectMany(static set => set.Values);
        // Completed records can still be in the waiting sets, so the status check is needed to
        // keep them from being reported again.
        var ids = WithPromotions(waiting)
            .Where(static pair => pair.Record.Status != Status.complete && pair.Promotion.dest_app_id == MyAppId)
            .Select(static pair => pair.Record.id)
            .ToList();
        if (ids.Count == 0)
            return false;
        // The callback runs after a failed report too; records that did not become complete then
        // stay waiting.
        Instance.RequestCompleteUserPromos(static _ => Instance.OnCompletionsReported(), ids);
        return true;
    }

    void OnCompletionsReported()
    {
        var completed = CheckExistCompleteXPromotion();
        foreach (var (record, promotion) in WithPromotions(completed))
            UpdateUserPromoSetByType(record, promotion);
        Announce(completed);
    }

    /// <summary>
    /// Model.Parse puts a new object in place of each record it receives, while the waiting set
    /// still holds the old one with its old status. Swapping in the completed record is what stops
    /// SendToServerCompleteXPromo from sending its id again.
    /// </summary>
    void UpdateUserPromoSetByType(UserPromo record, Xpromo promotion)
    {
        // Without a match the default pair comes back, whose Value is null; that is the case
        // tested below.
        var waiting = userPromoSetByType
            .FirstOrDefault(set => TypeToRequiredKey(set.Key) == promotion.RequiredKey)
            .Value;
        if (waiting is null)
            Log.Warning(
                $"[CrossPromotion.Manager.UpdateUserPromoSetByType] Do not found PromoPool. rqre_key : {promotion.rqre_key}"
            );
        else if (waiting.ContainsKey(record.id))
            waiting[record.id] = record;
    }

    /// <summary>
    /// The listener is called even when nothing is new, and then gets an empty array.
    /// </summary>
    void Announce(UserPromo[] completed) =>
        OnShowCompletePopup?.Invoke([.. completed.Select(static record => record.promo_id)]);

    /// <summary>The completed records that are news. From now on they count as announced.</summary>
    UserPromo[] CheckExistCompleteXPromotion()
    {
        var news = CurrentRecords()
            .Where(pair => pair.Promotion.src_app_id == _appId || pair.Promotion.dest_app_id == _appId)
            .Select(static pair => pair.Record)
            .Where(static record => record.Status == Status.complete && !CheckExpried(record.expired))
            .Where(record => !record.ShowedWasRewarded && !_showPromoReward.Contains(record.id))
            .ToArray();
        // Marked here and not in Announce, so a second call no longer returns them. A caller must
        // therefore pass the result on.
        foreach (var record in news)
            RegistShowedPromo(record.id);
        return news;
    }

    void RegistShowedPromo(string id)
    {
        _showPromoReward.Add(id);
        // Ids are written without quotes, as in [12,15], so the text can be read back as JSON only
        // while they are numbers.
        Prefs.SetText(KEY_SHOWED_PROMO_LIST, $"[{string.Join(',', _showPromoReward)}]");
    }

    /// <summary>
    /// Appends to the list without clearing it, which is why Init calls it on its first run only. A
    /// text that is unreadable or holds no ids is deleted.
    /// </summary>
    void LoadShowedPromos()
    {
        if (
            JsonNode.TryParse(Prefs.GetText(KEY_SHOWED_PROMO_LIST), out var ids) && ids is { IsArray: true, Count: > 0 }
        )
            _showPromoReward.AddRange(ids.Items.Select(static id => id.Value));
        else
            Prefs.Delete(KEY_SHOWED_PROMO_LIST);
    }

    public static void SendXPromoRewardConfirmDone(UserPromo record) => SendXPromoRewardConfirmDone([record]);

    /// <summary>Tells the service that the player has seen these rewards. Only the source of a promotion may.</summary>
    public static void SendXPromoRewardConfirmDone(IEnumerable<UserPromo> records)
    {
        foreach (var record in records)
        {
            // A promotion missing from the tables does not count as foreign, so its record is
            // still confirmed.
            var isForeign = GetXpromo(record.promo_id) is { } promotion && promotion.src_app_id != MyAppId;
            if (!isForeign && GetUserPromoWithUserPromoId(record.id) is { ShowedWasRewarded: false } stored)
                stored.SetValue(SHOWED_WAS_REWARDED_VALUE);
        }
        // One update after the loop covers all the records marked in it.
        Started?.UpdateUserPromoVals(null);
    }
}
