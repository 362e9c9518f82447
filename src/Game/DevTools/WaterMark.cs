/*
 * Shows the build's text at once, and adds the player's id whenever the server model reports a
 * change of user_attr. Show builds the mark once and keeps it across scenes.
 */
using KzmGameService;
using R3;

namespace Zemvora2;

/// <summary>Names the build and the player in a corner of every screen. The players' own build has none.</summary>
public sealed partial class WaterMark : KzmUI
{
    static WaterMark? s_instance;

    IDisposable? _updates;

    public static void Show()
    {
        // The field still holds a mark that was destroyed, so Exists is asked; a later call can
        // then build a new one.
        if (KzmBuildSettings.IsService || s_instance.Exists())
            return;
        s_instance = Layout.Create<WaterMark>();
        SceneManager.Keep(s_instance.Object);
    }

    protected override void OnCreate()
    {
        var build =
            $"[ {KzmBuildSettings.Deploy} ] [ v {KzmBuildSettings.CLIENT_VERSION} ] [ # {KzmBuildSettings.BuildNumber} ]";
        TXT_Text.Text = build;
        _updates = Broker
            .Receive<KzmServerModel.EServerModelUpdateEventKey>()
            .Where(static key => key == KzmServerModel.EServerModelUpdateEventKey.user_attr)
            .Subscribe(_ => TXT_Text.Text = $"{build} [ id: {ServerModel.Instance.user_id} ]");
    }

    /// <summary>
    /// Ends the subscription, which would otherwise go on writing to the destroyed label.
    /// </summary>
    protected override void OnDestroy() => _updates?.Dispose();
}
