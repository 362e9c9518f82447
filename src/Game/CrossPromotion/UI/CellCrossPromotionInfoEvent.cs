/*
 * Fills the cell of the special offer and runs its countdown. SetInfo writes the label, texts and
 * pictures, stops a countdown left from an earlier fill and puts the time plate back to its narrow
 * form. SetEventData then starts Co_EventCounter, which widens the plate and lets
 * OfferLooks.Co_CountDown write the two time labels until the end has passed. SetEventData has to
 * come after SetInfo, which would otherwise stop the new counter and hide its labels again.
 */
namespace CrossPromotion.UI;

/// <summary>The special offer at the head of the list, with its label and the time that is left.</summary>
public sealed partial class CellCrossPromotionInfoEvent : CellCrossPromotionInfo
{
    /// <summary>
    /// A member's place is its index in m_Img and its name is looked up in the layout, so neither
    /// can change alone.
    /// </summary>
    public new enum IMG
    {
        banner,
        doing,
        TimeBack,
        Event,
        confirm,
        reward_icon,
    }

    public new enum TXT
    {
        info,
        event_label,
        event_label_debussy,
        reward_label,
        reward_label_won,
        index,
        target_name,
        bg_line,
    }

    public delegate void EVENT_Timer();
    public delegate DateTime EVENT_DateTime();

    const float PlateWidth = 94,
        PlateWidthWithTime = 224;

    /// <summary>
    /// Eight units left of the default place, for when reward_label_won is showing.
    /// </summary>
    static readonly Vector2 _iconBesideUnit = reward_icon_defalut_pos - new Vector2(8, 0);

    Step? _counter;

    public override Type EnumTextType => typeof(TXT);
    public override Type EnumImageType => typeof(IMG);

    public Label this[TXT id] => m_Txt[(int)id];
    public Image this[IMG id] => m_Img[(int)id];

    protected override CommonParts Parts =>
        new(
            this[IMG.banner],
            this[IMG.confirm],
            this[IMG.reward_icon],
            this[TXT.index],
            this[TXT.target_name],
            this[TXT.info],
            this[TXT.reward_label],
            this[TXT.reward_label_won]
        );

    /// <summary>An offer is never done, so the label of a done cell's button does not show.</summary>
    public void SetInfo(
        int slot,
        string bannerUrl,
        string rewardIconUrl,
        string info,
        string? rewardValue,
        string? buttonLabel,
        int label,
        bool isDoing,
        int destAppId
    )
    {
        OfferLooks.ShowLabel(this[IMG.Event], label);
        ShowTexts(slot, destAppId, info, rewardValue);
        if (this[TXT.reward_label_won].Object.ActiveSelf)
            this[IMG.reward_icon].Object.Rect!.Anchored = _iconBesideUnit;
        this[IMG.doing].IsEnabled = isDoing;
        // The cell may be filled again while it still counts; the old routine would go on writing
        // the labels and call its own onTimerEnd.
        _counter?.Stop();
        this[IMG.TimeBack].Object.Rect!.Width = PlateWidth;
        Enable(false, this[TXT.event_label], this[TXT.event_label_debussy], this[TXT.bg_line]);
        SetUrlImages(bannerUrl, rewardIconUrl);
    }

    public void SetEventData(EVENT_Timer? onTimerEnd, EVENT_DateTime getUtcNow, DateTime end) =>
        _counter = Run(Co_EventCounter(onTimerEnd, getUtcNow, end));

    IEnumerator Co_EventCounter(EVENT_Timer? onTimerEnd, EVENT_DateTime getUtcNow, DateTime end)
    {
        Enable(true, this[IMG.TimeBack], this[TXT.bg_line]);
        this[IMG.TimeBack].Object.Rect!.Width = PlateWidthWithTime;
        yield return OfferLooks.Co_CountDown(
            end,
            getUtcNow.Invoke,
            this[TXT.event_label],
            this[TXT.event_label_debussy]
        );
        // Cleared before the callback, because the popup passes its own SetInfo, which fills this
        // cell again and may start another counter. Clearing it afterwards would lose the handle
        // of that new one.
        _counter = null;
        onTimerEnd?.Invoke();
    }
}
