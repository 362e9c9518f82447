namespace Zemvora2.InGame;

// The colours of new blocks.
partial class BlockBoard
{
    static readonly ECharacterType[] _noColours = [];

    public ECharacterType GetRandomCharacterType() => GetBlockCharacterTypeExceptList(_noColours);

    public ECharacterType GetBlockCharacterTypeExcept(ECharacterType except) =>
        GetBlockCharacterTypeExceptList([except]);

    /// <summary>One of the stage's other colours; none when nothing is left.</summary>
    public ECharacterType GetBlockCharacterTypeExceptList(ReadOnlySpan<ECharacterType> except)
    {
        var allowed = 0;
        foreach (var colour in GameInfo.BLOCK_KIND)
            if (!except.Contains(colour))
                allowed++;
        if (allowed == 0)
            return ECharacterType.NONE;
        var drawn = Rand.Game.Range(0, allowed);
        foreach (var colour in GameInfo.BLOCK_KIND)
            if (!except.Contains(colour) && drawn-- == 0)
                return colour;
        return ECharacterType.NONE;
    }

    public ECharacterType GetBlockCharacterTypeExceptKetrab() => GetBlockCharacterTypeExcept(ECharacterType.KETRAB);

    /// <summary>The colour in whose place lightning comes; none without the booster.</summary>
    ECharacterType ColourOfLightning => IsLightningRunning ? ECharacterType.KETRAB : ECharacterType.NONE;

    /// <summary>A colour that neither qep blocks nor lightning stand in for.</summary>
    ECharacterType DrawOrdinaryColour() =>
        GetBlockCharacterTypeExceptList([GameInfo.QEP_BLOCK_TYPE, ColourOfLightning]);

    static bool IsQepColour(ECharacterType colour) => GameInfo.IsQepEnable() && colour == GameInfo.QEP_BLOCK_TYPE;

    /// <summary>On qep stages one colour shows as the qep block.</summary>
    static ECharacterType QepColour(ECharacterType colour) => IsQepColour(colour) ? ECharacterType.QEP : colour;

    /// <summary>Only plain and special blocks turn into lightning; a stage needs its steel, its balls and the rest as they are.</summary>
    static bool CanBeLightning(EBlockType type) => type == EBlockType.NORMAL || InGameTypeHelper.IsSpecialBliv(type);

    /// <summary>The colour that a new block of the record gets.</summary>
    public ECharacterType DecideCharacterType(BlockData record)
    {
        var isDrawn = record.character_type == ECharacterType.RANDOM;
        var colour = isDrawn ? GetRandomCharacterType() : record.character_type;
        if (IsQepColour(colour) && InGameTypeHelper.IsSteelBlock(record.Kind))
            return DrawOrdinaryColour();
        if (isDrawn)
            colour = QepColour(colour);
        if (colour != ECharacterType.KETRAB || !IsLightningRunning)
            return colour;
        return CanBeLightning(record.Kind) ? ECharacterType.LIGHTNING : DrawOrdinaryColour();
    }

    /// <summary>Gives a plain block another colour in place, but never that of lightning.</summary>
    public void SetBlockMap(int index, ECharacterType colour)
    {
        if (colour == ColourOfLightning)
            colour = DrawOrdinaryColour();
        if (colour == ECharacterType.NONE || !IsVaildArea(index))
            return;
        if (blocksData[index] is not { Type: EBlockType.NORMAL } block)
            return;
        block.CharacterType = colour;
        block.SetBlockState(EBlockState.NORMAL);
        block.OnUpdateData();
    }
}
