/*
 * Exchanges the player's data with the game server while the title starts. PROC_UPDATE_SNS brings
 * the server's friends in line with the platform's. PROC_UPDATE_GAMEDATA checks the network,
 * prepares the managers, asks for the player's data in one batch and then updates profiles and
 * seasons. Requests that matter to later steps get a Reply as callback, and yielding it holds the
 * coroutine until the answer is in. Those steps then read what ServerModel holds, so their order
 * counts.
 */
using Zemvora2.ClientDatas;
using Zemvora2.Managers;

namespace Zemvora2;

// What the server keeps of the player: friends, progress, mail, events.
public sealed partial class TitleSceneMain
{
    const double UsualProfileMinutes = 5;
    const int NetworkAlerts = 3;

    /// <summary>The server learns which of the platform's friends have come and gone.</summary>
    IEnumerator PROC_UPDATE_SNS()
    {
        if (Platform.isGuest || Platform.CurrPlatform == Sns.Platform.APPLE)
            yield break;
        var (friends, reply) = (new Reply(), new Reply());
        Platform.GetFriends(friends.Take);
        yield return friends;

        // Without a cached friend set the server has to send one. It gets the platform's whole
        // list if that is known, and otherwise is only asked for what it has.
        if (!ServerModelCacheManager.Instance.Load(KzmGameService.KzmServerModel.EServerModelUpdateEventKey.friend_set))
        {
            if (friends.IsSuccess)
                Server.Instance.friend_list_update(reply.Take, Platform.allFriendsIds, null, "all");
            else
                Server.Instance.friend_list(reply.Take);
            yield return reply;
        }
        // Without a cache only the server's answer shows who has gone.
        if (friends.IsSuccess)
            yield return Co_ReportChangedFriends();
    }

    /// <summary>
    /// Compares the friends in the model with those of the platform and sends only the difference.
    /// Without one, no request is made.
    /// </summary>
    static IEnumerator Co_ReportChangedFriends()
    {
        var known = ServerModel.Instance.friend_set;
        if (!Platform.GetFriendState([.. known.Keys], out var added, out var removed))
            yield break;
        foreach (var friend in removed ?? [])
            known.Remove(friend); // an answer only adds
        var reply = new Reply();
        Server.Instance.friend_list_update(reply.Take, added, removed, "all");
        yield return reply;
    }

    /// <summary>After a failed batch the worlds are built from whatever the model holds.</summary>
    IEnumerator PROC_UPDATE_GAMEDATA()
    {
        yield return CO_CheckNetwork();
        UserConfig.Instance.Validate();
        InitClientData();
        yield return Co_AgreeToPush();

        var batch = new Reply();
        // Questions runs before the request goes out, so the session times in it are those of this
        // moment.
        Server.Instance.batch(batch.Take, Questions());
        yield return batch;
        if (batch.IsSuccess)
        {
            // The batch has carried the session times to the server, so they may go. After a
            // failure they stay and can be reported later.
            SessionManager.Instance.RemoveSessionTimeData();
            MessageManager.Instance.SetLastUpdateDateAtNow();
            yield return UpdateUserProfile(); // without the batch it would write an empty profile over the saved one
        }

        var profiles = new Reply();
        AppFriendManager.Instance.UpdateAllFriendProfiles(profiles.Take);
        yield return profiles;
        foreach (var world in (EWorldType[])[EWorldType.ISLAND, EWorldType.SPACE])
            if (StageManager.Instance.GetSeason(world) is { } season)
                yield return season.UpdateFromServer();
        ServerModel.Instance.ResetHeartSimulator();
        if (ServerModel.Instance.user_data.IsPushDisabled)
            KzmFcmInit.UnsubscribeAllUser();
    }

    /// <summary>
    /// Comes back at once when there is a network. The check stands before each alert, so a player
    /// who stays offline sees three of them, then a last one that leads to a new start.
    /// </summary>
    static IEnumerator CO_CheckNetwork()
    {
        for (var alerts = 0; alerts < NetworkAlerts; alerts++)
        {
            if (NetworkHelper.IsOnline)
                yield break;
            yield return SimplePopup.AlertUntilClosed<PopupManager>("TITLE_ALARM", "ALERT_NETWORK_ERROR_RETRY");
        }
        yield return SimplePopup.AlertUntilClosed<PopupManager>("TITLE_ALARM", "E_UNKNOWN_GOTO_TITLE");
        yield return Co_StartAnew();
    }

    /// <summary>
    /// An error is only logged and the start goes on. The managers that come after the failing one
    /// in this order are then left without their Init.
    /// </summary>
    static void InitClientData()
    {
        try
        {
            StarLevelHelper.Init();
            StageManager.Instance.Init();
            FriendshipPointManager.Instance.Init();
            AppFriendManager.Instance.Init();
        }
        catch (Exception error)
        {
            Zemvora2Debug.LogError(
                "[ TitleSceneMain.PROC_UPDATE_GAMEDATA ] error detected while initializing additional data."
            );
            Log.Warning(error.ToString());
        }
    }

    /// <summary>The entry of a batch that tells how long the player has played; none when there is nothing to tell.</summary>
    static JsonNode ReportSessionTimes()
    {
        var secondsAway = Statics.Instance.systems.Get("background_out_time", 1800);
        // When Init returns false there is nothing to report, and the batch gets an empty entry in
        // this place.
        if (!SessionManager.Instance.Init(ServerModel.Instance.user_id, secondsAway))
            return JsonNode.Null;
        var times = SessionManager.Instance.GetSessionTimeData();
        return times.Count == 0
            ? JsonNode.Null
            : Server.Instance.vyq_sessiontime(null, times.ToString(), isBatch: true);
    }

    /// <summary>All that is asked about the player at a start, in one request.</summary>
    static IEnumerable<JsonNode> Questions()
    {
        // The time is taken once, so that all events are judged by the same moment.
        var (server, tables, now) = (Server.Instance, Statics.Instance, TimeManager.localServerTime);
        string[] contests = [.. tables.contest.Keys.Select(static id => $"{id}")];
        // One event may have several rows, but is asked about once: rows with the ids 7, 7 and 9
        // give "7" and "9".
        string[] events =
        [
            .. tables
                .game_event.Values.Where(row =>
                    MarketChecker.CheckEnableMarket(row, KZMCommon.market)
                    && VersionChecker.CheckEnableVersion(row, KzmBuildSettings.CLIENT_VERSION)
                    && DateTimeChecker.CheckEnableDateTime(row, now)
                )
                .Select(static row => $"{row.event_id}")
                .Distinct(),
        ];
        // With isBatch each call hands back its entry for the common request. The callbacks are
        // null, as the one Reply given to the batch hears the outcome.
        return
        [
            RegisterPushToken(),
            server.zvevent_flag(null, isBatch: true),
            server.attend(null, isBatch: true),
            server.stageExt_info(null, ["1", "2"], isBatch: true),
            server.userflag(null, isBatch: true),
            server.reward_invite_campaign_status(null, isBatch: true),
            server.message_list(null, reset_stat: false, msg_tm: 0, isBatch: true),
            server.userData(null, isBatch: true),
            Sns.Instance!.isGuest ? JsonNode.Null : server.userProfile(null, isBatch: true),
            server.zvsleep(null, isBatch: true),
            server.contest(null, contests, isBatch: true),
            server.contest_item(null, contests, isBatch: true),
            server.zvevent_offer(null, events, isBatch: true),
            server.ads(null, isBatch: true),
            ReportSessionTimes(),
        ];
    }

    /// <summary>Told once to each server. If that fails, the next start tells it again.</summary>
    static IEnumerator Co_AgreeToPush()
    {
        // The Deploy value gives each server a mark of its own; 0 means that it hasn't been told
        // yet.
        var key = "PRF_KEY_PUSH_AGREE" + KzmBuildSettings.Deploy;
        if (PlayerPrefsHelper.GetInt(key) != 0)
            yield break;
        var reply = new Reply();
        Server.Instance.register_pushtoken_disable(reply.Take, disabled: false, push_agree: true);
        yield return reply;
        if (reply.IsSuccess)
            PlayerPrefsHelper.SetInt(key, 1);
        else
            Log.Warning("TitleSceneMain::UpdatePushToken()->inSuccess is false");
    }

    /// <summary>Name and picture may have changed on the platform. What the player has written here stays.</summary>
    static IEnumerator UpdateUserProfile()
    {
        // Guests are left out, and so is a player whose platform data isn't there.
        if (Sns.Instance is not { isGuest: false, userInfo: { } player })
            yield break;
        var profile = ServerModel.Instance.user_profile;
        var interval = Statics.Instance.systems.Get("user_profile_update_interval", UsualProfileMinutes);
        // With an interval of 5 and a profile updated at 12:00, nothing is sent up to and
        // including 12:05.
        if (TimeManager.GetParseDate(profile.updated).AddMinutes(interval) >= TimeManager.localServerTime)
            yield break;
        var reply = new Reply();
        // Only the name and the platform's picture are new. The other values go back as the model
        // has them, so that the update doesn't wipe them out. Any img_visible but "0", even an
        // empty one, is sent as 1.
        Server.Instance.userProfile_update(
            reply.Take,
            player.nickName,
            profile.my_word,
            player.profileImageUrl,
            profile.img_url_ex,
            profile.img_visible == "0" ? 0 : 1,
            profile.gender,
            profile.etc,
            profile.flag.ToInt()
        );
        yield return reply;
    }
}
