namespace Zemvora2;

/// <summary>Where a line comes to lie.</summary>
public enum ERangeAnchor
{
    FRONT,
    CENTER,
    BACK,
}

/// <summary>
/// A scrolling list of any length with as many cells as fit on the screen: those that leave one side come in again at the other.
/// It stands on a scroll view; its cells have the layout of their class.
/// </summary>
public abstract class KZMBaseTableView<T> : KzmUI
    where T : KZMBaseTableViewCell
{
    readonly List<T> _cellPool = [];
    readonly SortedDictionary<int, List<T>> _liveLines = [];
    ScrollView _scroll = null!;
    Vector2 _cellSize;
    (float Location, float ViewSize) _seen;
    int _totalCellCount,
        _cellCountInBlock = 1;
    bool _isRefreshing,
        _refreshAgain,
        _isLocked;
    Movement _movement;
    Tween? _scrolling;

    /// <summary>Between the cells of a line, and between the lines.</summary>
    [Word("cellSpace")]
    public Vector2 CellSpace { get; set; }

    [Word("frontBorder")]
    public float FrontBorder { get; set; }

    [Word("backBorder")]
    public float BackBorder { get; set; }

    [Word("cellsInLine")]
    public int CellsInLine
    {
        get => _cellCountInBlock;
        set => SetCellCountInBlock(value);
    }

    /// <summary>A line has come to its place.</summary>
    public event Action? OnScrollComplete;

    public ScrollView Scroll => _scroll;
    public IReadOnlyDictionary<int, List<T>> GetEnabledTableViewCell => _liveLines;

    protected abstract bool IsHorizontal { get; }
    int LineCount => (_totalCellCount + _cellCountInBlock - 1) / _cellCountInBlock;
    float Step => LineSize + CellSpace.Y;
    float LineSize => IsHorizontal ? _cellSize.X : _cellSize.Y;
    float ViewSize => IsHorizontal ? _scroll.Viewport.Rect!.Width : _scroll.Viewport.Rect!.Height;

    float StartOf(int line) => FrontBorder + line * Step;

    protected override void OnCreate()
    {
        _scroll = Get<ScrollView>()!;
        _scroll.IsHorizontal = IsHorizontal;
        _scroll.FitsContent = false;
        var template = Make();
        _cellSize = template.rectTransfrom.Size;
        _cellPool.Add(template);
        template.SetActive(false);
        ResetContentSize();
    }

    // --- data ----------------------------------------------------------------

    /// <summary>Says how many rows there are; <see cref="Refresh"/> shows them.</summary>
    public void SetTotalCellCount(int count)
    {
        _totalCellCount = Math.Max(0, count);
        ResetContentSize();
    }

    public void SetCellCountInBlock(int count)
    {
        _cellCountInBlock = Math.Max(1, count);
        ResetContentSize();
    }

    void ResetContentSize()
    {
        if (_scroll is not null)
            _scroll.ContentSize = Math.Max(0, FrontBorder + LineCount * Step - CellSpace.Y + BackBorder);
    }

    /// <summary>Fills a cell with its row: line × cells in a line + place in the line.</summary>
    public virtual void ResetCell(int lineIndex, int cellIndexInLine, ref T cell) { }

    protected virtual void OnClickCell(Hashtable table) { }

    /// <summary>Shows the rows anew. It may be called while a cell is being filled.</summary>
    public virtual void Refresh()
    {
        _refreshAgain = _isRefreshing;
        if (_isRefreshing)
            return;
        _isRefreshing = true;
        try
        {
            do
            {
                _refreshAgain = false;
                RecycleAll();
                ResetContentSize();
                UpdateCellStatus();
            } while (_refreshAgain);
        }
        finally
        {
            _isRefreshing = false;
        }
        foreach (var cell in _liveLines.Values.SelectMany(static line => line).ToArray())
            cell.OnReload();
        DisablePool();
    }

    public virtual void Clear()
    {
        RecycleAll();
        SetTotalCellCount(0);
        DisablePool();
    }

    // --- cells ----------------------------------------------------------------

    protected override void OnLateFrame()
    {
        var seen = (_scroll.Location, ViewSize);
        if (seen == _seen)
            return;
        _seen = seen;
        UpdateCellStatus();
        DisablePool();
    }

    void UpdateCellStatus()
    {
        if (LineSize <= 0)
            return;
        var (from, to) = (_scroll.Location, _scroll.Location + ViewSize);
        foreach (var line in _liveLines.Keys.ToArray())
            if (line >= LineCount || StartOf(line) + LineSize <= from || StartOf(line) >= to)
                Recycle(line);
        var first = Math.Max(0, (int)((from - FrontBorder - LineSize) / Step));
        for (var line = first; line < LineCount && StartOf(line) < to && !_refreshAgain; line++)
            if (!_liveLines.ContainsKey(line) && StartOf(line) + LineSize > from)
                Fill(line);
    }

    void Fill(int line)
    {
        var cells = _liveLines[line] = [];
        for (
            var place = 0;
            place < _cellCountInBlock && line * _cellCountInBlock + place < _totalCellCount && !_refreshAgain;
            place++
        )
        {
            var cell = Take(line * _cellCountInBlock + place);
            cells.Add(cell);
            cell.Object.Position2 = GetPosition(line, place);
            ResetCell(line, place, ref cell);
        }
    }

    /// <summary>The middle of a cell, from the content's upper left corner; the cells of a line stand in the middle of the list.</summary>
    public Vector2 GetPosition(int line, int place)
    {
        var along = StartOf(line) + LineSize / 2;
        var size = IsHorizontal ? _cellSize.Y : _cellSize.X;
        var off = (place - (_cellCountInBlock - 1) / 2f) * (size + CellSpace.X);
        var content = _scroll.Content.Rect!.Size;
        return IsHorizontal ? new(along, off - content.Y / 2) : new(content.X / 2 + off, -along);
    }

    /// <summary>The cell that showed the same row, if it is still free, then any other, then a new one.</summary>
    T Take(int row)
    {
        var at = _cellPool.FindIndex(cell => cell.cellIndex == row);
        var cell = _cellPool.Count == 0 ? Make() : _cellPool[at < 0 ? _cellPool.Count - 1 : at];
        _cellPool.Remove(cell);
        cell.cellIndex = row;
        cell.SetActive(true);
        return cell;
    }

    T Make()
    {
        var cell = Layout.Create<T>(_scroll.Content);
        cell.rectTransfrom.AnchorMin = cell.rectTransfrom.AnchorMax = Vector2.UnitY;
        cell.rectTransfrom.Pivot = new(0.5f);
        cell.OnClickEvent += OnClickCell;
        return cell;
    }

    void Recycle(int line)
    {
        foreach (var cell in _liveLines[line])
        {
            cell.OnRecycle();
            _cellPool.Add(cell);
        }
        _liveLines.Remove(line);
    }

    void RecycleAll()
    {
        foreach (var line in _liveLines.Keys.ToArray())
            Recycle(line);
    }

    void DisablePool()
    {
        foreach (var cell in _cellPool)
            cell.SetActive(false);
    }

    // --- places ----------------------------------------------------------------

    /// <summary>Scrolls to a line, at once or in some seconds.</summary>
    public virtual void LocateCell(int lineIndex, ERangeAnchor anchor, float seconds)
    {
        _scrolling?.Kill(complete: true);
        _scroll.Stop();
        var start = StartOf(lineIndex);
        var target = Math.Clamp(
            anchor switch
            {
                ERangeAnchor.FRONT => start - FrontBorder,
                ERangeAnchor.CENTER => start + (LineSize - ViewSize) / 2,
                _ => start + LineSize + BackBorder - ViewSize,
            },
            0,
            _scroll.Range
        );
        if (seconds > 0)
        {
            _scrolling = Tween
                .Value(Object, () => _scroll.Location, location => _scroll.Location = location, target, seconds)
                .OnDone(() => OnScrollComplete?.Invoke());
            return;
        }
        _scroll.Location = target;
        OnScrollComplete?.Invoke();
    }

    /// <summary>Keeps a line in its place while the view around the list finds its size.</summary>
    public void LockLocate(int lineIndex = 0, ERangeAnchor anchor = ERangeAnchor.FRONT)
    {
        if (!_isLocked)
            _movement = _scroll.Movement;
        _isLocked = true;
        _scroll.Movement = Movement.Clamped;
        LocateCell(lineIndex, anchor, 0);
        StopSteps();
        Run(Co_LocateList(lineIndex, anchor));
    }

    IEnumerator Co_LocateList(int line, ERangeAnchor anchor)
    {
        yield return Wait.Seconds(0.1);
        LocateCell(line, anchor, 0);
    }

    public void UnlockLocate()
    {
        if (!_isLocked)
            return;
        _isLocked = false;
        StopSteps();
        _scroll.Movement = _movement;
    }
}

/// <summary>Lines run from top to bottom.</summary>
public abstract class KZMVerticalTableView<T> : KZMBaseTableView<T>
    where T : KZMBaseTableViewCell
{
    protected override bool IsHorizontal => false;
}

/// <summary>Lines run from left to right.</summary>
public abstract class KZMHorizontalTableView<T> : KZMBaseTableView<T>
    where T : KZMBaseTableViewCell
{
    protected override bool IsHorizontal => true;
}
