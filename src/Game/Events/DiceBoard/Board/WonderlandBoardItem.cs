/*
 * Shows one tile of the dice board and holds what the tile does: its kind, its points, its
 * multiplier or the place its portal leads to. SetBoard fills an ordinary tile and SetPortal
 * either end of a portal; both start with Become, which wipes the state of the earlier kind. The
 * values are only kept here, and applying them is left to whoever reads them.
 */
using System.Numerics;
using ServerStatics;
using static KZMGameEventMachine.GameEventMachine_WONDER;

namespace Zemvora2;

/// <summary>What lies on one stone of the path.</summary>
public sealed partial class WonderlandBoardItem : KzmUI
{
    /// <summary>The kind of the tile at which a portal ends. Landing there does nothing.</summary>
    public const EBoard_Type PortalExit = (EBoard_Type)(-1);

    const int TilesOnAFloor = 8;

    static readonly Color LossColor = new(1, 0.6705f, 0.6705f),
        LossOutline = new(0.4509f, 0.1294f, 0.1294f),
        GainOutline = new(0.4431f, 0.4352f, 0.4352f);

    WonderlandBoardPortal? _portal;
    WonderlandBoardArrow? _arrow;

    public EBoard_Type Type { get; private set; }
    public int Score { get; private set; }

    /// <summary>Where its portal leads.</summary>
    public int Dest { get; private set; }

    /// <summary>By how much it multiplies.</summary>
    public int Value { get; private set; }
    public bool IsUsed { get; set; }

    public bool ActsOnce => Type is EBoard_Type.Score or EBoard_Type.Multi or EBoard_Type.Card;

    /// <summary>On the board.</summary>
    public Vector2 Place => Object.Position2;

    /// <summary>From 1; the first floor is a tile shorter.</summary>
    public static int GetCurrFloor(int index) => (index + 1) / TilesOnAFloor + 1;

    public void UseUp()
    {
        IsUsed = true;
        this.SetActive(false);
    }

    public void SetBoard(EBoard_Type kind, WonderlandBoard? row)
    {
        Become(kind);
        // A tile can be filled again, so the portal and arrow of an earlier SetPortal must go;
        // Become doesn't touch them.
        RemoveArrow();
        _portal?.Object.Destroy();
        _portal = null;
        var sub = row?.sub ?? "";
        if (kind == EBoard_Type.Score)
            ShowPoints(sub);
        if (kind is EBoard_Type.Multi or EBoard_Type.Card)
        {
            ABC_item.SetActive(true);
            ABC_item.GotoAndStop(kind == EBoard_Type.Multi ? 0 : 1);
        }
        if (kind == EBoard_Type.Multi)
        {
            TXT_multi.SetActive(true);
            TXT_multi.Text = sub;
            Value = sub.ToInt();
        }
    }

    /// <summary>The row is the entrance's; an exit has none. The arrow's height is measured on the board.</summary>
    public void SetPortal(EBoard_Type kind, bool upward, int number, WonderlandBoard? row, float arrowHeight)
    {
        Become(kind);
        _portal ??= Layout.Create<WonderlandBoardPortal>(Object);
        _portal.SetPortal(upward, number);
        _portal.Object.SetScale(kind == PortalExit ? 0.62f : 1);
        if (row is null || row.sub.IsNullOrEmpty())
        {
            RemoveArrow();
            return;
        }
        Dest = row.sub.ToInt();
        _arrow ??= Layout.Create<WonderlandBoardArrow>(Object);
        // Counts floors, not tiles: from index 5 to 20 the way goes from floor 1 to floor 3, which
        // gives 2, and an upward arrow then stops at frame 4.
        _arrow.SetArrow(upward, Math.Abs(GetCurrFloor(Dest) - GetCurrFloor(row.index)));
        // Turns a height on the board into one relative to this tile, so the tile must stand in
        // its place before SetPortal is called.
        _arrow.Object.Position2 = new(0, arrowHeight - Place.Y);
    }

    /// <summary>
    /// Hides the texts and pictures, so that callers switch on just what their kind needs. Dest and
    /// Value keep their old numbers and count only for a portal or a Multi tile.
    /// </summary>
    void Become(EBoard_Type kind)
    {
        (Type, IsUsed, Score) = (kind, false, 0);
        TXT_multi.SetActive(false);
        TXT_score.SetActive(false);
        ABC_plant.SetActive(false);
        ABC_item.SetActive(false);
    }

    void ShowPoints(string variants)
    {
        // The second part of board_id picks the column, counted from 1: with "7:2" and the
        // variants "10,-5,20" the tile gets -5 and the colours of a loss. A missing column leaves
        // the text empty.
        var variant = Record.board_id.Split(':').ElementAtOrDefault(1).ToInt();
        TXT_score.Text = variants.Split(',').ElementAtOrDefault(variant - 1) ?? "";
        Score = TXT_score.Text.ToInt();
        TXT_score.Color = Score < 0 ? LossColor : Color.White;
        TXT_score.OutlineColor = Score < 0 ? LossOutline : GainOutline;
        TXT_score.SetActive(true);
        ABC_plant.SetActive(true);
        ABC_plant.GotoAndStop(Score < 0 ? 1 : 0);
    }

    void RemoveArrow()
    {
        _arrow?.Object.Destroy();
        _arrow = null;
    }
}
