/*
 * Keeps which item is in hand and shows how many of each are left. A press reaches OnButtonEvent,
 * which selects an item, puts it back or opens a purchase, depending on the state of the engine
 * and of a lesson. The choice lives in the IsSelected flags of _items; ActiveItemController reads
 * it when the board is touched and calls UnuseItem once its routine is through. Init has to run
 * first, because Engine and _items depend on it.
 */
using static Zemvora2.EItemSubType;

namespace Zemvora2;

/// <summary>The bar below the board: the items to use in play. It only picks one; what the item does is the matter of <see cref="ActiveItemController"/>.</summary>
public sealed partial class InGameBottomUI : KzmUI, IBackKeyListener
{
    /// <summary>An item and its place in the bar.</summary>
    sealed class SelectedItem(EItemSubType type, Button button, Button buy, Label count, DragonBonesAnimation effect)
    {
        /// <summary>
        /// The saved key carries the item's number, so each item remembers its own help separately.
        /// </summary>
        readonly string _sawTutorial = $"SelectedItem_{(int)type}";

        public EItemSubType Type => type;
        public Button Button => button;
        public Button Buy => buy;
        public Label Count => count;
        public bool IsSelected { get; private set; }

        /// <summary>The player has been told what the item does.</summary>
        public bool isSawTutorial => PlayerPrefsHelper.GetInt(_sawTutorial, 0) == 1;

        public void SawTutorial() => PlayerPrefsHelper.SetInt(_sawTutorial, 1);

        /// <summary>
        /// Doesn't touch the other items; SelectItem clears them first, which keeps at most one in
        /// hand.
        /// </summary>
        public void Select(bool selected)
        {
            IsSelected = selected;
            effect.SetActive(selected);
            if (selected)
                effect.GotoAndPlay("play");
        }
    }

    /// <summary>Ends the names of a lesson's copies of the item buttons.</summary>
    public const string TutorialSuffix = "_tutorial";

    GameManager _gameManager = null!;
    SelectedItem[] _items = [];

    GameEngine Engine => _gameManager.gameEngine;

    /// <summary>
    /// The manager is stored first because Engine reads it, and the items are built before
    /// RefreshItemCount, which loops over them.
    /// </summary>
    public void Init(GameManager manager)
    {
        _gameManager = manager;
        TXT_Stage.Text = $"{StageDataManager.it.GetStageIndex()}";
        _items =
        [
            new(ACTIVE_CIRCLE_BLIV, BTN_btnItem1, BTN_btnBuyItem1, TXT_txtItemCount1, DB_effect1),
            new(ACTIVE_CLICK_BLIV, BTN_btnItem2, BTN_btnBuyItem2, TXT_txtItemCount2, DB_effect2),
            new(ACTIVE_STRIPE_BLIV, BTN_btnItem3, BTN_btnBuyItem3, TXT_txtItemCount3, DB_effect3),
            new(ACTIVE_CHANGE_BLIV, BTN_btnItem4, BTN_btnBuyItem4, TXT_txtItemCount4, DB_effect4),
        ];
        RefreshItemCount();
        OBJ_debug.SetActive(!KzmBuildSettings.IsService);
        ShowMode();
    }

    public List<SceneObject> GetOBJButton() => OBJ_button;

    /// <summary>
    /// Shows either the buy button or the count, never both. The controller subtracts unconfirmed
    /// uses, so with 3 on the server and 1 use unconfirmed the label says 2. It also calls this
    /// again when a use is reported and when the answer arrives.
    /// </summary>
    public void RefreshItemCount()
    {
        // Without a controller there are no counts to read, so the buttons stay as they are.
        if (Engine.ActiveItemController is not { } controller)
            return;
        foreach (var item in _items)
        {
            var count = controller.GetItemCount(item.Type);
            item.Buy.SetActive(count < 1);
            item.Count.SetActive(count >= 1);
            item.Count.Text = $"{count}";
        }
    }

    // --- the chosen item --------------------------------------------------------

    public EItemSubType GetSelectedActiveItem() => Array.Find(_items, static item => item.IsSelected)?.Type ?? UNKNOWN;

    public bool IsItemSelected => GetSelectedActiveItem() != UNKNOWN;

    /// <summary>
    /// A press means one of three things, tested in this order: buy when none is left, put back
    /// when the item is already in hand, otherwise take it instead of the current one.
    /// </summary>
    void SelectItem(SelectedItem item)
    {
        if (Engine.ActiveItemController!.GetItemCount(item.Type) < 1)
        {
            BuyItem(item);
            return;
        }
        if (item.IsSelected)
        {
            UnuseItem(item.Type, forceStopEngine: true);
            HideActiveItemInfo();
            return;
        }
        UnuseItemAll();
        item.Select(true);
        if (!item.isSawTutorial)
        {
            // Noted before the popup opens, so the help comes by itself only on the first
            // selection.
            item.SawTutorial();
            ShowHelp(item.Type);
        }
        ShowActiveItemInfo();
    }

    /// <summary>Lets go of one item.</summary>
    public void UnuseItem(EItemSubType type, bool forceStopEngine)
    {
        Array.Find(_items, item => item.Type == type)?.Select(false);
        // TakeTouch asks for a waiting second cell before it looks at the selection, so a wait
        // left standing would still swallow the next touch on the board.
        if (type == ACTIVE_CHANGE_BLIV)
            Engine.ActiveItemController?.StopWaitingForSecondChangeBliv();
        // The controller's routine passes false because it settles IS_RUNNING itself: an item that
        // has set off a turn must leave the engine running.
        if (forceStopEngine)
            Engine.IS_RUNNING = false;
    }

    /// <summary>Puts the chosen item back. A lesson waits for it, so there it stays in hand.</summary>
    public bool OnBackButton()
    {
        if (!IsItemSelected || Engine.IsTutorialRunning())
            return false;
        // While the stripe item asks for a direction, back ends only the question. Its routine
        // then wakes, hides the bubbles and puts the item back through UnuseItem.
        if (Engine.ActiveItemController!.StopAskingForDirection())
            return true;
        if (!Engine.AcceptsBarButtons)
            return false;
        UnuseItemAll();
        return true;
    }

    void UnuseItemAll()
    {
        foreach (var item in _items)
            item.Select(false);
        Engine.ActiveItemController?.StopWaitingForSecondChangeBliv();
        HideActiveItemInfo();
    }

    /// <summary>Says what the chosen item does.</summary>
    public void ShowActiveItemInfo()
    {
        // With nothing in hand there is nothing to describe, and the panel is left as it was.
        if (Array.Find(_items, static item => item.IsSelected) is not { } item)
            return;
        OBJ_ActiveItemInfo.SetActive(true);
        // Only X changes, so the pointer moves under the chosen button's column and keeps its
        // height.
        ABC_tip_point.Object.Rect!.Anchored = ABC_tip_point.Object.Rect.Anchored with
        {
            X = item.Button.Object.Position2.X,
        };
        TXT_txtItemName.Text = Statics.Instance.item[(int)item.Type].name.Locale();
        TXT_txtItemComment.Text = $"ACTIVE_ITEM_DESC_{(int)item.Type}".Locale();
    }

    public void HideActiveItemInfo() => OBJ_ActiveItemInfo.SetActive(false);

    static void ShowHelp(EItemSubType item)
    {
        // The help button passes the current selection, which is UNKNOWN when no item is in hand.
        if (item != UNKNOWN)
            PopupManager.Instance.Show<PopupActiveItemTutorial>(popup => popup.SetInfo(item));
    }

    void BuyItem(SelectedItem item)
    {
        // Any item in hand is put back before the shop opens, so a touch after the purchase isn't
        // spent on it.
        UnuseItemAll();
        Zemvora2Analytics.UpdateFrom("/popup/ingame_buy_item");
        var type = (EInGameItemType)item.Type;
        // The coupon goes first; the ordinary purchase follows when there is none or when the
        // player declines it.
        if (!CheckFrugalPackage(type))
            ShowBuyPopup(type);
    }

    /// <summary>Offers the player's discount coupon for this item; false when there is none.</summary>
    bool CheckFrugalPackage(EInGameItemType type) =>
        PackageCoupon.TryOffer((int)type, used: RefreshIfAlive, declined: () => ShowBuyPopup(type));

    void ShowBuyPopup(EInGameItemType type) =>
        PopupManager.Instance.Show<PopupItemBuySpace>(
            popup => popup.SetInfo(type, ERandomBoxItemType.UNKNOWN, inRefreshCallback: null),
            result =>
            {
                // The counts are read again whatever the result, while the result popup needs a
                // success.
                RefreshIfAlive();
                if (result.CheckAsBoolean(PopupItemBuyBase.PARAM_KEY_SUCCESS))
                    PopupManager.Instance.Show<PopupBuyItemResult>(
                        param: KZMCommon.Hash(PopupBuyItemResult.PARAM_KEY_ITEM_ID, type)
                    );
            }
        );

    /// <summary>
    /// Popups answer later, when the bar may be gone already; its labels must not be touched then.
    /// </summary>
    void RefreshIfAlive()
    {
        if (IsAlive)
            RefreshItemCount();
    }

    // --- buttons --------------------------------------------------------------------

    /// <summary>There is something of the end bonus to skip.</summary>
    public void ActivateLastBlivSkipButton() => BTN_skipLastBliv.SetActive(true);

    /// <summary>
    /// The order of the checks decides what a press may do. A cleared game ignores everything, the
    /// skip button works without asking AcceptsBarButtons, and a lesson takes only its copies of
    /// the item buttons. The rest needs an engine that accepts the bar.
    /// </summary>
    public override void OnButtonEvent(Button button)
    {
        if (GameEngine.IS_CLEARED)
            return;
        if (button == BTN_skipLastBliv)
        {
            // Locked at once, so a second press can't ask for the skip again.
            button.IsInteractable = false;
            Engine.SkipLastBliv();
            return;
        }
        if (Engine.IsTutorialRunning())
        {
            // The tutorial shows copies of the item buttons, which report here.
            if (Array.Find(_items, item => button.Name == item.Button.Name + TutorialSuffix) is not { } wanted)
                return;
            SelectItem(wanted);
            _gameManager.inGameTutorial!.Next();
            return;
        }
        if (!Engine.AcceptsBarButtons)
            return;
        if (Array.Find(_items, item => button == item.Button) is { } pressed)
            SelectItem(pressed);
        else if (Array.Find(_items, item => button == item.Buy) is { } missing)
            BuyItem(missing);
        else if (button == BTN_btnItemHelp)
            ShowHelp(GetSelectedActiveItem());
        else if (button == BTN_btnExtra)
        {
            // Buys more of the item in hand; without one the button does nothing.
            if (Array.Find(_items, static item => item.IsSelected) is { } more)
                BuyItem(more);
        }
        else if (button == BTN_btnCancel)
            UnuseItemAll();
        else
            OnDebugButton(button);
    }

    /// <summary>
    /// Receives each press that no other branch has claimed. Changing the mode leaves the debug
    /// panel open; the other choices close it before they act.
    /// </summary>
    void OnDebugButton(Button button)
    {
        if (button == BTN_btnModeChange)
        {
            _gameManager.ChangeMode();
            ShowMode();
            return;
        }
        OBJ_debug.SetActive(false);
        if (button == BTN_btnLastBliv)
            Engine.gameFlowController!.AddFlow(EGameFlow.FLOW_LAST_BLIV_STEP1);
        else if (button == BTN_btnFail)
            _gameManager.ExitGame(null, isClear: false, isUpdate: true, isCheckException: false);
        else if (StageDataManager.it.GetGoalInfo() is { } goal)
        {
            // The score is set to the threshold of the chosen star before the game exits as
            // cleared: index 0 gives the first star's score, 1 the second's, any other the
            // third's.
            GameInfo.INDEX_SCORE = BTN_btnClearStar.IndexOf(button) switch
            {
                0 => goal.gScore_Star1,
                1 => goal.gScore_Star2,
                _ => goal.gScore_Star3,
            };
            _gameManager.ExitGame(null, isClear: true, isUpdate: true, isCheckException: false);
        }
    }

    void ShowMode() => TXT_Mode.Text = GameInfo.TEST_MODE ? "테스트모드" : "일반모드";
}
