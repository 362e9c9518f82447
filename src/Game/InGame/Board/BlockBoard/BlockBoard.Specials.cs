using Zemvora2.InGame.Handlers.Obstacles;
using static Zemvora2.ERemoveBlockInfo;

namespace Zemvora2.InGame;

// Matches of four and more leave a special block.
partial class BlockBoard
{
    const string Sounds = "ingame";

    /// <summary>For each cell the one to which its block flies when it goes; -1 for none.</summary>
    readonly int[] _moveToSpBlock;

    /// <summary>Turns the matches into special blocks. On a swap they appear where the player moved a block to; both cells are -1 in a cascade.</summary>
    public void CheckChangeToSpecialBlock(int srcIndex, int dstIndex)
    {
        var isCombination = _remBlocksInfo.Exists(static record =>
            record.specialMatchType is >= COMBINE_STRIPE_STRIPE and <= COMBINE_RANDOM_RANDOM
        );
        var isSwap = srcIndex >= 0 || dstIndex >= 0;
        foreach (var record in _remBlocksInfo.ToArray())
        {
            var isMission = InGameTypeHelper.IsMatchableMissionBlock(record.matchedType);
            if (!isMission && !MakesSpecial(record))
                continue;
            var place = isSwap ? PlaceAfterSwap(record, srcIndex, dstIndex) : PlaceInCascade(record);
            if (place < 0 || InGameTypeHelper.IsNormalBlock(blocksData[place], ECharacterType.QEP))
                continue;
            record.changeSpIndex.Add(place);
            // Lightning leaves no special block: by a swap it makes a special lightning, in a cascade it just goes.
            if (blocksData[place] is BlockLightning)
            {
                if (!isSwap || LightningHandler is null)
                    continue;
                MakeSpecialLightning(record, srcIndex, dstIndex);
                return;
            }
            // The swapped specials take everything else with them.
            if (isCombination && (!record.indexs.Contains(srcIndex) || IsBlockExploding(place)))
                continue;
            record.indexs.Remove(place);
            if (isMission)
                _engine.AddSpecialBlockMadeCount(record.matchedType, 1); // the festival counts grown space ships
            else
                ChangeToSpecialBlock(record);
            foreach (var index in record.indexs)
                _moveToSpBlock[index] = place;
        }
        if (GameInfo.IsQepEnable())
            ExplodeQepBlock();
    }

    static bool MakesSpecial(RemoveBlocksInfo record) =>
        record.specialMatchType is MATCH_SINGLE_STRIPE or MATCH_SINGLE_CIRCLE or MATCH_SINGLE_RANDOM;

    /// <summary>A line across the board makes a stripe that clears a column.</summary>
    public static EBlockType StripeOf(RemoveBlocksInfo record) =>
        IndexChecker.IsSameRow(record.indexs[0], record.indexs[1])
            ? EBlockType.SPECIAL_BLIV_STRIPE_V
            : EBlockType.SPECIAL_BLIV_STRIPE_H;

    /// <summary>Where the player moved a block to, unless that is a special already.</summary>
    int PlaceAfterSwap(RemoveBlocksInfo record, int srcIndex, int dstIndex)
    {
        var moved = record.indexs.LastOrDefault(cell => cell == srcIndex || cell == dstIndex, -1);
        return moved >= 0 && !InGameTypeHelper.IsSpecialBliv(blocksData[moved]) ? moved : DrawPlace(record);
    }

    /// <summary>Where the match was found, even under a cage.</summary>
    int PlaceInCascade(RemoveBlocksInfo record)
    {
        var found = record.crossIndex >= 0 ? record.indexs[record.crossIndex] : -1;
        return found >= 0 && CanBecomeSpecial(found) ? found : DrawPlace(record);
    }

    /// <summary>Any free cell of the match that can hold the special; -1 when there is none.</summary>
    int DrawPlace(RemoveBlocksInfo record)
    {
        var cells = record.indexs.FindAll(cell =>
            CanBecomeSpecial(cell) && !_engine.obstacleLayer.CheckObstacleIncludingObject(cell)
        );
        return cells.Count > 0 ? Rand.Game.Pick(cells) : -1;
    }

    bool CanBecomeSpecial(int index) =>
        blocksData[index] is { } block
        && !InGameTypeHelper.IsSpecialBliv(block)
        && !InGameTypeHelper.IsSteelBlock(block);

    /// <summary>Holds back the explosions of the step; a random block that was swapped for it goes afterwards.</summary>
    void MakeSpecialLightning(RemoveBlocksInfo record, int srcIndex, int dstIndex)
    {
        var lightning = LightningHandler!;
        int[] swapped = [dstIndex, srcIndex];
        lightning.randomIndex = swapped.FirstOrDefault(
            cell => InGameTypeHelper.IsRandomBliv(_engine.GetBlock(cell)),
            -1
        );
        if (lightning.randomIndex >= 0)
            lightning.AddHitedMatchableObj(lightning.randomIndex);
        record.indexs.Remove(record.changeSpIndex[0]);
        _engine.gameFlowController!.AddFlow(EGameFlow.FLOW_CREATE_SPECIAL_LIGHTNING);
        lightning.AddSpecialLightningData(record);
    }

    void ChangeToSpecialBlock(RemoveBlocksInfo record)
    {
        var index = record.changeSpIndex[0];
        if (blocksData[index] is not { } old)
            return;
        var (type, sound) = record.specialMatchType switch
        {
            MATCH_SINGLE_STRIPE => (StripeOf(record), "create_sprite"),
            MATCH_SINGLE_CIRCLE => (EBlockType.SPECIAL_BLIV_CIRCLE, "create_circle"),
            _ => (EBlockType.SPECIAL_BLIV_RANDOM, "create_random"),
        };
        SoundManager.Instance.Play(sound, Sounds);
        if (old.Type == EBlockType.BILLIARD_BALL)
        {
            SoundManager.Instance.Play("billard_ball_remove", Sounds);
            _engine.DecreaseMissionCount(EBlockType.BILLIARD_BALL);
        }
        if (old is BlockTurn)
            _engine.gameEffector.DisplayNormalExplodeEffect(Coordinate.ToPosition(index)); // which brings its turns, once

        var (colour, isRandom) = (old.CharacterType, type == EBlockType.SPECIAL_BLIV_RANDOM);
        if (Replace(old, new(index, type, isRandom ? ECharacterType.NONE : colour, old.ConditionValue)) is null)
        {
            KzmDebug.LogError("[CHANGE-BLOCK] nobody change to special block!!");
            return;
        }
        _engine.AddSpecialBlockMadeCount(type, 1);
        // A random block has no colour, but that of its match matters to dice and to rainbow tiles.
        if (isRandom)
        {
            _engine.obstacleLayer.GetHandler<RainbowDiceHandler>()?.SetRandomInfo(index, colour);
            Rainbow?.HitRainbowTileAtIndex(index, colour);
        }
        ExplodeOtherObject(index, NONE);
    }
}
