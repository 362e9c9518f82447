/*
 * Shows one batch of candies and carries it through the reveal, changes to single candies and the
 * move into the box. SetInfo reveals a batch passed to it, while SetInfoWithReConnect draws the
 * one in the server model; both call Init first, which loads the prices. Presses arrive in
 * OnButtonEvent, and the running coroutine is held in _action, so a second job can't start beside
 * it.
 */
using static KZMAds.AdsManager.ERewardVideoPlacementId;
using static KZMGameEventMachine.GameEventMachine_CANDY_FACTORY;
using static Zemvora2.CandyFactoryPrompts;

namespace Zemvora2;

/// <summary>A batch on its tray. The player may change single candies, and leaves only by putting the batch into the box.</summary>
public sealed partial class PopupCandyFactoryMake : KzmPopup
{
    public enum EMakeType
    {
        NONE = -1,
        JUICE = 0,
        RUBY = 1,
        ADS = 999,
    }

    public enum ERemakeType
    {
        NONE = -1,
        FREE = 0,
        RUBY = 1,
        ADS = 999,
    }

    CandyMadeInfo _candyMadeInfo = new();
    string _costs = "";

    /// <summary>The reveal, a change or the keeping: one at a time.</summary>
    Step? _action;

    public bool IsBusy => _action is { IsDone: false };

    List<CandyInfo> Candies => _candyMadeInfo.candyInfoList;
    List<int> MatchedPositions => _candyMadeInfo.upgradedInfo.upgradedIndexList;
    /// <summary>
    /// Built anew on each read, so it follows the server's count of changes, while the prices stay
    /// those that Init copied into _costs.
    /// </summary>
    CandyTries Changes => new(Factory.candy_make_cnt.ToInt(), _costs);
    bool IsCandyUpgradedAll => MatchedPositions.Count == CandyMadeInfo.CandyCount;

    public static IWait ShowWaitingBatch() =>
        PopupManager.Instance.ShowUntilClosed<PopupCandyFactoryMake>(static popup => popup.SetInfoWithReConnect());

    /// <summary>Reveals a batch that has just been made.</summary>
    public void SetInfo(CandyMadeInfo batch)
    {
        Init();
        // Has to follow Init, because Init calls SetAds, which decides on BTN_ads again.
        SetButtonsActive(false);
        BTN_box.SetActive(false);
        _candyMadeInfo = batch;
        UpgradeCandyInfo(batch, ignoreUpgraded: false);
        _action = Run(Co_Reveal());
    }

    /// <summary>Shows the batch that waits on the server.</summary>
    public void SetInfoWithReConnect()
    {
        Init();
        Refresh();
    }

    public void Init()
    {
        BTN_box.DisabledSprite = null; // it keeps its own picture while it is grey
        _costs = Current?.CandyFactoryEvent?.change_candy_ruby ?? "";
        SetAds();
        HideComponents();
    }

    public void Refresh()
    {
        // The candies come first, since the advert and the price below both depend on
        // IsCandyUpgradedAll.
        DisplayCandyFromServerModel();
        SetAds();
        SetButtonText();
    }

    protected override void PrevOpen()
    {
        if (Current?.CandyFactoryEvent is not null)
            return;
        Zemvora2Debug.Log("[ PopupCandyMake ] [ PrevOpen ] machine.CandyFactoryEvent is null.");
        Close();
    }

    public override bool OnCloseBackButton() => false;

    public override void OnButtonEvent(Button button)
    {
        // Handled before the busy check, as a running _action would otherwise swallow the choice.
        // There is no return, so the press still goes through the checks below.
        if (_isChoosing)
            Choose(button);
        if (IsBusy)
            return;

        if (button == BTN_ok)
            _action = Run(TryBoxAdd());
        else if (button == BTN_changeCandy)
            TryChangeCandy();
        else if (button == BTN_ads)
            TryChangeCandyByAds();
        else if (button == BTN_box)
            PopupCandyFactoryBox.Show(PopupCandyFactoryBox.EMode.FROM_MAKE);
        else if (button == BTN_tuto)
            PopupCandyFactoryTuto.Show(PopupCandyFactoryTuto.EMode.MAKE);
    }

    IEnumerator TryBoxAdd()
    {
        // Score and ids are taken once, before the request, so the score sent is the sum for
        // exactly the ids sent.
        var ids = GetCandyUpgradedString(_candyMadeInfo);
        var score = GetScoreForServer(GetCandyScoreSum(ids));
        if (score == 0)
        {
            Zemvora2Debug.LogError("[ PopupCandyFactoryMake.TryBoxAdd ] score sum can not be zero.");
            Exit();
            yield break;
        }
        if (!CheckContestPeriod(whenTold: Exit))
            yield break;

        var added = CandyFactoryCalls.Request(done =>
            Server.Instance.candyfactory_box_add(CandyFactoryCalls.LoggingScore(done), score, ids)
        );
        yield return added;
        // After a failure the factory is fetched again. If it holds no candy any more, nothing is
        // left to keep and the popup leaves as after a success; otherwise it redraws the batch and
        // the player can press again.
        if (!added.IsSuccess)
            yield return CandyFactoryCalls.FetchFactory();
        if (added.IsSuccess || Factory.candy.IsNullOrEmpty())
            Exit();
        else
            Refresh();
    }

    void SetButtonsActive(bool isOn)
    {
        BTN_ok.SetActive(isOn);
        BTN_tuto.SetActive(isOn);
        // Turning the buttons on leaves BTN_ads alone; that one is decided by SetAds.
        if (isOn)
        {
            SetButtonText();
            return;
        }
        BTN_ads.SetActive(false);
        BTN_changeCandy.SetActive(false);
        IMG_changeCandyDisabled.SetActive(false);
    }

    void SetButtonText()
    {
        // A null price means no change can be bought and shows the grey picture. A price of 0
        // shows the free label, and 30 would show OBJ_change with "30".
        var price = IsCandyUpgradedAll ? null : Changes.NextPrice;
        BTN_changeCandy.SetActive(price is not null);
        IMG_changeCandyDisabled.SetActive(price is null);
        TXT_free.SetActive(price == 0);
        OBJ_change.SetActive(price != 0);
        TXT_ruby.Text = $"{price}";
    }

    void SetAds() => OfferAdvert(BTN_ads, CANDY_FACTORY_REMAKE_CANDY, !IsCandyUpgradedAll && !Changes.IsAdsWatched);

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupCandyFactoryMake>(static popup =>
            popup.SetInfo(GetCandyMadeInfoFromString("11,22,13,34,12"))
        );
}
