/*
 * Maps each API path to the handler that answers it. A handler gets the Call and either works on
 * the player's data or, as the inline lambdas do, merely names a record for the Answer to show.
 * IsLog stands apart from the table and sorts out reports by the prefix "logs/" or by two whole
 * paths. Because those two are compared whole, "register/pushtoken" is a log, while
 * "register/pushtoken/disable" is not and has its handler in the table.
 */
using GameServer.Play;

namespace GameServer;

/// <summary>What the server answers, by the API's path. Anything else succeeds without an effect.</summary>
static class Apis
{
    /// <summary>
    /// The table has no entry for this path, so a lookup there finds no handler; it can only be
    /// recognised by comparing with this constant.
    /// </summary>
    public const string Batch = "batch";

    /// <summary>
    /// Keys match whole and by case: "stageext" does not catch "stageext/all", so each path needs
    /// its own entry. With this index syntax a repeated key does not throw; the later entry
    /// silently replaces the earlier one.
    /// </summary>
    public static readonly Dictionary<string, Action<Call>> All = new()
    {
        ["init"] = Accounts.LogIn,
        ["init/re"] = Accounts.LogInAgain,
        ["register/un"] = Accounts.RequestDeletion,

        ["userattr/heart/sync"] = Hearts.Sync,
        ["userattr/heart/decr"] = Hearts.Spend,
        ["item/use"] = Goods.UseItems,

        ["stageext/info"] = call => call.Answer.Show("stage_info_set"),
        ["stageext/info/set"] = Progress.SetCurrent,
        ["stageext/attr/set"] = Progress.Clear,
        ["stageext/fail"] = Progress.Fail,
        ["stageext"] = Progress.ShowStage,
        ["stageext/all"] = Progress.ShowStages,
        ["stageext/star/mission"] = Progress.ClaimStageStars,
        ["episodeext/all"] = Progress.ShowEpisodes,
        ["episodeext/unlock"] = Progress.UnlockEpisode,
        ["episodeext/star/mission"] = Progress.ClaimEpisodeStars,

        ["userflag"] = call => call.Answer.Show("user_flag_set"),
        ["userflag/update"] = Flags.Set,
        ["userflag/del"] = Flags.Delete,

        ["userdata"] = call => call.Answer.Show("user_data"),
        ["userdata/set/invite/count"] = Profiles.SetInviteCount,
        ["register/pushtoken/disable"] = Profiles.SetPush,
        ["register/msg/block"] = Profiles.BlockMessages,
        ["userprofile"] = call => call.Answer.Show("user_profile"),
        ["userprofile/update"] = Profiles.Update,
        ["userprofile/update/age"] = Profiles.UpdateAge,
        ["userprofile/multi"] = Profiles.ShowOthers,

        ["friend/list"] = Friends.List,
        ["friend/list/update"] = Friends.UpdateList,
        ["friend/attr/update"] = Friends.UpdateTimes,
        ["friend/wakeup"] = Friends.WakeUp,
        ["stageext/friend/stage"] = Friends.ShowStages,
        ["stageext/friend/score"] = Friends.ShowScores,

        ["message/stat"] = Mailbox.List,
        ["message/list"] = Mailbox.List,
        ["message/send"] = Mailbox.SendToFriends,
        ["message/accept"] = Mailbox.Accept,

        ["payment/package"] = Shop.BuyPackage,
        ["item/attr"] = RandomBox.SetItem,
        ["zvroulette/pick"] = RandomBox.Open,
        ["payment/payment/stat"] = call => call.Answer.Show("payment_stats_total_set"),
        ["payment/cash/ticket"] = Shop.OpenPayment,
        ["payment/cash/accept"] = Shop.AcceptPayment,
        ["ads"] = Adverts.Show,
        ["ads/reward"] = Adverts.Reward,
    };

    /// <summary>Reports of which nothing is kept.</summary>
    public static bool IsLog(string api) =>
        api.StartsWith("logs/", StringComparison.Ordinal) || api is "vyq/sessiontime" or "register/pushtoken";
}
