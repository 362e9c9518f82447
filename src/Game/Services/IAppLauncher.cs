namespace Zemvora2;

/// <summary>Starts other apps of this device.</summary>
public interface IAppLauncher
{
    /// <summary>False when it is not installed.</summary>
    bool TryLaunch(string packageName);
}
