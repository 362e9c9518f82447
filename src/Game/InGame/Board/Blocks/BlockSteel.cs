namespace Zemvora2;

public sealed class BlockSteel : Block
{
    public void HitSteel() => View?.Play("hit");
}
