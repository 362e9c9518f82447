namespace Zemvora2.StandIns;

/// <summary>None of the maker's other games is installed on a desktop, so whoever wants one is led to its store page.</summary>
public sealed class NoOtherApps : IAppLauncher
{
    public bool TryLaunch(string packageName) => false;
}
