namespace Zemvora2;

/// <summary>Charges for lasers, and keys of energy locks.</summary>
public sealed class BlockBullet : BlockFragile;
