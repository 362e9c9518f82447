namespace Zemvora2.InGame;

// The first blocks of a stage: no match is ready, and at least one move is there.
partial class BlockBoard
{
    const int MostTries = 500;

    public void SetHintMode(HintFinder.EFindMode mode) => _hintFinder.FindMode = mode;

    public void SetBlockBoard()
    {
        InGameDataManager.it.Clear();
        var plan = new ECharacterType[blocksData.Length];
        var keep = 0;
        for (var tries = 1; ; tries++)
        {
            PlanColours(plan, keep);
            CreateAllBlocks(plan);
            _engine.PassiveItemController?.CheckEquipedItemAndMakeSpecialBlock();
            var hasMatch = CheckMatchedBlock(-1, -1, EMatchCheckType.INIT);
            if (!hasMatch && FindHintBlocks(isForInit: true))
                break;
            if (tries == MostTries)
            {
                Zemvora2Debug.LogError($"SetBlockBoard() tryCount over. {_engine.GetWorldTypeAndStageIdForLogging()}");
                break;
            }
            // What lies before the first match is good and stays.
            keep = hasMatch ? _remBlocksInfo[0].indexs[0] : 0;
        }
        _blockStable = new(this, _engine);
    }

    /// <summary>Gives a colour to each cell from the given one on whose block comes in colours; the others get none.</summary>
    void PlanColours(ECharacterType[] plan, int first)
    {
        for (var index = first; index < plan.Length; index++)
        {
            plan[index] = ECharacterType.NONE;
            if (
                !_stage.block_Dic.TryGetValue(index, out var record)
                || !InGameTypeHelper.IsColorVariedBlock(record.Kind)
                || !_engine.StageData.IsStageExist(index, false)
            )
                continue;
            plan[index] =
                record.character_type != ECharacterType.RANDOM ? record.character_type : DrawBeside(plan, index);
        }
    }

    /// <summary>A colour that makes no line with the two cells to the left or the two above.</summary>
    ECharacterType DrawBeside(ECharacterType[] plan, int index)
    {
        var colour = GetBlockCharacterTypeExceptList([
            PairBeside(plan, index, EDirection.LEFT),
            PairBeside(plan, index, EDirection.TOP),
        ]);
        return colour != ECharacterType.NONE ? colour : GetRandomCharacterType();
    }

    static ECharacterType PairBeside(ECharacterType[] plan, int index, EDirection direction)
    {
        var first = IndexChecker.CalcDirection(index, direction);
        var second = IndexChecker.CalcDirection(first, direction);
        return second >= 0 && plan[first] == plan[second] ? plan[first] : ECharacterType.NONE;
    }

    void CreateAllBlocks(ECharacterType[] plan)
    {
        for (var index = 0; index < plan.Length; index++)
        {
            if (
                !_engine.StageData.IsStageExist(index, false)
                || !_stage.block_Dic.TryGetValue(index, out var record)
                || record.Kind == EBlockType.EMPTY
            )
                continue;
            var colour = record.Kind == EBlockType.NORMAL ? QepColour(plan[index]) : plan[index];
            if (blocksData[index] is { } block && block.Type == KindWith(record.Kind, colour))
            {
                // A retry only changes colours.
                if (colour == ECharacterType.NONE || block.CharacterType == colour)
                    continue;
                block.CharacterType = colour;
                block.DrawItem();
                continue;
            }
            RemoveBlock(index, isCheckMission: false);
            CreateBlock(index, record.Kind, colour, record.condition_value, initSprite: false);
        }
    }
}
