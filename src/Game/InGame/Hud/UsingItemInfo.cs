namespace Zemvora2.Ingame;

/// <summary>A booster chosen before the stage.</summary>
public sealed class UsingItemInfo
{
    public int ItemId { get; set; } = -1;
    public bool IsFree { get; set; }
    public bool IsPowerUp { get; set; }
}
