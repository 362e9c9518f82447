using Zemvora2.InGame;
using Zemvora2.InGame.Handlers.Obstacles;

namespace Zemvora2;

// One pointer: a press selects a cell, a drag onto a neighbour swaps the two blocks, a release clicks the cell.
public sealed partial class GameEngine
{
    const string Sounds = "ingame";
    const double SecondsToHint = 3;

    /// <summary>So long before the board is free again a drag may begin.</summary>
    const double SecondsOfHaste = 0.5;

    /// <summary>How far in front of its partner the swapped block passes.</summary>
    const float SwapDepth = 0.5f;

    readonly List<int> _clickedBlockIndices = [];

    /// <summary>The cell under the pointer, and the one where the drag began.</summary>
    int _currIndex = -1,
        _prevIndex = -1;

    /// <summary>The cells of the running swap; the first match of a turn makes its special there.</summary>
    int _srcIndex = -1,
        _dstIndex = -1;

    /// <summary>The button went down on the board and may still swap.</summary>
    bool _isDragging;
    Vector2 _draggedTo;

    /// <summary>A drag that began while the board was busy.</summary>
    (Block Block, Vector2 From, Vector2 To, double Time)? _hasty;
    Step? _hintCoroutine;

    Vector2 TouchedPoint => gameManager?.ToWorld(Pointer.Position) ?? Pointer.Position;

    /// <summary>The board is busy. A quick hand doesn't wait for that.</summary>
    void RememberTouch()
    {
        var point = TouchedPoint;
        if (Pointer.WentDown)
            _hasty =
                !Pointer.IsTaken && CellAt(point) is >= 0 and var cell && GetBlock(cell) is { } block
                    ? (block, point, point, Time.Now)
                    : null;
        else if (_hasty is { } hasty && (Pointer.IsDown || Pointer.WentUp))
            _hasty = hasty with { To = point };
    }

    /// <summary>Makes up for it, if the block is still where the hand took it.</summary>
    void CatchUp()
    {
        if (_hasty is not { } hasty)
            return;
        _hasty = null;
        if (
            Time.Now - hasty.Time > SecondsOfHaste
            || GetBlock(CellAt(hasty.From)) != hasty.Block
            || gameManager?.IsPopupShown == true
        )
            return;
        _isDragging = true;
        _prevIndex = -1;
        Drag(hasty.From);
        Drag(hasty.To);
        _isDragging &= Pointer.IsDown;
    }

    void CheckTouch()
    {
        CatchUp();
        if (IS_RUNNING)
            return;
        var point = TouchedPoint;
        if (Pointer.WentDown && !Press(point))
            return;
        if (!Pointer.IsDown && !Pointer.WentUp)
            _isDragging = false; // let go while a turn ran
        if (_isDragging)
            Drag(point);
        if (Pointer.WentUp && !IS_RUNNING)
            Release();
    }

    /// <summary>False when nothing more of this frame's touch is for the board.</summary>
    bool Press(Vector2 point)
    {
        if (Pointer.IsTaken || gameManager?.IsPopupShown == true)
            return false;
        _isDragging = true;
        (_currIndex, _prevIndex) = (CellAt(point), -1);
        if (_currIndex < 0)
            return false;
        SetBlockSpriteNormalState();
        if (CanMove(_currIndex))
            GetBlock(_currIndex)!.View?.Squash();
        if (!ActiveItemController!.TakeTouch(_currIndex))
            return true;
        ResetSelectedIndex();
        return false;
    }

    void Release()
    {
        _isDragging = false;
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
                SoundManager.Instance.Play(
                    InGameTypeHelper.IsMatchableMissionBlock(block) ? "gemstone_click" : "block_click",
                    Sounds
                );
                block.SetBlockState(EBlockState.CLICK);
            }
        }
        obstacleLayer.HideAllMinionGauge();
        obstacleLayer.ShowMinionGauge(_currIndex);
        ResetSelectedIndex();
    }

    /// <summary>A quick hand crosses several cells from one frame to the next; each of them counts.</summary>
    void Drag(Vector2 point)
    {
        if (_prevIndex < 0)
            _draggedTo = point;
        var way = point - _draggedTo;
        var steps = (int)(way.Length() / EConfig.TileObject.HALF_WIDTH) + 1;
        for (var i = 1; i <= steps && _isDragging && !IS_RUNNING; i++)
            DragOver(CellAt(_draggedTo + way * i / steps));
        _draggedTo = point;
    }

    void DragOver(int index)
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
        if (ActiveItemController!.IsItemSelected || !IsNeighbour(_prevIndex, _currIndex))
            return;
        if (CanMove(_prevIndex))
            StartBlockSwap(_prevIndex, _currIndex);
        else
            RefuseSwap(_prevIndex, _currIndex);
    }

    /// <summary>The cell at a point; -1 off the board.</summary>
    static int CellAt(Vector2 point)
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

    static bool IsNeighbour(int a, int b)
    {
        var width = EConfig.Screen.HORIZONTAL;
        return Math.Abs(a - b) == width || Math.Abs(a - b) == 1 && a / width == b / width;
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
    void LightFireCracker(int index)
    {
        if (PassiveItemController!.CheckAlreadyExplodedFireCrackerIndex(index))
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
        if (
            !IS_TOUCHABLE
            || IS_RUNNING
            || IS_CLEARED
            || !IsNeighbour(source, destination)
            || !CanMove(source)
            || !CanMove(destination)
        )
            return false;
        StartBlockSwap(source, destination);
        return IS_SWAPING;
    }

    void StartBlockSwap(int source, int destination)
    {
        if (gameManager?.inGameTutorial is { IS_RUNNING: true } tutorial && !tutorial.AcceptSwap(source, destination))
            return;
        SoundManager.Instance.Play("block_switch", Sounds);
        IS_RUNNING = IS_SWAPING = true;
        StopHintEffect();
        (_srcIndex, _dstIndex) = (source, destination);
        RunTurn(SwapBlockOccur(source, destination));
        ResetSelectedIndex();
    }

    IEnumerator SwapBlockOccur(int source, int destination)
    {
        yield return MoveBlocks(source, destination);
        _checkedCreationByTurn = _checkedCreationByTerm = false;
        blockBoard!.SwapBlockData(source, destination);
        if (blockBoard.CheckMatchedBlock(source, destination, BlockBoard.EMatchCheckType.NORMAL))
        {
            GameInfo.DecreaseRemainTurn(1);
            GameInfo.INDEX_MOVED++;
            GameInfo.COMBO_COUNT++;
            IS_SWAPING = false;
            obstacleLayer.HideAllMinionGauge();
            gameFlowController!.AddFlow(EGameFlow.FLOW_CHANGE_SPECIAL_BLOCK);
            yield break;
        }

        _isDragging = false;
        if (!GameInfo.TEST_MODE)
        {
            SoundManager.Instance.Play("block_mismatch", Sounds);
            yield return MoveBlocks(source, destination);
            blockBoard.SwapBlockData(source, destination);
            StartHintEffect();
        }
        IS_RUNNING = IS_SWAPING = false;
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
    void RefuseSwap(int source, int destination)
    {
        _isDragging = false;
        ResetSelectedIndex();
        if (GetBlock(source) is not { } block)
            return;
        SoundManager.Instance.Play("block_mismatch", Sounds);
        var way = (Coordinate.ToPosition(destination) - Coordinate.ToPosition(source)) / 10;
        block.Object.Punch(way, 0.2);
    }

    // --- hint and combo --------------------------------------------------------

    public bool IsTutorialRunning() => gameManager?.inGameTutorial?.IS_RUNNING == true;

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
        var sound = !comboEnd
            ? count > 0
                ? $"combo_{Math.Min(count, HighestCombo)}"
                : null
            : count switch
            {
                >= 7 => "combo_seven",
                >= 5 => "combo_five",
                >= 3 => "combo_three",
                2 => "combo_two",
                _ => null,
            };
        if (sound is not null)
            SoundManager.Instance.Play(sound, Sounds);
    }
}
