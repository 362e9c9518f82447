/*
 * Fills one cell of the promotion list and reports a tap with the cell's index. SetInfo writes the
 * texts, asks for the banner and the reward icon, and then settles what the plate shows: the
 * reward, or a label when there is none. The shared helpers reach the controls through Parts, so a
 * derived cell with other slots can use them by overriding it. Dispose returns the borrowed
 * pictures and restores the icon's place.
 */
namespace CrossPromotion.UI;

/// <summary>One promotion in the list: its banner, its app, what to do and the reward.</summary>
public partial class CellCrossPromotionInfo : UIMono
{
    public enum IMG
    {
        banner,
        doing,
        confirm,
        reward_icon,
    }

    public enum BTN
    {
        collider,
    }

    public enum TXT
    {
        index,
        target_name,
        info,
        reward_label,
        reward_label_won,
        confirm_label,
    }

    public enum Status
    {
        None,
        Doing,
        Done,
    }

    public delegate void EVENT_CELL_SELECT(int slot);

    /// <summary>The controls that both kinds of cell have, each in other slots.</summary>
    protected sealed record CommonParts(
        Image Banner,
        Image Confirm,
        Image RewardIcon,
        Label Index,
        Label Name,
        Label Info,
        Label Reward,
        Label Unit
    );

    /// <summary>The index of a template that is not in use.</summary>
    public const int Unused = -1;
    const float NameMargin = 12,
        RewardGap = 10;

    /// <summary>
    /// Where Dispose puts the reward icon back, since laying out the reward moves it.
    /// </summary>
    protected static readonly Vector2 reward_icon_defalut_pos = new(-38, 2);

    readonly BorrowedPicture _banner = new();
    readonly BorrowedPicture _rewardIcon = new();

    public EVENT_CELL_SELECT? OnSelected { get; set; }
    /// <summary>
    /// ShowTexts sets it to the slot, and OnSelected receives it on a tap.
    /// </summary>
    public int index { get; set; } = Unused;

    /// <summary>The steps from cell to cell in a row and in a column.</summary>
    public virtual float width => 185;
    public virtual float height => 225;

    public override Type EnumTextType => typeof(TXT);
    public override Type EnumImageType => typeof(IMG);
    public override Type EnumButtonType => typeof(BTN);

    public Label this[TXT id] => m_Txt[(int)id];
    public Image this[IMG id] => m_Img[(int)id];
    public Button this[BTN id] => m_Btn[(int)id];

    /// <summary>
    /// Each read builds a new record, so methods that need several controls read it once into a
    /// local.
    /// </summary>
    protected virtual CommonParts Parts =>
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

    public virtual void SetInfo(
        int slot,
        string bannerUrl,
        string rewardIconUrl,
        string? info,
        string? rewardValue,
        string? buttonLabel,
        Status status,
        int destAppId
    )
    {
        ShowTexts(slot, destAppId, info, rewardValue);
        // A finished promotion shows no reward, even when it has an icon.
        var hasReward = status != Status.Done && !Util.IsNullOrEmpty(rewardIconUrl);
        // Has to come before the plate is enabled below, because it hides the plate. Without a
        // reward it passes null, and then no picture will arrive to show it again.
        SetUrlImages(bannerUrl, hasReward ? rewardIconUrl : null);
        this[IMG.doing].IsEnabled = status == Status.Doing;
        // A null label leaves the text that is already there.
        this[TXT.confirm_label].Text = buttonLabel ?? this[TXT.confirm_label].Text;
        this[TXT.confirm_label].IsEnabled = !hasReward;
        if (!hasReward)
            this[IMG.confirm].IsEnabled = true;
    }

    public override void OnButtonEvent(int buttonId)
    {
        if (buttonId == (int)BTN.collider)
            OnSelected?.Invoke(index);
    }

    /// <summary>
    /// Just marks the cell as unused; its pictures stay borrowed until Dispose.
    /// </summary>
    public void Reset() => index = Unused;

    public virtual void Dispose()
    {
        _banner.GiveBack();
        _rewardIcon.GiveBack();
        Parts.RewardIcon.Object.Rect!.Anchored = reward_icon_defalut_pos;
    }

    /// <summary>
    /// Returns the pictures but, unlike Dispose, leaves the icon's position alone, as the cell
    /// won't be shown again.
    /// </summary>
    protected override void OnDestroy()
    {
        _banner.GiveBack();
        _rewardIcon.GiveBack();
    }

    protected void ShowTexts(int slot, int destAppId, string? info, string? rewardValue)
    {
        var parts = Parts;
        index = slot;
        // Slots count from 0 and the shown number from 1, so slot 0 reads "01".
        parts.Index.Text = $"{slot + 1:00}";
        parts.Name.Text = Manager.GetDestAppName(destAppId);
        // Measured after the text is set, or the width would fit the previous name.
        parts.Name.Object.Rect!.Width = parts.Name.PreferredSize.X + NameMargin;
        parts.Info.Text = info ?? "";
        parts.Info.IsEnabled = !Util.IsNullOrEmpty(info);
        ShowReward(parts, rewardValue ?? "");
    }

    /// <summary>The unit of a large count has a label of its own, behind the number.</summary>
    static void ShowReward(CommonParts parts, string value)
    {
        string[] units = [Manager.GetUIText(Util.TenThousandKey), Manager.GetUIText(Util.HundredMillionKey)];
        // If a unit's text were "K", the value "50K" would split into "50" and "K". Without a
        // match the unit is empty and the whole value stays in the number.
        var unit = Array.Find(units, unit => value.EndsWith(unit, StringComparison.Ordinal)) ?? "";
        parts.Reward.Text = value[..^unit.Length];
        parts.Unit.Text = unit;
        parts.Unit.Object.SetActive(unit.Length > 0);
        // Half of this width shifts icon and number to the left, which makes room for the unit:
        // one 20 wide shifts them by 10.
        var unitWidth = unit.Length > 0 ? parts.Unit.PreferredSize.X : 0;
        Util.FitIconTextPositionX(parts.RewardIcon, parts.Reward, -unitWidth / 2, RewardGap);
        // Reads the number's new position, so it has to follow the fitting above.
        parts.Unit.Object.Position2 = new(parts.Reward.Object.Position2.X + parts.Reward.PreferredSize.X, 0);
    }

    /// <summary>The reward and its plate show once its icon is there.</summary>
    protected void SetUrlImages(string bannerUrl, string? rewardIconUrl)
    {
        var parts = Parts;
        // Hidden before the icon is asked for; done afterwards, it would undo the callback if the
        // picture came at once.
        Enable(false, parts.Confirm, parts.Reward, parts.Unit);
        _rewardIcon.Ask(rewardIconUrl, parts.RewardIcon, () => Enable(true, parts.Confirm, parts.Reward, parts.Unit));
        _banner.Ask(bannerUrl, parts.Banner);
    }
}
