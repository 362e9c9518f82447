/*
 * Carries an invitation from the press to the reward. OnInviteFriend checks the daily limit and
 * starts Co_Invite, which sends the platform message and notes its time; only after a success does
 * Co_Count report the invitation, both counts and any goal reached to the server in one batch.
 * These steps can outlive the popup, so IsAlive is checked before they touch it.
 * Co_ClaimReachedGoal claims a goal already reached but not yet paid.
 */
using KZMFramework;
using ServerStatics;
using static ServerDatas.Friend;

namespace Zemvora2;

// An invitation's way over the platform to the server, and the rewards at the campaign's goals.
public sealed partial class PopupInviteEvent
{
    const string TodayCountFlag = "INVITE_FRIEND_TODAY_COUNT";
    /// <summary>
    /// Used when the static table sets no limit.
    /// </summary>
    const int UsualDailyLimit = 30;
    const float ToastSeconds = 2;

    static int InviteCount => Model.user_data.invite_count.ToInt();

    public void OnInviteFriend(string platformId)
    {
        var today = CountToday();
        // For a player without the flag today is null, and this comparison with null is false, so
        // the first invitation passes.
        if (today >= Statics.Instance.systems.Get("invite_sender_default_reward_limit", UsualDailyLimit))
        {
            SimplePopup.Alert<PopupManager>("TITLE_ALARM", "POPUP_INVITE_EVENT_FULL_TODAY");
            return;
        }
        var source = Zemvora2Analytics.WorldName + "/popup/invite_event";
        Zemvora2Analytics.CreateSocialLog(KzmVYQAnalytics.EventName.SCMSGIVT).SetFrom(source).SendLog();
        // Once the message is out the server must hear of it, whatever becomes of the popup.
        StepRunner.Start(Co_Invite(platformId, today ?? 0));
    }

    /// <summary>By the UTC day. None for a player who has never invited anybody.</summary>
    static int? CountToday()
    {
        if (!Model.user_flag_set.TryGetValue(TodayCountFlag, out var flag))
            return null;
        // A count of 12 written yesterday reads as 0 today, so the limit starts anew without
        // anything being reset.
        var stamped = TimeManager.GetTimeFromUnixTimeStamp(flag.updated, isMilliSeconds: false);
        return stamped.IsItSameDay(TimeManager.GetUtcNow()) ? flag.value.ToInt() : 0;
    }

    IEnumerator Co_Invite(string platformId, int today)
    {
        var sent = new Reply();
        using (SimpleLoading.Wait())
        {
            SnsMsgSender.InviteFriend((isSuccess, _) => sent.Take(isSuccess), platformId);
            yield return sent;
        }

        // An invitation that has failed starts the cool-down too.
        var friend = Model.friend_set[platformId];
        friend.SetLastRequestTimeToNow(ELastRequestTimeStyle.SendInvite);
        var changed = JsonNode.Object();
        changed[platformId] = friend.EncodeAsJson();
        // A success puts the friend's new time into Co_Count's batch; only a failure needs the
        // separate update below.
        if (sent.IsSuccess)
        {
            yield return Co_Count(platformId, changed, today);
            yield break;
        }
        var noted = new Reply();
        Server.Instance.friend_attr_update(noted.Take, changed, "changed");
        yield return noted;
        if (IsAlive)
            ResetTableView();
    }

    IEnumerator Co_Count(string platformId, JsonNode changed, int today)
    {
        var name = Sns.Instance!.noAppFriends[platformId].nickname.Short();
        TopIndicatorManager.Instance.Show("POPUP_INVITE_FRIEND_SEND".Locale(name), ToastSeconds);

        var server = Server.Instance;
        // Looked up for the count as it will be after this invitation, so that the claim can
        // travel in the same batch.
        var goal = UnpaidGoalAt(InviteCount + 1);
        GameEventMachine_SPIN.Current?.CallServerMethodOfSpinEvent(GameEventMachine_SPIN.EMissionType.INVITE, 1);
        // The calls take no callbacks of their own; one Reply answers for the whole batch. With
        // today at 4 the flag is written as 5.
        var counted = Send([
            server.reward_invite(null, platformId, isBatch: true),
            server.friend_attr_update(null, changed, "changed", isBatch: true),
            server.userData_set_invite_count(null, InviteCount + 1, isBatch: true),
            server.userflag_update(null, TodayCountFlag, (today + 1).ToString(), isBatch: true),
            .. goal is null ? [] : Claim(goal),
        ]);
        using (SimpleLoading.Wait())
            yield return counted;
        if (!IsAlive)
            yield break;
        // The count is shown again after a failure too, but the rows and the reward wait for a
        // success.
        ShowCount();
        if (!counted.IsSuccess)
            yield break;
        ResetTableView();
        if (goal is not null)
            ShowReward(goal);
    }

    IEnumerator Co_ClaimReachedGoal()
    {
        Zemvora2Debug.Log($"invitationRewardId: {ReachedGoalId(InviteCount)}");
        // InviteCount without the +1: no new invitation is being counted here.
        var goal = UnpaidGoalAt(InviteCount);
        Zemvora2Debug.Log($"invitationRewardRequest: {goal is not null}");
        if (goal is null)
            yield break;
        var claimed = Send(Claim(goal));
        using (SimpleLoading.Wait())
            yield return claimed;
        if (claimed.IsSuccess)
            ShowReward(goal);
    }

    static int ReachedGoalId(int count) => Statics.Instance.invite_reward.GetInviteRewardId(CampaignVersion, count);

    /// <summary>Only the highest goal reached counts.</summary>
    static InviteReward? UnpaidGoalAt(int count)
    {
        // An id below 1 means that there is no goal to claim; a paid goal gives null as well, so
        // it isn't claimed again.
        var id = ReachedGoalId(count);
        return id >= 1 && !IsPaid(id) ? Statics.Instance.invite_reward[id] : null;
    }

    /// <summary>
    /// Only builds the calls: Co_Count adds them to its batch, while Co_ClaimReachedGoal sends them
    /// alone.
    /// </summary>
    static JsonNode[] Claim(InviteReward goal) =>
        [
            Server.Instance.reward_invite_campaign(null, goal.id, isBatch: true),
            Server.Instance.reward_invite_campaign_status(null, isBatch: true),
        ];

    static Reply Send(JsonNode[] batch)
    {
        var reply = new Reply();
        Server.Instance.batch(reply.Take, batch);
        return reply;
    }

    void ShowReward(InviteReward goal)
    {
        ResetItemBox();
        PopupManager.Instance.Show<PopupInviteReward>(
            param: new Hashtable
            {
                [PopupInviteReward.EParam.ITEM_ICON_SPRITE] = GetIconSprite(goal.item_ids),
                [PopupInviteReward.EParam.ITEM_IDS] = goal.item_ids,
                [PopupInviteReward.EParam.INVITATION_COUNT] = goal.goal_count,
            }
        );
    }
}
