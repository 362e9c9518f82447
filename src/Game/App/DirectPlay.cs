using R3;
using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>
/// Plays a stage without title and map, as the command line can ask for. It brings up what a stage needs, logs in beside the play,
/// and when the stage is over shows the result and leads on.
/// </summary>
public sealed class DirectPlay : Behaviour
{
    IDisposable _listening = null!;

    public static bool IsOn => StartOptions.Current.Stage.Length > 0;

    /// <summary>Gets the stage ready that a text such as "island:7" names; throws an <see cref="ArgumentException"/> that says which there are.</summary>
    public static void Prepare(string stage)
    {
        UserConfig.Instance.Init();
        Statics.Instance.LoadShipped();
        GalleryScene.OpenContent();
        MapDataManager.Instance.Initialize();
        StarLevelHelper.Init();
        StageManager.Instance.Init(); // some rules of a stage stand in its table
        var (world, number) = InGameScene.Read(stage);
        if (!InGameScene.Choose(world, number))
            throw new ArgumentException($"Stage {stage} is damaged; the log says how");
    }

    protected override void OnCreate()
    {
        AndroidBackKeyManager.Instance.Init();
        if (Sns.Instance is null)
            LogIn();
        _listening = Broker.Receive<GameResult>().Subscribe(ShowResult);
    }

    /// <summary>The stage doesn't wait for it; without a server there are no items.</summary>
    static void LogIn()
    {
        CorvialtaNativeExtension.Instance.Initialize();
        Sns.SetPlatform(Sns.Platform.STANDALONE);
        Sns.Instance!.Login(static _ => Server.Instance.init(OnLoggedIn, Statics.Instance.GetVersions()));
    }

    static void OnLoggedIn(bool isSuccess)
    {
        if (isSuccess)
            ServerModel.Instance.TimeSimulator.Start();
        SceneManager.FindFirst<GameManager>()?.RefreshItemCount();
    }

    protected override void OnDestroy() => _listening.Dispose();

    static void ShowResult(GameResult result)
    {
        PopupManager.Instance.Clear(); // of those through which the player left
        PopupManager.Instance.Show<PopupStageResult>(popup => popup.SetInfo(result));
    }
}
