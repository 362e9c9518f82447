/*
 * Shows the promotions and acts on taps. SetInfo writes the help texts, has the cells made and
 * placed, and starts the offer's countdown, which calls SetInfo again when it ends. A tap arrives
 * at OnCellSelected with a slot, and the matching Select either leaves at once or first has
 * Manager record the promotion and leaves when the answer comes. Slots are only meaningful while
 * _cellList, _infoList and _spOffer stem from the same CreateSlots call.
 */
using CrossPromotion.Server;
using CrossPromotion.Static;

namespace CrossPromotion.UI;

/// <summary>The list of the maker's other games and their rewards. A tap takes up a promotion and leads to its game.</summary>
public sealed partial class PopupCrossPromotion : UIMono
{
    public enum IMG
    {
        bg,
        Cover_R,
        Cover_L,
        Cover_T,
        Cover_B,
    }

    public enum BTN
    {
        help,
        close,
        helpClose,
    }

    public enum TXT
    {
        help_label,
        label_top,
        label_bottom,
        help_install,
        help_mission,
        help_play,
    }

    public enum RT
    {
        container,
    }

    public delegate void Event_Button();

    const double OpenSeconds = 0.2;

    static readonly (TXT Label, string Key)[] _texts =
    [
        (TXT.help_label, "POPUP_HELP_LABEL"),
        (TXT.label_top, "POPUP_HELP_TITLE"),
        (TXT.label_bottom, "POPUP_HELP_DESCRIPTION"),
        (TXT.help_install, "POPUP_HELP_INFO_INSTALL"),
        (TXT.help_mission, "POPUP_HELP_INFO_MISSION"),
        (TXT.help_play, "POPUP_HELP_INFO_PLAY"),
    ];

    /// <summary>In the order of their slots; the special offer has the first.</summary>
    readonly List<CellCrossPromotionInfo> _cellList = [];

    /// <summary>The promotions behind the offer.</summary>
    List<Xpromo> _infoList = [];
    SpecialOffer? _spOffer;

    public Event_Button? OnClose { get; set; }
    public IReadOnlyList<CellCrossPromotionInfo> Cells => _cellList;

    public override Type EnumTextType => typeof(TXT);
    public override Type EnumImageType => typeof(IMG);
    public override Type EnumButtonType => typeof(BTN);
    public override Type EnumRectType => typeof(RT);

    public Label this[TXT id] => m_Txt[(int)id];
    public Image this[IMG id] => m_Img[(int)id];
    public Button this[BTN id] => m_Btn[(int)id];
    public Rect this[RT id] => m_Rt[(int)id];

    SceneObject HelpBubble => this[BTN.helpClose].Object;

    protected override void OnCreate()
    {
        // SetSlotPosition sets the content's length itself.
        SR_list.FitsContent = false;
        // Progress goes into both coordinates, so the handler can pick the one for the current
        // direction. Y is turned round because it counts upwards: progress 0 gives (0, 1), the
        // start of the list.
        SR_list.Moved += () => OnScrollEventForCover(new(SR_list.Progress, 1 - SR_list.Progress));
        // Opens from 80 percent to full size; OutBack overshoots a little before it settles.
        OBJ_window.SetScale(0.8f);
        OBJ_window.ScaleTo(1, OpenSeconds).Ease(Eases.OutBack);
    }

    /// <summary>Fills it anew.</summary>
    public void SetInfo()
    {
        HelpBubble.SetActive(false);
        foreach (var (label, key) in _texts)
            this[label].Text = Manager.GetUIText(key);
        CreateSlots();
        // Needs the finished cells, since it adds up their heights or widths.
        SetSlotPosition();
        // Last, since an offer that has just ended fills the popup again.
        if (_spOffer?.TimerEnd is { } end)
            _offerTemplate.SetEventData(SetInfo, GetNow, end);
    }

    public static DateTime GetNow() => TimeManager.GetUtcNow();

    /// <summary>
    /// The id is the button's index in m_Btn, which follows the order of BTN. A button not in the
    /// table comes as -1 and matches no case.
    /// </summary>
    public override void OnButtonEvent(int buttonId)
    {
        switch ((BTN)buttonId)
        {
            case BTN.help:
                HelpBubble.SetActive(!HelpBubble.ActiveSelf);
                break;
            case BTN.helpClose:
                HelpBubble.SetActive(false);
                break;
            case BTN.close:
                Close();
                break;
        }
    }

    /// <summary>
    /// The cells stay in the list; RemoveCells empties it afterwards.
    /// </summary>
    public void Dispose() => _cellList.ForEach(static cell => cell.Dispose());

    /// <summary>An answer may come when the player has closed it already.</summary>
    void Close()
    {
        if (!IsAlive)
            return;
        Dispose();
        OnClose?.Invoke();
    }

    /// <summary>
    /// With an offer the promotions are shifted by one: slot 3 is _infoList[2], while without an
    /// offer it is _infoList[3].
    /// </summary>
    public void OnCellSelected(int slot)
    {
        if (_spOffer is null)
            Select(_infoList[slot]);
        else if (slot > 0)
            Select(_infoList[slot - 1]);
        else
            Select(_spOffer);
    }

    void Select(SpecialOffer offer)
    {
        var promotionId = offer.related_xpromo_id;
        var record = Manager.GetUserPromo(promotionId);
        // An offer tied to no promotion needs no record. A record in progress that was made as a
        // normal request has its type updated first, a missing one is requested as a special
        // offer, and any other is left as it is. Where Manager is asked, the offer is followed
        // only in the callback, so the popup stays open until then.
        if (promotionId <= 0)
            Follow(offer);
        else if (record is { Status: Status.progressing, RequestType: RequestType.Normal })
            Manager.UpdateUserPromoTypes(_ => Follow(offer), [record.id]);
        else if (record is null)
            Manager.RequestUserPromo(
                _ => Follow(offer),
                $"{promotionId}",
                RequestType.SpOffer,
                Server.Path.TreasurePopup_SpecialOffer
            );
        else
            Follow(offer);
    }

    /// <summary>
    /// A link goes before the app. It only opens the browser and leaves the popup open, whereas
    /// LeaveFor closes it.
    /// </summary>
    void Follow(SpecialOffer offer)
    {
        if (Util.IsNullOrEmpty(offer.link_url))
            LeaveFor(offer.dest_app_id);
        else
            GoToURL(offer.link_url);
    }

    void Select(Xpromo promotion)
    {
        // Without a record the pattern matches neither status, so this is false.
        var isTakenUp = Manager.GetUserPromo(promotion.id)?.Status is Status.progressing or Status.complete;
        // Links to apps come first: they ask for no record and leave the popup open. A promotion
        // already taken up, or outside its dates, leads to its app without a new request.
        if (promotion.RequiredKey == RequiredKey.app_link)
            Manager.GoToApp(promotion.dest_app_id);
        else if (isTakenUp || !promotion.IsAvailableDate(GetNow()))
            LeaveFor(promotion.dest_app_id);
        else
            Manager.RequestUserPromo(
                _ => LeaveFor(promotion.dest_app_id),
                $"{promotion.id}",
                RequestType.Normal,
                Server.Path.TreasurePopup_Normal
            );
    }

    /// <summary>
    /// If the popup was closed before an answer came, Close does nothing but the app is still
    /// opened.
    /// </summary>
    void LeaveFor(int appId)
    {
        Close();
        Manager.GoToApp(appId);
    }

    /// <summary>Anything but a web address is refused.</summary>
    public static void GoToURL(string url) => Zemvora2.Browser.Open(url);

    /// <summary>The list's own log is silent.</summary>
    public static void PrintLog(string text) { }

    public static void PrintLogFormat(string format, params object?[] arguments) { }
}
