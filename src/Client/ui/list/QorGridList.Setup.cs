namespace Client;

public sealed partial class QorGridList
{
    float m_height;
    float m_width;
    UIWidget? container;
    UIWidget? touchcontainer;
    bool isInit;
    /// <summary>Whether the list has received items before its view was initialized.</summary>
    bool needUpdate;
    bool isLoadingTemplate;
    Template? loadedCell;
    Template? loadedBg;
    QorGridSlider? m_slider;
    QorGridRow? m_gridrow;
    QorGridTag? m_showtag;
    int lineCount;

    bool HasTemplate => cellTemplateObj.Exists() || loadedCell is not null;

    /// <summary>
    /// Turns the parent node into the visible area of the list, and adds a node that receives touches. All nodes keep their positions on the screen.
    /// </summary>
    /// <param name="othergrid">A list that moves together with this one.</param>
    public void init(QorGridSlider? slider = null, QorGridRow? gridrow = null, QorGridTag? showtag = null, QorGridList? othergrid = null, bool needDrag = true)
    {
        m_slider = slider;
        m_gridrow = gridrow;
        m_showtag = showtag;
        this.othergrid = othergrid;
        InitUiComponent(needDrag);
        isInit = true;
        if (changePageDis == 0) changePageDis = CellLength;
        if (needUpdate && HasTemplate) SetData(data);
        needUpdate = false;
        gridrow?.InitGrid(this);
    }

    /// <summary>Initializes a list whose cells all have the same class.</summary>
    /// <param name="prepare">Called for each new cell, before the cell shows anything.</param>
    public void InitWith<T>(Action<T>? prepare = null, QorGridRow? gridrow = null) where T : QorBaseCell, new()
    {
        OnCreateCell += node =>
        {
            var cell = node.GetOrAdd<T>();
            prepare?.Invoke(cell);
        };
        init(gridrow: gridrow);
    }

    void InitUiComponent(bool needDrag)
    {
        if (!onlyGrid) InitView(needDrag);
        container = Node.GetOrAdd<UIWidget>();
        container.SetSize(0, 0);
        container.Pivot = Pivot.TopLeft;
        Node.LocalPosition = Vector3.Zero;
    }

    void InitView(bool needDrag)
    {
        var panel = Node.Parent!.GetOrAdd<UIPanel>();
        var view = panel.IsClipping ? panel.ClipArea : UiRectangle.Around(Vector2.Zero, new Vector2(World.Ui.View.Width, World.Ui.View.Height));
        MoveOrigin(panel.Node, new Vector3(view.Left, view.Top, 0));
        if (touchcontainer is null) AddTouchArea(panel.Node, needDrag);
        UpdateComponentSize((int)view.Width, (int)view.Height);
        ListExtender.Apply(this, panel);
    }

    /// <summary>Moves a node's origin to another point in its local space. Its children keep their positions on the screen.</summary>
    static void MoveOrigin(Node node, Vector3 origin)
    {
        if (origin == Vector3.Zero) return;
        if (node.Get<UIAnchor>() is { } anchor) anchor.Offset += origin.AsVector2();
        else node.LocalPosition += Vector3.Transform(origin * node.LocalScale, node.LocalRotation);
        foreach (var child in node.Children) child.LocalPosition -= origin;
    }

    void AddTouchArea(Node view, bool needDrag)
    {
        touchcontainer = new Node("touchwidget", view).Add<UIWidget>();
        touchcontainer.Pivot = Pivot.TopLeft;
        touchcontainer.Depth = 1;
        if (needDrag)
        {
            touchcontainer.Node.Add<QorDragScrollView>().scrollView = this;
            if (othergrid is not null) touchcontainer.Node.Add<QorDragScrollView>().scrollView = othergrid;
        }
        touchcontainer.Node.Active = canDrag;
    }

    /// <summary>Changes the size of the view. Its upper left corner stays where it is.</summary>
    public void UpdateComponentSize(int width, int height)
    {
        (m_width, m_height) = (width, height);
        Node.Parent!.Get<UIPanel>()?.ClipRegion = new Vector4(width / 2, -(height / 2), width, height);
        touchcontainer?.SetSize(width, height);
        if (!isInit || isTweening) return;
        // The view may have become larger, so the list may now be scrolled past its last item. If so, scrolls back.
        Docheckanddobound();
        UpdateCellInView(false);
        reinitcurrentpage();
        UpdateScrollIndicators();
    }

    /// <summary>Sets the size of the list's contents, for lists that contain something other than cells.</summary>
    public void setContainerSize(int width, int height)
    {
        container?.SetSize(width, height);
        Node.LocalPosition = Vector3.Zero;
    }

    public void showOrHide(bool isShow)
    {
        Node.Active = isShow;
        touchcontainer?.Node.Active = isShow;
    }

    void loadcellTemplate()
    {
        if (isLoadingTemplate) return;
        isLoadingTemplate = true;
        if (!cellTemplate!.EndsWith(".prefab", StringComparison.Ordinal)) cellTemplate += ".prefab";
        string[] names = cellBgTemplate.Length == 0 ? [cellTemplate] : [cellTemplate, cellBgTemplate];
        GameInterface.sceneAssetMgr!.getResourcesInterface(names, LoadCellTemplateCompleted);
    }

    void LoadCellTemplateCompleted(object?[] loaded)
    {
        isLoadingTemplate = false;
        if (IsDestroyed)
        {
            foreach (var each in loaded) GameInterface.sceneAssetMgr!.release(each);
            return;
        }
        loadedCell = loaded.ElementAtOrDefault(0) as Template;
        loadedBg = loaded.ElementAtOrDefault(1) as Template;
        if (loadedCell is null) LoggerHelper.Error($"{Node.Path} has no cells: there is no template {cellTemplate}");
        else SetData(data, m_firstSelectIndex, m_firstSelectneedmove, true);
    }

    protected override void onDestroyed()
    {
        if (loadedCell is not null) GameInterface.sceneAssetMgr!.release(cellTemplate!);
        if (loadedBg is not null) GameInterface.sceneAssetMgr!.release(cellBgTemplate);
    }

    bool IsVertical => direction == ScrollDirection.VERTICAL;

    /// <summary>The number of cells in a line. A line is a row in vertical lists, and a column in horizontal ones.</summary>
    int LineSize => IsVertical ? colNum : rowNum;
    int CellLength => IsVertical ? cellH : cellW;
    int PageLines => IsVertical ? rowNum : colNum;
    int PageLength => PageLines * CellLength;
    float ViewLength => IsVertical ? m_height : m_width;
    int ContentLength => container is null ? 0 : IsVertical ? container.Height : container.Width;

    /// <summary>The maximum of <see cref="ScrollOffset"/>.</summary>
    float End => ContentLength - ViewLength + (IsVertical ? m_startdis - m_riskdis : m_riskdis - m_startdis);

    /// <summary>The distance that the list has moved from its start.</summary>
    float ScrollOffset
    {
        get => IsVertical ? Node.LocalPosition.Y : -Node.LocalPosition.X;
        set => Node.LocalPosition = WithOffset(value, Node.LocalPosition);
    }

    /// <summary>The node's coordinate on the scroll axis. In a horizontal list, it decreases while the player scrolls forward.</summary>
    float Coordinate => IsVertical ? Node.LocalPosition.Y : Node.LocalPosition.X;

    Vector3 WithOffset(float offset, Vector3 position) => IsVertical ? position with { Y = offset } : position with { X = -offset };

    /// <summary>Returns the size of an item's cell on the scroll axis, for lists whose cells have different sizes.</summary>
    int LengthOf(int item) => irregularity_withdata
        ? data![item] is not QorBaseCellData record ? 0 : IsVertical ? record.GetContentHeight() : record.GetContentWidth()
        : item >= cells.Count || CellAt(item) is not { } cell ? 0 : IsVertical ? cell.GetContentHeight() : cell.GetContentWidth();
}
