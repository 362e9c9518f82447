namespace Zemvora2.InGame;

// What matches, which moves there are, and the shuffle when there is none.
partial class BlockBoard
{
    /// <summary>Only the first fill reads obstacles from the stage's data.</summary>
    public enum EMatchCheckType
    {
        NORMAL,
        INIT,
        SHUFFLE,
    }

    const int MostShuffles = 499;

    /// <summary>The removals of this step of the turn.</summary>
    readonly List<RemoveBlocksInfo> _remBlocksInfo = [];

    public List<RemoveBlocksInfo> GetRemoveBlocksInfo() => _remBlocksInfo;

    public void AddRbi(RemoveBlocksInfo record) => _remBlocksInfo.Add(record);

    public void RemoveRbi(RemoveBlocksInfo record) => _remBlocksInfo.Remove(record);

    public void ClearRbi() => _remBlocksInfo.Clear();

    /// <summary>Looks for matches at two swapped cells, or on the whole board when one of them is -1, and records them.</summary>
    public bool CheckMatchedBlock(int srcIndex, int dstIndex, EMatchCheckType type)
    {
        _remBlocksInfo.Clear();
        Array.Fill(_moveToSpBlock, -1);
        Array.Clear(_willExplode);
        var isSwap = srcIndex >= 0 && dstIndex >= 0;
        if (isSwap && !IndexChecker.GetFourDirectionIndices(srcIndex).Contains(dstIndex))
            return false;

        var found = false;
        if (isSwap)
        {
            found |= _matchChecker.CheckMatched(srcIndex, isForInit: false);
            found |= _matchChecker.CheckMatched(dstIndex, isForInit: false);
            found |= CheckMatchedSpecialBlock(srcIndex, dstIndex);
            return found;
        }
        _checkedMatchIndexs.Clear();
        foreach (var index in IndexChecker.DefaultIndices)
            found |= _matchChecker.CheckMatched(index, isForInit: type == EMatchCheckType.INIT);
        return found;
    }

    /// <summary>Records a match unless one that it overlaps is as large or of a higher kind; the smaller ones go.</summary>
    public bool CheckDuplicateMatch(RemoveBlocksInfo match)
    {
        var overlapping = _remBlocksInfo.FindAll(other => other.indexs.Exists(match.indexs.Contains));
        if (
            overlapping.Exists(other =>
                other.indexs.Count >= match.indexs.Count || other.specialMatchType > match.specialMatchType
            )
        )
            return false;
        overlapping.ForEach(RemoveRbi);
        _remBlocksInfo.Add(match);
        SetWillExplode(match.indexs, EExplodeDamage.DAMAGE_NORMAL);
        return true;
    }

    /// <summary>Whether the player has a move.</summary>
    public bool FindHintBlocks(bool isForInit) => _hintFinder.Find(isForInit);

    /// <summary>The moves of the last search.</summary>
    public IReadOnlyList<HintPatternInfo> Hints => _hintFinder.Hints;

    public void DisplayHintEffect()
    {
        if (_hintFinder.GetHint() is not { } hint)
            return;
        List<int> cells = hint.indexs.Count > 0 ? [.. hint.indexs, hint.dstIndex] : [hint.targetIndex, hint.dstIndex];
        _engine.gameEffector.SetHintEffect(
            [.. cells.Where(IsVaildArea).Select(static cell => Coordinate.ToPosition(cell))],
            true
        );
    }

    // --- shuffle -----------------------------------------------------------

    /// <summary>Adds the cells whose blocks take part in a shuffle.</summary>
    public void SetShuffleableBlockList(List<int> cells)
    {
        for (var index = 0; index < blocksData.Length; index++)
            if (
                blocksData[index] is { CanShuffle: true, IsActive: true }
                && !_engine.obstacleLayer.CheckObstacleIncludingObject(index)
            )
                cells.Add(index);
    }

    /// <summary>Shuffles until there is a move and no match. When that can't be had, the stage is lost and the answer false.</summary>
    public bool ShuffleBlock(IReadOnlyList<int> cells)
    {
        _engine.SetBlockSpriteNormalState();
        for (var round = 0; round < MostShuffles; round++)
        {
            ResetBlockMap4NoMoreMove(cells, ScatterKeptBlocks(cells));
            if (!CheckMatchedBlock(-1, -1, EMatchCheckType.SHUFFLE) && FindHintBlocks(isForInit: false))
                return true;
        }
        KzmDebug.LogWarning("[NoMoreMove] Shuffle fail try count : 500");
        _engine.RunTurn(Co_StageFailByNoMoreMove());
        return false;
    }

    IEnumerator Co_StageFailByNoMoreMove()
    {
        _engine.gameManager?.ShowStageFailNotice();
        yield return Wait.Seconds(2);
        _engine.gameManager?.ExitGame(null, isClear: false, isUpdate: true, isCheckException: true);
    }

    /// <summary>Blocks that must keep their colour go to other cells; the answer names where they are now.</summary>
    HashSet<int> ScatterKeptBlocks(IReadOnlyList<int> cells)
    {
        HashSet<int> placed = [];
        foreach (var from in cells)
        {
            if (placed.Contains(from) || !KeepsColour(blocksData[from]!))
                continue;
            var to = Rand.Game.Pick(cells);
            var (first, second) = (blocksData[from]!.Object, blocksData[to]!.Object);
            (first.Position, second.Position) = (second.Position, first.Position);
            SwapBlockData(from, to);
            placed.Add(to);
        }
        return placed;
    }

    static bool KeepsColour(Block block) =>
        InGameTypeHelper.IsSpecialBliv(block)
        || InGameTypeHelper.IsQepBlock(block)
        || InGameTypeHelper.IsLightningBliv(block)
        || InGameTypeHelper.IsMatchableMissionBlock(block)
        || !GameInfo.BLOCK_KIND.Contains(block.CharacterType);

    /// <summary>Gives the free plain blocks of the cells new colours.</summary>
    public void ResetBlockMap4NoMoreMove(IReadOnlyList<int> cells, IReadOnlyCollection<int>? exceptions = null)
    {
        foreach (var index in cells.Except(exceptions ?? []))
            if (BlockCreationCondition(index, isInit: false))
                SetBlockMap(index, DrawOrdinaryColour());
    }
}
