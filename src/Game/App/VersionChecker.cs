namespace Zemvora2;

/// <summary>Whether a row is meant for a version of the program. Without a highest version it is meant for none.</summary>
public static class VersionChecker
{
    public static bool CheckEnableVersion(IVersionChecker row, string clientVersion) =>
        KZMCommon.CheckEnableVersion(clientVersion, row.GetMinClientVersion(), row.GetMaxClientVersion());
}
