/*
 * Turns the player's promotions into requests to the service. The public methods gather ids or
 * records, make one Column for each parameter and hand them to SendForPlayer, which adds the
 * player, app, version and tier. RequestUserPromo first checks and widens a single promotion, then
 * goes through RequestUserPromos. Within one request all columns must come from the same sequence
 * in the same order, since the nth entries describe one promotion.
 */
using System.Runtime.CompilerServices;
using CrossPromotion.Server;
using CrossPromotion.Static;
using static CrossPromotion.Server.Request;

namespace CrossPromotion;

// The calls of the service. Lists are joined by commas, and belong together by position.
public sealed partial class Manager
{
    /// <summary>
    /// Goes straight to the server request and not through SendForPlayer, so it works before a
    /// player is known.
    /// </summary>
    void GetStatics(Request.Callback callback) =>
        _serverRequest?.RequestAPI(
            callback,
            API.getStatics,
            new()
            {
                [Parameter.static_versions] = statics.GetLocalSavedVersions(),
                [Parameter.app_id] = _appId,
                [Parameter.c_v] = _clientVersion,
            }
        );

    public void GetAllUserPromo(Request.Callback? callback) => SendForPlayer(callback, API.getAllUserPromo, []);

    /// <summary>Takes up a promotion; with an install come the stage goals of the same app.</summary>
    public static void RequestUserPromo(
        Request.Callback? callback,
        string promotionId,
        RequestType type,
        Server.Path path
    )
    {
        // An unknown or closed promotion is refused on the spot: the callback gets false and
        // nothing is sent.
        if (GetXpromo(promotionId) is not { } promotion || !IsOpen(promotion))
        {
            callback?.Invoke(false);
            return;
        }
        var goals =
            promotion.RequiredKey == RequiredKey.install
                ? OpenPromotions(promotion.dest_app_id, RequiredKey.goal_stage)
                : [];
        // The goals come first and the asked promotion last in all three lists. Install 10 with
        // open stage goals 11 and 12 sends the ids "11,12,10"; the caller's type and path apply
        // only to 10, while the goals get their own type and the path Auto.
        RequestUserPromos(
            callback,
            [.. goals.Select(static goal => $"{goal.id}"), promotionId],
            [.. goals.Select(RequestTypeOf), type],
            [.. goals.Select(static _ => Server.Path.Auto), path]
        );

        static RequestType RequestTypeOf(Xpromo goal) =>
            GetSpecialOfferStatic(goal.id) is null ? RequestType.Normal : RequestType.SpOffer;
    }

    /// <summary>
    /// The three arrays must be equally long and in the same order. An id without a promotion keeps
    /// its place with app 0, so the later entries don't shift.
    /// </summary>
    public static void RequestUserPromos(
        Request.Callback? callback,
        string[] promotionIds,
        RequestType[] types,
        Server.Path[] paths
    ) =>
        Instance.SendForPlayer(
            callback,
            API.requestUserPromos,
            [
                Column(Parameter.xpromo_ids, promotionIds, static id => id),
                Column(Parameter.app_ids, promotionIds, static id => GetXpromo(id)?.src_app_id ?? 0),
                Column(Parameter.types, types, static type => (int)type),
                Column(Parameter.paths, paths, static path => (int)path),
            ],
            tier: Instance._tiersStr
        );

    public void RequestCompleteUserPromos(Request.Callback? callback, IEnumerable<string> userPromoIds) =>
        RequestChangeUserPromosStatus(callback, API.requestCompleteUserPromos, userPromoIds);

    public static void RequestCancelUserPromos(Request.Callback? callback, IEnumerable<string> userPromoIds) =>
        Instance.RequestChangeUserPromosStatus(callback, API.requestCancelUserPromos, userPromoIds);

    void RequestChangeUserPromosStatus(Request.Callback? callback, API change, IEnumerable<string> userPromoIds)
    {
        // The list is built once, so that the ids and the apps below come from the same pairs in
        // the same order.
        var known = WithPromotions(userPromoIds.Select(model.GetUserPromo)).ToList();
        // A completion names the promoted app, a cancellation the app that the promotion came
        // from.
        var isCompletion = change == API.requestCompleteUserPromos;
        SendForPlayer(
            callback,
            change,
            [
                .. IdColumns([.. known.Select(static pair => pair.Record)]),
                Column(
                    Parameter.app_ids,
                    known,
                    pair => isCompletion ? pair.Promotion.DestAppId : pair.Promotion.SrcAppId
                ),
            ]
        );
    }

    /// <summary>Sends all values that have changed, again and again until a reply replaces their records.</summary>
    public void UpdateUserPromoVals(Request.Callback? callback)
    {
        // Checked before looking for changes, so that a missing player isn't answered with the
        // success that an empty list gets below.
        if (!HasPlayer())
            return;
        var changed = WithPromotions(
                Records.Where(static record => record.ValueChanged && !CheckExpried(record.expired))
            )
            .ToList();
        // Nothing to send counts as success, and the callback runs at once, before this method
        // returns.
        if (changed.Count == 0)
        {
            callback?.Invoke(true);
            return;
        }
        SendForPlayer(
            callback,
            API.updateUserPromoVals,
            [
                .. IdColumns([.. changed.Select(static pair => pair.Record)]),
                Column(Parameter.app_ids, changed, static pair => pair.Promotion.dest_app_id),
                Column(Parameter.vals, changed, static pair => pair.Record.Value),
            ]
        );
    }

    /// <summary>Lets promotions that were taken up earlier pay what their special offers promise.</summary>
    public static void UpdateUserPromoTypes(Request.Callback? callback, IEnumerable<string> userPromoIds)
    {
        // Ids without a record give null, which OfType drops, so the columns hold only records
        // that were found.
        var records = userPromoIds.Select(GetUserPromoWithUserPromoId).OfType<UserPromo>().ToList();
        Instance.SendForPlayer(
            callback,
            API.updateUserPromoTypes,
            [
                .. IdColumns(records),
                Column(Parameter.app_ids, records, static _ => MyAppId),
                Column(Parameter.types, records, static _ => (int)RequestType.Change_Normal_To_SpOffer),
            ]
        );
    }

    /// <summary>
    /// The first column names the player's own record, the second the promotion that it belongs to.
    /// </summary>
    static (Parameter, string)[] IdColumns(List<UserPromo> records) =>
        [
            Column(Parameter.user_promo_ids, records, static record => record.id),
            Column(Parameter.xpromo_ids, records, static record => record.promo_id),
        ];

    /// <summary>
    /// Items 3 and 7 become "3,7", and no items an empty string. A value must not contain a comma
    /// itself, or the positions would shift against the other columns.
    /// </summary>
    static (Parameter, string) Column<T>(Parameter name, IEnumerable<T> items, Func<T, object> valueOf) =>
        (name, string.Join(',', items.Select(valueOf)));

    /// <summary>Without a player nothing is sent, and no answer comes.</summary>
    void SendForPlayer(
        Request.Callback? callback,
        API api,
        (Parameter Name, string List)[] columns,
        string? tier = null,
        [CallerMemberName] string operation = ""
    )
    {
        // The name is handed on so that the warning names the method that called SendForPlayer;
        // left out, it would name SendForPlayer itself.
        if (!HasPlayer(operation))
            return;
        var parameters = new OrderedDictionary<Parameter, object?> { [Parameter.platform_id] = _platformId };
        foreach (var (name, list) in columns)
            parameters[name] = list;
        // These are set after the columns, so a column of the same name would be overwritten. The
        // tier is entered even when it is null; only RequestUserPromos supplies one.
        parameters[Parameter.app_id] = _appId;
        parameters[Parameter.c_v] = _clientVersion;
        parameters[Parameter.tier] = tier;
        _serverRequest?.RequestAPI(callback, api, parameters);
    }

    /// <summary>
    /// Null and empty both count as no player, and the warning tells which of them it was.
    /// </summary>
    bool HasPlayer([CallerMemberName] string operation = "")
    {
        if (!string.IsNullOrEmpty(_platformId))
            return true;
        Log.Warning($"Manager::{operation}()-> _platformID is {(_platformId is null ? "null" : "empty.")}");
        return false;
    }
}
