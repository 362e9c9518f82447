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
    /// <summary>A shade is whole when so much of the list lies behind its end.</summary>
    const float GradationRange = 50;

    readonly List<T> _cellPool = [];
    readonly SortedDictionary<int, List<T>> _liveLines = [];
    ScrollView _scroll = null!;
    ListEdges _edges = null!;
    (float Location, float ViewSize, int Lines) _seen;
    int _totalCellCount,
        _cellCountInBlock = 1;
    bool _isRefreshing,
        _refreshAgain;
    Tween? _scrolling;

    /// <summary>Between neighbouring cells: sideways, and up and down.</summary>
    [Word("cellSpace")]
    public Vector2 CellSpace { get; set; }

    [Word("shades")]
    public bool HasGradations { get; set; } = true;

    [Word("bar")]
    public bool HasScrollBar { get; set; } = true;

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
    public event Action<KZMBaseTableView<T>>? OnScrollComplete;

    public ScrollView Scroll => _scroll;
    public IReadOnlyDictionary<int, List<T>> GetEnabledTableViewCell => _liveLines;

    /// <summary>How far the list is scrolled.</summary>
    public virtual float currentContentLocation => _scroll.Location;
    public virtual float spaceBetweenCells => Across(CellSpace);
    public virtual float spaceBetweenLines => Along(CellSpace);
    public virtual float currentCellsize => Along(CellSize);
    public virtual float contentSize => _scroll.ContentSize;
    public virtual float viewSize => Along(_scroll.Viewport.Rect!.Size);

    protected abstract bool IsHorizontal { get; }
    Vector2 CellSize { get; set; }
    int LineCount => (_totalCellCount + _cellCountInBlock - 1) / _cellCountInBlock;
    float Step => currentCellsize + spaceBetweenLines;

    float Along(Vector2 size) => IsHorizontal ? size.X : size.Y;

    float Across(Vector2 size) => IsHorizontal ? size.Y : size.X;

    float StartOf(int line) => FrontBorder + line * Step;

    bool IsVisible(int line) =>
        line < LineCount
        && currentContentLocation < StartOf(line) + currentCellsize
        && StartOf(line) < currentContentLocation + viewSize;

    protected override void OnCreate()
    {
        _scroll = Get<ScrollView>()!;
        _scroll.IsHorizontal = IsHorizontal;
        _scroll.FitsContent = false;
        var template = Make();
        CellSize = new(template.width, template.height);
        _cellPool.Add(template);
        template.SetActive(false);
        _edges = Layout.Create<ListEdges>(Object);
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

    public virtual void ResetContentSize()
    {
        if (_scroll is null)
            return;
        var size = FrontBorder + LineCount * Step - spaceBetweenLines + BackBorder;
        _scroll.ContentSize = Math.Max(size, IsHorizontal ? viewSize : 0);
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
        DoDisablePool();
    }

    public virtual void Clear()
    {
        RecycleAll();
        SetTotalCellCount(0);
        DoDisablePool();
    }

    // --- cells ----------------------------------------------------------------

    protected override void OnLateFrame()
    {
        UpdateGradations();
        var seen = (currentContentLocation, viewSize, LineCount);
        if (seen == _seen)
            return;
        if (HasScrollBar && currentContentLocation != _seen.Location)
            _edges.Bar.Show();
        _seen = seen;
        UpdateCellStatus();
        DoDisablePool();
    }

    public virtual void UpdateGradations() =>
        _edges.ShowGradations(
            IsHorizontal,
            front: ShadeFor(currentContentLocation),
            back: ShadeFor(contentSize - viewSize - currentContentLocation)
        );

    float ShadeFor(float hidden) => HasGradations ? Math.Clamp(hidden / GradationRange, 0, 1) : 0;

    /// <summary>Gives cells to the lines that can be seen and takes them from the others.</summary>
    public void UpdateCellStatus()
    {
        if (currentCellsize <= 0)
            return;
        foreach (var line in _liveLines.Keys.ToArray())
            if (!IsVisible(line))
                Recycle(line);
        var first = Math.Max(0, (int)((currentContentLocation - FrontBorder - currentCellsize) / Step));
        var last = (int)((currentContentLocation + viewSize - FrontBorder) / Step);
        for (var line = first; line <= last && !_refreshAgain; line++)
            if (!_liveLines.ContainsKey(line) && IsVisible(line))
                CreateCellList(line);
    }

    protected virtual List<T> CreateCellList(int line)
    {
        var cells = _liveLines[line] = [];
        var firstRow = line * _cellCountInBlock;
        var count = Math.Min(_cellCountInBlock, _totalCellCount - firstRow);
        for (var place = 0; place < count && !_refreshAgain; place++)
        {
            var cell = PopFromPool(firstRow + place) ?? Make();
            cell.cellIndex = firstRow + place;
            cells.Add(cell);
            cell.Object.Position2 = ContentFront + GetPosition(line, place);
            ResetCell(line, place, ref cell);
        }
        return cells;
    }

    /// <summary>The middle of the content's front edge, seen from its upper left corner.</summary>
    Vector2 ContentFront =>
        IsHorizontal ? new(0, -_scroll.Content.Rect!.Height / 2) : new(_scroll.Content.Rect!.Width / 2, 0);

    /// <summary>The middle of a cell, from the middle of the content's front edge.</summary>
    public virtual Vector2 GetPosition(int line, int place)
    {
        var along = StartOf(line) + currentCellsize / 2;
        var across = (place - (_cellCountInBlock - 1) / 2f) * (Across(CellSize) + spaceBetweenCells);
        return IsHorizontal ? new(along, across) : new(across, -along);
    }

    /// <summary>The cell that showed the same row, if it is still free, else any other.</summary>
    protected T? PopFromPool(int index)
    {
        if (_cellPool.Count == 0)
            return null;
        var cell = _cellPool.Find(free => free.cellIndex == index) ?? _cellPool[0];
        _cellPool.Remove(cell);
        cell.SetActive(true);
        return cell;
    }

    protected void PushToPool(T cell)
    {
        cell.OnRecycle();
        _cellPool.Add(cell);
    }

    T Make()
    {
        var cell = Layout.Create<T>(_scroll.Content);
        cell.OnClickEvent += OnClickCell;
        return cell;
    }

    void Recycle(int line)
    {
        _liveLines[line].ForEach(PushToPool);
        _liveLines.Remove(line);
    }

    void RecycleAll()
    {
        foreach (var line in _liveLines.Keys.ToArray())
            Recycle(line);
    }

    protected void DoDisablePool()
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
        var target = Math.Clamp(LocationOf(lineIndex, anchor), 0, _scroll.Range);
        if (seconds <= 0)
        {
            _scroll.Location = target;
            Arrive();
            return;
        }
        _scroll.HasInertia = false;
        _scrolling = Tween
            .Value(Object, () => _scroll.Location, location => _scroll.Location = location, target, seconds)
            .OnDone(Arrive);
    }

    float LocationOf(int line, ERangeAnchor anchor) =>
        anchor switch
        {
            ERangeAnchor.FRONT => StartOf(line) - FrontBorder,
            ERangeAnchor.CENTER => StartOf(line) + (currentCellsize - viewSize) / 2,
            ERangeAnchor.BACK => StartOf(line) + currentCellsize + BackBorder - viewSize,
            _ => 0,
        };

    void Arrive()
    {
        _scroll.HasInertia = true;
        DoScrollComplete();
    }

    public void DoScrollComplete() => OnScrollComplete?.Invoke(this);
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
