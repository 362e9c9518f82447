/*
 * Adds a drop and a run to the common minion labels: "high" gives "drop_high" and "run_high". Only
 * the drop tells the caller when it ends.
 */
namespace Zemvora2;

/// <summary>Lands with its horns ahead, and runs.</summary>
public sealed class ObstacleBullMinion : ObstacleMinion
{
    const string DROP = "drop_",
        RUN = "run_";

    public void DisplayDropAnimation(string hpLabel, Action onDone) => GotoAndPlay(DROP + hpLabel, onDone);

    public void DisplayRushAnimation(string hpLabel) => GotoAndPlay(RUN + hpLabel);
}
