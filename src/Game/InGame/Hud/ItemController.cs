namespace Zemvora2;

public abstract class ItemController
{
    public required GameEngine GameEngine { get; init; }
}

/// <summary>A booster chosen before the stage.</summary>
public sealed class UsingItemInfo
{
    public int ItemId { get; set; } = -1;
    public bool IsFree { get; set; }
    public bool IsPowerUp { get; set; }
}
