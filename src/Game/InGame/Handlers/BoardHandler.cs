namespace Zemvora2.InGame.Handlers.Boards;

/// <summary>Acts for all floor tiles of one kind.</summary>
public abstract class BoardHandler : Handler
{
    protected readonly List<Board> boards = [];

    public BoardLayer Layer => (BoardLayer)Parent;

    public virtual void SetData(Board tile) => boards.Add(tile);

    /// <summary>The tile has left the floor.</summary>
    public void RemoveData(Board tile) => boards.Remove(tile);

    public virtual void ResetAfterSliding() { }
}
