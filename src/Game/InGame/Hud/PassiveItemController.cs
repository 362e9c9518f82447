namespace Zemvora2;

/// <summary>The boosters of the stage.</summary>
public sealed class PassiveItemController : ItemController
{
    int _explodedFireCracker = -1;

    public void SetRunningPassiveItems(IReadOnlyList<UsingItemInfo> items) { }
    public void Clear() { }
    public bool IsRunningPassiveLightning() => false;
    /// <summary>Places the special blocks that boosters bring, after each try to fill the board.</summary>
    public void CheckEquipedItemAndMakeSpecialBlock() { }

    public IEnumerator Co_CheckPlusTurnItem() { yield break; }
    public IEnumerator Co_DoubleTurn() { yield break; }
    public IEnumerator Co_SummonStripeBliv() { yield break; }
    public IEnumerator Co_MakeFireCrackerBliv() { yield break; }

    /// <summary>False for the first fire cracker of a turn, which it remembers.</summary>
    public bool CheckAlreadyExplodedFireCrackerIndex(int index)
    {
        if (_explodedFireCracker >= 0) return true;
        _explodedFireCracker = index;
        return false;
    }

    public void ResetExplodedFIreCrackerIndex() => _explodedFireCracker = -1;
}
