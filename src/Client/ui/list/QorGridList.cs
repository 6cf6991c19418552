namespace Client;

/// <summary>
/// A scrolling list or grid, which shows an array of items as cells. A few cells are reused for any number of items: item i is in cell i modulo the
/// number of cells. This component's node moves when the list scrolls. Its parent node is the visible area. The positions of cells are relative to
/// the upper left corner of this area.
/// </summary>
public sealed partial class QorGridList : WoxComponent
{
    public enum ScrollDirection { HORIZONTAL = 0, VERTICAL = 1 }

    /// <summary>The horizontal and vertical distances from one cell to the next.</summary>
    [Authored] public int cellW = 1, cellH = 1;
    /// <summary>The number of columns and rows of a page.</summary>
    [Authored] public int colNum = 1, rowNum = 1;
    [Authored] public ScrollDirection direction;
    /// <summary>
    /// The player must drag the list by half of this distance to turn the page. A coasting list can overshoot its end by up to the whole distance. If
    /// the value is 0, the size of a cell is used instead.
    /// </summary>
    [Authored] public int changePageDis;
    /// <summary>The position of the first cell.</summary>
    [Authored] public int m_startX = 10, m_startY = -10;
    /// <summary>The size of the additional space before the first cell. Positive in vertical lists, and negative in horizontal lists.</summary>
    [Authored] public int m_startdis;
    /// <summary>The size of the additional space after the last cell. Negative in vertical lists, and positive in horizontal lists.</summary>
    [Authored] public int m_riskdis;
    /// <summary>Whether the list only stops at the start of a page.</summary>
    [Authored] public bool smoothDrag;
    /// <summary>Whether the list only shows one page and never scrolls.</summary>
    [Authored] public bool onlyGrid;
    /// <summary>Whether every item has its own cell. If not, a few cells are reused for the items in view.</summary>
    [Authored] public bool totaladd = true;
    /// <summary>Whether the cells have different sizes.</summary>
    [Authored] public bool irregularity;
    /// <summary>Whether the items know the sizes of their cells. See <see cref="SetBaseData"/>.</summary>
    [Authored] public bool irregularity_withdata;
    /// <summary>
    /// The number of cells to create if <see cref="irregularity"/> is set. Must be large enough to fill the view with cells of the smallest size.
    /// </summary>
    [Authored] public int irregularity_maxnum = 1;
    [Authored] public bool canDrag = true;
    /// <summary>Whether the player can drag the list even if all items are in view.</summary>
    [Authored] public bool IsUnOverCanDrag = true;
    /// <summary>Whether each cell is the title of a group and contains the group's cells. See <see cref="QorTitleBaseCell"/>.</summary>
    [Authored] public bool istitlecell;
    [Authored] public bool IsPlaySound = true;
    /// <summary>Whether the items are centred if they do not fill the view.</summary>
    [Authored] public bool IsPageInMiddle;
    /// <summary>Whether cells are notified when their position changes.</summary>
    [Authored] public bool IsCellSelfChangePos;
    /// <summary>Whether the list slides in when it shows items for the first time.</summary>
    [Authored] public bool IsNeedFirstInMove = true;
    /// <summary>The path of the template for cells. Not used if <see cref="cellTemplateObj"/> is set.</summary>
    [Authored] public string? cellTemplate;
    /// <summary>The path of the template for the cells' backgrounds.</summary>
    [Authored] public string cellBgTemplate = "";
    [Authored] public Node? cellTemplateObj;
    [Authored] public Node? cellBgTemplateObj;

    /// <summary>Raised for each new cell before it shows anything. Handlers add the cell's component.</summary>
    public event Action<Node>? OnCreateCell;
    public event Action? OnPageChangeed;
    /// <summary>Raised when the list has moved, with the new position of its node.</summary>
    public event Action<Vector3>? OnDragGrid;
    public event PosChangePercent? OnPosChangePercent;
    public event Action? OnTweenEndCall;
    /// <summary>Raised when the list has stopped moving.</summary>
    public event Action? OnPosChangeEndCall;
    /// <summary>
    /// Bends the list into a curve. The function receives a position along the list, and returns how far the cell there is moved to the side.
    /// </summary>
    public event Func<float, float>? GetOffsetPos;
    /// <summary>Returns an additional offset for a cell. Receives the index of the cell's item.</summary>
    public event Func<int, Vector3>? GetCellOffsetPos;

    /// <summary>Receives the scroll position, measured in cells, and the index of the item there.</summary>
    /// <param name="isselfchange">False if the list was moved by another list that scrolls together with it.</param>
    public delegate void PosChangePercent(float percent, int index, bool isselfchange);

    object[]? data;
    int maxPage;
    int crtPage;
    int m_firstSelectIndex;
    bool m_firstSelectneedmove;
    bool inFirstLoad = true;

    int lastItemCount;

    int ItemCount => data?.Length ?? 0;

    /// <summary>
    /// The frame in which the list's items last changed their positions. Clicks shortly after this frame are ignored, because they were meant for the
    /// items that were there before.
    /// </summary>
    internal long LastShiftFrame { get; private set; } = long.MinValue;

    internal void MarkShifted() => LastShiftFrame = World.Clock.Frame;

    public void SetData(object[]? data) => SetData(data, 0, true, true);

    /// <param name="index">The item to select, counted from 1. 0 selects none.</param>
    /// <param name="needmove">Whether the list jumps to the selected item.</param>
    /// <param name="needchangepos">Whether the list returns to its start. Otherwise, it keeps its position.</param>
    /// <param name="ismiddle">Not used.</param>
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
        // Does not scroll a list that is still sliding in, because the slide ends at the first page anyway.
        if (needchangepos && !isSlidingIn)
        {
            if (isTweening) stopTween();
            ScrollOffset = (crtPage - 1) * PageLength;
        }
        CreateCells();
        InitCells(true);
        UpdateContainerSize();
        if (!isSlidingIn) Docheckanddobound();
        UpdateCellInView(false);
        if (!isSlidingIn) reinitcurrentpage();
        m_showtag?.setData(ItemCount, (index > 0 ? index : crtPage) - 1);
        UpdateScrollIndicators();
        if (!needchangepos) SnapToPage();
        if (index > 0 && ItemCount > 0) Select(index, needmove);
        if (inFirstLoad && IsNeedFirstInMove) PlayPixEndToStartAction(SlideInTime, null);
        inFirstLoad = false;
    }

    void Select(int index, bool needmove)
    {
        if (needmove) DirectSetPage(index / LineSize);
        // An item that is not in view has no visible cell, so it cannot be selected.
        if (GetCellByIndex(index - 1) is { Node.Active: true } cell) cell.OnCellClick();
    }

    /// <summary>Like SetData, but for items that define the sizes of their own cells.</summary>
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
        if (ItemCount != lastItemCount && lastItemCount > 0) MarkShifted();
        lastItemCount = ItemCount;
        maxPage = Math.Max(1, DivideRoundingUp(ItemCount, colNum * rowNum));
        lineCount = DivideRoundingUp(ItemCount, LineSize);
        if (irregularity_withdata) MeasureItems();
    }

    static int DivideRoundingUp(int amount, int by) => (amount + by - 1) / by;
}
