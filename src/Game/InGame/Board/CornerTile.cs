namespace Zemvora2;

/// <summary>Draws the border of the board around the cells that exist.</summary>
public sealed class CornerTile
{
    public void SetCornerTile(Board tile) => throw new NotImplementedException();
}
