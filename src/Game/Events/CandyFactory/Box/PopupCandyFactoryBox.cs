/*
 * Draws the box that the factory state holds and routes its buttons. Show opens the popup and
 * SetInfo sets the mode, which decides the layout and what follows: PACK starts the combos,
 * FROM_MAKE marks the row to be filled next. Refresh redraws everything from Factory.box and also
 * serves after a repack. _box keeps the drawn text, so that the packing steps can tell when the
 * server's box has changed.
 */
using static KZMAds.AdsManager.ERewardVideoPlacementId;
using static KZMGameEventMachine.GameEventMachine_CANDY_FACTORY;
using static Zemvora2.CandyFactoryPrompts;

namespace Zemvora2;

/// <summary>The gift box of five by five candies: to look into, or, when it is full, to repack and to send off.</summary>
public sealed partial class PopupCandyFactoryBox : KzmPopup
{
    public enum EMode
    {
        NONE,
        IDENTIFY,
        PACK,
        FROM_MAKE,
    }

    public enum ERepackType
    {
        FREE = 0,
        RUBY = 1,
        ADS = 999,
    }

    /// <summary>
    /// Indexed by row, so it needs ROW_COUNT entries.
    /// </summary>
    static readonly float[] WILL_PLACE_Y = [203, 112, 21, -69, -160];
    static readonly Vector2 _scoreAbove = new(0, 380),
        _scoreBelow = new(0, -235);

    EMode _mode;

    /// <summary>The box as it is drawn.</summary>
    string _box = "";

    /// <summary>A repack or the finish.</summary>
    Step? _action;

    /// <summary>With its lines counted; 0 until the display of the combos begins.</summary>
    public int score { get; private set; }

    /// <summary>
    /// A step that was never started counts as not busy.
    /// </summary>
    public bool IsBusy => _action is { IsDone: false } || _combos is { IsDone: false };

    static CandyTries Repacks =>
        new(Factory.box_repack_cnt.ToInt(), Current?.CandyFactoryEvent?.repackaging_ruby ?? "");

    public static IWait Show(EMode mode) =>
        PopupManager.Instance.ShowUntilClosed<PopupCandyFactoryBox>(popup => popup.SetInfo(mode));

    public void SetInfo(EMode mode)
    {
        _mode = mode;
        Refresh();
        if (mode == EMode.FROM_MAKE)
            ShowWillPlace();
        else if (mode == EMode.PACK)
            StartCombos();
    }

    void Refresh()
    {
        // TryFinish sends score, so the refresh of a full box has to be followed by StartCombos,
        // which sets it anew.
        score = 0;
        _box = Factory.box;
        SetAds();
        SetLayout();
        SetCandies();
        SetRepackButton();
    }

    void SetAds() => OfferAdvert(BTN_ads, CANDY_FACTORY_REPACK_BOX, _mode == EMode.PACK && !Repacks.IsAdsWatched);

    void SetLayout()
    {
        var isPacking = _mode == EMode.PACK;
        IMG_score.Object.Rect!.Anchored = isPacking ? _scoreAbove : _scoreBelow;
        OBJ_pack.SetActive(isPacking);
        BTN_tuto.SetActive(isPacking);
        BTN_close.SetActive(!isPacking);
        IMG_title.SetActive(!isPacking);
        CG_willPlace.SetActive(false);
        HideCombo();
    }

    void SetCandies()
    {
        var ids = GetCandyIdList(_box) ?? [];
        OBJ_candy.SetActive(ids.Count > 0);
        foreach (var (place, image) in IMG_candy.Index())
        {
            // Places beyond the list get no sprite and are switched off, so a part-filled box
            // shows gaps.
            image.Sprite = place < ids.Count ? AIMG_candy.GetSprite($"candy_{ids[place]}") : null;
            image.IsEnabled = image.Sprite is not null;
        }
        var sum = GetCandyScoreSum(_box);
        _rollingText.Roll(sum, sum);
    }

    void SetRepackButton()
    {
        // Null means that the price list is used up, 0 that the next repack is free. A comparison
        // of null with 0 is false, so neither the free label nor the price shows then.
        var price = Repacks.NextPrice;
        BTN_repack.SetActive(price is not null);
        IMG_repackDisabled.SetActive(price is null);
        TXT_free.SetActive(price == 0);
        OBJ_repack.SetActive(price > 0);
        TXT_ruby.Text = $"{price}";
    }

    void ShowWillPlace()
    {
        // With a BoxCount of 10 the row is 2, at height 21; 25 gives 5, and a full box has no row
        // to mark.
        var row = BoxCount / CandyBoard.COL_COUNT;
        if (row >= CandyBoard.ROW_COUNT)
            return;
        CG_willPlace.SetActive(true);
        CG_willPlace.Object.Rect!.SetAnchoredPositionY(WILL_PLACE_Y[row]);
        Run(CandyFactoryEffects.Co_GlowHighlight(alpha => CG_willPlace.Alpha = alpha));
    }

    /// <summary>
    /// While packing, the back button is refused without asking the base class.
    /// </summary>
    public override bool OnCloseBackButton() => _mode is EMode.IDENTIFY or EMode.FROM_MAKE && base.OnCloseBackButton();

    public override void OnButtonEvent(Button button)
    {
        if (IsBusy)
            return;
        if (button == BTN_close)
            Exit();
        else if (button == BTN_ok)
            TryFinish();
        else if (button == BTN_repack)
            ConfirmRepack();
        else if (button == BTN_ads)
            TryRepackByAds();
        else if (button == BTN_tuto)
            PopupCandyFactoryTuto.Show(PopupCandyFactoryTuto.EMode.PACK);
    }

    [GallerySample]
    internal static void ShowSample() => Show(EMode.FROM_MAKE);
}
