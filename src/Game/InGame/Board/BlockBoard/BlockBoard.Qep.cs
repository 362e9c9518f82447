using static Zemvora2.ERemoveBlockInfo;

namespace Zemvora2.InGame;

// On qep stages a match of qep blocks fires through the board.
partial class BlockBoard
{
    readonly record struct Bullet(int Index, bool IsCircle, bool IsVertical);

    /// <summary>The qep blocks that have fired and whose bullets are still to show, with their blasts.</summary>
    public readonly Dictionary<int, List<int>> qepExplodeInfoSet = [];

    /// <summary>Adds the blasts of matched qep blocks to this step's removals. The bullets show when the animation queue is idle; the turn does not wait for them.</summary>
    void ExplodeQepBlock()
    {
        List<Bullet> bullets = [];
        foreach (var record in _remBlocksInfo.ToArray())
        {
            if (record.indexs.Count < 2 || record.qepExplodeIndexList.Count == 0)
                continue;
            var isVertical = IndexChecker.IsSameRow(record.indexs[0], record.indexs[1]);
            var matched = record
                .indexs.TakeWhile(index =>
                    blocksData[index] is { Type: EBlockType.NORMAL, CharacterType: ECharacterType.QEP }
                )
                .Where(index => !_engine.obstacleLayer.CheckObstacleIncludingObject(index))
                .ToList();
            var firing = matched.FindAll(record.qepExplodeIndexList.Contains);
            foreach (var index in firing)
            {
                var blast = GetExplodeListByQepBlock(index, record, isVertical);
                qepExplodeInfoSet[index] = blast;
                bullets.Add(new(index, record.specialMatchType == MATCH_SINGLE_CIRCLE, isVertical));
                AddRbi(new() { specialMatchType = EXPLODE_QEP_STRIPE, indexs = blast });
            }
            if (firing.Count > 0 && record.specialMatchType != COMBINE_RANDOM_RANDOM)
                Queue(
                    new()
                    {
                        id = EAnimation.QEP_HAMMER,
                        indexs = matched,
                        param = record,
                    }
                );
        }
        if (qepExplodeInfoSet.Count > 0)
            _engine.Run(Co_ShowQepBullets(bullets));
    }

    IEnumerator Co_ShowQepBullets(List<Bullet> bullets)
    {
        while (!_engine.animController.CheckEmptyQueue())
            yield return null;
        foreach (var bullet in bullets)
        {
            SoundManager.Instance.Play(
                bullet.IsCircle || bullets.Count > 1 ? "qep_special_match" : "qep_match",
                Sounds
            );
            var range = bullet.IsCircle ? 3 : 1;
            foreach (var isVertical in bullet.IsCircle ? [false, true] : (bool[])[bullet.IsVertical])
                _engine.gameEffector.DisplayQepBulletEffect(bullet.Index, isVertical, range);
        }
        qepExplodeInfoSet.Clear();
    }

    /// <summary>Three columns and rows where a bent match meets, else the line across the match; nothing for a block that doesn't fire.</summary>
    public List<int> GetExplodeListByQepBlock(int index, RemoveBlocksInfo match, bool isVertical)
    {
        var isJoint =
            match is { specialMatchType: MATCH_SINGLE_CIRCLE, crossIndex: >= 0 }
            && match.indexs.IndexOf(index) == match.crossIndex;
        List<int> cells =
            isJoint ? [.. ThreeColumns(index), .. ThreeRows(index)]
            : !match.qepExplodeIndexList.Contains(index) ? []
            : isVertical ? GetVerticalBlockIndexs(index)
            : GetHorizontalBlockIndexs(index);
        SetWillExplode(cells, EExplodeDamage.DAMAGE_SPECIAL);
        return cells;
    }
}
