namespace Client;

/// <summary>The base of windows that show the heroes of a team side by side.</summary>
public abstract partial class TeamListWnd<TCell> : BaseWnd where TCell : QorBaseCell, new()
{
    const int CellWidth = 217, CellHeight = 500;

    [Asset(PathManager.BASE_HERO_HALFSTATE_PATH)] Template stateCell;
    [Asset(PathManager.BASE_HERO_HALF_CELL_PATH)] Template heroCard;
    [Asset(PathManager.BASE_HEROSELET_PATH)] Template lifeCell;

    protected QorGridList m_grid { get; private set; } = null!;

    protected abstract string TitleKey { get; }
    protected abstract IEnumerable<object> Team { get; }

    /// <param name="state">The template for the part of the cell that shows the hero's card and mood. This part uses the other two templates.</param>
    protected abstract void Prepare(TCell cell, Template state, Template life, Template card);

    protected virtual QorGridRow? MakeArrows() => null;

    public override void SetFrame(Template frame) => AddFrame(frame, TitleKey).SiblingIndex = 0;

    protected override void onInitLoadCompleted()
    {
        m_grid = Node.Child("shownode/contentview/content").GetOrAdd<QorGridList>();
        m_grid.cellW = CellWidth;
        m_grid.cellH = CellHeight;
        m_grid.direction = QorGridList.ScrollDirection.HORIZONTAL;
        m_grid.totaladd = false;
        m_grid.m_startX = CellWidth / 2;
        m_grid.m_startY = -200;
        m_grid.changePageDis = 100;
        m_grid.cellTemplateObj = Node.Child(typeof(TCell).Name);
        m_grid.InitWith<TCell>(cell => Prepare(cell, stateCell, lifeCell, heroCard), MakeArrows());
    }

    protected override void initWnd() => m_grid.SetData([.. Team]);
}
