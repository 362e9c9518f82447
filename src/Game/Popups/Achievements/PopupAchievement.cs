/*
 * Fills the head of the popup from the player's star experience and leaves the list of stages to
 * the table view. PrevOpen fills both and holds scrolling back until PostOpen; the list is filled
 * once more shortly after opening begins. Closing refreshes the map's achievement view, since
 * rewards may have been taken here.
 */
using ServerStatics;
using Zemvora2.ClientDatas;
using Zemvora2.WorldMap;

namespace Zemvora2;

/// <summary>The player's star level, and the rewards for three stars in the world that the map shows.</summary>
public sealed partial class PopupAchievement : KzmPopup
{
    /// <summary>
    /// The bar is 26 wide when empty and 278 when full; half the stars give 152.
    /// </summary>
    const float EmptyGaugeWidth = 26,
        GaugeSpan = 252;
    const double SettleSeconds = 0.01;

    public static bool IsFullLevel => Me.Instance.StarLevel == Statics.Instance.star_level.Count;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        ResetStarLevel();
        ResetTableView();
        _tableView.Scroll.CanScroll = false;
        Run(Co_ResetWhenSettled());
    }

    protected override void PostOpen()
    {
        base.PostOpen();
        _tableView.Scroll.CanScroll = true;
    }

    protected override void PostClose() => WorldMapSceneMain.Instance?.BottomUI.RefreshAchievementView();

    IEnumerator Co_ResetWhenSettled()
    {
        yield return Wait.Seconds(SettleSeconds);
        ResetTableView();
    }

    public void ResetTableView()
    {
        _tableView.ResetListView();
        // Goes back to the top, even if the table has just scrolled to its button.
        _tableView.LocateCell(0, ERangeAnchor.FRONT, 0);
    }

    public void ResetStarLevel()
    {
        var me = Me.Instance;
        var level = me.StarLevel;
        AIMG_StarLevelIcon.ShowStarLevel(level);
        TXT_StarLevel.Text = "POPUP_STARLEVEL_CAPTION".Locale(level);
        TXT_StarLevelName.Text = StarLevelLooks.NameOf(level);
        TXT_CoinBonus.Text = $"{level}";
        TXT_NeedExp.Text = $"x{me.DestStarExp - me.CurrentStarExp}";
        ShowGauge(me.CurrentStarExp, me.DestStarExp);

        var levels = Statics.Instance.star_level;
        // At the last level the gauge drawn above is replaced by a full one, sized by the step
        // between two rows: with 900 and 1000 it reads "100/100". If either row is missing, the
        // first gauge stays.
        if (IsFullLevel && levels.TryGetValue(level - 2, out var from) && levels.TryGetValue(level - 1, out var to))
            ShowGauge(to.exp - from.exp, to.exp - from.exp);
        TXT_nextLevel.SetActive(!IsFullLevel);
        OBJ_needed.SetActive(!IsFullLevel);
        TXT_allDone.SetActive(IsFullLevel);
    }

    void ShowGauge(int stars, int span)
    {
        TXT_ExpGauge.Text = $"{stars}/{span}";
        // A span of zero leaves the bar empty rather than dividing by it, and surplus stars can't
        // push it past its end.
        var share = span > 0 ? Math.Min(1, (float)stars / span) : 0;
        IMG_ExpGauge.Object.Rect!.Width = share * GaugeSpan + EmptyGaugeWidth;
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Close();
        else if (button == BTN_ShowMedalInfo)
            PopupManager.Instance.Show<PopupAchievementStarLevel>();
    }
}
