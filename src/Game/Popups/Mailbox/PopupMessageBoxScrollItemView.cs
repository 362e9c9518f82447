/*
 * Draws one mailbox row and keeps its times running. SetView stores the message and callback,
 * wipes what the previous message left, sets the date, picks the look by message type and fills in
 * the countdowns at once. From then on Co_Tick refreshes them and asks for a rebuild through
 * ResetList when the expiry or the advert cooldown has passed. The view methods only show what
 * they need, so they rely on ClearView having hidden the rest.
 */
using KZMAds;
using ServerStatics;
using Zemvora2.ClientDatas;
using Message = Zemvora2.ClientDatas.Message;

namespace Zemvora2;

/// <summary>A row of the mailbox, in the look of its message's kind. It shows one message after another as the list scrolls.</summary>
public sealed partial class PopupMessageBoxScrollItemView : KZMVerticalTableViewCell
{
    /// <summary>The frames of the row's backgrounds and buttons.</summary>
    enum Look
    {
        /// <summary>
        /// The numeric values are used as frame numbers and as indexes into CaptionOutlines and the
        /// item icons, so the order must match all of them.
        /// </summary>
        Gift,
        Request,
        Service,

        /// <summary>As a background that of an offer, as a button a spent one.</summary>
        Other,
    }

    /// <summary>The promotion whose goal has a text of its own.</summary>
    const int TutorialPromotion = 406;
    const double TickSeconds = 0.5;
    const float DateMargin = 4,
        LeastDateWidth = 50;

    /// <summary>
    /// Indexed by Look; the last entry belongs to Other, the disabled button.
    /// </summary>
    static readonly Color[] CaptionOutlines =
    [
        Color.Parse("#1C6430"),
        Color.Parse("#1C6430"),
        Color.Parse("#1C6430"),
        Color.Parse("#4D5663"),
    ];

    Message? _message;
    /// <summary>
    /// Set by the list through SetView. Calling it with a tab and an index makes the mailbox
    /// rebuild its lists.
    /// </summary>
    Action<Message.ETabType, int>? _resetCallback;
    /// <summary>
    /// True while a popup or request started by this row is unanswered. SetView clears it, since
    /// the lock belongs to the message and not to the row.
    /// </summary>
    bool _lockedButton;

    /// <summary>What the row counts down to. When either passes, the list is built anew.</summary>
    DateTime? _expireAt,
        _adsCoolTimeEnd;
    Step? _clock;

    public Message? Shown => _message;

    /// <summary>False only without a message.</summary>
    public bool SetView(Message? message, Action<Message.ETabType, int>? resetCallback)
    {
        _message = message;
        _resetCallback = resetCallback;
        _lockedButton = false;
        // Must come before the drawing: the row is reused, and parts or end times of the last
        // message would otherwise remain.
        ClearView();
        if (message is null)
            return false;
        SetDate(message);
        SetViewOfKind(message);
        // Fills in the times now instead of half a second later at the first tick. It follows the
        // two calls above because they set the end times it reads.
        UpdateCountdowns();
        return true;
    }

    void ClearView()
    {
        Behaviour[] parts =
        [
            IMG_DefaultThumbnailBg,
            UMG_Thumbnail,
            ABC_ThumbnailFrame,
            ABC_Arrow,
            AIMG_offer,
            BTN_Apply,
            BTN_ShowAds,
            DB_AdsIcon,
        ];
        // Hides what only some kinds of message use; each view method switches its own parts on
        // again.
        foreach (var part in parts)
            part.SetActive(false);
        OBJ_couponTitle.SetActive(false);
        TXT_MessageTitle.SetActive(true);
        ShowItemIcon(null);
        ABC_Bg.GotoAndStop((int)Look.Service);
        TXT_MessageTitle.Text = TXT_Message.Text = "";
        (_expireAt, _adsCoolTimeEnd) = (null, null);
    }

    void SetViewOfKind(Message message)
    {
        switch (message.MessageType)
        {
            case EMessageType.XPROMO_REWARD:
                SetView_XpromoReward(message);
                break;
            case EMessageType.DISCOUNT_COUPON:
                SetView_DiscountCoupon(message);
                break;
            case EMessageType.SPECIAL_OFFER_DISCOUNT_COUPON:
                SetView_PackageCoupon(message);
                break;
            case EMessageType.ITEM_CARD:
                SetView_Item_Card(message);
                break;
            // A range over enum values: a new card type is drawn this way only if its number lies
            // between these two.
            case >= EMessageType.ITEM_CARD_CLICK_BLIV and <= EMessageType.ITEM_CARD_LIGHTNING_BLIV:
                SetView_Item_Card_V2(message);
                break;
            case EMessageType.ADS:
                SetView_Ads();
                break;
            case EMessageType.REAL_GIFT_TYPE:
                SetView_RealGiftType(message);
                break;
            case EMessageType.GIFT_RECEIVE:
                SetView_GiftReceive(message);
                break;
            case EMessageType.NOTICE:
                SetView_Default(message);
                // A notice looks like a default row, but without the icon that SetView_Default has
                // just switched on.
                ShowItemIcon(null);
                break;
            default:
                SetView_Default(message);
                break;
        }
    }

    // --- looks -----------------------------------------------------------------

    static (Look Color, Look Icon) GetIndexes(Message message) =>
        message.MessageType switch
        {
            EMessageType.HEART_SEND => (Look.Gift, Look.Gift),
            EMessageType.HEART_REQUEST => (Look.Request, Look.Request),
            EMessageType.RUBY_SEND => (Look.Gift, Look.Service),
            _ => (Look.Service, Look.Service),
        };

    void SetView_Default(Message message)
    {
        var (color, icon) = GetIndexes(message);
        ShowSender(message, color);
        ShowItemIcon(icon);
        // Privacy messages show a lock instead of the picture of their item.
        var isOnPrivacy =
            message.MessageType is EMessageType.PRIVACY_INFO_EXPIRATION or EMessageType.PRIVACY_INFO_USAGE;
        AIMG_present.SetSprite(isOnPrivacy ? "icon_lock" : PictureOf(message.Item), "icon_gift", maintainSize: true);
        TXT_MessageTitle.Text = message.Title;
        TXT_Message.Text = message.Desc;
        ShowApplyButton(message.ButtonCaption, color);
    }

    void SetView_GiftReceive(Message message)
    {
        SetView_Default(message);
        // The package's description replaces the default text only when the message has such a
        // package.
        if (GiftPackage.Of(message) is { } package)
            TXT_Message.Text = package.Desc;
    }

    void SetView_RealGiftType(Message message)
    {
        var gift = Statics.Instance.gift.Values.FirstOrDefault(row =>
            row.m_type == (int)message.MessageType
            && row.event_id == message.GetDetail("event_id")
            && row.gift_id == message.GetDetail("gift_id")
        );
        // Without a matching gift row the text stays empty, but title, sender and button are still
        // drawn.
        if (gift is not null)
            TXT_Message.Text = message.Desc.Locale().Replace("[gift_name]", gift.gift_name.Locale());
        TXT_MessageTitle.Text = message.Title;
        ShowSender(message, GetIndexes(message).Color);
        ShowApplyButton((HasDeliveryDetails(message) ? "EDIT" : "ADD_ADDRESS").Locale(), Look.Gift);
    }

    static bool HasDeliveryDetails(Message message) => message.GetDetail("is_data_saved") == 1;

    void SetView_XpromoReward(Message message)
    {
        // Drawn first so that the early returns below leave a usable default row with its button.
        SetView_Default(message);
        // Comparing with true also catches missing server data, where the result is null.
        if (message.ServerData?.jsonNode.Has("xpromo_id") != true)
        {
            Log.Error("[PopupMessageBoxScrollItemView.SetView_XpromoReward] Do not found \"xpromo_id\" json node.");
            return;
        }
        var id = message.GetDetail("xpromo_id");
        if (CrossPromotion.Manager.GetXpromo(id) is not { } promotion)
        {
            Log.Error($"[PopupMessageBoxScrollItemView.SetView_XpromoReward] Do not found Xpromo info. id : {id}");
            return;
        }
        var app = $"XPROMO_APP_NAME_{promotion.DestAppId}".Locale();
        // One promotion has a fixed text key; the others build theirs from the number of the
        // required key.
        var goal =
            id == TutorialPromotion
                ? "XPROMO_REQUIRED_KEY_ODRA_TUTO"
                : $"XPROMO_REQUIRED_KEY_{(int)promotion.RequiredKey}";
        ShowItemIcon(null);
        TXT_MessageTitle.Text = "XPROMO_MESSAGE_TITLE".Locale();
        var item = message.Item;
        TXT_Message.Text = "XPROMO_MESSAGE_DESC".Locale(
            app,
            goal.Locale(),
            item.name,
            item.item_count,
            GoodsText.Phrase(item)
        );
    }

    void SetView_Ads()
    {
        ABC_Bg.GotoAndStop((int)Look.Other);
        TXT_MessageTitle.SetActive(false);
        TXT_Message.Text = "MAIL_ADS_TEXT".Locale();
        // SetDate has already switched the date on for this row, so it is hidden again here.
        OBJ_atDate.SetActive(false);
        DB_AdsIcon.SetActive(true);
        DB_AdsIcon.GotoAndPlay("play");
        var end = AdsManager.Instance.GetCooltimeEndAt(PopupMessageBox.AdPlacement);
        // Kept only while it lies in the future. A past end would make the next tick rebuild the
        // list, and the new row would do so again, without end.
        _adsCoolTimeEnd = TimeManager.localServerTime < end ? end : null;
        BTN_ShowAds.SetActive(true);
        // The video can be started only when no cooldown is running. When one ends, Co_Tick has
        // the list rebuilt, and the new drawing enables the button.
        BTN_ShowAds.IsInteractable = _adsCoolTimeEnd is null;
        TXT_ShowAdsCaption.Text = "MAIL_ADS_WATCH".Locale();
    }

    /// <summary>What comes from the game itself is brought by the postman.</summary>
    void ShowSender(Message message, Look color)
    {
        // Missing server data gives null, which is not greater than 0, so such a message counts as
        // sent by the game.
        var isFromPlayer = message.ServerData?.sender.ToInt() > 0;
        IMG_DefaultThumbnailBg.SetActive(!isFromPlayer);
        UMG_Thumbnail.SetActive(isFromPlayer);
        if (isFromPlayer)
            UMG_Thumbnail.SetImage(message.SenderProfileUrl);
        ABC_ThumbnailFrame.SetActive(true);
        ABC_Arrow.SetActive(true);
        foreach (var part in (AbcSprites[])[ABC_Bg, ABC_ThumbnailFrame, ABC_Arrow])
            part.GotoAndStop((int)color);
    }

    void ShowItemIcon(Look? icon)
    {
        // Null equals no index, so it hides every icon; otherwise only the one at the Look's
        // number is shown.
        foreach (var (i, picture) in OBJ_ItemIcon_LIST.Index())
            picture.SetActive(i == (int?)icon);
    }

    void ShowApplyButton(string caption, Look color)
    {
        BTN_Apply.SetActive(true);
        BTN_Apply.IsInteractable = color != Look.Other;
        ABC_ApplyBtnBg.GotoAndStop((int)color);
        TXT_ApplyBtnCaption.Text = caption;
        TXT_ApplyBtnCaption.OutlineColor = CaptionOutlines[(int)color];
    }

    static string PictureOf(ItemIdsData item) => $"item_{item.item_type}_{item.item_subId}";

    // --- times -----------------------------------------------------------------

    void SetDate(Message message)
    {
        OBJ_atDate.SetActive(true);
        var age = TimeManager.localServerTime - message.ReceivedDate;
        // With an expiry date only the end is stored, and UpdateCountdowns writes the text.
        // Without one the age is shown: five hours reads as today, a day and a half as time ago.
        if (message.HasExpiryDate)
            _expireAt = message.ExpireAt;
        else if (age.TotalDays < 1)
            ShowDate("TIME_TODAY".Locale());
        else
            ShowDate(TimeManager.ToSimpleTimeString(age, "TIME_AGO".Locale()));
    }

    void ShowDate(string text)
    {
        TXT_AtDate.Text = text;
        // A text 30 wide gives 34 with the margin and is raised to 50; one 80 wide gives 84.
        RT_AtDate.Width = Math.Max(LeastDateWidth, TXT_AtDate.PreferredSize.X + DateMargin);
    }

    protected override void OnEnable()
    {
        // Stops the earlier ticker first, so a row that is enabled again does not run two.
        _clock?.Stop();
        _clock = Run(Co_Tick());
    }

    /// <summary>
    /// Without end times a recycled row cannot ask for a rebuild on behalf of the message it last
    /// showed.
    /// </summary>
    public override void OnRecycle() => (_expireAt, _adsCoolTimeEnd) = (null, null);

    IEnumerator Co_Tick()
    {
        while (true)
        {
            yield return Wait.Seconds(TickSeconds);
            var now = TimeManager.localServerTime;
            // A comparison with null is false, so a row without end times never gets in here. Both
            // are cleared before the callback, so that the next tick does not ask for the same
            // rebuild again.
            if (_expireAt < now || _adsCoolTimeEnd < now)
            {
                (_expireAt, _adsCoolTimeEnd) = (null, null);
                ResetList(_message);
            }
            else
                UpdateCountdowns();
        }
    }

    void UpdateCountdowns()
    {
        var now = TimeManager.localServerTime;
        // Subtracting from null gives null, so the date text is touched only when an expiry is
        // set.
        if (_expireAt - now is { } left)
            ShowDate(TimeManager.ToSimpleTimeString(left, "TIME_LEFT".Locale()));
        // Item cards replace their button caption too, but only those with an expiry date.
        if (_expireAt is not null && _message is { IsItemCard: true })
            UpdateButtonRemainTime(_message);
        if (_adsCoolTimeEnd - now is { } cooling)
            TXT_ShowAdsCaption.Text = TimeManager.GetRemainTimeString(cooling);
    }

    /// <summary>An action names its own message: by its end the row may show another.</summary>
    void ResetList(Message? message) =>
        _resetCallback?.Invoke(message?.TabType ?? Message.ETabType.None, message?.Index ?? 0);
}
