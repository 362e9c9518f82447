using GameServer.Content;

namespace GameServer;

/// <summary>One throw with all that follows from it. The client rolls and names the tile; what happens there is decided here.</summary>
sealed class DiceThrow(Call call, DiceRun run)
{
    public const int LastTile = 50;

    const int Faces = 6,
        FinishPoints = 500,
        MostPoints = 999_999;

    enum TileKind
    {
        Finish = 2,
        Portal,
        Score,
        Multiply,
        Card,
    }

    /// <summary>The card of the throw before, which may act on this one.</summary>
    readonly DiceCard? _heldCard = run.Card;

    public bool IsFree => _heldCard?.Kind == DiceCardKind.OneMore;

    /// <summary>Whether so many dice can take the piece there.</summary>
    public bool CanReach(int tile, int dice) =>
        run.Tile < LastTile
        && Enumerable
            .Range(dice, dice * (Faces - 1) + 1)
            .Any(pips => tile == Math.Min(LastTile, run.Tile + pips * FactorOf(DiceCardKind.DoubleDice)));

    public void Play(int tile)
    {
        run.Card = null;
        Land(tile);
    }

    void Land(int tile)
    {
        run.Tile = tile;
        var sub = RowOf(tile)?.Text("sub") ?? "";
        switch (KindOf(tile))
        {
            case TileKind.Finish:
                SetScore(run.Score + FinishPoints);
                break;
            case TileKind.Portal when sub != "":
                run.Tile = int.Parse(sub);
                break;
            case TileKind.Score:
                Use(tile);
                var points = int.Parse(sub.Split(',')[run.Variant - 1]);
                SetScore(run.Score + (points > 0 ? points * FactorOf(DiceCardKind.DoublePoints) : points));
                break;
            case TileKind.Multiply:
                Use(tile);
                SetScore(run.Score * int.Parse(sub));
                break;
            case TileKind.Card:
                Use(tile);
                Apply(run.Card = DrawCard());
                break;
        }
    }

    void Apply(DiceCard card)
    {
        if (DestinationOf(card) is { } tile)
            Land(tile);
        else if (card.Kind == DiceCardKind.Gain)
            SetScore(run.Score + card.Value);
        else if (card.Kind == DiceCardKind.Loss)
            SetScore(run.Score - card.Value);
        else if (card.Kind == DiceCardKind.Multiply)
            SetScore(run.Score * card.Value);
    }

    /// <summary>The deck has a card for each value of each row. An answer names one card only, so none is dealt that leads to another.</summary>
    DiceCard DrawCard()
    {
        var deck = call.Tables["wonderland_card"]
            .SelectMany(row =>
                row.Text("value")
                    .Split(',')
                    .Select(value => new DiceCard((DiceCardKind)row.Number("id"), int.Parse(value)))
            )
            .Where(card => DestinationOf(card) is not { } tile || KindOf(tile) != TileKind.Card)
            .ToList();
        return deck[call.Luck.Next(deck.Count)];
    }

    int? DestinationOf(DiceCard card) =>
        card.Kind switch
        {
            DiceCardKind.Forward => Math.Min(LastTile, run.Tile + card.Value),
            DiceCardKind.Back => Math.Max(0, run.Tile - card.Value),
            DiceCardKind.Finish => LastTile,
            _ => null,
        };

    int FactorOf(DiceCardKind kind) => _heldCard?.Kind == kind ? _heldCard.Value : 1;

    Row? RowOf(int tile) =>
        call.Tables["wonderland_board"]
            .Where(row => row.Number("board_id") == run.Layout && row.Number("index") == tile)
            .Cast<Row?>()
            .LastOrDefault();

    /// <summary>None for a tile that has acted.</summary>
    TileKind? KindOf(int tile) => (run.UsedTiles >> tile & 1) == 1 ? null : (TileKind?)RowOf(tile)?.Number("type");

    void Use(int tile) => run.UsedTiles |= 1L << tile;

    void SetScore(long score) => run.Score = Math.Clamp(score, 0, MostPoints);
}
