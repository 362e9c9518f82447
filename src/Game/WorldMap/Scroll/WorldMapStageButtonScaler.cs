namespace Zemvora2.WorldMap.WorldMapScroll;

/// <summary>Lets a stage's button grow softly under the finger.</summary>
public sealed class WorldMapStageButtonScaler : ButtonScaler
{
    public WorldMapStageButtonScaler() => useScaleAnim = true;
}
