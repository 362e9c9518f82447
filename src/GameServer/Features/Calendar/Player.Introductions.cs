namespace GameServer;

partial class Player
{
    /// <summary>The runs of events that a new or returning player has met, by id. Null for everybody else, who has the whole calendar.</summary>
    public SortedSet<int>? MetRuns { get; set; }
}
