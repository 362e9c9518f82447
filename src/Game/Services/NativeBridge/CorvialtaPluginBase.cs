using KZM_Common;

namespace Corvialta;

/// <summary>The native side of the bridge. It answers requests as texts to <see cref="CorvialtaResponseHandler"/>.</summary>
public abstract class CorvialtaPluginBase
{
    public abstract void request(KzmNativeCall call);

    /// <summary>One of <see cref="ENetworkType"/>.</summary>
    public abstract string GetNetworkStatus();

    public abstract string GetSignature();

    /// <summary>An <see cref="EPermissionGrantType"/>.</summary>
    public abstract int GetPermissionGrantStatus(string permission);

    public abstract string GetAllPermissions();

    public abstract void showAppDetail();

    public abstract bool IsInstalled(string packageName);
}
