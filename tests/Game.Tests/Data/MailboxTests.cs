/*
 * Follows a gift heart from the sender to the receiver's mailbox and heart count. One StartedGame
 * serves both players: PlayAs restarts it under another identity, so what the server holds carries
 * over from one to the other. The fact then presses take three times, with no room, with the batch
 * call away and with neither obstacle, and the message may go only after the last.
 */
using Zemvora2.ClientDatas;
using Zemvora2.Managers;
using static Zemvora2.Tests.GameTest;
using static Zemvora2.Tests.StartedGame;

namespace Zemvora2.Tests;

/// <summary>Joy plays on another device; Mia sends her a heart.</summary>
public sealed class MailboxTests : IDisposable
{
    readonly StartedGame _game = new(static online =>
        online.WriteTable(
            "message",
            """
            [{"id":1,"expiry_date":14,"tab":1,"title":"A heart","msg":"[reward_value] from [sender]","item_ids":"5:0:1"}, {"id":2,"tab":1}]
            """
        )
    );

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The device id and the people have to be replaced before Start, because the login runs inside
    /// it.
    /// </summary>
    void PlayAs(string player, string friend)
    {
        Prefs.Delete("device_id");
        WritePeople(
            $$"""{"enabled": true, "user_id": "{{player}}", "nickname": "{{player}}", "app_friends_info": [{"user_id": "{{friend}}", "nickname": "{{friend}}"}]}"""
        );
        _game.Start(Sns.Platform.YELKO);
        SendPlatformMessages();
    }

    static PopupMessageBox Open()
    {
        PopupManager.Instance.Show<PopupMessageBox>();
        return Online.Opened<PopupMessageBox>();
    }

    /// <summary>
    /// Needs an open popup with at least one visible cell, since Last and the index throw on
    /// nothing.
    /// </summary>
    static void PressTake() =>
        Popups.GetPopup<PopupMessageBox>()!._tableViews[0].GetEnabledTableViewCell.Values.Last()[0].BTN_Apply.Click();

    static List<ClientDatas.Message> Messages
    {
        get
        {
            MessageManager.Instance.GetMessages(out var messages);
            return messages;
        }
    }

    [Fact]
    public void A_heart_from_a_friend_waits_until_there_is_room_for_it()
    {
        PlayAs("Joy", "Mia");
        PlayAs("Mia", "Joy");
        Assert.True(Online.Ask(done => AppFriendManager.Instance.GetFriend("Joy")!.TrySendHeart(done.Invoke)));
        PlayAs("Joy", "Mia");
        Assert.True(Online.Ask(done => Server.Instance.message_list(done, reset_stat: false, msg_tm: 0)));
        Assert.Equal("1 from Mia", Assert.Single(Messages).Desc);

        Open();
        PressTake();
        Online.Opened<PopupHeartFull>().BTN_btnOK.Click();
        Online.Opened<PopupMessageBox>();
        Assert.Single(Messages);

        // Taking 2 from the full 5 hearts makes room, so the later gift ends at 5 - 2 + 1 = 4.
        Assert.True(Online.Ask(done => Server.Instance.userAttr_heart_decr(done, 2, change_heart_last: true)));
        _game.Network.IsAway = static api => api == "batch";
        PressTake();
        Online.Opened<SimplePopup>().BTN_center.Click(); // the server is away
        Assert.Single(Messages);

        _game.Network.IsAway = static _ => false;
        Online.Opened<PopupMessageBox>();
        PressTake();
        // The indicator may name the heart only once the server has confirmed, so it is read both
        // before and after the wait.
        Assert.DoesNotContain("COMMON_HEART".Locale(), Told());
        Online.Until(static () => Messages.Count == 0 && !SimpleLoading.IsActive());
        Assert.Contains("COMMON_HEART".Locale(), Told());
        Assert.Equal(4, Me.Instance.HeartCount);

        static string Told() => TopIndicatorManager.Instance.TXT_txtContent.Text;
    }
}
