/*
 * Rebuilds the board from the record: all tiles are emptied, the rows of the layout fill them,
 * then the piece is placed and spent tiles are marked. It runs on opening, after a failed throw
 * and after a finish, so it must work from any earlier state.
 */
using ServerStatics;
using static KZMGameEventMachine.GameEventMachine_WONDER;

namespace Zemvora2;

// Lays out the board that the record names.
public sealed partial class PopupWonderlandMain
{
    void InitMap()
    {
        // Only the part before the first colon names the layout: "3:7" gives 3.
        var layout = Record.board_id.Split(':')[0].ToInt();
        // A tile without a row must not act as it did on the board before.
        boardItems.ForEach(tile => tile.SetBoard(EBoard_Type.Empty, null));
        var (upward, downward) = (1, 1);
        foreach (var row in Statics.Instance.wonderland_board.Values.Where(row => row.board_id == layout))
        {
            var tile = boardItems[row.index];
            tile.SetActive(true);
            if (row.type != (int)EBoard_Type.Move)
                tile.SetBoard((EBoard_Type)row.type, row);
            else if (!row.sub.IsNullOrEmpty())
                LinkPortal(row, row.index < row.sub.ToInt() ? upward++ : downward++);
        }
        SetPlayer();
        SetMap();
    }

    /// <summary>
    /// Sets up both ends from the source row alone; InitMap skips a Move row whose sub is empty.
    /// </summary>
    void LinkPortal(WonderlandBoard row, int number)
    {
        var (source, destination) = (boardItems[row.index], boardItems[row.sub.ToInt()]);
        var isUpward = row.index < row.sub.ToInt();
        var arrowHeight = (source.Place.Y + destination.Place.Y) / 2;
        source.SetPortal(EBoard_Type.Move, isUpward, number, row, arrowHeight);
        destination.SetPortal(WonderlandBoardItem.PortalExit, isUpward, number, null, 0);
        source.Object.SetAsLastSibling();
    }

    void SetPlayer() => SSP_player.Object.Position2 = boardItems[Record.index.ToInt()].Place;

    void SetMap()
    {
        var stepped = Record.stepped_squares.ToLong();
        foreach (var (index, tile) in boardItems.Index())
        {
            // Bit n stands for tile n: 5 (binary 101) marks tiles 0 and 2. A long has 64 bits, so
            // indices must stay below 64.
            if ((stepped >> index & 1) == 1 && tile.ActsOnce)
                tile.UseUp();
        }
    }
}
