namespace Zemvora2;

/// <summary>What a bought continue gives: turns, and items that become special blocks.</summary>
public sealed class GameContinueBonus(int turns, params IEnumerable<ItemIdsData> items)
{
    public int extraTurn { get; } = turns;
    public List<ItemIdsData> additionalItemList { get; } = [.. items];
}
