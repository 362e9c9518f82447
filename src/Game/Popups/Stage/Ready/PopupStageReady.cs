/*
 * Prepares a stage before play: PrevOpen finds season and stage from the parameters, loads the
 * stage's data and fills title, goal, events, boosters, adverts and ranking. OnButtonEvent then
 * leads to buying, to a rewarded video or to the start. The other parts of the class choose the
 * detail card and carry out the start, sharing _season, _stage, _items and the lock.
 */
using KZMAds;
using Zemvora2.ClientDatas;
using Zemvora2.Managers;
using Zemvora2.WorldMap;

namespace Zemvora2;

/// <summary>The gate to every stage: what is asked there, the boosters to take along, and how the friends did.</summary>
public sealed partial class PopupStageReady : KzmPopup
{
    public const string PARAM_KEY_SEASON = "p1",
        PARAM_KEY_STAGE_ID = "p2";

    const AdsManager.ERewardVideoPlacementId VideoPlacement = AdsManager.ERewardVideoPlacementId.STAGE_READY;
    const double HeartPriceSeconds = 0.3;

    /// <summary>
    /// Paired with the cells by position, so the order here is the order on screen. The first entry
    /// is also the one the video button depends on.
    /// </summary>
    static readonly EItemSubType[] _itemIds =
    [
        EItemSubType.ADD_3TURNS,
        EItemSubType.RANDOM_BLIV,
        EItemSubType.CALLING_STRAIGHT_BLIV,
        EItemSubType.LIGHTNING_BLIV,
        EItemSubType.RANDOM_BOX,
        EItemSubType.CALLING_SUPPORT_GROUP,
        EItemSubType.ADD_TURNS_X2,
        EItemSubType.FIRECRACKER_BLIV,
    ];

    /// <summary>
    /// Both are set in PrevOpen once the stage is found; if it is not, the popup closes without
    /// using them.
    /// </summary>
    Season _season = null!;
    Stage _stage = null!;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        var season = StageManager.Instance.GetSeason(GetParamValue(PARAM_KEY_SEASON));
        if (season?.GetStage(GetParamValue(PARAM_KEY_STAGE_ID)) is not { } stage)
        {
            Close();
            return;
        }
        (_season, _stage) = (season, stage);
        // Has to come before the refreshes, as RefreshMission reads turns and goal from the data
        // loaded here.
        if (!LoadStageData())
        {
            // Reserved instead of shown, because this popup is about to close.
            PopupManager.Instance.Reserve<SimplePopup>(static alert =>
                alert.SetAlertInfo("TITLE_ALARM", "STAGE_DAMAGED", SimplePopup.BT_OK, null)
            );
            Close();
            return;
        }
        RefreshBg();
        RefreshMission();
        RefreshGameEventReward();
        // The order matters from here: RefreshItems reads the power-up's item ids, and RefreshAds
        // asks whether the first cell, set by RefreshItems, is disabled.
        RefreshPowerUp();
        RefreshDetail();
        RefreshItems();
        RefreshAds();
        IMG_HasAds.SetActive(AdsManager.Instance.CheckAdsInterstitialUsable(StartAdvert, inCheckCooltime: true));
        BTN_Fake.SetActive(!KzmBuildSettings.IsService);
        _bottomRanking.SetInfo(_season.WorldType, stage.StageId);
        Run(Co_ShowHeartPrice());
        // The helper is a shared instance and would go on calling a destroyed popup, so OnDestroy
        // takes the handler off. If PrevOpen returned early, removing it has no effect.
        WorldMapGameEventHelper.Instance.OnRefresh += RefreshGameEventReward;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        WorldMapGameEventHelper.Instance.OnRefresh -= RefreshGameEventReward;
    }

    /// <summary>
    /// A missing parameter is logged and becomes -1, with which the search for the stage goes on.
    /// </summary>
    int GetParamValue(string key)
    {
        if (_param[key] is { } value)
            return Convert.ToInt32(value);
        Log.Error($"[PopupStageReady.GetParamValue] Do not found Parameter-key \"{key}\"");
        return -1;
    }

    bool LoadStageData() => StageDataManager.it.LoadStageData(_stage.StageId, _season.WorldType);

    void RefreshBg()
    {
        var isQep = _stage.IsQepStage;
        TXT_Title.SetActive(!isQep);
        OBJ_QepTitleBg.SetActive(isQep);
        (isQep ? TXT_Title_Qep : TXT_Title).Text = "TITLE_STAGE".Locale(_stage.StageId);
        AIMG_Bg.SetSprite($"MissionBg_{_season.WorldType}{(isQep ? "_Qep" : "")}");
    }

    void RefreshMission()
    {
        TXT_Turns.Text = $"{GameInfo.INDEX_TOTAL_TURN}";
        // Hidden first, so that each early return below leaves no description standing.
        TXT_MissionDesc.SetActive(false);
        // A main goal number outside the enum is treated like a missing goal.
        if (StageDataManager.it.GetGoalInfo() is not { } goal || !Enum.IsDefined(goal.MainGoal))
            return;
        _goals.ShowPlanned(goal);
        if (!Statics.Instance.stage_mission.TryGetValue(goal.gMainType, out var mission))
            return;
        TXT_MissionDesc.SetActive(true);
        TXT_MissionDesc.Text = MissionTexts.Goal(mission.desc, goal, _season.SeasonId);
    }

    void RefreshGameEventReward() => _gameEventReward.SetView(_stage);

    void RefreshPowerUp() => _powerUp.RefreshPowerUp(_stage);

    void RefreshItems()
    {
        // Zip stops at the shorter list: with eight ids, a ninth cell would never be given a view.
        foreach (var (cell, id) in _items.Zip(_itemIds.Select(static id => (int)id)))
            cell.SetView(id, _stage.IsDisabledItem(id), _powerUp.ItemIds.Contains(id), OnClickItemUI);
    }

    /// <summary>The film brings the first booster.</summary>
    void RefreshAds() => RewardVideo.Offer(BTN_Ads, VideoPlacement, isWanted: !_items[0].IsDisabled);

    void OnRewardVideoShown(bool isSuccess)
    {
        // The rewards are taken and shown even if this popup is gone by the time the video ends;
        // only the refresh below needs it alive.
        if (isSuccess && RewardVideo.TakeRewards(VideoPlacement, out var items))
            PopupManager.Instance.Show<PopupAdsReward>(popup => popup.SetInfo(items));
        if (!IsAlive)
            return;
        // Cells first again, since the video button follows the state of the first one.
        RefreshItems();
        RefreshAds();
    }

    /// <summary>A time of free hearts may begin or end while the popup is open.</summary>
    IEnumerator Co_ShowHeartPrice()
    {
        while (true)
        {
            // Asked anew every 0.3 seconds, so the price follows a change by about that much at
            // the latest.
            var isFree = IsFreeHeart();
            OBJ_HeartFree.SetActive(isFree);
            OBJ_HeartPrice.SetActive(!isFree);
            yield return Wait.Seconds(HeartPriceSeconds);
        }
    }

    public override void OnButtonEvent(Button button)
    {
        // Keeps a second start, a purchase or a close out while a start is being paid.
        if (_lockedButtons)
            return;
        if (button == BTN_Close)
            Close();
        else if (button == BTN_Start)
            TryGotoInGameScene();
        else if (button == CLS_ItemDetail.BTN_TryBuy || button == CLS_ItemDetail.BTN_TryReBuy)
            _shownDetailItemUI?.ShowBuyPopup();
        else if (button == BTN_Ads)
            RewardVideo.Play(this, BTN_Ads, VideoPlacement, OnRewardVideoShown);
        else if (button == BTN_Fake)
            GotoFakeScene();
    }

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupStageReady>(
            param: KZMCommon.Hash(PARAM_KEY_SEASON, WorldMap.WorldMapSceneMain.WorldType, PARAM_KEY_STAGE_ID, 19)
        );
}
