using System.Numerics;

namespace Client;

/// <summary>
/// Shows an array of items as cells in rows and columns, inside a clipped view that follows the finger. Item i is shown by
/// cell i modulo their number, so that a few cells serve any number of items.
/// It sits on the node that moves; the node above is the view, and cells are placed from its upper left corner.
/// </summary>
public sealed partial class QorGridList : WoxComponent
{
    public enum ScrollDirection { HORIZONTAL = 0, VERTICAL = 1 }

    /// <summary>The distance from one cell to the next.</summary>
    [Authored] public int cellW = 1, cellH = 1;
    /// <summary>Columns and rows of a page.</summary>
    [Authored] public int colNum = 1, rowNum = 1;
    [Authored] public ScrollDirection direction;
    /// <summary>Half of this turns a page, all of it is how far a coasting list may pass its end. 0 is the size of a cell.</summary>
    [Authored] public int changePageDis;
    /// <summary>The place of the first cell.</summary>
    [Authored] public int m_startX = 10, m_startY = -10;
    /// <summary>Both move the end of the list: see <see cref="End"/>.</summary>
    [Authored] public int m_startdis, m_riskdis;
    /// <summary>Comes to rest at the start of a page.</summary>
    [Authored] public bool smoothDrag;
    /// <summary>A fixed page of cells that never moves.</summary>
    [Authored] public bool onlyGrid;
    /// <summary>Every item has a cell of its own.</summary>
    [Authored] public bool totaladd = true;
    /// <summary>The cells have sizes of their own.</summary>
    [Authored] public bool irregularity;
    /// <summary>The items know those sizes: see <see cref="SetBaseData"/>.</summary>
    [Authored] public bool irregularity_withdata;
    /// <summary>How many cells such a list keeps: enough to fill the view with the smallest ones.</summary>
    [Authored] public int irregularity_maxnum = 1;
    [Authored] public bool canDrag = true;
    /// <summary>Can be dragged even when all of it is in view.</summary>
    [Authored] public bool IsUnOverCanDrag = true;
    /// <summary>The cells hold cells of their own: see <see cref="QorTitleBaseCell"/>.</summary>
    [Authored] public bool istitlecell;
    [Authored] public bool IsPlaySound = true;
    /// <summary>What does not fill the view stands in its middle.</summary>
    [Authored] public bool IsPageInMiddle;
    /// <summary>Cells hear where they are, whenever that changes.</summary>
    [Authored] public bool IsCellSelfChangePos;
    /// <summary>Slides in when it first shows items.</summary>
    [Authored] public bool IsNeedFirstInMove = true;
    /// <summary>The asset of the cells, unless <see cref="cellTemplateObj"/> is set.</summary>
    [Authored] public string? cellTemplate;
    /// <summary>The asset of what comes with each cell.</summary>
    [Authored] public string cellBgTemplate = "";
    [Authored] public Node? cellTemplateObj;
    [Authored] public Node? cellBgTemplateObj;

    /// <summary>A new cell, before it shows anything: the place to add its class.</summary>
    public event Action<Node>? OnCreateCell;
    public event Action? OnPageChangeed;
    /// <summary>The list has moved to this place.</summary>
    public event Action<Vector3>? OnDragGrid;
    public event PosChangePercent? OnPosChangePercent;
    public event Action? OnTweenEndCall;
    /// <summary>The list has come to rest.</summary>
    public event Action? OnPosChangeEndCall;
    /// <summary>Bends the list: from a place along it to the distance aside.</summary>
    public event Func<float, float>? GetOffsetPos;
    /// <summary>Moves the cell of an item by this much.</summary>
    public event Func<int, Vector3>? GetCellOffsetPos;

    /// <summary>Hears how far a list has moved, counted in cells, and which item that is.</summary>
    /// <param name="isselfchange">False when another list has moved this one.</param>
    public delegate void PosChangePercent(float percent, int index, bool isselfchange);

    object[]? data;
    int maxPage;
    int crtPage;
    int m_firstSelectIndex;
    bool m_firstSelectneedmove;
    bool inFirstLoad = true;

    int counted;

    int ItemCount => data?.Length ?? 0;

    /// <summary>The frame in which items last took the place of others.</summary>
    internal long ShiftedSince { get; private set; } = long.MinValue;

    internal void MarkShifted() => ShiftedSince = World.Clock.Frame;

    public void SetData(object[]? data) => SetData(data, 0, true, true);

    /// <param name="index">The item to select, counted from 1; 0 is none.</param>
    /// <param name="needmove">Goes to that item.</param>
    /// <param name="needchangepos">Starts anew; otherwise the list stays where it is.</param>
    /// <param name="ismiddle">Makes no difference.</param>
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
        // A list that is still sliding in goes on to its start.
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
        // Out of view, its cell shows another item.
        if (GetCellByIndex(index - 1) is { Node.Active: true } cell) cell.OnCellClick();
    }

    /// <summary>Shows items that know their own sizes.</summary>
    public void SetBaseData(List<QorBaseCellData> datas, int index = 0, bool needmove = true, bool needchangepos = true, bool ismiddle = false) =>
        SetData([.. datas], index, needmove, needchangepos, ismiddle);

    /// <summary>Shows nothing.</summary>
    public void ClearCells()
    {
        ClearInertiaMove(true);
        if (GetIsAllAdd()) DropCells(0);
        else cells.ForEach(static cell => cell.Active = false);
        maxPage = 0;
        SetCrtPage(1);
        lineCount = 0;
    }

    /// <summary>Places the cells again, after one of them has changed its size.</summary>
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
