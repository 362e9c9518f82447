using static Zemvora2.ERemoveBlockInfo;

namespace Zemvora2.InGame;

// On qep stages a match of qep blocks fires through the board.
partial class BlockBoard
{
    readonly record struct Bullet(int Index, bool IsCircle, bool IsVertical);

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
                bullets.Add(new(index, record.specialMatchType == MATCH_SINGLE_CIRCLE, isVertical));
                AddRbi(new() { specialMatchType = EXPLODE_QEP_STRIPE, indexs = blast });
            }
            if (firing.Count > 0)
                Queue(
                    new()
                    {
                        id = EAnimation.QEP_HAMMER,
                        indexs = matched,
                        param = record,
                    }
                );
        }
        if (bullets.Count > 0)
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
            if (bullet.IsCircle || bullet.IsVertical)
                _engine.gameEffector.DisplayStripeBulletEffect(bullet.Index, isVertical: true, bullet.IsCircle ? 3 : 1);
            if (bullet.IsCircle || !bullet.IsVertical)
                _engine.gameEffector.DisplayStripeBulletEffect(
                    bullet.Index,
                    isVertical: false,
                    bullet.IsCircle ? 3 : 1
                );
        }
    }

    /// <summary>Three rows and columns where a bent match meets, else the line across the match.</summary>
    List<int> GetExplodeListByQepBlock(int index, RemoveBlocksInfo match, bool isVertical)
    {
        var cells =
            match.specialMatchType == MATCH_SINGLE_CIRCLE
            && match.crossIndex >= 0
            && match.indexs.ElementAtOrDefault(match.crossIndex) == index
                ? ThreeRowsAndColumns(index)
            : isVertical ? GetVerticalBlockIndexs(index)
            : GetHorizontalBlockIndexs(index);
        SetWillExplode(cells, EExplodeDamage.DAMAGE_SPECIAL);
        return cells;
    }
}
