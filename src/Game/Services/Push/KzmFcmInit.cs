/*
 * Tracks whether push messaging works on this device and keeps the token and the status of each
 * topic in Prefs. Prepare comes first: its check sets firebaseStatus and starts the listening, and
 * until the status is AVAIABLE a topic change returns without asking the client. The client may
 * call back on any thread, so whatever changes state here is posted to the main thread.
 */
using Zemvora2.StandIns;

namespace Zemvora2;

/// <summary>The game's side of push messaging: whether there is any, this device's token, and the topics that the player wants.</summary>
public static class KzmFcmInit
{
    public enum EFirebaseAvaiable
    {
        NONE,
        AVAIABLE,
        NOT_AVAIABLE,
    }

    /// <summary>
    /// Prefs keeps these as numbers (SUBSCRIBED is 1, UNSUBSCRIBED is 2), so a changed order would
    /// give stored topics another meaning.
    /// </summary>
    public enum EStatus
    {
        NONE,
        SUBSCRIBED,
        UNSUBSCRIBED,
    }

    public const string PRF_TOKEN_KEY = "KzmFcmInit.PUSH_TOKEN";

    static KzmFcmInit() =>
        App.Resetting += static () =>
        {
            firebaseStatus = EFirebaseAvaiable.NONE;
            Client = new LocalMessagingClient();
        };

    public static IMessagingClient Client { get; set; } = new LocalMessagingClient();

    /// <summary>NONE until the check that <see cref="Prepare"/> starts has ended.</summary>
    public static EFirebaseAvaiable firebaseStatus { get; private set; }

    public static string TOPIC_ALL => "all_aos_" + DeployName;
    public static string SPECIAL_TOPIC => "special_aos_" + DeployName;
    /// <summary>
    /// The lower-case name of the deployment keeps the topics of different builds apart: STAGE
    /// gives all_aos_stage.
    /// </summary>
    static string DeployName => KzmBuildSettings.Deploy.ToString().ToLowerInvariant();

    /// <summary>The push token; empty until one has come.</summary>
    public static string Regist => Prefs.GetText(PRF_TOKEN_KEY);

    public static void Prepare(Action? complete = null) =>
        Client.CheckDependencies(status =>
            MainThread.Post(() =>
            {
                // The status is set before complete runs, so complete can subscribe to topics at
                // once. It runs after a failed check too, and has to look at firebaseStatus.
                OnChecked(status);
                complete?.Invoke();
            })
        );

    static void OnChecked(EDependencyStatus status)
    {
        Log.Info($"KzmFcmInit::Prepare()->dependencyStatus:{status}");
        if (status != EDependencyStatus.Available)
        {
            firebaseStatus = EFirebaseAvaiable.NOT_AVAIABLE;
            Log.Error($"Could not resolve all Firebase dependencies: {status}");
            return;
        }
        firebaseStatus = EFirebaseAvaiable.AVAIABLE;
        Client.Listen(OnTokenReceived, OnMessageReceived);
    }

    /// <summary>Whoever has the token can write to this device, so it stays out of the log.</summary>
    public static void OnTokenReceived(string token) =>
        MainThread.Post(() =>
        {
            Prefs.SetText(PRF_TOKEN_KEY, token);
            Log.Info("KzmFcmInit::OnTokenReceived a token has arrived");
        });

    /// <summary>
    /// This only logs, so it may stay on the client's thread.
    /// </summary>
    public static void OnMessageReceived(PushMessage message) =>
        Log.Info($"KzmFcmInit::OnReceived a new message from: {message.From}");

    public static void SubscribeAllUser() => SubscribeTopic(TOPIC_ALL);

    public static void UnsubscribeAllUser() => UnsubscribeTopic(TOPIC_ALL);

    public static void SubscribeSpecial() => SubscribeTopic(SPECIAL_TOPIC);

    public static void UnsubscribSpecial() => UnsubscribeTopic(SPECIAL_TOPIC);

    public static void SubscribeTopic(string topic) =>
        Change(topic, EStatus.SUBSCRIBED, Client.Subscribe, "Subscribed", "Failed Subscribing");

    public static void UnsubscribeTopic(string topic) =>
        Change(topic, EStatus.UNSUBSCRIBED, Client.Unsubscribe, "Unsubscribed", "Failed Unsubscribing");

    /// <summary>What the last successful request made of the topic.</summary>
    public static EStatus GetSubscribeStatus(string topic) => (EStatus)Prefs.GetInt("fcm_" + topic);

    static void Change(string topic, EStatus wanted, Action<string, Action<bool>> request, string done, string failed)
    {
        // A topic already in the wanted state causes no second request. One whose status is NONE
        // differs from both wanted states, so either request goes out.
        if (firebaseStatus != EFirebaseAvaiable.AVAIABLE || GetSubscribeStatus(topic) == wanted)
            return;
        request(
            topic,
            isSuccess =>
                MainThread.Post(() =>
                {
                    // After a failure the old status stays, so the next call for the same topic
                    // asks again.
                    if (isSuccess)
                        Prefs.SetInt("fcm_" + topic, (int)wanted);
                    Log.Info($"[FCM] {(isSuccess ? done : failed)}: {topic}");
                })
        );
    }
}
