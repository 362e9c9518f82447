/*
 * Takes the last two steps, the age gate and the world buttons with the notices, and then handles
 * the player's choice. OnButtonEvent serves the login buttons during the start as well, but lets a
 * world be chosen only once Co_initialize has set IsReady. Co_GotoWorldMap then shows an advert if
 * one is due, hands world and stage to the map and loads its scene.
 */
using KZMAds;
using KzmAgeGate.Core;
using KzmFootPrint;
using Zemvora2.Managers;
using Zemvora2.WorldMap;

namespace Zemvora2;

// The last questions and notices, and the way into the two worlds.
public sealed partial class TitleSceneMain
{
    const double ArriveSeconds = 0.4;

    /// <summary>This game at the guardian service.</summary>
    const int AgeGateAppId = 4;

    /// <summary>
    /// Set at the first choice and not put back, as the scene is left; a second press can't start
    /// another departure.
    /// </summary>
    bool _isLeavingForMap;

    IEnumerator PROC_AGE_GATE()
    {
        var gate = AgeGateManager.Instance;
        // Needs the id from the game server login. If it fails, the step ends without passing an
        // age to CrossPromotion, and the start goes on.
        if (!gate.Init(EScreenStyle.Portrait, AgeGateAppId, ServerModel.Instance.user_info.id))
        {
            Log.Error("[TitleSceneMain.PROC_AGE_GATE] Failed to initialize AgeGateManager");
            yield break;
        }
        gate.SetRegulation(ERegulation.KR);
        if (!gate.IsPassed)
        {
            var answered = new Reply();
            gate.ShowPopup(onShow: null, (_, _) => answered.Take());
            yield return Co_WaitForPlayer(answered);
        }
        // Read after the popup, so that an age given just now counts.
        CrossPromotion.Manager.SetAge(gate.Age);
        FootPrint.Instance.PrintNormal(EFootPrintNormalStep.AgeGate);
    }

    IEnumerator PROC_SHOW_WORLD_BUTTON()
    {
        AdsManager.Instance.LogExposure(AdsManager.EInterstitialPlacementId.WORDLD_MAP_ENTERANCE);
        // More than a picture: Co_GotoWorldMap shows the advert if this is active.
        IMG_abAdsInfo.SetActive(
            AdsManager.Instance.CheckAdsInterstitialUsable(
                AdsManager.EInterstitialPlacementId.WORDLD_MAP_ENTERANCE,
                inCheckCooltime: true
            )
        );
        ShowWorldButtons();
        Server.Instance.batch(null, Enumerable.Empty<JsonNode>());
        ShowProgress(EWorldType.ISLAND, OBJ_islandStage, TXT_txtIslandStage, ABC_imgIslandStatus);
        ShowProgress(EWorldType.SPACE, OBJ_spaceStage, TXT_txtSpaceStage, ABC_imgSpaceStatus);
        yield return PROC_SHOW_NOTICE();
    }

    /// <summary>They take the place of the gauge.</summary>
    void ShowWorldButtons()
    {
        // The overlay is still wanted; with the gauge gone, RefreshBlock gives it the pinwheel.
        _wantsGauge = false;
        RefreshBlock();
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
        // Stage 5 of 20 shows "5 / 20". Stage 1 shows picture 0, and so does a missing season,
        // read as 1 of 0; stage 21 of 20 shows picture 1.
        var (current, last) = (season?.CurrentStageId ?? 1, season?.MaxStageId ?? 0);
        var isUnderWay = current > 1 && current <= last;
        counter.SetActive(isUnderWay);
        count.Text = $"{current} / {last}";
        status.SetActive(!isUnderWay);
        status.GotoAndStop(current == 1 ? 0 : 1);
    }

    public override void OnButtonEvent(Button button)
    {
        // A button without a branch of its own ends up at SPACE once the title is ready, so a new
        // one needs its branch before the last.
        if (button == BTN_yelkoLogin)
            LogIn();
        else if (button == BTN_guestLogin)
            AskToLogInAsGuest();
        else if (IsReady && !_isLeavingForMap)
            Run(Co_GotoWorldMap(button == BTN_btnIsland ? EWorldType.ISLAND : EWorldType.SPACE));
    }

    IEnumerator Co_GotoWorldMap(EWorldType world)
    {
        _isLeavingForMap = true;
        if (IMG_abAdsInfo.Object.ActiveSelf)
        {
            using var wait = SimpleLoading.Wait();
            var advert = new Reply();
            AdsManager.Instance.ShowInterstitial(advert.Take, AdsManager.EInterstitialPlacementId.WORDLD_MAP_ENTERANCE);
            // The outcome isn't looked at: the way to the map goes on without an advert too.
            yield return advert;
        }
        FootPrint.Instance.PrintNormal(EFootPrintNormalStep.IntoTheWorldMap);
        WorldMapSceneMain.SetOpenParam(
            new()
            {
                PreSceneType = ESceneType.TitleScene,
                WorldType = world,
                StageId = StageManager.Instance.GetSeason(world)?.CurrentStageId ?? 1,
            }
        );
        // Change both numbers together: the wait below lasts as long as the departure, and the
        // music stops after it.
        SimpleLoading.Depart(0.2f);
        yield return Wait.Seconds(0.2);
        SoundManager.Instance.StopGroup(ESoundGroup.BGM);
        KzmSceneManager.Instance.LoadSceneAsync(ESceneType.WorldMapScene);
    }
}
