namespace Zemvora2;

/// <summary>The metres on the sign below the end bonus's balloon, during the running contest.</summary>
public sealed partial class RunningDistanceSign : KzmUI;
