namespace Zemvora2;

/// <summary>One tile of the floor: the plain one under every cell, or a feature laid over it.</summary>
public sealed class Board : TileObject
{
    public new BoardData? Data
    {
        get => data as BoardData;
        set => data = value;
    }
    public new EBoardType Type
    {
        get => (EBoardType)base.Type;
        set => base.Type = (int)value;
    }
    public int HpValue => Data?.hp ?? 0;

    /// <summary>The plain tile, which stays for the whole stage.</summary>
    public bool IsBase => Type == EBoardType.EXIST;

    /// <summary>Of the few kinds that move; none for the others.</summary>
    public EffectAnimation? Animation { get; private set; }

    public override void DrawItem()
    {
        Animation ??= FloorView.AnimationOf(this);
        if (!App.IsHeadless)
            FloorView.Draw(this);
    }
}
