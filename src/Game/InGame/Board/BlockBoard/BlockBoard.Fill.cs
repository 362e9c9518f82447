namespace Zemvora2.InGame;

// The first blocks of a stage: no match is ready, and at least one move is there.
partial class BlockBoard
{
    const int MostTries = 500;

    /// <summary>The colour that the fill plans for each cell; none where the block comes in no colour.</summary>
    readonly ECharacterType[] _initCharacterTypes;

    /// <summary>The first cell of the match that spoiled the last try; what lies before it is good and stays. -1 for none.</summary>
    int _matchOccurIndex = -1;

    public void SetHintMode(HintFinder.EFindMode mode) => _hintFinder.SetHintMode(mode);

    public void SetBlockBoard()
    {
        var tries = 1;
        while (tries <= MostTries && !TryFill())
            tries++;
        var stage = _engine.GetWorldTypeAndStageIdForLogging();
        if (tries <= MostTries)
            KzmDebug.Log($"Init blockboard tryCount = {tries}, {stage}");
        else
            Zemvora2Debug.LogError($"SetBlockBoard() tryCount over. {stage}");
        _matchOccurIndex = -1;
        if (IsLightningRunning)
            InitLightning();
        _blockStable = new(this, _engine);
    }

    bool TryFill()
    {
        InGameDataManager.it.Clear();
        InitBlockMap(_stage);
        CreateAllBlocks();
        _engine.PassiveItemController?.CheckEquipedItemAndMakeSpecialBlock();
        _matchOccurIndex = -1;
        if (!CheckMatchedBlock(-1, -1, EMatchCheckType.INIT))
            return FindHintBlocks(isForInit: true);
        GetMatchBlockIndex();
        return false;
    }

    void GetMatchBlockIndex()
    {
        if (_remBlocksInfo is [var first, ..])
            _matchOccurIndex = first.indexs[0];
    }

    /// <summary>Plans the colours anew from the last try's first match on.</summary>
    void InitBlockMap(LocalStageData stage)
    {
        for (var index = Math.Max(0, _matchOccurIndex); index < EConfig.Screen.BLOCK_TOTAL; index++)
        {
            var record = stage.block_Dic.GetValueOrDefault(index);
            var isColoured = record is not null && InGameTypeHelper.IsColorVariedBlock(record.Kind);
            _initCharacterTypes[index] =
                !isColoured || !BlockCreationCondition(index, isInit: true) ? ECharacterType.NONE
                : record!.character_type == ECharacterType.RANDOM ? SetRandomCharacterType(index, stage)
                : record.character_type;
        }
    }

    /// <summary>Whether the cell's block may be given a colour: at the fill any, later only a free one of the stage's colours.</summary>
    public bool BlockCreationCondition(int index, bool isInit)
    {
        if (!_engine.StageData.IsStageExist(index, false))
            return false;
        if (isInit)
            return true;
        return blocksData[index] is { } block
            && GameInfo.BLOCK_KIND.Contains(block.CharacterType)
            && !_engine.obstacleLayer.IsExist(index);
    }

    /// <summary>A colour that makes no line with the two cells to the left or the two above.</summary>
    ECharacterType SetRandomCharacterType(int index, LocalStageData stage)
    {
        var avoidsLightning =
            stage.block_Dic[index].Kind is EBlockType.BILLIARD_BALL or EBlockType.ADD_TURN
            || _engine.IsKeptForLesson(index);
        var colour = GetBlockCharacterTypeExceptList([
            FindNearBlockCharacterType(index, EDirection.LEFT),
            FindNearBlockCharacterType(index, EDirection.TOP),
            avoidsLightning ? ColourOfLightning : ECharacterType.NONE,
        ]);
        if (colour != ECharacterType.NONE)
            return colour;
        KzmDebug.LogError(
            $"SetRandomCharacterType() tryCount over. index : {index}, {_engine.GetWorldTypeAndStageIdForLogging()}"
        );
        return GetRandomCharacterType();
    }

    /// <summary>The colour planned for both of the next two cells that way; none when they differ.</summary>
    ECharacterType FindNearBlockCharacterType(int index, EDirection direction)
    {
        var first = IndexChecker.CalcDirection(index, direction);
        var second = IndexChecker.CalcDirection(first, direction);
        return second >= 0 && _initCharacterTypes[first] == _initCharacterTypes[second]
            ? _initCharacterTypes[first]
            : ECharacterType.NONE;
    }

    /// <summary>Makes the planned blocks; those that the last try left as they should be stay.</summary>
    void CreateAllBlocks()
    {
        foreach (var index in IndexChecker.DefaultIndices.Where(index => _engine.StageData.IsStageExist(index, false)))
        {
            if (!_stage.block_Dic.TryGetValue(index, out var record) || record.Kind == EBlockType.EMPTY)
                continue;
            var planned = _initCharacterTypes[index];
            var colour = record.Kind == EBlockType.NORMAL ? QepColour(planned) : planned;
            if (blocksData[index] is { } block && block.Type == record.Kind && block.CharacterType == colour)
            {
                InGameDataManager.it.SetBlockPossession(index, true);
                continue;
            }
            RemoveBlock(index, isCheckMission: false);
            CreateBlock(index, record.Kind, colour, record.condition_value, initSprite: false);
        }
    }
}
