/*
 * Takes the player from the popup into the stage. TryGotoInGameScene checks for a heart and runs
 * Co_TryGotoInGame, which shows the advert, locks the popup, pays for boosters and heart while the
 * heart animation plays, and then hands over to GotoIngameScene. A failed payment unlocks
 * everything for another try. The scene change itself runs on StepRunner and so does not depend on
 * this popup.
 */
using KZMAds;
using Zemvora2.ClientDatas;
using Zemvora2.Popup.StageReady;
using Zemvora2.WorldMap.TopUI;

namespace Zemvora2;

// The way from the popup into the stage.
public sealed partial class PopupStageReady
{
    const AdsManager.EInterstitialPlacementId StartAdvert = AdsManager.EInterstitialPlacementId.INGAME_START;
    const float TipSeconds = 0.2f,
        DarkSeconds = 0.25f;

    /// <summary>
    /// While set, OnButtonEvent and Exit do nothing.
    /// </summary>
    bool _lockedButtons;
    /// <summary>
    /// Both are kept so that a second press finds a start still running, and a retry can stop the
    /// flight of the attempt before.
    /// </summary>
    Step? _start,
        _heartFlight;
    Tween? _heartPath;

    static bool IsFreeHeart() => FreeHearts.RemainingTime > TimeSpan.Zero;

    void TryGotoInGameScene()
    {
        // Any one of the three is enough. Otherwise the video for a heart is offered if it can be
        // used, and the shop if not.
        if (Me.Instance.HeartCount > 0 || IsFreeHeart() || StageFare.IsHeartPrepaid)
        {
            // A press during a running start is ignored; one that ended, after a failed payment
            // for instance, may begin anew.
            if (_start is null or { IsDone: true })
                _start = Run(Co_TryGotoInGame());
        }
        else if (AdsManager.Instance.CheckRewardVideoUsable(PopupAdsLackHeart.VideoPlacement, inCheckCooltime: true))
            PopupManager.Instance.Show<PopupAdsLackHeart>();
        else
        {
            Zemvora2Analytics.UpdateFrom("/popup/ingame_start");
            PopupCashShop.Open(EItemType.HEART);
        }
    }

    IEnumerator Co_TryGotoInGame()
    {
        AdsManager.Instance.LogExposure(StartAdvert);
        // PrevOpen decided whether the advert's mark is visible, so the player gets an advert only
        // if it was announced.
        if (IMG_HasAds.Object.ActiveSelf)
        {
            var advert = new Reply();
            AdsManager.Instance.ShowInterstitial(advert.Take, StartAdvert);
            yield return advert;
            // The popup is not locked during the advert and may have been closed meanwhile.
            // Nothing is paid yet, so the start can simply end.
            if (isClosed)
                yield break;
        }

        // Locked before the first payment, so the choice of boosters cannot change once it is
        // being paid for.
        SetLocked(true);
        // Fixed before the payments, because the free time may run out while they are pending.
        // With one second left and a reply after three, the start stays free, and the stage is
        // told the same through HasCostHeart.
        var (itemInfos, costsHeart) = (GetChosenItems(), !IsFreeHeart());
        _heartFlight?.Stop();
        _heartFlight = Run(Co_MoveHeart());
        var paid = new Reply();
        StageFare.PayItems(_season.SeasonId, _stage.StageId, itemInfos, paid.Take);
        yield return paid;
        // The heart is charged only after the boosters went through. Its reply replaces the first,
        // so the check below covers either payment.
        if (paid.IsSuccess && costsHeart)
        {
            paid = new Reply();
            StageFare.PayHeart(paid.Take);
            yield return paid;
        }
        if (!paid.IsSuccess)
        {
            SimplePopup.Alert<PopupManager>("TITLE_ALARM", "INGAME_START_FAILE");
            _items.ForEach(static cell => cell.RefreshAfterFailedStart());
            SetLocked(false);
            WorldMap.WorldMapSceneMain.Instance?.PlayMusic(); // which the heart has silenced
            yield break;
        }

        AdsManager.Instance.AddInterstitialTodayData(StartAdvert, AdsManager.TODAY_PLAYING_STAGE_DATA, 1);
        // Each event's step must finish before the next begins and before the stage is opened.
        foreach (var machine in GameEventScheduler.Instance.StageHooks)
            yield return machine.OnStageStart();
        // The flight began beside the payments; a quick reply must not cut it off.
        yield return _heartFlight.Settled;
        SoundManager.Instance.Play(_stage.IsQepStage ? "qep_stage_start" : SoundOfWorld("stage_start"), "ui");
        GotoIngameScene(itemInfos, costsHeart);
    }

    /// <summary>What is paid for must be played.</summary>
    public override void Exit()
    {
        if (!_lockedButtons)
            base.Exit();
    }

    /// <summary>
    /// Flag, back button and canvas group block different ways of input and have to change
    /// together.
    /// </summary>
    void SetLocked(bool isLocked)
    {
        _lockedButtons = isLocked;
        isBackButtonUsable = !isLocked;
        // The cells, the power-up notice and the ranking take their presses themselves.
        Object.Find("Background")!.Get<CanvasGroup>()!.IsInteractable = !isLocked;
    }

    /// <summary>
    /// A selected cell without a booster (-1) is left out.
    /// </summary>
    List<UsingItemInfo> GetChosenItems() =>
        [
            .. from cell in _items
            where cell.Selected && cell.ItemId != -1
            select new UsingItemInfo
            {
                ItemId = cell.ItemId,
                IsFree = cell.IsFree,
                IsPowerUp = cell.IsPowerUp,
            },
        ];

    string SoundOfWorld(string sound) => _season.WorldType == EWorldType.SPACE ? $"{sound}_space" : sound;

    void GotoIngameScene(List<UsingItemInfo> itemInfos, bool costsHeart)
    {
        // Set before the loading begins, so the parameters are in place when the scene opens.
        GameManager.SetOpenParam(
            new()
            {
                PreSceneType = ESceneType.WorldMapScene,
                WorldType = _season.WorldType,
                SeasonId = _season.SeasonId,
                StageId = _stage.StageId,
                ItemInfos = itemInfos,
                HasCostHeart = costsHeart,
            }
        );
        SimpleLoading.ShowTip(TipFor(itemInfos), TipSeconds);
        // Only the next scene takes the tip away, so the way there must not end with this popup.
        StepRunner.Start(Co_Begin());

        // Who is cut off on the way still has the start paid.
        IEnumerator Co_Begin()
        {
            // The boosters and the heart are taken along only once the scene has loaded.
            yield return Co_GotoIngameScene(ESceneType.InGameScene);
            StageFare.TakeAlong(itemInfos, costsHeart);
        }
    }

    /// <summary>For developers: the same road without play.</summary>
    void GotoFakeScene()
    {
        // Nothing is paid on this road and nothing unlocks the popup again, since it always leads
        // to the other scene.
        SetLocked(true);
        FakeGame.FakeGameSceneMain.SetOpenParam(new(_season.SeasonId, _stage.StageId));
        SimpleLoading.Depart(TipSeconds);
        StepRunner.Start(Co_GotoIngameScene(ESceneType.FakeGameScene));
    }

    internal static IEnumerator Co_GotoIngameScene(ESceneType scene)
    {
        // A little longer than the 0.2 seconds both callers give to SimpleLoading before they come
        // here.
        yield return Wait.Seconds(DarkSeconds);
        AppControllers.Instance.StartGame();
        yield return KzmSceneManager.Instance.LoadSceneAsync(scene);
    }

    /// <summary>
    /// The first match wins: a Qep stage goes before any booster, and with both boosters chosen the
    /// firecracker goes before the lightning. With neither, chance decides.
    /// </summary>
    SimpleLoading.TipStyle TipFor(List<UsingItemInfo> items)
    {
        bool Has(EItemSubType booster) => items.Exists(item => item.ItemId == (int)booster);

        if (_stage.IsQepStage)
            return SimpleLoading.TipStyle.Qep;
        if (Has(EItemSubType.FIRECRACKER_BLIV))
            return SimpleLoading.TipStyle.Firecracker;
        if (Has(EItemSubType.LIGHTNING_BLIV))
            return SimpleLoading.TipStyle.Lightning;
        return RandomHelper.Half() ? SimpleLoading.TipStyle.Firecracker : SimpleLoading.TipStyle.Lightning;
    }

    /// <summary>A heart leaves the balance and bursts on the button.</summary>
    IEnumerator Co_MoveHeart()
    {
        Log.Info("[PopupStageReady] Co_MoveHeart() start");
        var heart = SDB_heart.Object;
        // A path left over from an earlier attempt would pull at the same heart.
        _heartPath?.Kill();
        heart.WorldPosition2 = viewCamera!.ToWorld(HeartView.HeartScreenPosition);
        SoundManager.Instance.StopGroup(ESoundGroup.BGM);
        heart.SetActive(true);
        SDB_heart.PlayAnimation("create", forced: true);
        // With 0.2 seconds here, 0.7 for the path and 0.5 for the burst, the flight takes about
        // 1.4 seconds. Co_TryGotoInGame waits for it, so a start lasts at least that long even if
        // the payments are answered at once.
        yield return Wait.Seconds(0.2);

        SDB_heart.PlayAnimation("move", forced: true);
        // Anchors and button may hang under other parents, so their world positions are converted
        // to the space of the heart's parent. The button comes last and is where the heart bursts.
        var path = OBJ_HeartAnchor
            .Append(BTN_Start.Object)
            .Select(point => heart.Parent!.ToLocal(point.WorldPosition2));
        _heartPath = heart.MoveAlong([.. path], 0.7).Ease(Eases.OutCirc);
        yield return _heartPath;

        SDB_heart.PlayAnimation("explode", forced: true);
        SoundManager.Instance.Play(SoundOfWorld("heart_use"), "ui");
        yield return Wait.Seconds(0.5);
        heart.SetActive(false);
    }
}
