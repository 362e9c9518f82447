/*
 * Answers the game's calls to the platform from the data of TestUser. Nearly all requests pass
 * through Answer, which waits a moment, then either reports an error or does the work and
 * completes. The login and the times of invitations are kept in Prefs and so outlast the program.
 * GetLocalUser and GetFriends fill User and the two friend lists, which stay empty until then.
 * Init should come first, since it stores the callback that hears of changes to the login.
 */
namespace Zemvora2;

/// <summary>
/// Plays the Yelko platform with the people of <see cref="TestUser"/>. It answers after a moment, remembers the login and who
/// was invited, and lets every message end in the log.
/// </summary>
public sealed class YelkoSdk
{
    public delegate void ErrorAnswer(string status, string message);

    public sealed record LinkMessage(
        string TemplateId,
        string ReceiverId,
        string ImagePath,
        string ExecuteUrl,
        Dictionary<string, string> MetaInfo
    );

    const double AnswerSeconds = 0.1;
    /// <summary>
    /// The stored token is the user's id, so a login ends by itself when TestUser names another
    /// user.
    /// </summary>
    const string TokenKey = "yelko_token";
    const string NotAuthorized = "-400";

    Action? _onTokens;

    public static YelkoSdk Instance => SingletonController.Get<YelkoSdk>();

    public YelkoPerson User { get; private set; } = new(JsonNode.Object());
    public IReadOnlyList<YelkoPerson> AppFriends { get; private set; } = [];
    public IReadOnlyList<YelkoPerson> OtherFriends { get; private set; } = [];

    /// <summary>The user has logged in on this device, and not out since.</summary>
    public bool HasValidTokenCache => People.enabled && Prefs.GetText(TokenKey) == People.user_id;

    static TestUser People => TestUser.Instance;
    static long Now => Time.Clock.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>onTokens is called whenever the login has come or gone.</summary>
    public void Init(Action onComplete, Action onTokens)
    {
        // Stored at once and not after the wait, so a login made before onComplete is heard as
        // well.
        _onTokens = onTokens;
        AfterAMoment(() =>
        {
            var answer = JsonNode.Object();
            answer["Country"] = People.country_iso;
            answer["Carrier"] = "desktop";
            // Sns learns the country and the carrier before onComplete runs, so they are in place
            // for whatever the game does next.
            Sns.Instance?.SetCoreInfoFromJSON(answer);
            onComplete();
        });
    }

    /// <summary>
    /// Answers within the call itself, unlike the requests that go through Answer.
    /// </summary>
    public void Authorized(Action<bool> onAnswer) => onAnswer(HasValidTokenCache);

    public void Login(Action onComplete, ErrorAnswer onError) =>
        Answer("Login", People.enabled, () => SetToken(People.user_id), onComplete, onError);

    public void Logout(Action onComplete, ErrorAnswer onError) =>
        Answer("Logout", isAllowed: true, () => SetToken(""), onComplete, onError);

    /// <summary>
    /// Does the same as Logout, but is refused to a user who isn't logged in.
    /// </summary>
    public void Unregister(Action onComplete, ErrorAnswer onError) =>
        Answer("Unregister", HasValidTokenCache, () => SetToken(""), onComplete, onError);

    public void GetLocalUser(Action onComplete, ErrorAnswer onError) =>
        Answer("LocalUser", HasValidTokenCache, RefreshUser, onComplete, onError);

    public void GetFriends(Action onComplete, ErrorAnswer onError) =>
        Answer("Friends", HasValidTokenCache, RefreshFriends, onComplete, onError);

    public void SendLinkMessage(LinkMessage message, Action onComplete, ErrorAnswer onError) =>
        Answer("LinkMessage", HasValidTokenCache, () => Deliver(message), onComplete, onError);

    public void PostToStory(string message, string imagePath, string executeUrl, Action onComplete, ErrorAnswer onError)
    {
        var line = $"[Yelko] Story \"{message}\" with {Path.GetFileName(imagePath)} and the link {executeUrl}";
        Answer("Story", HasValidTokenCache, () => Log.Info(line), onComplete, onError);
    }

    public void ShowMessageBlockDialog(Action onComplete, ErrorAnswer onError) =>
        Answer(
            "MessageBlockDialog",
            HasValidTokenCache,
            () => ShowAlert("YELKO_MESSAGE_BLOCK_DIALOG"),
            onComplete,
            onError
        );

    public static void ShowAlert(string text) => SimplePopup.Alert<SystemPopupManager>("YELKO", text);

    /// <summary>
    /// The permission is settled when the request is made, the failure only after the wait. A
    /// failure set in TestUser comes first, even for a user who isn't logged in: "Login" with the
    /// status "-7" gives onError("-7", "Login failed"). The work is done before onComplete, so the
    /// caller finds the new data there.
    /// </summary>
    static void Answer(string request, bool isAllowed, Action work, Action onComplete, ErrorAnswer onError) =>
        AfterAMoment(() =>
        {
            if (People.Failures.TryGetValue(request, out var status))
                onError(status, $"{request} failed");
            else if (!isAllowed)
                onError(NotAuthorized, "Not authorized");
            else
            {
                work();
                onComplete();
            }
        });

    static void AfterAMoment(Action answer)
    {
        StepRunner.Start(Co_Answer());

        IEnumerator Co_Answer()
        {
            yield return Wait.RealSeconds(AnswerSeconds);
            answer();
        }
    }

    void SetToken(string token)
    {
        // Written before the callback, so that HasValidTokenCache already tells the new state to
        // whoever asks from there.
        Prefs.SetText(TokenKey, token);
        _onTokens?.Invoke();
    }

    void RefreshUser()
    {
        // The answer is null only for a user who isn't enabled; the check of the login in
        // GetLocalUser rules that out beforehand.
        var answer = TestUser.GetLocalUser()!;
        User = new(answer["result"]);
        Sns.Instance?.OnRefreshedLocalUser(answer);
    }

    void RefreshFriends()
    {
        var answer = TestUser.GetFriendsList()!;
        // Friends who have begun to play since their invitation move from the others to the app
        // friends. With A and B in friends_info and only A joined, A goes to the end of AppFriends
        // and B stays in OtherFriends. The lookup gives an empty group when nobody is on one side.
        var joined = People.friends_info.Where(HasJoined).Select(friend => friend.user_id).ToHashSet();
        var others = Read("friends_info").ToLookup(friend => joined.Contains(friend.Id));
        AppFriends = [.. Read("app_friends_info"), .. others[true]];
        OtherFriends = [.. others[false]];
        Sns.Instance?.OnRefreshedFriends(answer);

        IEnumerable<YelkoPerson> Read(string list) =>
            answer["result"][list].Items.Select(entry => new YelkoPerson(entry));
    }

    static void Deliver(LinkMessage message)
    {
        Log.Info($"[Yelko] Message {message.TemplateId} is delivered");
        var key = InvitedKey(message.ReceiverId);
        // Only the first invitation is noted, so inviting a friend again doesn't start the delay
        // anew. The template is compared by the number of the enum member, not its name.
        if (message.TemplateId == EYelkoMsgType.INVITE_FRIEND.ToString("D") && !Prefs.Has(key))
            Prefs.SetText(key, $"{Now}");
    }

    /// <summary>An invitation that lies ahead was sent while the clock was wrong.</summary>
    static bool HasJoined(TestUser.FreindsInfo friend) =>
        friend.JoinsAfter is { } delay
        && long.TryParse(Prefs.GetText(InvitedKey(friend.user_id)), out var invited)
        && (Now < invited || Now >= invited + delay.TotalSeconds);

    /// <summary>
    /// Deliver writes and HasJoined reads under this key, in Unix seconds. A friend who joins after
    /// 10 minutes and was invited at 1000 counts as joined from 1600 on.
    /// </summary>
    static string InvitedKey(string friendId) => $"yelko_invited_{friendId}";
}
