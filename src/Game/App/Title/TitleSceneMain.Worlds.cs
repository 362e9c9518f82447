using KZMAds;
using KzmAgeGate;
using KzmFootPrint;
using KZMVYQ;
using Zemvora2.Managers;
using Zemvora2.WorldMap;

namespace Zemvora2;

// The last questions and notices, and the way into the two worlds.
public sealed partial class TitleSceneMain
{
    const double ArriveSeconds = 0.4;

    bool _isLeavingForMap;

    IEnumerator PROC_AGE_GATE()
    {
        if (AgeGateManager.Instance.IsPassed)
            yield break;
        var answered = new Reply();
        AgeGateManager.Instance.ShowPopup(answered.Take);
        yield return answered;
    }

    IEnumerator PROC_SHOW_WORLD_BUTTON()
    {
        AdsManager.Instance.LogExposure(AdsManager.EInterstitialPlacementId.WORDLD_MAP_ENTERANCE);
        OBJ_abAdsInfo.SetActive(
            AdsManager.Instance.CheckAdsInterstitialUsable(
                AdsManager.EInterstitialPlacementId.WORDLD_MAP_ENTERANCE,
                inCheckCooltime: true
            )
        );
        ShowProgress(EWorldType.ISLAND, OBJ_islandStage, TXT_txtIslandStage, ABC_imgIslandStatus);
        ShowProgress(EWorldType.SPACE, OBJ_spaceStage, TXT_txtSpaceStage, ABC_imgSpaceStatus);
        yield return Co_ShowNotices();
        OBJ_selectButton.SetActive(true);
        foreach (var button in (Button[])[BTN_btnIsland, BTN_btnSpace])
        {
            button.Object.SetScale(0);
            button.Object.ScaleTo(1, ArriveSeconds).Ease(Eases.OutBack);
        }
    }

    /// <summary>A picture tells a world that nobody has set foot in from one that is finished; between them the stages are counted.</summary>
    static void ShowProgress(EWorldType world, SceneObject counter, Label count, AbcSprites status)
    {
        var season = StageManager.Instance.GetSeason(world);
        var isUnderWay = season.CurrentStageId > 1 && season.CurrentStageId <= season.MaxStageId;
        counter.SetActive(isUnderWay);
        count.Text = $"{season.CurrentStageId} / {season.MaxStageId}";
        status.SetActive(!isUnderWay);
        status.GotoAndStop(season.CurrentStageId == 1 ? 0 : 1);
    }

    /// <summary>The game's own notices, and between those of the maker, which guests don't get.</summary>
    static IEnumerator Co_ShowNotices()
    {
        var service = PublicNotificationManager.Instance;
        var isGuest = Sns.Instance!.isGuest;
        if (!isGuest)
            yield return service.LoadData();
        var now = TimeManager.localServerTime;
        (string HiddenKey, PopupNotice.Content Content)[] notices =
        [
            .. isGuest ? [] : service.Select(placement: 1).Select(Public),
            .. Statics
                .Instance.notice.Values.Where(row =>
                    MarketChecker.CheckEnableMarket(row, KZMCommon.market)
                    && VersionChecker.CheckEnableVersion(row, KzmBuildSettings.CLIENT_VERSION)
                    && DateTimeChecker.CheckEnableDateTime(row, now)
                )
                .OrderBy(static row => row.order)
                .Select(static row =>
                    (
                        $"NOTICE_TODAY_{row.id}",
                        new PopupNotice.Content(row.web_img_url, row.link_url, IsUpdateRequired: row.IsUpdateRequired)
                    )
                ),
            .. isGuest ? [] : service.Select(placement: 2).Select(Public),
        ];
        notices =
        [
            .. notices.Where(notice =>
                TimeManager.GetParseDate(PlayerPrefsHelper.GetString(notice.HiddenKey)) < now.Date
            ),
        ];
        foreach (var (number, (hiddenKey, content)) in notices.Index())
        {
            var closed = new Reply();
            PopupNotice? shown = null;
            PopupManager.Instance.Show<PopupNotice>(
                popup => (shown = popup).SetInfo(content, number + 1, notices.Length),
                _ => closed.Take()
            );
            yield return closed;
            if (shown?.IsHiddenToday == true)
                PlayerPrefsHelper.SetString(hiddenKey, TimeManager.GetYYYYMMDD(now));
        }

        (string, PopupNotice.Content) Public(PublicNotificationData notice) =>
            (
                notice.HiddenKey,
                new(notice.IsPicture ? notice.ViewUrl : "", service.GetLink(notice), notice.ButtonLabel)
            );
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_yelkoLogin)
            LogIn();
        else if (button == BTN_guestLogin)
            AskToLogInAsGuest();
        else if (!_isLeavingForMap)
            Run(Co_GotoWorldMap(button == BTN_btnIsland ? EWorldType.ISLAND : EWorldType.SPACE));
    }

    IEnumerator Co_GotoWorldMap(EWorldType world)
    {
        _isLeavingForMap = true;
        if (OBJ_abAdsInfo.ActiveSelf)
        {
            var advert = new Reply();
            AdsManager.Instance.ShowInterstitial(advert.Take, AdsManager.EInterstitialPlacementId.WORDLD_MAP_ENTERANCE);
            yield return advert;
        }
        FootPrint.Instance.PrintNormal(EFootPrintNormalStep.IntoTheWorldMap);
        WorldMapSceneMain.SetOpenParam(
            new()
            {
                PreSceneType = ESceneType.TitleScene,
                WorldType = world,
                StageId = StageManager.Instance.GetSeason(world).CurrentStageId,
            }
        );
        SimpleLoading.Fade(0.2f, 1);
        yield return Wait.Seconds(0.2);
        SoundManager.Instance.StopGroup(ESoundGroup.BGM);
        KzmSceneManager.Instance.LoadSceneAsync(ESceneType.WorldMapScene);
    }
}
