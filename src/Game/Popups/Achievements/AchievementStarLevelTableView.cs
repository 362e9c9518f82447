/*
 * Turns the scroll position into a selected level and pulls the strip until that level lies in the
 * middle. Init ties it to the labels and the scroll events, ResetListView fills it, and Release
 * undoes Init. A move by the player passes through _OnScrollComplete, which selects and later
 * snaps; moves by the program pass through LocateToIndex, which locks that handler meanwhile.
 */
using ServerStatics;
using Zemvora2.ClientDatas;

namespace Zemvora2.Popup.Achievement;

/// <summary>The strip of star levels, which comes to rest with one of them in its middle. Two blank cells pad each end.</summary>
[Control("StarLevelTable", With = "Scroll")]
public sealed class AchievementStarLevelTableView : KZMHorizontalTableView<AchievementStarLevelListItem>
{
    const int BlankCells = 2;
    const float SnapSeconds = 0.125f;

    /// <summary>A strip that moves no further in one step has come to rest.</summary>
    const float RestingStep = 0.5f;

    int _curLevel,
        _maxLevel;
    /// <summary>
    /// The lowest float makes the first step huge, so the first report is not taken for rest.
    /// </summary>
    float _oldX = float.MinValue;
    bool _isHeld,
        _needsSnap;
    Label? _name,
        _level;
    Step? _locateToIndexCo;

    public int CurrentIndex { get; private set; }
    public bool HasLower => LevelAt(CurrentIndex) > 1;
    public bool HasHigher => LevelAt(CurrentIndex) < _maxLevel;

    public event Action? Selected;

    /// <summary>While set, scrolling neither selects nor snaps.</summary>
    public bool LockAutoScroll { get; set; }

    /// <summary>
    /// Level 1 sits at index 2, behind the blanks 0 and 1; LevelAt is the reverse.
    /// </summary>
    static int IndexOf(int level) => level + BlankCells - 1;

    static int LevelAt(int index) => index - BlankCells + 1;

    public void Init(Label name, Label level)
    {
        (_name, _level) = (name, level);
        Scroll.Moved += _OnScrollComplete;
        Scroll.Touched += OnTouched;
    }

    public void Release()
    {
        Scroll.Moved -= _OnScrollComplete;
        Scroll.Touched -= OnTouched;
        (_name, _level) = (null, null);
    }

    public void ResetListView()
    {
        var levels = Statics.Instance.star_level;
        // Levels are expected to run from 1 without a gap, so the count must itself be a key. An
        // empty table fails this too and clears the strip.
        if (!levels.ContainsKey(levels.Count))
        {
            Clear();
            return;
        }
        // Both levels are needed before Refresh and the locating, which read them.
        _curLevel = Me.Instance.StarLevel;
        _maxLevel = levels.Count;
        SetTotalCellCount(_maxLevel + 2 * BlankCells);
        Refresh();
        LocateToCurrentLevel();
    }

    public override void ResetCell(int lineIndex, int cellIndexInLine, ref AchievementStarLevelListItem cell)
    {
        // Blanks ask for levels such as 0 or -1, find no row and come out as NoLevel.
        var row = Statics.Instance.star_level.GetValueOrDefault(LevelAt(lineIndex));
        cell.SetView(row?.level ?? AchievementStarLevelListItem.NoLevel, row?.level == _curLevel);
    }

    public void LocateToCurrentLevel()
    {
        CurrentIndex = IndexOf(_curLevel);
        LocateToIndex(0);
    }

    public void MoveToLeft() => MoveTo(CurrentIndex - 1);

    public void MoveToRight() => MoveTo(CurrentIndex + 1);

    void MoveTo(int index)
    {
        CurrentIndex = NearestWithLevel(index);
        // A step past either end is clamped back, and no move is started.
        if (CurrentIndex == index)
            LocateToIndex(SnapSeconds);
    }

    int NearestWithLevel(int index) => Math.Max(IndexOf(1), Math.Min(index, IndexOf(_maxLevel)));

    public void LocateToIndex(float seconds)
    {
        // An older move left running would lift the lock in the middle of the new one.
        _locateToIndexCo?.Stop();
        _locateToIndexCo = Run(Co_LocateCell(seconds));
    }

    IEnumerator Co_LocateCell(float seconds)
    {
        LockAutoScroll = true;
        _needsSnap = false;
        LocateCell(CurrentIndex, ERangeAnchor.CENTER, seconds);
        RefreshLevelAndName();
        yield return Wait.Seconds(seconds);
        yield return null; // the last step of the move is no scrolling of the player's
        LockAutoScroll = false;
    }

    public void RefreshLevelAndName()
    {
        var level = LevelAt(CurrentIndex);
        if (level < 1 || level > _maxLevel)
            return;
        _name?.Text = StarLevelLooks.NameOf(level);
        _level?.Text = "STAR_LEVEL_NUMBER".Locale(level);
        Selected?.Invoke();
    }

    void OnTouched(bool isDown) => _isHeld = isDown;

    void _OnScrollComplete()
    {
        if (LockAutoScroll)
            return;
        var step = Math.Abs(currentContentLocation - _oldX);
        _oldX = currentContentLocation;
        var cellWidth = currentCellsize + spaceBetweenLines;
        var centerOffset = (viewSize - cellWidth) / 2;
        // With cells 100 wide in a view of 500 the offset is 200; at location 130 that gives 330 /
        // 100, rounded to index 3, which is level 2.
        CurrentIndex = NearestWithLevel((int)MathF.Round((currentContentLocation + centerOffset) / cellWidth));
        RefreshLevelAndName();
        _needsSnap = true;
        if (step <= RestingStep && !_isHeld)
            LocateToIndex(SnapSeconds);
    }

    /// <summary>A strip that is let go while it stands still reports no further move.</summary>
    protected override void OnFrame()
    {
        // LocateToIndex clears the flag, so one rest brings one snap.
        if (_needsSnap && !Scroll.IsMoving)
            LocateToIndex(SnapSeconds);
    }
}
