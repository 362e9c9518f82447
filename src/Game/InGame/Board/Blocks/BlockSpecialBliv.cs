namespace Zemvora2;

/// <summary>Stripes and circles.</summary>
public sealed class BlockSpecialBliv : BlockNormal;
