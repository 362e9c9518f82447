using KzmAgeGate.Core;
using KZMVYQ;

namespace Zemvora2;

/// <summary>A part of the scene that has a use of its own for the back key.</summary>
public interface IBackKeyListener
{
    /// <summary>It is asked before any popup, because it lies above them.</summary>
    bool IsAbovePopups => false;

    /// <summary>True when it took the key.</summary>
    bool OnBackButton();
}

/// <summary>Makes one thing of each press of the back key: close what is on top, let the scene take it, or ask whether to quit.</summary>
public sealed class AndroidBackKeyManager : SingletonBehaviour<AndroidBackKeyManager>
{
    /// <summary>Calling it makes the one instance.</summary>
    public void Init() { }

    protected override void OnFrame()
    {
        if (!Keyboard.WentDown(Key.Escape) || InputField.Focused is not null)
            return;
        if (PublicNotificationManager.instance.OnBackButton() || AgeGateManager.Instance.OnBackButton())
            return;
        if (IsTaken(abovePopups: true) || SimpleLoading.IsActive())
            return;
        PopupStack stack = SystemPopupManager.Instance.IsShowing()
            ? SystemPopupManager.Instance
            : PopupManager.Instance;
        if (stack.topPopup is { } popup)
        {
            if (!popup.isClosed)
                popup.OnCloseBackButton();
        }
        else if (SceneLeavesKeyToExit())
            ShowGameExitPopup();
    }

    /// <summary>Offers the key to the scene.</summary>
    static bool SceneLeavesKeyToExit() =>
        KzmSceneManager.Instance.CurrSceneType switch
        {
            ESceneType.TitleScene => true,
            ESceneType.WorldMapScene => !ClosesPromotions() && !IsTaken(abovePopups: false),
            ESceneType.InGameScene => !IngameExitHelper.IS_TRYING_GOTO_WORLDMAP && !IsTaken(abovePopups: false),
            _ => false,
        };

    static bool ClosesPromotions()
    {
        var wasShown = PopupManager.Instance.IsShowingXPromoPopup();
        PopupManager.Instance.CloseXPromoPopup();
        return wasShown;
    }

    static bool IsTaken(bool abovePopups) =>
        SceneManager
            .AllRoots()
            .ToArray()
            .SelectMany(static root => root.AllInChildren<IBackKeyListener>())
            .Any(listener =>
                listener is Behaviour { IsActiveAndEnabled: true }
                && listener.IsAbovePopups == abovePopups
                && listener.OnBackButton()
            );

    static string ExitQuestion =>
        IsHeartAtStake
            ? $"{"POPUP_GAME_EXIT_DESC".Locale()}\n{"POPUP_GAME_EXIT_HEART".Locale()}"
            : "POPUP_GAME_EXIT_DESC";

    /// <summary>The stage has cost a heart, and isn't won yet.</summary>
    static bool IsHeartAtStake =>
        KzmSceneManager.Instance.CurrSceneType == ESceneType.InGameScene
        && GameManager.HasCostHeart
        && SceneManager.FindFirst<GameEngine>() is not { IsWon: true };

    static void ShowGameExitPopup() =>
        SimplePopup.Confirm<SystemPopupManager>(
            "TITLE_GAME_EXIT",
            ExitQuestion,
            SimplePopup.Loses,
            inYesCallback: Engine.App.Quit
        );
}
