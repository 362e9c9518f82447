namespace Zemvora2;

/// <summary>Works out the points of a removal, adds them to the score and shows them over the board.</summary>
public sealed class InGameScoreController(GameEngine engine)
{
    const int MatchOfThree = 300,
        PerBlock = 100,
        PerSteelBlock = 100;

    /// <summary>What a removal gains by the length of the turn's chain; longer chains gain as the last.</summary>
    static readonly int[] _comboScores = [0, 0, 100, 200, 500, 1000, 2000, 2000];

    /// <summary>What a removal of a kind gains beyond its blocks.</summary>
    static readonly Dictionary<ERemoveBlockInfo, int> _kindScores = new()
    {
        [ERemoveBlockInfo.NONE] = 100,
        [ERemoveBlockInfo.ACTIVE_CLICK_BLIV] = 100,
        [ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE] = 1000,
        [ERemoveBlockInfo.EXPLODE_SINGLE_CIRCLE] = 2500,
        [ERemoveBlockInfo.EXPLODE_SINGLE_RANDOM] = 5000,
        [ERemoveBlockInfo.EXPLODE_STEEL_STRIPE] = 100,
        [ERemoveBlockInfo.EXPLODE_STEEL_CIRCLE] = 100,
        [ERemoveBlockInfo.COMBINE_STRIPE_STRIPE] = 5000,
        [ERemoveBlockInfo.COMBINE_STRIPE_CIRCLE] = 10000,
        [ERemoveBlockInfo.COMBINE_CIRCLE_CIRCLE] = 15000,
        [ERemoveBlockInfo.COMBINE_STRIPE_RANDOM] = 20000,
        [ERemoveBlockInfo.COMBINE_CIRCLE_RANDOM] = 25000,
        [ERemoveBlockInfo.COMBINE_RANDOM_RANDOM] = 30000,
    };

    /// <summary>Points of steel blocks, paid out with the next scored removal.</summary>
    int _savedScore;

    static int ComboScore => _comboScores[Math.Clamp(GameInfo.COMBO_COUNT, 0, _comboScores.Length - 1)];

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
        ComboScore + PerBlock * removeCount + _kindScores.GetValueOrDefault(specialType);

    /// <summary>Scores a match and shows its points over the cell that stands for it.</summary>
    public void ApplyScoreUsingRBI(RemoveBlocksInfo info)
    {
        var cell = GetSocreEffectIndex(info);
        if (cell >= 0)
            ApplyScoreImmediately(cell, info.matchedCharacterType, GetScore(info));
    }

    public void ApplyScoreImmediately(int index, ECharacterType character, int score)
    {
        if (score == 0)
            return;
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
        ApplyScoreImmediately(index, character, total);
    }

    static int GetSocreEffectIndex(RemoveBlocksInfo info) =>
        info.specialMatchType switch
        {
            ERemoveBlockInfo.MATCH_SINGLE_THREE when info.changeSpIndex.Count == 0 => info
                .indexs.Order()
                .ElementAtOrDefault(1),
            ERemoveBlockInfo.MATCH_SINGLE_THREE
            or ERemoveBlockInfo.MATCH_SINGLE_STRIPE
            or ERemoveBlockInfo.MATCH_SINGLE_CIRCLE when info.changeSpIndex.Count > 0 => info.changeSpIndex[0],
            _ => -1,
        };

    /// <summary>Holds back the points of steel blocks. A match without steel specials drops what was held back.</summary>
    bool CheckAndSaveScore(RemoveBlocksInfo info)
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
