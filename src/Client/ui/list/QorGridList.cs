namespace Client;

/// <summary>
/// Shows an array of items as cells in rows and columns, inside a clipped view that can be dragged. Item i uses cell i modulo the number of cells, so
/// that a few cells are enough for any number of items. The list is on the node that moves. The parent node is the view, and cells are positioned
/// from its upper left corner.
/// </summary>
public sealed partial class QorGridList : WoxComponent
{
    public enum ScrollDirection { HORIZONTAL = 0, VERTICAL = 1 }

    /// <summary>The distance from one cell to the next.</summary>
    [Authored] public int cellW = 1, cellH = 1;
    /// <summary>The number of columns and rows of a page.</summary>
    [Authored] public int colNum = 1, rowNum = 1;
    [Authored] public ScrollDirection direction;
    /// <summary>
    /// The drag distance for turning pages: half of it turns the page, and a coasting list can pass its end by all of it. 0 means the size of a cell.
    /// </summary>
    [Authored] public int changePageDis;
    /// <summary>The position of the first cell.</summary>
    [Authored] public int m_startX = 10, m_startY = -10;
    /// <summary>Two offsets that move the end of the list: see <see cref="End"/>.</summary>
    [Authored] public int m_startdis, m_riskdis;
    /// <summary>Whether the list always stops at the start of a page.</summary>
    [Authored] public bool smoothDrag;
    /// <summary>Whether the list is a fixed page of cells that never moves.</summary>
    [Authored] public bool onlyGrid;
    /// <summary>Whether every item has its own cell.</summary>
    [Authored] public bool totaladd = true;
    /// <summary>Whether the cells have different sizes.</summary>
    [Authored] public bool irregularity;
    /// <summary>Whether the items know the sizes of their cells: see <see cref="SetBaseData"/>.</summary>
    [Authored] public bool irregularity_withdata;
    /// <summary>
    /// The number of cells to create if <see cref="irregularity"/> is set. There must be enough to fill the view even if all of them have the
    /// smallest size.
    /// </summary>
    [Authored] public int irregularity_maxnum = 1;
    [Authored] public bool canDrag = true;
    /// <summary>Whether the list can be dragged even if all of it is in view.</summary>
    [Authored] public bool IsUnOverCanDrag = true;
    /// <summary>Whether the cells contain cells of their own: see <see cref="QorTitleBaseCell"/>.</summary>
    [Authored] public bool istitlecell;
    [Authored] public bool IsPlaySound = true;
    /// <summary>Whether pages that do not fill the view are centred.</summary>
    [Authored] public bool IsPageInMiddle;
    /// <summary>Whether cells are notified when their position changes.</summary>
    [Authored] public bool IsCellSelfChangePos;
    /// <summary>Whether the list slides in when it first shows items.</summary>
    [Authored] public bool IsNeedFirstInMove = true;
    /// <summary>The asset of the cells, unless <see cref="cellTemplateObj"/> is set.</summary>
    [Authored] public string? cellTemplate;
    /// <summary>The asset of the background that comes with each cell.</summary>
    [Authored] public string cellBgTemplate = "";
    [Authored] public Node? cellTemplateObj;
    [Authored] public Node? cellBgTemplateObj;

    /// <summary>Raised for a new cell before it shows anything. Handlers add the cell's class here.</summary>
    public event Action<Node>? OnCreateCell;
    public event Action? OnPageChangeed;
    /// <summary>Raised with the list's new position when it has moved.</summary>
    public event Action<Vector3>? OnDragGrid;
    public event PosChangePercent? OnPosChangePercent;
    public event Action? OnTweenEndCall;
    /// <summary>Raised when the list has come to rest.</summary>
    public event Action? OnPosChangeEndCall;
    /// <summary>Bends the list into a curve. Receives a position along the list and returns the sideways offset.</summary>
    public event Func<float, float>? GetOffsetPos;
    /// <summary>Returns an additional offset for the cell of an item.</summary>
    public event Func<int, Vector3>? GetCellOffsetPos;

    /// <summary>Receives the distance that a list has moved, in cells, and the index of the item there.</summary>
    /// <param name="isselfchange">False if a linked list has moved this one.</param>
    public delegate void PosChangePercent(float percent, int index, bool isselfchange);

    object[]? data;
    int maxPage;
    int crtPage;
    int m_firstSelectIndex;
    bool m_firstSelectneedmove;
    bool inFirstLoad = true;

    int counted;

    int ItemCount => data?.Length ?? 0;

    /// <summary>
    /// The frame in which items last changed their positions. Clicks shortly afterwards are ignored, since they were meant for earlier items.
    /// </summary>
    internal long ShiftedSince { get; private set; } = long.MinValue;

    internal void MarkShifted() => ShiftedSince = World.Clock.Frame;

    public void SetData(object[]? data) => SetData(data, 0, true, true);

    /// <param name="index">The item to select, counted from 1. 0 selects none.</param>
    /// <param name="needmove">Whether the list jumps to that item.</param>
    /// <param name="needchangepos">Whether the list returns to its start instead of keeping its position.</param>
    /// <param name="ismiddle">Has no effect.</param>
    public void SetData(object[]? data, int index, bool needmove, bool needchangepos, bool ismiddle = false)
    {
        this.data = data;
        if (!getIsHaveDatas()) ClearCells();
        if (data is null) return;
        (m_firstSelectIndex, m_firstSelectneedmove) = (index, needmove);
        CountLines();
        SetCrtPage(1);
        if (!HasTemplate && !string.IsNullOrEmpty(cellTemplate)) loadcellTemplate();
        else if (!isInit) needUpdate = true;
        else ShowData(index, needmove, needchangepos);
    }

    void ShowData(int index, bool needmove, bool needchangepos)
    {
        ClearInertiaMove(true);
        SetCrtPage(Math.Clamp(index / LineSize, 1, maxPage));
        // Does not move a list that is still sliding in, since the slide ends at the start of the list.
        if (needchangepos && !isSlidingIn)
        {
            if (isTweening) stopTween();
            Scrolled = (crtPage - 1) * PageLength;
        }
        CreateCells();
        InitCells(true);
        UpdateContainerSize();
        if (!isSlidingIn) Docheckanddobound();
        UpdateCellInView(false);
        if (!isSlidingIn) reinitcurrentpage();
        m_showtag?.setData(ItemCount, (index > 0 ? index : crtPage) - 1);
        ShowPlace();
        if (!needchangepos) KeepPage();
        if (index > 0 && ItemCount > 0) Select(index, needmove);
        if (inFirstLoad && IsNeedFirstInMove) PlayPixEndToStartAction(FirstInTime, null);
        inFirstLoad = false;
    }

    void Select(int index, bool needmove)
    {
        if (needmove) DirectSetPage(index / LineSize);
        // Selects the item only if it is in view, since its cell shows a different item otherwise.
        if (GetCellByIndex(index - 1) is { Node.Active: true } cell) cell.OnCellClick();
    }

    /// <summary>Shows items that know their own sizes.</summary>
    public void SetBaseData(List<QorBaseCellData> datas, int index = 0, bool needmove = true, bool needchangepos = true, bool ismiddle = false) =>
        SetData([.. datas], index, needmove, needchangepos, ismiddle);

    public void ClearCells()
    {
        ClearInertiaMove(true);
        if (GetIsAllAdd()) DropCells(0);
        else cells.ForEach(static cell => cell.Active = false);
        maxPage = 0;
        SetCrtPage(1);
        lineCount = 0;
    }

    /// <summary>Repositions the cells after one of them has changed its size.</summary>
    public void UpdateCellPos()
    {
        InitCellPos(false, -1);
        UpdateContainerSize();
        if (istitlecell) UpdateCellInView(false);
        if (checkanddobound()) Dogoback();
    }

    public object[] getDatas() => data ?? [];

    public bool getIsHaveDatas() => data is { Length: > 0 };

    public void SetCrtPage(int page)
    {
        if (page < 1 || page == crtPage) return;
        crtPage = page;
        OnPageChangeed?.Invoke();
    }

    void CountLines()
    {
        if (ItemCount != counted && counted > 0) MarkShifted();
        counted = ItemCount;
        maxPage = Math.Max(1, DivideUp(ItemCount, colNum * rowNum));
        lineCount = DivideUp(ItemCount, LineSize);
        if (irregularity_withdata) MeasureItems();
    }

    static int DivideUp(int amount, int by) => (amount + by - 1) / by;
}
