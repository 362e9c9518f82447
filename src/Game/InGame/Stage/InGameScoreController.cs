namespace Zemvora2;

/// <summary>Works out the points of a removal, adds them to the score and shows them over the board.</summary>
public sealed class InGameScoreController(GameEngine engine)
{
    const int MatchOfThree = 300,
        PerBlock = 100,
        PerSteelBlock = 100;

    /// <summary>Longer chains gain as this one.</summary>
    const int LongestCombo = 7;

    /// <summary>Points of steel blocks, paid out with the next scored removal.</summary>
    int _savedScore;

    static int ComboScore =>
        (int)Enum.Parse<EComboPlusScore>($"COMBO_{Math.Clamp(GameInfo.COMBO_COUNT, 0, LongestCombo)}");

    static int KindScore(ERemoveBlockInfo kind) =>
        Enum.TryParse<EScoreType>(Enum.GetName(kind), out var score) ? (int)score : 0;

    /// <summary>The points of a match.</summary>
    public int GetScore(RemoveBlocksInfo info)
    {
        if (CheckAndSaveScore(info))
            return 0;
        return info.specialMatchType switch
        {
            ERemoveBlockInfo.MATCH_SINGLE_THREE => ComboScore + MatchOfThree,
            ERemoveBlockInfo.MATCH_SINGLE_STRIPE or ERemoveBlockInfo.MATCH_SINGLE_CIRCLE => ComboScore
                + PerBlock * info.indexs.Count,
            _ => 0,
        };
    }

    /// <summary>The points of a blast or a combination.</summary>
    public int GetScore(ERemoveBlockInfo specialType, int removeCount) =>
        ComboScore + PerBlock * removeCount + KindScore(specialType);

    /// <summary>Scores a match and shows its points over the cell that stands for it.</summary>
    public void ApplyScoreUsingRBI(RemoveBlocksInfo info)
    {
        var cell = GetSocreEffectIndex(info);
        if (cell < 0)
            return;
        var score = GetScore(info);
        if (score != 0)
            ApplyScoreImmediately(cell, info.matchedCharacterType, score);
    }

    public void ApplyScoreImmediately(int index, ECharacterType character, int score)
    {
        engine.gameEffector.DisplayScoreAnimation(index, character, score);
        GameInfo.AddScore(score);
    }

    public void ApplyScore(
        int index,
        ECharacterType character,
        int score,
        ERemoveBlockInfo removeType = ERemoveBlockInfo.NONE
    )
    {
        if (GameEngine.IS_CLEARED || engine.blockBoard is null)
            return;
        var block = engine.GetBlock(index);
        if (index >= 0 && character < 0 && score == 0 && !InGameTypeHelper.IsMatchableMissionBlock(block))
            return;
        if (block is { Type: EBlockType.STEEL_BLOCK_NORMAL } && removeType != ERemoveBlockInfo.ACTIVE_CLICK_BLIV)
            return;
        var total = score + _savedScore;
        _savedScore = 0;
        if (total != 0)
            ApplyScoreImmediately(index, character, total);
    }

    /// <summary>The cell over which a match shows its points, or -1. A plain match's cells are sorted on the way.</summary>
    public static int GetSocreEffectIndex(RemoveBlocksInfo info)
    {
        switch (info.specialMatchType)
        {
            case ERemoveBlockInfo.MATCH_SINGLE_THREE when info.changeSpIndex.Count == 0:
                info.indexs.Sort();
                return info.indexs.ElementAtOrDefault(1);
            case ERemoveBlockInfo.MATCH_SINGLE_THREE:
            case ERemoveBlockInfo.MATCH_SINGLE_STRIPE:
            case ERemoveBlockInfo.MATCH_SINGLE_CIRCLE:
                return info.changeSpIndex.FirstOrDefault(-1);
            default:
                return -1;
        }
    }

    /// <summary>Holds back the points of steel blocks. A match without steel specials drops what was held back.</summary>
    public bool CheckAndSaveScore(RemoveBlocksInfo info)
    {
        var hasSteelSpecial = false;
        foreach (var cell in info.indexs)
        {
            if (engine.GetBlock(cell) is not { } block || !InGameTypeHelper.IsSteelBlock(block))
                continue;
            _savedScore += PerSteelBlock;
            hasSteelSpecial |= block.Type != EBlockType.STEEL_BLOCK_NORMAL;
        }
        if (!hasSteelSpecial)
            _savedScore = 0;
        return hasSteelSpecial;
    }
}
