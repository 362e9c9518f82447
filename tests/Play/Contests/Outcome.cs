namespace Zemvora2.Play.Contests;

/// <summary>What a stage brings: a few of the games that the aimed player has played all over both worlds.</summary>
/// <param name="Specials">Random, straight and circle blocks that were made, as the festival counts them.</param>
sealed record Outcome(bool IsWon, int TurnsLeft, (int Random, int Straight, int Circle) Specials)
{
    public static IReadOnlyList<Outcome> All { get; } =
    [
        Won(0, 0, 6, 5),
        Won(0, 1, 19, 3),
        Won(0, 0, 6, 1),
        Won(1, 0, 5, 1),
        Won(2, 2, 6, 6),
        Won(2, 1, 6, 4),
        Won(3, 1, 4, 8),
        Won(3, 0, 12, 5),
        Won(4, 0, 3, 1),
        Won(4, 0, 3, 0),
        Won(5, 0, 5, 1),
        Won(5, 0, 5, 2),
        Won(6, 2, 6, 6),
        Won(6, 1, 4, 2),
        Won(7, 1, 1, 2),
        Won(8, 0, 6, 3),
        Won(8, 0, 3, 1),
        Won(9, 0, 4, 0),
        Won(9, 1, 2, 7),
        Won(10, 2, 0, 0),
        Won(11, 3, 7, 2),
        Won(11, 1, 1, 0),
        Won(11, 0, 6, 0),
        Won(12, 0, 2, 3),
        Won(14, 1, 2, 1),
        Won(15, 1, 1, 3),
        Won(15, 1, 3, 2),
        Won(17, 1, 7, 0),
        Won(18, 0, 3, 2),
        Won(20, 0, 3, 0),
        Won(25, 0, 2, 1),
        .. Enumerable.Repeat(new Outcome(false, 0, default), 9),
    ];

    static Outcome Won(int turnsLeft, int random, int straight, int circle) =>
        new(true, turnsLeft, (random, straight, circle));
}
