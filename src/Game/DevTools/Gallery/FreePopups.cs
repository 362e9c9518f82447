/*
 * Gives the gallery an opener by name for each of three popups, and one check whether any of them
 * is open. Two are opened through their own managers and the third through PopupManager.
 */
using CrossPromotion.UI;
using KzmAgeGate.Core;
using KZMVYQ;

namespace Zemvora2;

/// <summary>How the gallery opens the popups that belong to no stack.</summary>
public static class FreePopups
{
    public static IReadOnlyDictionary<string, Action> ByName { get; } =
        new Dictionary<string, Action>
        {
            [nameof(PopupCrossPromotion)] = static () => PopupManager.Instance.ShowXPromoPopup(),
            [nameof(PopupPublicNotification)] = ShowNotice,
            ["PopupAgeGate"] = static () => AgeGateManager.Instance.ShowPopup(onShow: null, onHide: null),
        };

    /// <summary>
    /// PopupManager answers only for the cross promotion here; the notice and the age question are
    /// looked up through Autopilot.
    /// </summary>
    public static bool IsAnyShown =>
        PopupManager.Instance.IsShowingXPromoPopup()
        || Autopilot.PublicNotice is not null
        || Autopilot.AgeQuestion is not null;

    /// <summary>The shipped notice that comes every day, to players who have paid.</summary>
    static void ShowNotice()
    {
        // Reset comes first, because it hands over the market, version, age and country for the
        // notice that is then shown.
        var notices = PublicNotificationManager.instance;
        notices.Reset(
            PublicNotificationCommon.ParseEnum<KZMVYQ.EMarket>(KZMCommon.market),
            KzmBuildSettings.CLIENT_VERSION,
            ["PU"],
            AgeGateManager.Instance.Age,
            KzmBuildSettings.XPROMO_APP_ID,
            placement: 1,
            countryCode: "kr"
        );
        notices.ShowNotification<PopupPublicNotification>(done: null);
    }
}
