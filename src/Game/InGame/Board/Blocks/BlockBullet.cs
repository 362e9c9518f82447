namespace Zemvora2;

/// <summary>Charges for lasers, and keys of energy locks.</summary>
public sealed class BlockBullet : BlockFragile
{
    public override void Hit(ERemoveBlockInfo kind)
    {
        if (Type == EBlockType.LAZER_BULLET)
            SoundManager.Instance.Play("lazer_bullet_explosion", ESoundGroup.SFX_INGAME);
        base.Hit(kind);
    }
}
