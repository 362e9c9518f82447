using Zemvora2.WorldMap;

namespace Zemvora2.Tests;

/// <summary>The small buttons of the events' screens, which lead to rules, prizes and lists.</summary>
public sealed class EventScreenTests : GameTest
{
    /// <param name="ways">Each is a button, the popup that it opens, and the button that leads back.</param>
    [Theory]
    [InlineData(
        EGameEventId.GACHA,
        "PopupGachaEventMain BTN_btnX",
        "BTN_btnMachineInfo PopupGachaEventMachineInfo BTN_btnClose",
        "BTN_btnRewardInfo PopupGachaEventRewardInfo BTN_btnOK",
        "BTN_btnInfo PopupGachaEventInfo BTN_btnClose"
    )]
    [InlineData(
        EGameEventId.RUNNING_END,
        "PopupRunningMain BTN_btnClose",
        "BTN_btnDetail PopupRunningDetail BTN_btnClose",
        "BTN_btnRewardInfo PopupRunningRewardInfo BTN_btnClose"
    )]
    [InlineData(
        EGameEventId.BLIVBLIV_FESTIVAL,
        "PopupBlivBlivMain BTN_Close",
        "BTN_ShowDetailPopup PopupBlivBlivDetail BTN_btnClose",
        "BTN_ShowRewardPopup PopupBlivBlivRewardInfo BTN_Close"
    )]
    [InlineData(
        EGameEventId.BAKERY,
        "PopupBakeryEventMain BTN_Close",
        "BTN_btnInfo PopupBakeryEventInfo BTN_btnClose",
        "BTN_Help PopupBakeryEventTuto BTN_Close",
        "BTN_DessertCollection PopupBakeryCollection BTN_Close"
    )]
    [InlineData(
        EGameEventId.FISHING_KING,
        "PopupFishingEventMain BTN_btnClose",
        "BTN_ShowDetailPopup PopupFishingEventDetail BTN_btnClose"
    )]
    [InlineData(
        EGameEventId.CANDY_FACTORY,
        "PopupCandyFactoryMain BTN_close",
        "BTN_detail PopupCandyFactoryDetail BTN_btnClose",
        "BTN_candyBox PopupCandyFactoryBox BTN_close",
        "BTN_mission PopupCandyFactoryMission BTN_close"
    )]
    [InlineData(
        EGameEventId.WONDER,
        "PopupWonderlandMain BTN_btnClose",
        "BTN_btnDetail PopupWonderlandDetail BTN_btnClose",
        "BTN_btnGift PopupWonderlandGift BTN_btnClose"
    )]
    public void Each_small_button_of_an_events_screen_leads_there_and_back(
        EGameEventId kind,
        string screen,
        params string[] ways
    )
    {
        StartOnMap(events: [kind]);
        var (main, close) = screen.Split(' ') is [var name, var cross] ? (name, cross) : default;
        Press(Map.BannerUI.Banners.Single().GetInChildren<Button>()!);
        SkipPopupsUntil(() => IsOnTop(main));
        Pass(1); // a lesson may follow
        SkipPopupsUntil(() => IsOnTop(main));

        foreach (var way in ways)
        {
            var parts = way.Split(' ');
            Press(parts[0]);
            Until(() => IsOnTop(parts[1]));
            Press(parts[2]);
            Until(() => IsOnTop(main));
        }
        Press(close);
        Rest();
    }

    static bool IsOnTop(string popup) => TopPopup is { TakesInput: true } top && top.GetType().Name == popup;
}
