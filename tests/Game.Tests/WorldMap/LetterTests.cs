/*
 * Fills the mailbox and goes through it as a player does: opening a tab, pressing the button of a
 * row and following the popups to the reward, the alert or the form. Letters come either from a
 * table written before the start or from play, such as a cleared stage or a payment. The helpers
 * find rows by message type on the tab that is open, so Open must come before RowOf and TypesOn.
 * Several tests restart the game to see what has been kept.
 */
using Zemvora2.ClientDatas;
using ETabType = Zemvora2.ClientDatas.Message.ETabType;

namespace Zemvora2.Tests;

/// <summary>The mailbox with the letters that the game itself sends.</summary>
public sealed class LetterTests : ShopTest
{
    /// <summary>
    /// Needs an open mailbox, and is looked up anew on every use, so it also fits after a restart.
    /// </summary>
    static PopupMessageBox Box => Popups.GetPopup<PopupMessageBox>()!;

    static IEnumerable<int> TypesOn(ETabType tab) =>
        Box._tableViews[PopupMessageBox.TabTypeToIndex(tab)].Messages.Select(message => (int)message.MessageType);

    /// <summary>Letters that come with the first start.</summary>
    void StartWith(params string[] letters)
    {
        // Each letter is a piece of JSON without braces, put into a row whose id counts from 1.
        // The table has to be written before the map starts, or the letters would miss the first
        // start.
        var rows = letters.Select((letter, i) => $$"""{"id": {{i + 1}}, "day": 1, {{letter}}}""");
        WriteTable("server_letter", $"[{string.Join(',', rows)}]");
        StartOnMap();
    }

    static void Open(ETabType tab)
    {
        Press("BTN_message");
        Press(Opened<PopupMessageBox>().BTN_Tab_LIST[PopupMessageBox.TabTypeToIndex(tab)]);
    }

    /// <summary>
    /// Searches only the list of the open tab and only the cells that are enabled in it. First
    /// throws if no such row is in view, so a list may have to be scrolled before.
    /// </summary>
    static PopupMessageBoxScrollItemView RowOf(EMessageType type) =>
        Box
            ._tableViews.Where(list => list.IsActiveAndEnabled)
            .SelectMany(list => list.GetEnabledTableViewCell.Values)
            .First(line => line[0].Shown!.MessageType == type)[0];

    [Fact]
    public void The_most_pressing_letters_come_first_and_one_that_expires_leaves_the_open_mailbox()
    {
        // Given in seconds here, and 9 hours ahead, so the notice is valid now and long over after
        // the 15 days below.
        var lastDay = Now.AddHours(9).ToUnixTimeSeconds();
        WriteTable(
            "msg_notice",
            $$"""[{"id": 1, "is_open": 1, "notice_end": {{lastDay}}, "m_type": 4001, "content": "MAIL_NOTICE_COUPON"}]"""
        );
        StartWith(
            """ "m_type": 1 """,
            """ "m_type": 82020 """,
            """ "m_type": 4001, "details": {"msg_notice_id": 1} """,
            """ "m_type": 4001, "details": {"msg_notice_id": 404} """
        );
        Open(ETabType.Message);
        // Type 1003 is not among the letters above but stands in the list and is counted in the 4.
        // The letter whose notice 404 is not in the table is left out.
        Assert.Equal([1003, 4001, 82020, 1], TypesOn(ETabType.Message));
        Assert.Equal(["4", "0"], Box.TXT_Amount_LIST.Select(label => label.Text));

        Press(RowOf(EMessageType.NOTICE).BTN_Apply);
        Assert.Contains("HELLOTOYS", AnswerAlert());

        Now += TimeSpan.FromDays(15);
        // The mailbox stays open while the clock moves, and the answer to this request brings it
        // up to date. The notice and the letter of type 1 must go without the player opening the
        // box again.
        Assert.True(Ask(done => Server.Instance.item(done)));
        Until(static () => TypesOn(ETabType.Message).SequenceEqual([1003, 82020]));
    }

    [Fact]
    public void The_list_stays_where_a_gift_was_taken()
    {
        StartWith([.. Enumerable.Repeat(""" "m_type": 1012, "item_ids": "2:0:50" """, 14)]);
        Open(ETabType.Gift);
        var list = Box._tableViews[1];
        // Brings the tenth row, index 9, to the front, so that the list is far from its top when
        // the gift is taken.
        list.LocateCell(9, ERangeAnchor.FRONT, 0);
        Pass(0.1);
        Press(list.GetEnabledTableViewCell[9][0].BTN_Apply);
        Until(static () => Model.message_set.Count == 13 && !SimpleLoading.IsActive());
        Pass(0.1);
        // The lowest enabled row is 6; a list that had jumped back to its top would give 0.
        Assert.Equal(("13", 6), (Box.TXT_Amount_LIST[1].Text, list.GetEnabledTableViewCell.Keys.Min()));
    }

    [Fact]
    public void A_parcel_pays_what_it_shows_and_only_once()
    {
        StartWith(""" "m_type": 3003, "details": {"sub_info": "2:4"} """);
        var (rubies, id) = (Model.user_attr.cash, Model.message_set.Keys.Single());
        Open(ETabType.Gift);
        Assert.DoesNotContain("[pack_name]", RowOf(EMessageType.GIFT_RECEIVE).TXT_Message.Text);
        Press(RowOf(EMessageType.GIFT_RECEIVE).BTN_Apply);
        var parcel = Opened<PopupGiftReceived>();
        Assert.Equal(("x10", "x2000"), (parcel.TXT_ruby.Text, parcel.TXT_coin.Text));
        Press(parcel.BTN_btnOK);
        Assert.True(Opened<PopupMessageBox>().OBJ_EmptyMessage.IsActive);
        Assert.Empty(TopIndicatorManager.Instance.TXT_txtContent.Text); // the parcel has shown all

        // The same letter is accepted again, past the mailbox. The server answers with success but
        // must pay nothing more, which the balance after the restart shows: 10 rubies, not 20.
        Assert.True(Ask(done => Server.Instance.message_accept(done, [id], JsonNode.Object())));
        Restart();
        Assert.Equal(rubies + 10, Model.user_attr.cash);
        Assert.Empty(Model.message_set);
    }

    [Fact]
    public void A_second_endless_heart_waits_until_the_first_is_over()
    {
        const string Letter = """ "m_type": 1012, "item_ids": "3:26:1" """;
        StartWith(Letter, Letter);
        Open(ETabType.Gift);
        Press(RowOf(EMessageType.STAGE_CLEAR_REWARD).BTN_Apply);
        Press(Opened<PopupInfiniteRewardConfirm>().BTN_btnYES);
        Until(static () => FreeHearts.HasInfiniteHeart && !SimpleLoading.IsActive());

        // The first gift is running, so the second press brings an alert and no payment. The
        // letter must stay in the box for later.
        Press(RowOf(EMessageType.STAGE_CLEAR_REWARD).BTN_Apply);
        Assert.Contains("ALREADY_USED_INFINITE_HEART".Locale(), AnswerAlert());
        Assert.Single(Model.message_set);
    }

    [Fact]
    public void The_winner_of_a_prize_gives_an_address_that_only_the_server_keeps()
    {
        const string Address = "7 Seashell Lane";
        StartWith(""" "m_type": 1014, "details": {"event_id": 1201, "gift_id": 1} """);
        Open(ETabType.Gift);
        Press(RowOf(EMessageType.REAL_GIFT_TYPE).BTN_Apply);
        var agreement = Opened<PopupEventDollsWinAgreement>();
        // Goes through both states twice, so the button has to follow the box when it is unticked
        // as well.
        foreach (var isAgreed in (bool[])[false, true, false, true])
        {
            agreement.TOG_Checker.IsOn = isAgreed;
            Assert.Equal(isAgreed, agreement.BTN_btnConfirm.IsInteractable);
        }
        Press(agreement.BTN_btnConfirm);

        var form = Opened<PopupInputDelivery>();
        Until(static () => !SimpleLoading.IsActive());
        foreach (
            var (missing, field, text) in new[]
            {
                ("ADDRESS", form._address, Address),
                ("PHONE_NUMBER", form._phoneNumber, "555"),
                ("POST_CODE", form._zipCode, "12345"),
                ("RECEIVER_NAME", form._receiverName, "Mia"),
            }
        )
        {
            Press(form.BTN_btnConfirm);
            Assert.Contains("POPUP_INPUT_DELIVERY_ERROR".Locale(missing.Locale()), AnswerAlert());
            field.Text = text;
        }
        Press(form.BTN_btnConfirm);
        Opened<PopupEventDollsComplete>();

        Restart();
        Open(ETabType.Gift);
        Press(RowOf(EMessageType.REAL_GIFT_TYPE).BTN_Apply);
        // The answer takes a while, so the field is read until the address appears. This time the
        // letter leads straight to the form, without the agreement.
        Until(() => Opened<PopupInputDelivery>()._address.Text == Address);
        var files = Directory.GetFiles(Device.DataFolder, "*", SearchOption.AllDirectories);
        // Looks through all files in the data folder for a word of the address. Paths with
        // players.db are left out, as the one place where it may be kept.
        Assert.DoesNotContain(
            files,
            file => !file.Contains("players.db") && File.ReadAllText(file).Contains("Seashell")
        );
    }

    [Fact]
    public void The_adverts_row_pays_a_ruby_and_then_cools_down()
    {
        StartOnMap();
        var rubies = Model.user_attr.cash;
        // The advert must have loaded before the row is pressed.
        Until(static () => KZMAds.AdsManager.Instance.IsRewardVideoLoaded());
        Open(ETabType.Message);
        Press(RowOf(EMessageType.ADS).BTN_ShowAds);
        Opened<PopupAdsReward>().Exit();
        Opened<PopupMessageBox>();
        Assert.Equal(rubies + 1, Model.user_attr.cash);
        Assert.False(RowOf(EMessageType.ADS).BTN_ShowAds.IsInteractable);
    }

    [Fact]
    public void The_first_stage_in_space_brings_one_gift()
    {
        StartOnMap(world: EWorldType.SPACE);
        // The stage is cleared twice, so the single letter proves that a repeated win brings no
        // second gift.
        for (var i = 0; i < 2; i++)
        {
            Clear(1, world: EWorldType.SPACE);
            SkipToRest();
        }
        Open(ETabType.Gift);
        Assert.Equal([1009], TypesOn(ETabType.Gift));
    }

    [Theory]
    [InlineData(EMessageType.ITEM_CARD)]
    [InlineData(EMessageType.ITEM_CARD_CLICK_BLIV)]
    public void An_item_card_gives_an_item_a_day_also_after_its_sale_has_ended(EMessageType type)
    {
        WriteTable(
            "item_card",
            $$"""[{"id": 1, "payment_standard_id": 103, "group_id": 101101, "max_step": 7, "m_type": {{(int)type}}}]"""
        );
        StartOnMap(events: [EGameEventId.SPECIAL_OFFER_ITEM_CARD]);
        // The card is bought after 6 days of the event, so that the later gifts fall after the end
        // of the sale.
        Now += TimeSpan.FromDays(6);
        Restart();
        PressBanner(EGameEventId.SPECIAL_OFFER_ITEM_CARD);
        PayWith("BTN_btnOK");
        SkipToRest();
        foreach (
            var (days, caption) in new[] { (0, @"^\D*\d\d:\d\d:\d\d"), (1, @"\d\d:"), (5, "BTN_EVENT_QUIT".Locale()) }
        )
        {
            Now += TimeSpan.FromDays(days);
            if (days != 1) // then it stays open over midnight
            {
                Restart();
                Open(ETabType.Gift);
            }
            // In the round without a restart the row is still locked from the last gift, so the
            // test waits until the new day has freed the button.
            Until(() => RowOf(type).BTN_Apply is { IsActiveAndEnabled: true, IsInteractable: true });
            Press(RowOf(type).BTN_Apply);
            Opened<PopupReward>().Exit();
            Opened<PopupMessageBox>();
            Pass(0.6);
            Assert.False(RowOf(type).BTN_Apply.IsInteractable);
            Assert.Matches(caption, RowOf(type).TXT_ApplyBtnCaption.Text);
        }
    }

    [Fact]
    public void The_gifts_that_end_first_stand_first_and_tell_when()
    {
        // The letters are written in the reverse of the expected order, so a list that was not
        // sorted would fail.
        StartWith(
            """ "m_type": 1012, "item_ids": "1:0:5" """,
            """ "m_type": 1056, "item_ids": "2:0:50", "details": {"event_id": 3} """,
            """ "m_type": 1009, "item_ids": "2:0:70" """
        );
        Now += TimeSpan.FromDays(2);
        Open(ETabType.Gift);
        Assert.Equal([1009, 1056, 1012], TypesOn(ETabType.Gift)); // the first never ends
        var rows = Box._tableViews[1].GetEnabledTableViewCell.Values.Select(static line => line[0]).ToList();
        Assert.Equal(["2일 전", "4일 남음", "27일 남음"], rows.Select(static row => row.TXT_AtDate.Text));
    }

    [Fact]
    public void Each_payment_during_its_event_wins_a_prize()
    {
        StartOnMap(events: [EGameEventId.PAYMENT_33000WON]);
        // Two equal purchases must bring two prize letters, so the prize is not limited to the
        // first payment.
        for (var i = 0; i < 2; i++)
        {
            Press(OpenShop(EItemType.RUBY).Object.AllInChildren<ShopRubyCell>().ElementAt(3).BTN_btnBuy);
            AnswerAlert();
            SkipToRest();
        }
        Open(ETabType.Gift);
        Assert.Equal(2, TypesOn(ETabType.Gift).Count(static type => type == 1014));
        Assert.Contains("GIFT_DOLL_1".Locale(), RowOf(EMessageType.REAL_GIFT_TYPE).TXT_Message.Text);
    }

    [Theory]
    [InlineData(EMessageType.PRIVACY_INFO_EXPIRATION, "BTN_Confirm")]
    [InlineData(EMessageType.PRIVACY_INFO_USAGE, "BTN_Confirm_Pol")]
    public void A_notice_on_privacy_leaves_the_mailbox_when_it_is_confirmed(EMessageType type, string confirm)
    {
        StartWith($""" "m_type": {(int)type} """);
        Open(ETabType.Message);
        Press(RowOf(type).BTN_Apply);
        // The two notices open popups whose confirm buttons have different names, so the name
        // comes with the case. Afterwards the mailbox must be in front again and the model without
        // the letter.
        Press(confirm);
        Opened<PopupMessageBox>();
        Assert.Empty(Model.message_set);
    }
}
