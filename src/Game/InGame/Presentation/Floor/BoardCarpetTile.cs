/*
 * Draws a carpet piece from its record as a single child object. DrawItem and DrawEndTile both
 * lead to DrawCarpetTile, which replaces the child; DrawEndTile changes the type in the record
 * first.
 */
using Zemvora2.InGame.Data.Board;
using static Zemvora2.InGame.Data.Board.CarpetTileBoardData;

namespace Zemvora2.InGame.Object.Boards;

/// <summary>One piece of a carpet. The last one flutters.</summary>
public sealed class BoardCarpetTile : Board
{
    const string CARPET_TILE_LINE_NAME = "carpet_tile_line",
        CARPET_TILE_CORNER_NAME = "carpet_tile_corner";

    /// <summary>Before the plain floor and whatever else shares its cell.</summary>
    const float PieceDepth = -0.5f;

    SceneObject? OBJ_rendererParent;

    public override void DrawItem()
    {
        if (Data is CarpetTileBoardData piece)
            DrawCarpetTile(piece);
    }

    /// <summary>The carpet has been rolled up to here.</summary>
    public void DrawEndTile()
    {
        if (Data is not CarpetTileBoardData piece)
            return;
        // LINE turns into LINE_END and any other value into CORNER_END, so the piece should not be
        // an end yet. As the record itself changes, a later DrawItem draws the end again.
        piece.carpet_type = (int)(
            piece.carpet_type == (int)CarpetType.LINE ? CarpetType.LINE_END : CarpetType.CORNER_END
        );
        DrawCarpetTile(piece);
    }

    public void DrawCarpetTile(CarpetTileBoardData piece)
    {
        if (App.IsHeadless)
            return;
        // The former child goes first, or the old picture would stay beside the new one.
        OBJ_rendererParent?.Destroy();
        var shown = OBJ_rendererParent = new SceneObject("Piece", Object)
        {
            Scale = new(piece.scale_x, piece.scale_y),
            Rotation = piece.rotation,
            Depth = PieceDepth,
        };
        // Plain pieces are still sprites, ends are figures that play. A value without a case
        // leaves the child empty.
        switch ((CarpetType)piece.carpet_type)
        {
            case CarpetType.CORNER:
                shown.Add<SpriteView>().Sprite = IGResourceManager.it.GetSprite(CARPET_TILE_CORNER_NAME);
                break;
            case CarpetType.LINE:
                shown.Add<SpriteView>().Sprite = IGResourceManager.it.GetSprite(CARPET_TILE_LINE_NAME);
                break;
            case CarpetType.CORNER_END:
                shown.Add(new Figure { Source = "carpet_corner_end" }).Play("play");
                break;
            case CarpetType.LINE_END:
                shown.Add(new Figure { Source = "carpet_line_end" }).Play("play");
                break;
        }
    }
}
