namespace Zemvora2.Play;

/// <summary>Takes any move that the board offers. What it wins, wins itself.</summary>
sealed class RandomPlayer(int seed)
{
    readonly Random _die = new(seed);

    public (int From, int To)? ChooseMove(GameEngine engine)
    {
        var moves = engine.blockBoard!.Hints;
        return moves.Count == 0 ? null
            : moves[_die.Next(moves.Count)] is var move ? (move.dstIndex, move.targetIndex)
            : null;
    }
}
