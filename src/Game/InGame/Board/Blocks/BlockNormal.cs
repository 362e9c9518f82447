namespace Zemvora2;

public class BlockNormal : Block
{
    /// <summary>A fire cracker has caught it, so it goes with another effect.</summary>
    public bool isRemoveByFireCracker;

    public void ShowNormalBlock(bool isShown) => View?.ShowPicture(isShown);

    public override void Clear()
    {
        base.Clear();
        isRemoveByFireCracker = false;
    }
}
