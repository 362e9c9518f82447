/*
 * Builds groups of inputs and buttons, one for each service, and then starts the store and the
 * Yelko login service. A button calls its service directly, and most answers come back in
 * callbacks that write to the output text. Inputs are read by position, so the order in which a
 * group adds its fields must match the numbers used by the method behind its button. Push is
 * started by its own button or the one in the analytics group, both through the same method.
 */
using Zemvora2.StandIns;

namespace Zemvora2.DevTools;

/// <summary>The bench on which the platform's services are called by hand: crash reports, login, store, push and analytics.</summary>
public sealed partial class Main : TestBase
{
    const string Topic = "dog",
        Package = PaymentPluginForDesktop.PackageName;

    /// <summary>How much of a push token may be shown.</summary>
    const int TokenStart = 4;

    /// <summary>
    /// Goes up with each level_up event: the first press sends "1", the second "2".
    /// </summary>
    int _level = 1;

    static YelkoSdk Yelko => YelkoSdk.Instance;
    static PaymentService Store => PaymentManager.Instance.Service;
    static IMessagingClient Push => KzmFcmInit.Client;

    protected override void OnCreate()
    {
        GroupInfo[] groups =
        [
            CrashGroup(),
            EventGroup(),
            YelkoGroup(),
            ProductGroup(),
            PurchaseGroup(),
            PushGroup(),
            AnalyticsGroup(),
        ];
        foreach (var group in groups)
            CreateGroup(group);

        PaymentManager.Instance.Init(null, testMode: false);
        // Authorized is called from the completion callback, so it never runs before the start has
        // finished. The token callback is separate and writes only whether a valid token is
        // cached.
        Yelko.Init(
            onComplete: () =>
            {
                WriteOutputText("Init Complete");
                Yelko.Authorized(_ => WriteOutputText("OnAuthorized Complete"));
            },
            onTokens: () => WriteOutputText("Init Token()-> yelkoValidToken : " + Yelko.HasValidTokenCache)
        );
    }

    static GroupInfo CrashGroup() =>
        new GroupInfo("Crash")
            .AddButton("Rise Crash", CrashReporter.Instance.Crash)
            .AddButton(
                "Custom Exepction",
                static () =>
                    CrashReporter.Instance.RecordCustomException(new(LogLevel.Error, "crash reason", "crash stack"))
            );

    static GroupInfo EventGroup() =>
        new GroupInfo("이벤트")
            .AddButton("이름만 보내기", static () => Log.Info("이벤트를 보냅니다"))
            .AddButton("이름과 정보 보내기", static () => { });

    // --- the social platform -------------------------------------------------

    GroupInfo YelkoGroup() => new GroupInfo("Yelko").AddButton("로그인", LogIn).AddButton("친구목록", ListFriends);

    void LogIn() =>
        Yelko.Login(
            () => WriteOutputText("[SnsDataYelko] Login Complete"),
            (_, _) => WriteOutputText("[SnsDataYelko] Login Error")
        );

    /// <summary>
    /// Both friend lists are read inside the completion callback, once the request is done. Friends
    /// who use the app come first, then the others, joined without a separator since each entry has
    /// its own brackets.
    /// </summary>
    void ListFriends() =>
        Yelko.GetFriends(
            () =>
            {
                var friends = Yelko.AppFriends.Concat(Yelko.OtherFriends).Select(Describe);
                WriteOutputText("[SnsDataYelko] onFriendsComplete");
                WriteOutputText("[SnsDataYelko] onFriendsComplete : friends Info : " + string.Concat(friends));
            },
            (_, _) => WriteOutputText("[SnsDataYelko] onFriendsError")
        );

    static string Describe(YelkoPerson friend) =>
        $"( userid : {friend.Id}, nickname : {friend.Nickname}, profileImageUrl : {friend.Picture}, "
        + $"supportedDevice : {friend.HasSupportedDevice}, messageBlocked : {friend.BlocksMessages} )";

    // --- the store -----------------------------------------------------------

    GroupInfo ProductGroup() =>
        new GroupInfo("상품 정보")
            .AddInputField("인엡 상품 ex> id,id,id")
            .AddInputField("구독 상품 ex> id,id,id")
            .AddButton("상품 정보 조회", QueryProducts)
            .AddButton(
                "테스트 데이터 입력",
                () => SetPlaceholders($"{Package}.ruby1,{Package}.ruby2", $"{Package}.ruby1")
            );

    /// <summary>
    /// The fields are numbered from 0: product, ticket, type, campaign. Purchase reads them by
    /// these numbers, and the test data buttons give their four values in the same order, so a
    /// field added in between shifts them all.
    /// </summary>
    GroupInfo PurchaseGroup() =>
        new GroupInfo("결제")
            .AddInputField("상품 id")
            .AddInputField("티켓 id")
            .AddInputField("상품 type [inapp,subs]")
            .AddInputField("캠페인 type [normal,gift,bogo]")
            .AddButton("결제", Purchase)
            .AddButton(
                "테스트 데이터 입력 - Consumable",
                () => SetPlaceholders($"{Package}.ruby1", "1", "inapp", "normal")
            )
            .AddButton(
                "테스트 데이터 입력 - Non-Consumable",
                () => SetPlaceholders("ruby_2.stage", "2", "nocnsm", "normal")
            )
            .AddButton(
                "테스트 데이터 입력 - 구독 상품",
                () => SetPlaceholders("kzm_payment_test3.dev", "3", "subs", "normal")
            );

    void QueryProducts()
    {
        // An empty field gives null instead of a list with one empty id; "a,b" gives two ids.
        var inApp = GetParamAsString(0) is { Length: > 0 } ids ? ids.Split(',') : null;
        Store.GetProductInfo(
            (isSuccess, products, purchases) =>
            {
                Log.Info("OnGetProductInfo");
                // One line of JSON for each product, each with its own line break; an empty set
                // gives empty text.
                var productLines = string.Concat(products.Values.Select(product => product.GetJsonString() + "\n"));
                var purchaseLines = string.Concat(purchases.Values.Select(purchase => purchase.GetJsonString() + "\n"));
                WriteOutputText(
                    $"isSuccess {isSuccess}\n<< productSet >>\n{productLines}\n<< purchaseSet >>\n{purchaseLines}"
                );
            },
            inApp,
            GetParamAsString(1).Split(','),
            testMode: true
        );
    }

    void Purchase()
    {
        // Read once, so the line written before the purchase and the request itself name the same
        // product.
        var productId = GetParamAsString(0);
        WriteOutputText($"Try to buy... [{productId}]");
        Store.Purchase(
            (isSuccess, purchase, _) =>
            {
                // The purchase may be null; then only the result and an empty section are written.
                var line = purchase is null ? "" : purchase.GetJsonString() + "\n";
                WriteOutputText($"isSuccess {isSuccess}\n<< purchase >>\n{line}");
            },
            productId,
            ticket: GetParamAsString(1),
            campaign: GetParamAsString(3),
            itemType: GetParamAsString(2),
            testMode: false
        );
    }

    // --- push and analytics --------------------------------------------------

    GroupInfo PushGroup() =>
        new GroupInfo("Fcm")
            .AddButton("Init", InitPush)
            .AddButton(
                "Subscribe",
                () =>
                {
                    // The service's answer is ignored. The line written next tells that the call
                    // was made, not that it succeeded.
                    Push.Subscribe(Topic, static _ => { });
                    WriteOutputText("OnSubscribe");
                }
            )
            .AddButton(
                "UnSubscribe",
                () =>
                {
                    // As with subscribing, the answer is ignored and the line marks only the call.
                    Push.Unsubscribe(Topic, static _ => { });
                    WriteOutputText("OnUnSubscribe");
                }
            );

    /// <summary>
    /// Listening begins only when the dependencies are available; any other status is logged as an
    /// error. The status is written to the output in both cases.
    /// </summary>
    void InitPush() =>
        Push.CheckDependencies(status =>
        {
            if (status == EDependencyStatus.Available)
                Push.Listen(OnToken, message => WriteOutputText($"OnReceived a new message from: {message.From}"));
            else
                Log.Error($"Could not resolve all Firebase dependencies: {status}");
            WriteOutputText($"dependencyStatus : {status}");
        });

    void OnToken(string token)
    {
        // Only the start of the token goes to the log and the screen: "abcdefgh" becomes
        // "abcd****". Take accepts a shorter token, where cutting out a fixed length would throw.
        var line = $"Received Registration Token: {string.Concat(token.Take(TokenStart))}****";
        Log.Info(line);
        WriteOutputText(line);
    }

    GroupInfo AnalyticsGroup()
    {
        // The first button starts push messaging, by the same method as the button in the push
        // group.
        var group = new GroupInfo("Analytics").AddButton("Init Analytics", InitPush);
        AddEvent("login", new AnalyticsParameter("sign_up_method", "GUEST"));
        AddEvent("sign_up", new AnalyticsParameter("sign_up_method", "FACEBOOK"));
        AddEvent("earn_virtual_currency", new("virtual_currency_name", "CASH"), new("value", "1"));
        AddEvent("spend_virtual_currency", new("item_name", "ITEM_1"), new("value", "1"));
        AddEvent("tutorial_begin");
        AddEvent("tutorial_complete");
        // The level is read and raised inside the handler, at each press. Built outside of it, the
        // parameter would keep the number it had when the group was made.
        return group.AddButton("level_up", () => SendEvent("level_up", [new("level", $"{_level++}")]));

        // Adds to the group captured from the method around it and drops the returned value, so it
        // relies on AddButton changing the group itself. The parameter list is made once and sent
        // again with each press; without parameters it is empty.
        void AddEvent(string name, params List<AnalyticsParameter> parameters) =>
            group.AddButton(name, () => SendEvent(name, parameters));
    }

    void SendEvent(string name, List<AnalyticsParameter> parameters)
    {
        // The name is written before the event is handed to the client, so the output shows what
        // was tried even if that call throws.
        WriteOutputText(name);
        KzmVYQAnalytics.Client.LogEvent(name, parameters);
    }
}
