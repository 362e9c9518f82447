using Zemvora2.StandIns;

namespace KzmFcm;

/// <summary>What the game asks of the push plug-in.</summary>
public sealed class CorvialtaFcmExtension
{
    /// <summary>Another platform puts its own here before <see cref="Initialize"/>.</summary>
    public CorvialtaPluginFcm? plugin { get; set; }

    public static CorvialtaFcmExtension Instance => Zemvora2.SingletonController.Get<CorvialtaFcmExtension>();

    public void Initialize(CorvialtaFcmHandler.CompleteDelegate? complete)
    {
        CorvialtaFcmHandler.Instance.initComplete = complete;
        plugin ??= new CorvialtaPluginFcmForDesktop();
        plugin.request(new(KzmFcmAction.INITIALIZE));
    }

    /// <summary>Before <see cref="Initialize"/> no answer comes.</summary>
    public void GetFcmToken(CorvialtaFcmHandler.CompleteDelegate? complete)
    {
        Log.Info("[Corvialta] GetFcmToken!");
        if (plugin is null)
            return;
        CorvialtaFcmHandler.Instance.getFcmTokenComplete = complete;
        plugin.request(new(KzmFcmAction.GET_FCM_TOKEN));
    }
}
