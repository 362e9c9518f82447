namespace GameServer;

/// <summary>A member of a group as one player sees it.</summary>
/// <param name="UserId">The id under which that player's client knows the member.</param>
/// <param name="PlayerId">0 for an invented rival.</param>
sealed record Standing(long UserId, long PlayerId, int Seat, long Score, long Reached);
