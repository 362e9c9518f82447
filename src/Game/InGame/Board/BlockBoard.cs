/*
 * Keeps the stage's blocks in blocksData, one entry or null for each cell, and declares the
 * operations by which they are created, matched, exploded and dropped. Cell indexes run from 0 to
 * EConfig.Screen.BLOCK_TOTAL - 1; -1 stands for no cell, and IsVaildArea turns it down. blocksData
 * starts empty, so until it is filled even a valid index is out of its range. The bodies here
 * throw NotImplementedException when called, apart from IsVaildArea and IsNeedExecute, which
 * return plain answers.
 */
namespace Zemvora2.InGame;

/// <summary>The blocks of the played stage: which stands where, what matches, what explodes and what falls.</summary>
public sealed partial class BlockBoard
{
    public enum EMatchCheckType { NORMAL, INIT, SHUFFLE }

    /// <summary>
    /// Static, so every board shares it and creating another board does not reset it. It starts as
    /// false.
    /// </summary>
    public static bool IS_SLIDING_STEP2;

    /// <summary>The block of each cell, or none. The rules of gravity move blocks in it directly.</summary>
    public Block?[] blocksData = [];
    public List<int> randomExceptionList = [];
    /// <summary>Magnets that stopped a stripe since the last slide, and the way it came.</summary>
    public List<(int Index, EDir Dir)> hitedMagneticInfo = [];

    public BlockBoard(GameEngine gameEngine, int arrayCount = 0) => throw new NotImplementedException();

    /// <summary>
    /// May be null: ReachSpecial reports hits to it with ?. and goes on without the report when
    /// there is none.
    /// </summary>
    public LightningHandler? LightningHandler => throw new NotImplementedException();
    public IReadOnlyList<int> WarpOutTrigger => throw new NotImplementedException();

    // set-up and end
    public void SetHintMode(HintFinder.EFindMode mode) => throw new NotImplementedException();
    public void SetBlockBoard() => throw new NotImplementedException();
    public void SetWarpTriggerInfo() => throw new NotImplementedException();
    public void SetBlockPriority() => throw new NotImplementedException();
    public void Clear() => throw new NotImplementedException();
    public void ResetAfterSliding() => throw new NotImplementedException();
    public void ResetAfterFlowComplete() => throw new NotImplementedException();
    /// <summary>
    /// The answer is false whatever the board holds.
    /// </summary>
    public bool IsNeedExecute() => false;

    // cells
    public static bool IsVaildArea(int index) => index >= 0 && index < EConfig.Screen.BLOCK_TOTAL;
    public Block? GetBlock(int index) => throw new NotImplementedException();
    public void SetBlock(int index, Block? block) => throw new NotImplementedException();
    public void SwapBlockData(int a, int b) => throw new NotImplementedException();
    public void RemoveBlock(int index, bool isExplode, bool isCheckMission, bool isCheckData) => throw new NotImplementedException();
    public void RemoveBlock(Block block, bool isExplode, bool isCheckMission, bool isCheckData) => throw new NotImplementedException();
    public Block? CreateSingleBlock(BlockData record) => throw new NotImplementedException();
    public Block? CreateSingleBlock(int index, EBlockType type, ECharacterType colour, int condition, bool initSprite) => throw new NotImplementedException();
    public Block? CreateBlock(int index, EBlockType type, ECharacterType colour, int condition, bool initSprite) => throw new NotImplementedException();
    public Block? ChangeBlockType(int index, EBlockType type, ECharacterType colour, int condition) => throw new NotImplementedException();
    public void SetActive(int index, bool isActive) => throw new NotImplementedException();
    public void Rotate(IReadOnlyList<int> sources, IReadOnlyList<int> destinations, bool isCW) => throw new NotImplementedException();
    public int GetBlockCount(EBlockType type) => throw new NotImplementedException();
    public int GetBlockCount(EBlockType type, ECharacterType colour, int condition) => throw new NotImplementedException();

    // colours
    public ECharacterType GetRandomCharacterType() => throw new NotImplementedException();
    /// <summary>
    /// The same draw as the list form with a single colour left out. It gives NONE when the stage
    /// has no other colour.
    /// </summary>
    public ECharacterType GetBlockCharacterTypeExcept(ECharacterType except) => throw new NotImplementedException();
    /// <summary>
    /// Draws only among the colours left over: with five in GameInfo.BLOCK_KIND and two of them
    /// excluded, one of three comes out. When none is left the result is NONE, which
    /// BlocksOfNextColour relies on to end its loop.
    /// </summary>
    public ECharacterType GetBlockCharacterTypeExceptList(IReadOnlyList<ECharacterType> except) => throw new NotImplementedException();

    // matches, hints, shuffle
    public bool CheckMatchedBlock(int srcIndex, int dstIndex, EMatchCheckType type) => throw new NotImplementedException();
    public bool FindHintBlocks(bool isForInit) => throw new NotImplementedException();
    public void DisplayHintEffect() => throw new NotImplementedException();
    public void SetShuffleableBlockList(List<int> cells) => throw new NotImplementedException();
    public bool ShuffleBlock(IReadOnlyList<int> cells) => throw new NotImplementedException();

    // specials and explosions
    public IReadOnlyList<RemoveBlocksInfo> GetRemoveBlocksInfo() => throw new NotImplementedException();
    public void AddRbi(RemoveBlocksInfo record) => throw new NotImplementedException();
    public void ClearRbi() => throw new NotImplementedException();
    public void CheckChangeToSpecialBlock(int srcIndex, int dstIndex) => throw new NotImplementedException();
    public void PlaySpecialCombine(InGameAnimationInfo info) => throw new NotImplementedException();
    public void ExplodeBlockList(IReadOnlyList<RemoveBlocksInfo>? records = null) => throw new NotImplementedException();
    /// <summary>
    /// SetExplodeInTargetList calls this after its last target, but not for a blast that leaves the
    /// blocks standing. Nested blasts reach it first, so one chain can call it several times.
    /// </summary>
    public void CheckExplodeListDone() => throw new NotImplementedException();
    /// <summary>
    /// The targets matter only for -1 or for a block without a blast of its own; a special block or
    /// firecracker replaces them with the cells it reaches.
    /// </summary>
    public bool ChainExplodeBlockAt(int index, IReadOnlyList<int>? targets, bool isExceptBlock, object? param) => throw new NotImplementedException();
    /// <summary>
    /// Needs no block on the cell, unlike ChainExplodeBlockAt. Cells in excluded are neither hit
    /// nor scored; null excludes none.
    /// </summary>
    public bool ChainExplodeBlockAtWithRbiType(int index, ERemoveBlockInfo kind, bool isVertical, IReadOnlyList<int>? excluded) => throw new NotImplementedException();
    /// <summary>
    /// In the chains, target is -1 for the block that fires and the cell's entry in _moveToSpBlock
    /// for a block that is hit.
    /// </summary>
    public void OnBlockExplodeStart(int index, int target, ERemoveBlockInfo kind, bool isExplodeOther, object? param) => throw new NotImplementedException();
    public void OnBlockExplodeComplete(int index) => throw new NotImplementedException();
    /// <summary>
    /// Both chain methods ask this first, so that a cell already going does not fire again.
    /// </summary>
    public bool IsBlockExploding(int index) => throw new NotImplementedException();
    public void RemoveBlockWithScaleAnimation(int index, Action? callback, float seconds) => throw new NotImplementedException();
    public void RemoveBlockWithExplodeAnimation(int index) => throw new NotImplementedException();
    /// <summary>
    /// Without isMarking the colour drawn for a random block and the magnets recorded on the way
    /// are taken back, so a mere query does not use them up.
    /// </summary>
    public List<int> GetListBySpecialBlockExplode(int index, bool isMarking) => throw new NotImplementedException();
    /// <summary>
    /// isVertical chooses the column instead of the row and means nothing to a circle. Only the
    /// laser's blast reads oneDir.
    /// </summary>
    public List<int> GetListBySpecialBlockExplodeWithRbiType(int index, ERemoveBlockInfo kind, bool isVertical, bool isMarking, EDir oneDir) => throw new NotImplementedException();
    /// <summary>
    /// Without isCheckObstacle the range is taken whole, past magnets, pipes and worm holes.
    /// </summary>
    public List<int> GetHorizontalBlockIndexs(int index, bool isCheckObstacle, EDir oneDir) => throw new NotImplementedException();
    public List<int> GetVerticalBlockIndexs(int index, bool isCheckObstacle, EDir oneDir) => throw new NotImplementedException();
    public List<int> GetCircleIndexs(int index) => throw new NotImplementedException();
    /// <summary>
    /// Takes the active plain, turning and lightning blocks of the colour that are not exploding.
    /// The two COMBINE kinds also pass over cells shut in by obstacles of which none lets the block
    /// match.
    /// </summary>
    public List<int> GetRandomBlivIndexs(ECharacterType colour, ERemoveBlockInfo kind) => throw new NotImplementedException();
    /// <summary>
    /// Until this is called each marked random blast must take a colour not used before, and one
    /// that finds no colour left reaches no cells.
    /// </summary>
    public void ClearRandomBlivTypeList() => throw new NotImplementedException();

    // pending damage
    public void SetWillExplode(int index, int damage) => throw new NotImplementedException();
    /// <summary>
    /// Blasts mark their cells here while the list is gathered: DAMAGE_NORMAL for the random block,
    /// DAMAGE_SPECIAL for the others.
    /// </summary>
    public void SetWillExplode(IEnumerable<int> cells, int damage) => throw new NotImplementedException();
    public bool IsWillExplodeBlock(int index) => throw new NotImplementedException();
    /// <summary>
    /// The chains call this for cells with an obstacle, for active obstacle blocks and for inactive
    /// specials; ExplodeOtherObject serves the firing cell and blocks that are left standing.
    /// </summary>
    public void CheckObjectExplode(int index, ERemoveBlockInfo kind) => throw new NotImplementedException();
    public void ExplodeOtherObject(int index, ERemoveBlockInfo kind) => throw new NotImplementedException();
    public void CheckBlockObstacleCondition(BlockObstacle block) => throw new NotImplementedException();
    public void UpgradeMatchableBlockObject() => throw new NotImplementedException();
    public void ClearUpgradeMatchableMissionBlockList() => throw new NotImplementedException();
    public void PlayLazerCharging(int index, Block block) => throw new NotImplementedException();

    // mission blocks
    public void CountBlockMission(Block block) => throw new NotImplementedException();
    public void CheckTriggerBlockArrived(Block? block) => throw new NotImplementedException();
    public void CheckAndApplyTriggerGoal() => throw new NotImplementedException();
    public bool MatchableMissionBlockAction() => throw new NotImplementedException();

    // falling
    public void SlidingExistBlockData_Step1ByVertical() => throw new NotImplementedException();
    /// <summary>The cells that a new block may enter now, from the top row down.</summary>
    public List<int> GetEmptyBlockIndexs() => throw new NotImplementedException();
    /// <summary>Puts a new block into its entry cell and lets it fall from there as far as it goes.</summary>
    public void SlidingNewBlockData(int index, Block block) => throw new NotImplementedException();
    public int GetMovingPathCount() => throw new NotImplementedException();
    public void SlidingBlockAnimation() => throw new NotImplementedException();
    public void ClearSlidingInfo() => throw new NotImplementedException();
}
