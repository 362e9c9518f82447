using KZM_Common;

namespace Zemvora2;

public static class NetworkHelper
{
    /// <summary>False until the native plug-in is initialised.</summary>
    public static bool IsOnline => CorvialtaNativeExtension.Instance.GetNetworkStatus() != ENetworkType.NOT_CONNECTED;
}
