/*
 * Plays through the popups and map views that deal with friends: invitations, hearts, profiles,
 * rankings and gifts for returning players. A test brings the player to the map, presses buttons
 * or calls a popup's handler, waits with Settle for the request to end, then compares the views
 * with Model. Ask sends a request straight to the server, to show that a rule holds there and not
 * just in the popup. Now is the game's clock; after moving it, a test calls Restart or fetches
 * userData before it looks at the new state. Names and orders depend on the friends in the shipped
 * data.
 */
using Zemvora2.ClientDatas;
using Zemvora2.Managers;
using Zemvora2.WorldMap.WorldMapScroll;

namespace Zemvora2.Tests;

/// <summary>What a player does with the friends that the game ships with, from the map.</summary>
public sealed class FriendPopupTests : GameTest
{
    /// <summary>
    /// Tests call this themselves, because the one about a new player has to enter by StartToWorlds
    /// instead.
    /// </summary>
    void Start()
    {
        StartOnMap(platform: Sns.Platform.YELKO);
        SendPlatformMessages();
    }

    /// <summary>
    /// Single throws when the name is missing or occurs twice, so the nicknames used here have to
    /// stay unique in the data.
    /// </summary>
    static Friend Named(string name) => AppFriendManager.Instance.Friends.Single(friend => friend.Nickname == name);

    static PopupUserProfile OpenProfile(string platformId)
    {
        Popups.Show<PopupUserProfile>(popup => popup.SetInfo(platformId, EWorldType.ISLAND));
        return Opened<PopupUserProfile>();
    }

    /// <summary>
    /// The short pass gives a request time to put up its loading sign. Without it, the wait could
    /// end before the loading had begun.
    /// </summary>
    static void Settle()
    {
        Pass(0.1);
        Until(() => !SimpleLoading.IsActive());
    }

    [Fact]
    public void Invitations_pay_each_goal_once_and_end_at_the_daily_limit()
    {
        Start();
        // Kept for the sum at the end, where all four goals together must have added 50.
        var rubies = Model.user_attr.cash;
        Press("BTN_addFriend");
        var popup = Opened<PopupInviteEvent>();
        // Evaluated anew for each invitation. An invited friend no longer has the INVITE status,
        // so the next call finds somebody else; friends who refuse messages are passed over.
        string Next() =>
            popup
                ._tableView.Rows.First(row =>
                    row is { IsDeny: false, FriendStatus: ServerDatas.Friend.EFriendStatus.INVITE }
                )
                .PlatformId;

        for (var sent = 1; sent <= 30; sent++)
        {
            // Only two invitations are out at this point, so the server must refuse the first
            // goal, which needs three.
            if (sent == 3)
            {
                Assert.False(Ask(done => Server.Instance.reward_invite_campaign(done, 1)));
                AnswerAlert();
            }
            popup.OnInviteFriend(Next());
            Settle();
            // Each goal opens a reward popup that names the number reached. It has to be closed
            // before the invitation list is on top again, as the next check demands.
            if (sent is 3 or 10 or 20 or 30)
            {
                Assert.Contains($"{sent}", TextOf(Opened<PopupInviteReward>()));
                Press("BTN_btnOK");
            }
            Opened<PopupInviteEvent>();
            // A box is ticked once its goal is reached: after 12 invitations the expected row is
            // true, true, false, false.
            Assert.Equal(
                new[] { 3, 10, 20, 30 }.Select(goal => goal <= sent),
                popup._rewardBoxArr.Select(static box => box.IMG_checkItem.IsActiveAndEnabled)
            );
        }
        var left = Next();
        // There is still somebody to invite, so the refusal that follows comes from the daily
        // limit and not from an empty list.
        Assert.Equal(ServerDatas.Friend.EFriendStatus.INVITE, popup._tableView.Rows.First().FriendStatus);
        popup.OnInviteFriend(left);

        Assert.Contains("POPUP_INVITE_EVENT_FULL_TODAY".Locale(), AnswerAlert());
        Assert.False(Ask(done => Server.Instance.reward_invite(done, left)));
        // Asking for the last goal once more is answered with success. The ruby total and the list
        // of paid goals below show that it does not pay a second time.
        Assert.True(Ask(done => Server.Instance.reward_invite_campaign(done, 4)));
        Now += TimeSpan.FromHours(14.9); // the day ends at nine in Korea
        // After 14.9 hours it is still the same day and the limit holds. Another 9.1 make 24
        // hours, which always cross one end of day, and the same friend can be invited.
        Assert.False(Ask(done => Server.Instance.reward_invite(done, left)));
        Now += TimeSpan.FromHours(9.1);
        Restart();
        // The invitation count is a running total: it stays at 30 over the change of day, while
        // the daily limit starts afresh.
        Assert.Equal(("30", rubies + 50), (Model.user_data.invite_count, Model.user_attr.cash));
        Assert.Equal([1, 2, 3, 4], Model.invite_reward_id_list.Select(paid => paid.id));
        Assert.True(Ask(done => Server.Instance.reward_invite(done, left)));
    }

    [Fact]
    public void An_invited_friend_may_begin_to_play()
    {
        Start();
        Press("BTN_addFriend");
        Opened<PopupInviteEvent>().OnInviteFriend(Named("Ada").PlatformId);
        Settle();
        Assert.False(Ask(done => Server.Instance.reward_invite_campaign(done, 1))); // one is too few

        Now += TimeSpan.FromHours(1);
        // The friend joins while the game is away, so the list of players and the letter are
        // looked at after a new start.
        Restart();

        Assert.Contains(Named("Ada"), AppFriendManager.Instance.PlayingFriends);
        MessageManager.Instance.GetMessages(out var letters);
        // Single also proves that the joining brought no more than one ruby letter.
        Assert.Equal("Ada", letters.Single(letter => letter.MessageType == EMessageType.RUBY_SEND).SenderNickname);
    }

    [Fact]
    public void A_friend_who_got_a_heart_moves_down_the_list_until_the_countdown_ends()
    {
        Start();
        Press("BTN_sendHeart");
        var list = Opened<PopupSendHeart>()._tableView;
        Settle();
        List<string> Names() => [.. list.Rows.Select(row => row.NickName)];
        Assert.Equal("Captain Marmalade", Names()[0]);
        Assert.Equal(["서윤", "Wren"], Names()[^2..]);

        // Any row that is not on top will do. One friendship point must bring it to the front when
        // the toggle is off, and switching the toggle on restores the former order.
        var closest = list.Rows[2];
        FriendshipPointManager.Instance[closest.PlatformId] = 1;
        var order = Opened<PopupSendHeart>().TOG_tab;
        order.IsOn = false;
        Assert.Equal(closest.NickName, Names()[0]);
        order.IsOn = true;
        Assert.Equal("Captain Marmalade", Names()[0]);

        Press(list.GetEnabledTableViewCell[0][0].BTN_btnOnClick);
        Settle();
        // The friend moves behind all who can still get a heart, but stays ahead of the two who
        // were last from the start.
        Assert.Equal(["Captain Marmalade", "서윤", "Wren"], Names()[^3..]);

        Press("BTN_btnClose");
        Rest();
        var card = OpenProfile(Named("Captain Marmalade").PlatformId);
        // The heart has been sent already, so the card offers the request instead. With both used
        // up it shows the countdown and a disabled send button.
        Press(card.BTN_Request);
        Settle();
        Assert.Equal((true, false), (card.IMG_Ani_Cooltime.Object.ActiveSelf, card.BTN_Send.IsInteractable));

        Now += TimeSpan.FromHours(7);
        // Seven hours outlast the countdown. The card stays open meanwhile and has to enable its
        // button by itself after the new data arrives.
        Assert.True(Ask(done => Server.Instance.userData(done)));
        Until(() => card.BTN_Send.IsInteractable);
    }

    [Fact]
    public void Nothing_can_be_sent_to_a_friend_who_refuses_messages()
    {
        Start();
        Press("BTN_sendHeart");
        var list = Opened<PopupSendHeart>()._tableView;
        Settle();
        var last = list.Rows.Count - 1;
        // Wren stands last, so the list is scrolled there and given a moment before the cell is
        // read.
        list.LocateCell(last, ERangeAnchor.BACK, 0);
        Pass(0.1);
        var row = list.GetEnabledTableViewCell[last][0];
        Assert.Equal(("Wren", false), (row.TXT_txtName.Text, row.BTN_btnOnClick.IsInteractable));

        Press(row.BTN_userProfile);
        var card = Opened<PopupUserProfile>();
        Pass(1);

        Assert.Contains("POPUP_USERPROFILE_MSG_BLOCKED".Locale("Wren"), TextOf(card));
        Assert.False(card.BTN_Send.IsInteractable);
    }

    [Fact]
    public void Hearts_are_asked_of_those_who_are_awake_and_each_row_counts_down_for_its_own_friend()
    {
        Start();
        Popups.Show<PopupRequestHeart>();
        var popup = Opened<PopupRequestHeart>();
        var list = popup._tableView;
        string[] names = ["하늘", "Milo", "보라", "Juniper", "달빛고양이의집사", "Captain Marmalade", "서윤", "Wren"];
        Assert.Equal(names, list.Rows.Select(static row => row.NickName));

        var row = list.GetEnabledTableViewCell[0][0];
        Press(row.BTN_btnRequest);
        Settle();
        Assert.Equal((true, false), (row.IMG_bgTime.IsActiveAndEnabled, row.BTN_btnRequest.IsActiveAndEnabled));
        // A countdown of six hours has just begun. The seconds are left out of the comparison
        // because they depend on how long Settle took.
        Assert.StartsWith("05:59:", row.TXT_txtTime.Text);

        popup.ResetTableView();
        // The friend who was asked goes behind the five who can still be asked and ahead of the
        // last two.
        names = [.. names[1..6], names[0], .. names[6..]];
        Assert.Equal(names, list.Rows.Select(static row => row.NickName));
        Now += TimeSpan.FromHours(2);
        // After the reset this cell stands for Milo, the new first friend, so the press asks him.
        // The countdown for 하늘 goes on and has about four hours left by now.
        Press(row.BTN_btnRequest);
        Settle();
        // Watched for two seconds, because a countdown left over from the cell's former friend
        // would write a time near 03:59 into it now and then.
        for (var i = 0; i < 20; i++)
        {
            Assert.StartsWith("05:59:", row.TXT_txtTime.Text);
            Pass(0.1);
        }

        // Six more hours end the later countdown too, so the button of the same cell has to
        // return.
        Now += TimeSpan.FromHours(6);
        Assert.True(Ask(static done => Server.Instance.userData(done)));
        Until(() => row.BTN_btnRequest is { IsActiveAndEnabled: true, IsInteractable: true });
        list.LocateCell(names.Length - 1, ERangeAnchor.BACK, 0);
        Pass(0.1);
        var last = list.GetEnabledTableViewCell[names.Length - 1][0];
        Assert.Equal(("Wren", false), (last.TXT_txtName.Text, last.BTN_btnRequest.IsInteractable));
    }

    [Fact]
    public void The_switch_for_messages_asks_before_it_goes_off_and_shows_what_the_server_has_taken()
    {
        Start();
        Press("BTN_sendHeart");
        var popup = Opened<PopupSendHeart>();
        Settle();
        LoggedErrors.Expect("메시지 수신 거부 실패!!");
        // Only this one call fails; the rest of the server goes on answering.
        Network.IsAway = static call => call == "register/msg/block";
        TurnOff();
        AnswerAlert(); // the server is away
        Settle();
        // The picture follows what the server has accepted, so it must still show "on" after the
        // failed request.
        Assert.Equal("toggle_on", Shown());
        Network.IsAway = static _ => false;
        TurnOff(yes: false);
        Assert.Equal("toggle_on", Shown());
        TurnOff();
        Settle();
        Assert.Equal("toggle_off", Shown());
        // Switching on asks nothing. The check below that the popup is still on top would fail if
        // a warning had opened.
        Press(popup.BTN_heartOn);
        Settle();
        Assert.Equal(("toggle_on", popup), (Shown(), TopPopup));

        // Presses the switch, makes sure that the warning is the one shown and answers it. With
        // yes set to false the switch has to stay as it was.
        static void TurnOff(bool yes = true)
        {
            Press(Opened<PopupSendHeart>().BTN_heartOn);
            Assert.Contains("POPUP_MESSAGE_OFF_WARNING".Locale(), AnswerAlert(yes));
        }
        string Shown() => popup.ABC_heartOn.CurrentImage.Sprite!.Name;
    }

    [Fact]
    public void Invitations_show_who_was_invited_and_who_wants_no_messages()
    {
        Start();
        foreach (var (id, friend) in Sns.Instance!.noAppFriends)
            if (friend.nickname is "Gus" or "나래") // Gus has come to refuse messages since
                Model.friend_set[id].SetLastRequestTimeToNow(ServerDatas.Friend.ELastRequestTimeStyle.SendInvite);
        Press("BTN_addFriend");
        var popup = Opened<PopupInviteEvent>();
        Press(popup.BTN_btnSort);
        var names = popup._tableView.Rows.Select(static row => row.NickName).ToList();
        Assert.Equal(["Ada", "Basil", "Clover", "Gus", "나래"], [.. names[..3], .. names[^2..]]);
        Assert.Equal("POPUP_INVITE_EVENT_SORTING_TYPE_RANDOM".Locale(), popup.TXT_soringType.Text);

        Assert.Equal((true, false, false), LookOf("Ada"));
        Assert.Equal((false, true, false), LookOf("나래"));
        // Gus was invited and also refuses messages. The refusal wins: he shows neither the button
        // nor the tick.
        Assert.Equal((false, false, true), LookOf("Gus"));

        (bool Button, bool Tick, bool Refusal) LookOf(string name)
        {
            var place = names.IndexOf(name);
            popup._tableView.LocateCell(place, ERangeAnchor.BACK, 0);
            Pass(0.1);
            var row = popup._tableView.GetEnabledTableViewCell[place][0];
            return (
                row.BTN_btnSend.IsActiveAndEnabled,
                row.IMG_sended.IsActiveAndEnabled,
                row.IMG_btnDisabledSend.IsActiveAndEnabled
            );
        }
    }

    [Fact]
    public void A_friends_card_offers_the_one_thing_that_fits_and_a_reward_only_for_waking()
    {
        Start();
        var (milo, sleeper) = (Named("Milo"), Named("준호"));
        // Milo goes through the whole round: first a heart can be sent, then one requested, then
        // only the countdown is left.
        Assert.Equal(("IMG_Ani_Send", "BTN_Send", true, false), OfferOn(milo));
        Assert.True(Ask(done => milo.TrySendHeart(done.Invoke)));
        Assert.Equal(("IMG_Ani_Request", "BTN_Request", true, false), OfferOn(milo));
        Assert.True(Ask(done => milo.TryRequestHeart(done.Invoke)));
        Assert.Equal(("IMG_Ani_Cooltime", "BTN_Send", false, false), OfferOn(milo));
        Assert.Equal(("IMG_Ani_Sleep", "BTN_Awake", true, true), OfferOn(sleeper));
        Assert.True(Ask(done => sleeper.TryWakeUp(done.Invoke)));
        // Waking is done, so the button is off, but picture and reward text stay as they were.
        Assert.Equal(("IMG_Ani_Sleep", "BTN_Awake", false, true), OfferOn(sleeper));

        // Single makes sure that exactly one picture and one button are active. The card is closed
        // again each time, so the next call sees one that was opened after the latest request.
        static (string Picture, string Button, bool IsOn, bool Pays) OfferOn(Friend friend)
        {
            var card = OpenProfile(friend.PlatformId);
            Image[] pictures = [card.IMG_Ani_Sleep, card.IMG_Ani_Send, card.IMG_Ani_Request, card.IMG_Ani_Cooltime];
            Button[] buttons = [card.BTN_Awake, card.BTN_Send, card.BTN_Request];
            var button = buttons.Single(static button => button.IsActiveAndEnabled);
            var picture = pictures.Single(static picture => picture.IsActiveAndEnabled);
            var pays = card.TXT_WakeupReward.IsActiveAndEnabled;
            card.Exit();
            Rest();
            return (picture.Object.Name, button.Object.Name, button.IsInteractable, pays);
        }
    }

    [Fact]
    public void A_word_written_on_the_own_card_shows_on_the_map_and_the_dots_are_no_word()
    {
        Start();
        var marker = SceneManager.FindFirst<PlayerBoxView>()!;
        Press(marker.BTN_self);
        var field = Opened<PopupUserProfile>().INP_Message;

        field.Activate();
        // Editing ends without any typing. The dots that fill an empty field must not be stored as
        // the player's word.
        field.EndEdit();
        Settle();
        Assert.Equal(("", "..."), (Me.Instance.MyWord, field.Text));

        field.Activate();
        field.Text = "Hello";
        field.EndEdit();
        Settle();
        Assert.Equal("Hello", TextOf(marker));

        Clear(1);
        // Clearing the stage moves the marker on, and the word has to be fully visible again
        // afterwards.
        SkipToRest();
        Until(static () => Map.ScrollView._playerBoxView.CLS_Profile_Default._word.CG_all.Alpha == 1); // it goes along
    }

    [Fact]
    public void A_new_player_is_greeted_and_one_who_was_away_gets_a_gift_a_day()
    {
        StartToWorlds();
        EnterMap();
        SkipTo<PopupNewSignUpEvent>();

        // Eight days away make the player a returning one. The next day is the second of the
        // gifts, so the cells read complete, today and tomorrow.
        Now += TimeSpan.FromDays(8);
        Restart();
        Now += TimeSpan.FromDays(1);
        StartToWorlds();
        EnterMap();
        var cells = SkipTo<PopupNoticeWakeUp>()._cells;
        Assert.Equal(
            ["COMPLETE".Locale(), "TODAY_GIFT".Locale(), "TOMORROW".Locale()],
            cells.Select(cell => cell.TXT_title.Text)
        );

        Assert.True(Ask(done => Server.Instance.zvsleep_reward(done)));
        Restart();
        Assert.Equal(["5:0:5", "2:0:3000"], Gifts());
        // Day three brings the third letter. Day four must add nothing, so both rounds expect the
        // same three.
        for (var day = 3; day <= 4; day++)
        {
            Now += TimeSpan.FromDays(1);
            Restart();
            Assert.Equal(["5:0:5", "2:0:3000", "1:0:10"], Gifts());
        }

        static IEnumerable<string> Gifts() =>
            Model
                .message_set.Values.Where(letter => letter.m_type == (int)EMessageType.SLEEP_USER_REWARD)
                .Select(letter => letter.item_ids);
    }

    [Fact]
    public void Friends_at_one_stage_spread_at_a_touch_and_fold_at_the_next_wherever_it_is()
    {
        Start();
        // Takes a stack whose button is active, which is the folded state that the test ends with
        // again.
        var stack = Map.Object.AllInChildren<StageFriendList>().First(static list => list.BTN_self.IsActiveAndEnabled);
        string? Face(int friend) => stack._friends[friend].UMG_thumbnail.Get<Image>()!.Sprite?.Name;
        float Step() => MathF.Abs(stack._friends[1].Object.Position2.X - stack._friends[0].Object.Position2.X);
        Assert.Equal(14, Step());
        Press(stack.BTN_self);
        // The friends slide apart, and the exact distances of 14 and 60 hold only once the
        // movement has ended.
        Pass(0.4);
        Assert.Equal(60, Step());
        Assert.Equal(["portrait_02", "portrait_03"], new[] { Face(0), Face(1) }.Order());
        // This point is away from the stack; any touch has to fold it, not just one on its own
        // button.
        Input.Click(new(3, 300));
        Pass(0.4);
        Assert.Equal((14, true), (Step(), stack.BTN_self.IsActiveAndEnabled));
    }

    [Fact]
    public void Friends_at_the_players_own_stage_leave_the_word_to_the_player()
    {
        Start();
        // Gives the stages at which a friend's word is showing. It reads the map anew at each
        // call, so it can be compared before and after the player moves.
        int[] Speakers() =>
            [
                .. Map
                    .Object.AllInChildren<StageFriend>()
                    .Where(static friend => friend._word.Object.IsActive)
                    .Select(static friend => friend.GetInParents<WorldMapStageView>()!.StageId),
            ];
        var stage = Speakers()[0];
        // The player is brought to a stage where a friend was speaking just before, and there the
        // friend has to fall silent.
        Reach(stage);
        Map.ScrollView.SetView(EWorldType.ISLAND, stage, withUnlockEpisode: false, withUnlockStage: false);
        Assert.DoesNotContain(stage, Speakers());
    }

    [Fact]
    public void The_ranking_of_a_stage_begins_with_the_best_and_sends_each_friend_one_heart()
    {
        Start();
        Clear(1, stars: 1);
        SkipToRest();
        // The popup takes its world and stage as the parameters p1 and p2.
        Popups.Show<PopupStageReady>(param: KZMCommon.Hash("p1", EWorldType.ISLAND, "p2", 1));
        var ranking = Opened<PopupStageReady>()._bottomRanking;
        Settle();
        var rows = ranking._rankingBoxList;
        // The scores are shown with thousands commas, which have to go before the text can be read
        // as a number.
        var scores = rows.Select(static row => row.TXT_userScore.Text.Replace(",", "").ToInt()).ToList();
        Assert.Equal(scores.OrderDescending(), scores);

        var friend = rows.First(static row => row.BTN_heart.IsInteractable);
        // Label and name are taken before the press, as the icon changes with it.
        var (before, name) = (friend.ABC_heartIcon.currentLabel, friend.TXT_userName.Text);
        Press(friend.BTN_heart);
        Settle();
        Assert.False(friend.BTN_heart.IsInteractable);
        Assert.NotEqual(before, friend.ABC_heartIcon.currentLabel);
        // The friend's own record must refuse another heart as well, so the ranking and the other
        // heart buttons go by the same rule.
        Assert.False(Named(name).CheckAvailableTime(ServerDatas.Friend.ELastRequestTimeStyle.SendHeart));

        Press(ranking.BTN_tab);
        Assert.Contains(Me.Instance.NicknameShort, TextOf(ranking));
    }

    [Fact]
    public void The_list_of_friends_leads_to_their_cards()
    {
        Start();
        Press("BTN_sendHeart");
        var list = Opened<PopupSendHeart>()._tableView;
        Settle();
        // The first cell belongs to the first row, so the card that opens has to bear that row's
        // name.
        Press(list.GetEnabledTableViewCell[0][0].BTN_userProfile);
        var card = Opened<PopupUserProfile>();
        Assert.Equal(list.Rows[0].NickName, card.TXT_Nickname.Text);
    }
}
