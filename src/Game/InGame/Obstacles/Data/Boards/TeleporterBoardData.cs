namespace Zemvora2.InGame.Data.Board;

/// <summary>A gate of two by two cells.</summary>
public sealed class TeleporterBoardData : BoardData
{
    /// <summary>After so many turns it works again; 0: in every turn.</summary>
    public int activity_turn;
}
