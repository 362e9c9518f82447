using CrossPromotion;
using CrossPromotion.Server;
using KzmAgeGate.Core;
using R3;
using Zemvora2.WorldMap;

namespace Zemvora2;

/// <summary>Tells the cross-promotion client who plays and what happens, and the map what has been completed. Guests have no part in it.</summary>
public sealed class XPromoController : BaseController, IFocusUpdatable, IGamePlay
{
    const float WaitingDim = 0.5f;

    readonly ColorLog _colorLog = new("XPromoController", "888833");
    bool _sessionStarted;
    bool _onEnteredLobby;

    /// <summary>A restored window is both back and in focus again; that is one return.</summary>
    bool _hasLeft;
    IDisposable? _windowFocus;

    /// <summary>The client outlives a logout, so that it is ready doesn't say for whom.</summary>
    public static bool IsActivated => Manager.IsInitialized && Sns.Instance is { isGuest: false };

    public override void InitializeController()
    {
        _colorLog.Active = false;
        _sessionStarted = _onEnteredLobby = false;
        if (Sns.Instance is not { isGuest: false } sns)
            return;
        _windowFocus = Broker.Receive<App.WindowFocus>().Subscribe(OnWindowFocus);
        var deploy =
            KzmBuildSettings.IsService ? DEPLOY.SERVICE
            : KzmBuildSettings.IsStage ? DEPLOY.STAGE
            : DEPLOY.DEV;
        Manager.Init(
            isSuccess => _colorLog.VerboseFormat("[Manager.Init] {0}", isSuccess),
            deploy,
            sns.userInfo?.userId,
            KzmBuildSettings.XPROMO_APP_ID,
            KzmBuildSettings.CLIENT_VERSION,
            Device.Id,
            ANDROID_MARKET.GOOGLE
        );
        Manager.SetAge(AgeGateManager.Instance.Age);
        Manager.SetCountryCode("kr");
        Manager.SetTiers(ServerModel.Instance.payment_stats_total_set.Count > 0 ? "PU" : "NPU");
        Manager.AddListener_ShowCompletePopup(OnCompletedPromotion);
        Manager.AddListener_SessionCallback(static _ => { });
    }

    public override void FinalizeController() => _windowFocus?.Dispose();

    public override void OnEnterLobby()
    {
        if (!IsActivated)
            return;
        _onEnteredLobby = true;
        if (_sessionStarted)
            Manager.SendToServerCompleteXPromo();
        else
            OnStartSession();
        _sessionStarted = true;
    }

    /// <summary>The list belongs to no stack, so no change of scene would take it away.</summary>
    public override void OnLeaveLobby()
    {
        _onEnteredLobby = false;
        PopupManager.Instance.CloseXPromoPopup();
    }

    public void OnEnterFocus(float inElapsedTime)
    {
        if (_hasLeft && _onEnteredLobby)
            OnStartSession();
        _hasLeft = false;
    }

    public void OnLeaveFocus()
    {
        _hasLeft = true;
        OnEndSession();
    }

    /// <summary>A promotion leads to the browser, which takes the focus and leaves the game's window standing.</summary>
    void OnWindowFocus(App.WindowFocus focus)
    {
        if (focus.IsGained)
            OnEnterFocus(0);
        else
            OnLeaveFocus();
    }

    public void OnStartGame() { }

    public void OnFailedGame()
    {
        IncreasePlayCount();
        if (IsActivated)
            Manager.SendToServerCompleteXPromo();
    }

    public void OnClearedGame(bool isFirstClear)
    {
        if (!IsActivated)
            return;
        CheckGoalStageClear();
        IncreasePlayCount();
        Manager.SendToServerCompleteXPromo();
    }

    public static void OnStartSession()
    {
        if (IsActivated)
            Manager.StartSession();
    }

    public static void OnEndSession()
    {
        if (!IsActivated)
            return;
        PopupManager.Instance.CloseXPromoPopup();
        Manager.EndSession();
    }

    /// <summary>Reports the last cleared stage of each world.</summary>
    public static void CheckGoalStageClear()
    {
        foreach (var world in ServerModel.Instance.stage_info_set.Values)
            Manager.SendStageClearEvent(world.current_stage - 1);
    }

    public static void IncreasePlayCount()
    {
        if (IsActivated)
            Manager.SendStagePlayEvent(1);
    }

    public void OnCompletedPromotion(int[] promotionIds)
    {
        if (promotionIds.Length == 0 || !_onEnteredLobby || WorldMapSceneMain.Instance is not { } map)
            return;
        map.ShowXpromoCompletePopup(promotionIds);
        map.BottomUI?.RefreshXpromoBadge(); // its offer may be among them
    }

    /// <summary>A tap on a banner: takes up its promotion, and opens its app whatever the answer.</summary>
    public void RequestXPromoBanner(BannerInfo banner, RequestType type, CrossPromotion.Server.Path path)
    {
        if (banner.banner_img_url.IsNullOrEmpty() || banner.promo_id == BannerInfo.NoPromotion)
        {
            Manager.GoToApp(banner.app_id);
            return;
        }
        var curtain = SimpleLoading.Curtain(seconds: 0, WaitingDim);
        Manager.RequestUserPromo(OpenApp, $"{banner.promo_id}", type, path);

        void OpenApp(bool isSuccess)
        {
            curtain.Dispose();
            Manager.GoToApp(banner.app_id);
        }
    }

    /// <summary>The action of a public notice: the app opens only when the promotion was taken up.</summary>
    public static void OpenFromNotice(int promotionId, Action done)
    {
        Manager.RequestUserPromo(OpenApp, $"{promotionId}", RequestType.Normal, CrossPromotion.Server.Path.Notice);

        void OpenApp(bool isSuccess)
        {
            if (isSuccess && Manager.GetXpromo(promotionId) is { } promotion)
                Manager.GoToApp(promotion.DestAppId);
            done();
        }
    }
}
