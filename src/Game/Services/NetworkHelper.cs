using System.Net.NetworkInformation;
using KzmGameService;

namespace Zemvora2;

public static class NetworkHelper
{
    /// <summary>A server on this machine needs no network.</summary>
    public static bool IsOnline =>
        Web.InMemory is not null || new Uri(ApiSpec.ServerUrl).IsLoopback || NetworkInterface.GetIsNetworkAvailable();
}
