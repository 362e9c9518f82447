using Zemvora2.WorldMap;

namespace KZMGameEventMachine;

/// <summary>A machine with a step of its own when the player comes to the map. <see cref="Arrival"/> keeps a place for its kind.</summary>
public interface IArrivalStep
{
    /// <summary>Called whether the event is on or not; ends at once when there is nothing to do.</summary>
    IEnumerator OnArrival(WorldMapSceneMain.OpenParam from);
}
