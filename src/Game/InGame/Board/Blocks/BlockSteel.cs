namespace Zemvora2;

/// <summary>A block that is bolted to its cell: it takes part in matches and stays.</summary>
public sealed class BlockSteel : Block
{
    public void HitSteel() =>
        GotoAndPlay(Type == EBlockType.STEEL_BLOCK_NORMAL ? "hit_normal" : "hit_special", () => View?.Rest());
}
