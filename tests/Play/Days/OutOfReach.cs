namespace Zemvora2.Play.Days;

/// <summary>The popups and the served calls that no player can meet, because nothing in the game opens or sends them.</summary>
static class OutOfReach
{
    public static readonly (string Reason, string[] Names)[] Groups =
    [
        ("only the developer's tools open them", ["MockStageClear", "MockStageReady", "PopupStageResult", "PopupTest"]),
        (
            "the older popup before a stage, which PopupStageReady has replaced, and what only it leads to",
            ["PopupStageReadyBase", "PopupItemInfo", "item/attr"]
        ),
        ("they ask for balances, which every answer that changes them brings", ["item", "userattr"]),
        ("an object picker for developers that places nothing", ["PopupIngameObject"]),
        ("shown only as its subclass PopupItemBuySpace", ["PopupItemBuyBase"]),
        (
            "layouts of a race and of a donation drive, events that have no rules",
            [
                "PopupRacing",
                "PopupRacingGuide",
                "PopupRacingRanking",
                "PopupRacingReward",
                "PopupDonationAchivement",
                "PopupDonationDetail",
                "PopupDonationDetailWithLink",
                "PopupDonationEvent",
            ]
        ),
        (
            "spare notices of events, which no event shows",
            [
                "PopupDailyStageNotice",
                "PopupEventSuccess",
                "PopupFishingHighScore",
                "PopupFishingHotTimeStart",
                "PopupFishingSecondHotTime",
                "PopupGachaEventCoin",
                "PopupRouletteGiftReward",
                "PopupWonderlandReward",
            ]
        ),
        (
            "spare layouts of the shop, which buy nothing",
            [
                "PopupCashShopRuby",
                "PopupCashshopConfirm",
                "PopupCompletePurchaseSpecialOffer",
                "PopupEventCouponDetail",
                "PopupFirstPayment",
                "PopupFirstPurchaseNotice",
                "PopupRubyMineEnd",
                "PopupSpecialCoupon",
            ]
        ),
        (
            "spare layouts for boasting and inviting, which send nothing",
            [
                "PopupBoast",
                "PopupInviteConfirm",
                "PopupInviteSleepUserChange",
                "PopupInviteSleepUserMessage",
                "PopupInviteSleepUserSelect",
            ]
        ),
        (
            "spare layouts for items: PopupActiveItemTutorial and PopupInfiniteRewardConfirm do their work",
            ["PopupItemTutorial", "PopupUseHeartUnlimit"]
        ),
        (
            "spare layouts for messages and waiting: SimplePopup and SimpleLoading do their work",
            [
                "PopupCommon",
                "PopupDefaultClosing",
                "PopupLoading",
                "PopupMessageBlock",
                "PopupScalableImage",
                "PopupServerError",
                "PopupWaiting",
            ]
        ),
    ];

    public static IEnumerable<string> Names => Groups.SelectMany(static group => group.Names);
}
