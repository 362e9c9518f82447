namespace Zemvora2;

/// <summary>Names the build in the developers' error reports. On the screen <see cref="WaterMark"/> does that.</summary>
public sealed class VersionLog : SingletonBehaviour<VersionLog>
{
    /// <summary>Empty in the players' build.</summary>
    public string VersionText { get; private set; } = "";

    public void Init()
    {
        if (!KzmBuildSettings.IsService)
            VersionText = $"Android #{KzmBuildSettings.BuildNumber}";
    }
}
