/*
 * Answers the calls of the cross-promotion service and a web page of the store. Serve takes the
 * call's name from the path, Read unpacks the body into a Call of its own, and Answer either sends
 * tables or runs one entry of s_playerCalls on a PromotionAccount. A Refusal thrown anywhere in
 * Read or Answer becomes an error object in the same JSON reply.
 */
using System.Text.RegularExpressions;
using GameServer.Wire;

namespace GameServer;

/// <summary>
/// The cross-promotion service: calls, keys and replies of its own, for every game of the maker. It knows a player by the
/// platform's id alone.
/// </summary>
static partial class PromotionService
{
    const string SettingsFile = "xpromo.json";

    /// <summary>
    /// Keys are matched exactly, case included. An entry only changes the account; Answer adds the
    /// resulting set to the reply afterwards.
    /// </summary>
    static readonly Dictionary<string, Action<PromotionAccount, Call>> s_playerCalls = new()
    {
        ["getUserPromos"] = (account, _) => account.CatchUp(),
        ["getAllUserPromo"] = (account, _) => account.CatchUp(),
        ["requestUserPromos"] = (account, call) => ForEach(call, "xpromo_ids", "types", account.TakeUp),
        ["requestCompleteUserPromos"] = (account, call) => Array.ForEach(call.List("user_promo_ids"), account.Complete),
        ["requestCancelUserPromos"] = (account, call) => Array.ForEach(call.List("user_promo_ids"), account.Cancel),
        ["updateUserPromoVals"] = (account, call) => ForEach(call, "user_promo_ids", "vals", account.SetValue),
        ["updateUserPromoTypes"] = (account, call) => ForEach(call, "user_promo_ids", "types", account.SetType),
    };

    [WebRoute("POST", "xpromo2entry/")]
    [WebRoute("POST", "xpromo2Entry/")]
    static WebAnswer Serve(WebCall web)
    {
        // A path ending in "/getStatics/v2.json" gives "getStatics". Without a match the name is
        // empty, and Answer refuses it as unknown.
        var api = CallPath().Match(web.Request.Path).Groups["api"].Value;
        var reply = new JsonObject { ["_stm"] = web.Call.Now };
        try
        {
            // The key is set only once Answer has returned, so a reply holds either "data" or
            // "error".
            reply["data"] = Answer(api, Read(api, web));
        }
        catch (Refusal refusal)
        {
            // A list call may be refused at its third entry, when two have already been applied to
            // the account.
            web.Call.Players.Forget();
            web.Call.Options.Log($"{web.Request.Path} refused: {refusal.Message}");
            reply["error"] = new JsonObject
            {
                ["code"] = Records.Text((int)refusal.Code),
                ["msg"] = refusal.Message,
                ["data"] = "",
                ["api"] = api,
            };
        }
        return WebAnswer.Json(reply);
    }

    static Call Read(string api, WebCall web)
    {
        var outer = web.Call;
        // The settings file is looked for in the directory of the outer call's key file.
        var keys = ScramblingKeys.Load(Path.Combine(Path.GetDirectoryName(outer.Options.KeysFile)!, SettingsFile));
        var entry = new Entry(api, RequestForm.Read(web.Request.Body, keys));
        return new Call(entry, null, outer.Answer, outer.Tables, outer.Players, outer.Options, outer.Clock, outer.Now);
    }

    static JsonObject Answer(string api, Call call)
    {
        // The tables depend on no player, so they are sent before an account is made.
        if (api == "getStatics")
            return PromotionTables.ChangedFor(call);
        var serve = s_playerCalls.GetValueOrDefault(api) ?? throw new Refusal(ErrorCode.UnknownCall, "no such call");
        var account = new PromotionAccount(call);
        serve(account, call);
        return new() { ["xpromo_set"] = new JsonObject { ["user_promo_set"] = account.Show() } };
    }

    /// <summary>Two lists whose entries belong together by position.</summary>
    static void ForEach(Call call, string idList, string numberList, Action<string, int> apply)
    {
        var ids = call.List(idList);
        var numbers = call.List(numberList);
        // Zip stops at the end of the shorter list and would silently drop the rest of the longer
        // one.
        if (ids.Length != numbers.Length)
            throw new Refusal(ErrorCode.BadRequest, $"\"{idList}\" and \"{numberList}\" differ in length");
        foreach (var (id, text) in ids.Zip(numbers))
        {
            // Numbers are parsed as they are reached, so the entries before a bad one have been
            // applied by then.
            if (!int.TryParse(text, out var number))
                throw new Refusal(ErrorCode.BadRequest, $"\"{numberList}\" holds what is no number");
            apply(id, number);
        }
    }

    /// <summary>The store's page of a promoted game.</summary>
    [WebRoute("GET", "store/app")]
    static WebAnswer StorePage(WebCall web)
    {
        string[] columns = ["key", "name_ko", "name_en", "text_ko", "text_en"];
        // The first row whose key equals the "id" asked for fills the page; without one the answer
        // is 404.
        foreach (var page in PromotionTables.Rows(web.Call, "store"))
            if (page.Text("key") == web.Call.Text("id"))
                return Pages.Page(web, "store", columns.ToDictionary(column => column, page.Text));
        return WebAnswer.Empty(System.Net.HttpStatusCode.NotFound);
    }

    [GeneratedRegex(@"/(?<api>\w+)/v\d+\.json$")]
    private static partial Regex CallPath();
}
