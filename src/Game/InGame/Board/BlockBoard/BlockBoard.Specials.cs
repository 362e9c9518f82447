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
        foreach (var record in _remBlocksInfo.ToArray())
        {
            var isMission = InGameTypeHelper.IsMatchableMissionBlock(record.matchedType);
            if (
                !isMission
                && record.specialMatchType is not (MATCH_SINGLE_STRIPE or MATCH_SINGLE_CIRCLE or MATCH_SINGLE_RANDOM)
            )
                continue;
            var place = PlaceOfSpecial(record, srcIndex, dstIndex);
            if (place < 0 || blocksData[place] is { Type: EBlockType.NORMAL, CharacterType: ECharacterType.QEP })
                continue;
            if (!isMission && blocksData[place] is BlockLightning)
            {
                _specialLightnings.Add((place, record));
                continue;
            }
            record.changeSpIndex.Add(place);
            // The swapped specials take everything else with them.
            if (isCombination && (!record.indexs.Contains(srcIndex) || IsBlockExploding(place)))
                continue;
            record.indexs.Remove(place);
            if (!isMission)
                ChangeToSpecialBlock(place, record);
            foreach (var index in record.indexs)
                _moveToSpBlock[index] = place;
        }
        if (GameInfo.IsQepEnable())
            ExplodeQepBlock();
    }

    /// <summary>Where the player moved a block to, else where the match was found; a cell that can't hold the special gives way to a random one that can.</summary>
    int PlaceOfSpecial(RemoveBlocksInfo record, int srcIndex, int dstIndex)
    {
        var place =
            record.indexs.Contains(dstIndex) ? dstIndex
            : record.indexs.Contains(srcIndex) ? srcIndex
            : srcIndex < 0 && dstIndex < 0 && record.crossIndex >= 0 ? record.indexs[record.crossIndex]
            : -1;
        if (place >= 0 && CanBecomeSpecial(place))
            return place;
        var others = record.indexs.FindAll(CanBecomeSpecial);
        return others.Count > 0 ? Rand.Game.Pick(others) : -1;
    }

    bool CanBecomeSpecial(int index) =>
        blocksData[index] is { } block
        && !InGameTypeHelper.IsSpecialBliv(block)
        && !InGameTypeHelper.IsSteelBlock(block)
        && !_engine.obstacleLayer.CheckObstacleIncludingObject(index);

    void ChangeToSpecialBlock(int index, RemoveBlocksInfo record)
    {
        var old = blocksData[index]!;
        var (type, sound) = record.specialMatchType switch
        {
            // A line across the board makes a stripe that clears a column.
            MATCH_SINGLE_STRIPE => (
                IndexChecker.IsSameRow(record.indexs[0], record.indexs[1])
                    ? EBlockType.SPECIAL_BLIV_STRIPE_V
                    : EBlockType.SPECIAL_BLIV_STRIPE_H,
                "create_sprite"
            ),
            MATCH_SINGLE_CIRCLE => (EBlockType.SPECIAL_BLIV_CIRCLE, "create_circle"),
            _ => (EBlockType.SPECIAL_BLIV_RANDOM, "create_random"),
        };
        SoundManager.Instance.Play(sound, Sounds);
        if (old.Type == EBlockType.BILLIARD_BALL)
        {
            SoundManager.Instance.Play("billard_ball_remove", Sounds);
            _engine.DecreaseMissionCount(EBlockType.BILLIARD_BALL);
        }
        if (old is BlockTurn turns)
            _engine.gameEffector.DisplayTurnBlockExplodeEffect(turns);

        // While it still has the colour of the match: that matters to dice and to some floor.
        ExplodeOtherObject(index, NONE);
        var colour = type == EBlockType.SPECIAL_BLIV_RANDOM ? ECharacterType.NONE : old.CharacterType;
        if (Replace(old, new(index, type, colour, old.ConditionValue)) is null)
        {
            KzmDebug.LogError("[CHANGE-BLOCK] nobody change to special block!!");
            return;
        }
        _engine.AddSpecialBlockMadeCount(type, 1);
    }
}
