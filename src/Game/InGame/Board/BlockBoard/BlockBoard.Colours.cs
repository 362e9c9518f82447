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

    /// <summary>The colour that a new block gets. On qep stages one colour shows as the qep block; steel blocks never take it.</summary>
    static ECharacterType QepColour(ECharacterType colour) =>
        colour == GameInfo.QEP_BLOCK_TYPE && GameInfo.IsQepEnable() ? ECharacterType.QEP : colour;

    ECharacterType DecideCharacterType(BlockData record)
    {
        var colour = record.character_type == ECharacterType.RANDOM ? GetRandomCharacterType() : record.character_type;
        if (InGameTypeHelper.IsSteelBlock(record.Kind))
            return GameInfo.IsQepEnable() && colour == GameInfo.QEP_BLOCK_TYPE
                ? GetBlockCharacterTypeExcept(GameInfo.QEP_BLOCK_TYPE)
                : colour;
        return record.character_type == ECharacterType.RANDOM ? QepColour(colour) : colour;
    }
}
