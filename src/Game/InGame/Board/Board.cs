namespace Zemvora2;

/// <summary>One tile of the floor: the plain one under every cell, or a feature laid over it.</summary>
public class Board : TileObject
{
    public new BoardData? Data { get => base.Data as BoardData; set => base.Data = value; }
    public new EBoardType Type { get => (EBoardType)base.Type; set => base.Type = (int)value; }
    public int HpValue => Data?.hp ?? 0;

    public override void DrawItem() => throw new NotImplementedException();
    public void Release() => throw new NotImplementedException();
}
