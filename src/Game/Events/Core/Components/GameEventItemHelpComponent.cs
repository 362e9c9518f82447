/*
 * Answers from a set that is empty until SetOwnedItemIds replaces it, so before that call no good
 * counts as owned.
 */
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>Knows which goods belong to the event.</summary>
public sealed class GameEventItemHelpComponent : GameEventBaseComponent
{
    HashSet<EEventGoodType> _ownedItemTypes = [];

    public void SetOwnedItemIds(HashSet<EEventGoodType> goods) => _ownedItemTypes = goods;

    public bool IsOwnedItem(EEventGoodType good) => _ownedItemTypes.Contains(good);
}
