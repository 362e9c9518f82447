using Zemvora2.InGame;
using Zemvora2.InGame.Handlers.Obstacles;

namespace Zemvora2;

public enum ETouchStatus
{
    BUTTON_NONE,
    BUTTONDOWN,
    BUTTONUP,
    BUTTON,
}

public enum ESwapDirection
{
    NONE,
    HORIZONTAL,
    VERTICAL,
    DIAGONAL,
}

// One pointer: a press selects a cell, a drag onto a neighbour swaps the two blocks, a release clicks the cell.
public sealed partial class GameEngine
{
    const string Sounds = "ingame";
    const double SecondsToHint = 3;

    /// <summary>How far in front of its partner the swapped block passes.</summary>
    const float SwapDepth = 0.5f;

    readonly List<int> _clickedBlockIndices = [];

    /// <summary>The cell under the pointer, and the one where the drag began.</summary>
    int _currIndex = -1,
        _prevIndex = -1;

    /// <summary>The cells of the running swap; the first match of a turn makes its special there.</summary>
    int _srcIndex = -1,
        _dstIndex = -1;

    /// <summary>Only a button that went down lets a drag act.</summary>
    ETouchStatus _touchStatus;

    Step? _hintCoroutine;

    /// <summary>The pointer's place in the board's world.</summary>
    public Vector2 TouchedPoint => gameManager?.ToWorld(Pointer.Position) ?? Pointer.Position;

    void CheckTouch()
    {
        var point = TouchedPoint;
        if (Pointer.WentDown && !Press(point))
            return;
        if (!Pointer.IsDown && !Pointer.WentUp)
            _touchStatus = ETouchStatus.BUTTONUP; // let go while a turn ran
        if (_touchStatus == ETouchStatus.BUTTONDOWN)
            Drag(ParseCoordinate(point));
        if (Pointer.WentUp && !IS_RUNNING)
            Release();
    }

    /// <summary>False when nothing more of this frame's touch is for the board.</summary>
    bool Press(Vector2 point)
    {
        if (Pointer.IsTaken || gameManager?.IsPopupShown == true)
            return false;
        _touchStatus = ETouchStatus.BUTTONDOWN;
        (_currIndex, _prevIndex) = (ParseCoordinate(point), -1);
        if (_currIndex < 0)
            return false;
        SetBlockSpriteNormalState();
        if (!ActiveItemController!.TakeTouch(_currIndex))
            return true;
        _touchStatus = ETouchStatus.BUTTONUP; // the item has used this touch up
        ResetSelectedIndex();
        return false;
    }

    void Release()
    {
        _touchStatus = ETouchStatus.BUTTONUP;
        if (
            !ActiveItemController!.IsItemSelected
            && obstacleLayer.GetObstacle(EObstacleType.GEAR, _currIndex) is not null
        )
        {
            obstacleLayer.FlipGear(_currIndex);
            ResetSelectedIndex();
            return;
        }
        if (
            GetBlock(_currIndex) is { CharacterType: <= ECharacterType.MATCHABLE_OBJ_2 } block
            && obstacleLayer.IsClickable(_currIndex)
        )
        {
            _clickedBlockIndices.Add(_currIndex);
            if (!IsTutorialRunning())
            {
                SoundManager
                    .Instance.Play(
                        InGameTypeHelper.IsMatchableMissionBlock(block) ? "gemstone_click" : "block_click",
                        Sounds
                    )
                    .Vary();
                block.SetBlockState(EBlockState.CLICK);
            }
        }
        obstacleLayer.HideAllMinionGauge();
        obstacleLayer.ShowMinionGauge(_currIndex);
        ResetSelectedIndex();
    }

    void Drag(int index)
    {
        _currIndex = index;
        if (!CanMove(_currIndex))
            return;
        if (_prevIndex < 0 || _prevIndex == _currIndex)
        {
            if (
                GetBlock(_currIndex) is { Type: EBlockType.PASSIVE_FIRE_CRACKER }
                && !ActiveItemController!.IsItemSelected
            )
                LightFireCracker(_currIndex);
            else
                _prevIndex = _currIndex;
            return;
        }
        if (ActiveItemController!.IsItemSelected || GetSwapDirection(_prevIndex, _currIndex) == ESwapDirection.NONE)
            return;
        if (CanMove(_prevIndex))
            StartBlockSwap(_prevIndex, _currIndex);
        else
            UnSwapAnimation(_prevIndex, _currIndex);
    }

    /// <summary>The cell at a point; -1 off the board.</summary>
    static int ParseCoordinate(Vector2 point)
    {
        if (!Coordinate.VaildationCoordinate(point.X, point.Y))
            return -1;
        var column = Coordinate.GetPositionInGridIndex(true, (int)point.X);
        var row = Coordinate.GetPositionInGridIndex(false, (int)point.Y);
        return column >= 0 && column < EConfig.Screen.HORIZONTAL && row >= 0 && row < EConfig.Screen.VERTICAL
            ? Coordinate.ToIdxNumber(column, row)
            : -1;
    }

    bool CanMove(int index) =>
        BlockBoard.IsVaildArea(index)
        && GetBlock(index) is { IsActive: true, CanSliding: true }
        && !obstacleLayer.IsExist(index);

    static ESwapDirection GetSwapDirection(int from, int to)
    {
        var (width, distance) = (EConfig.Screen.HORIZONTAL, Math.Abs(from - to));
        if (distance == 1 && from / width == to / width)
            return ESwapDirection.HORIZONTAL;
        return distance == width ? ESwapDirection.VERTICAL : ESwapDirection.NONE;
    }

    public void ResetSelectedIndex() => _currIndex = _prevIndex = -1;

    /// <summary>Gives clicked blocks their normal look back.</summary>
    public void SetBlockSpriteNormalState()
    {
        foreach (var cell in _clickedBlockIndices)
            if (GetBlock(cell) is { } block)
                block.SetBlockState(block.isCatchInSlidingObstacle ? EBlockState.CATCH : EBlockState.NORMAL);
        _clickedBlockIndices.Clear();
    }

    /// <summary>A touch sets the fire cracker off and costs a turn, once in each turn.</summary>
    public void LightFireCracker(int index)
    {
        if (IsTutorialRunning() || PassiveItemController!.CheckAlreadyExplodedFireCrackerIndex(index))
            return;
        IS_RUNNING = true;
        StopHintEffect();
        GameInfo.DecreaseRemainTurn(1);
        SetAnimation(index, EAnimation.EXPLODE_SPECIAL);
    }

    // --- the swap ------------------------------------------------------------

    /// <summary>Swaps two neighbours as a drag would; false when they can't be swapped now.</summary>
    public bool TrySwap(int source, int destination)
    {
        var isOpen = IS_TOUCHABLE && !IS_RUNNING && !IS_CLEARED;
        var areNeighbours = GetSwapDirection(source, destination) != ESwapDirection.NONE;
        if (!isOpen || !areNeighbours || !CanMove(source) || !CanMove(destination))
            return false;
        StartBlockSwap(source, destination);
        return IS_SWAPING;
    }

    void StartBlockSwap(int source, int destination)
    {
        if (RunningTutorial is { } tutorial)
        {
            if (
                tutorial.GetCurrentSwapIndexList() is not [_, _] cells
                || !cells.Contains(source)
                || !cells.Contains(destination)
            )
                return;
            tutorial.StopHighlight();
            tutorial.TweenHide();
        }
        SoundManager.Instance.Play("block_switch", Sounds).Vary();
        IS_RUNNING = IS_SWAPING = true;
        StopHintEffect();
        (_srcIndex, _dstIndex) = (source, destination);
        SwapBlockOccur(source, destination, isReSwap: false);
        ResetSelectedIndex();
    }

    /// <summary>isReSwap: they go back, having made no match.</summary>
    public void SwapBlockOccur(int source, int destination, bool isReSwap)
    {
        RunTurn(Swap());

        IEnumerator Swap()
        {
            yield return MoveBlocks(source, destination);
            OnBlockSwapComplete(source, destination, isReSwap);
        }
    }

    void OnBlockSwapComplete(int source, int destination, bool isReSwap)
    {
        _checkedCreationByTurn = _checkedCreationByTerm = false;
        blockBoard!.SwapBlockData(source, destination);
        if (!isReSwap && blockBoard.CheckMatchedBlock(source, destination, BlockBoard.EMatchCheckType.NORMAL))
        {
            StartTurn();
            return;
        }
        _touchStatus = ETouchStatus.BUTTONUP;
        if (!isReSwap && !GameInfo.TEST_MODE)
        {
            SoundManager.Instance.Play("block_mismatch", Sounds);
            SwapBlockOccur(source, destination, isReSwap: true);
            return;
        }
        IS_RUNNING = IS_SWAPING = false;
        _srcIndex = _dstIndex = -1; // or the match that an item makes next would pass for this swap's
        RunningTutorial?.Quit(); // a booster has spoilt its swap, and it accepts no other
        StartHintEffect();
    }

    void StartTurn()
    {
        GameInfo.DecreaseRemainTurn(1);
        GameInfo.INDEX_MOVED++;
        GameInfo.COMBO_COUNT++;
        IS_SWAPING = false;
        obstacleLayer.HideAllMinionGauge();
        gameFlowController!.AddFlow(EGameFlow.FLOW_CHANGE_SPECIAL_BLOCK);
    }

    /// <summary>Moves the blocks of two cells to each other's place, the first one in front.</summary>
    IWait MoveBlocks(int source, int destination)
    {
        var (first, second) = (GetBlock(source)!.Object, GetBlock(destination)!.Object);
        var (from, to) = (first.Position, second.Position);
        first.Depth -= SwapDepth;
        first.MoveTo(to, EConfig.InGameSetting.BLOCK_SWAP_TIME);
        return second.MoveTo(from, EConfig.InGameSetting.BLOCK_SWAP_TIME);
    }

    /// <summary>The block shakes toward the cell it can't go to.</summary>
    void UnSwapAnimation(int source, int destination)
    {
        _touchStatus = ETouchStatus.BUTTONUP;
        ResetSelectedIndex();
        if (GetBlock(source) is not { } block)
            return;
        SoundManager.Instance.Play("block_mismatch", Sounds);
        var way = (Coordinate.ToPosition(destination) - Coordinate.ToPosition(source)) / 10;
        block.Object.Punch(way, 0.2);
    }

    // --- hint and combo --------------------------------------------------------

    public InGameTutorial? RunningTutorial =>
        gameManager?.inGameTutorial is { IS_RUNNING: true } tutorial ? tutorial : null;

    public bool IsTutorialRunning() => RunningTutorial is not null;

    /// <summary>Shows a possible move after a while, once, unless something stops it.</summary>
    public void StartHintEffect()
    {
        if (_hintCoroutine is null && !IsTutorialRunning())
            _hintCoroutine = Run(Co_Hint());
    }

    IEnumerator Co_Hint()
    {
        yield return Wait.Seconds(SecondsToHint);
        SoundManager.Instance.Play("auto_hint", Sounds);
        blockBoard?.DisplayHintEffect();
    }

    public void StopHintEffect()
    {
        if (_hintCoroutine is null)
            return;
        gameEffector.SetHintEffect(null, false);
        _hintCoroutine.Stop();
        _hintCoroutine = null;
    }

    /// <summary>The scale ends here; the cascades of the end bonus go on.</summary>
    const int HighestCombo = 20;

    /// <summary>Each match of a chain sounds higher than the last; the end of a long chain is praised.</summary>
    public void DisplayComboSound(bool comboEnd)
    {
        var count = GameInfo.COMBO_COUNT;
        if (comboEnd)
            GameInfo.COMBO_COUNT = 0;
        var sound = (comboEnd, count) switch
        {
            (false, > 0) => $"combo_{Math.Min(count, HighestCombo)}",
            (true, >= 7) => "combo_seven",
            (true, >= 5) => "combo_five",
            (true, >= 3) => "combo_three",
            (true, 2) => "combo_two",
            _ => null,
        };
        if (sound is not null)
            SoundManager.Instance.Play(sound, Sounds);
    }
}
