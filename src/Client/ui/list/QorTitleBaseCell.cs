namespace Client;

/// <summary>
/// A list cell with the title of a group, and a grid of smaller cells below it. While the list scrolls, a few small cells are reused for all items of
/// the group. Subclasses create the small cells.
/// </summary>
public class QorTitleBaseCell : QorBaseCell
{
    /// <summary>The horizontal and vertical distances between the small cells below the title.</summary>
    public int titlecellW = 1, titlecellH = 1;
    public int titlecolNum = 1;
    /// <summary>The position of the first cell below the title.</summary>
    public int p_titlestartX = 10, p_titlestartY = -10;
    public QorGridList? p_gridlist;

    protected List<QorBaseCell> m_titlecells = [];
    protected object[] titledatas = [];
    protected bool m_isinit;

    LineRange view;

    int LinesShown => (int)MathF.Ceiling(p_gridlist!.ViewHeight / titlecellH) + 1;
    int LineCount => (titledatas.Length + titlecolNum - 1) / titlecolNum;
    int FirstItem => view.First * titlecolNum;
    int LastItem => Math.Min((view.Last + 1) * titlecolNum, titledatas.Length) - 1;

    /// <summary>Called once, before the cell shows a group for the first time.</summary>
    protected virtual void init() { }

    /// <summary>Whether the small cells below the title are updated while the list scrolls.</summary>
    protected virtual bool GetIsNeedRefresh() => true;

    protected virtual QorBaseCell? CreateOneCell() => null;

    /// <summary>Returns how far the title is above the upper edge of the visible area.</summary>
    public float GetRealtivePosY() => p_gridlist!.getContainerPos().Y + Node.LocalPosition.Y;

    public void SetSmallDatas(object[]? data)
    {
        if (!m_isinit) init();
        m_isinit = true;
        titledatas = data ?? [];
        var need = Math.Min(titlecolNum * LinesShown, titledatas.Length);
        while (m_titlecells.Count < need && CreateOneCell() is { } made) m_titlecells.Add(made);
        foreach (var cell in m_titlecells) cell.Node.Active = false;
        calcScrollViewSmallViewCell();
        Fill(all: true);
    }

    public override void OverrideUpdateCellInView(bool isForce)
    {
        if (titledatas.Length == 0 || m_titlecells.Count == 0) return;
        var isInView = calcScrollViewSmallViewCell();
        if (isForce || (isInView && view.IsStale && GetIsNeedRefresh())) Fill(isForce);
    }

    /// <summary>Finds the lines of small cells that are in view. If there are none, uses only the first line and returns false.</summary>
    bool calcScrollViewSmallViewCell()
    {
        // Rounds towards zero, so that a title that has only just come into view shows its first line.
        var first = (int)(GetRealtivePosY() / titlecellH);
        var isInView = first <= LineCount && first + LinesShown > 0;
        view.Move(isInView ? Math.Max(0, first) : 0, isInView ? LinesShown : 1, LineCount);
        return isInView;
    }

    void Fill(bool all)
    {
        if (m_titlecells.Count == 0) return;
        for (var i = FirstItem; i <= LastItem; i++)
        {
            if (all || view.IsNew(i / titlecolNum)) Show(m_titlecells[i % m_titlecells.Count], i);
        }
        view.SetFilled();
    }

    void Show(QorBaseCell cell, int item)
    {
        var (line, column) = Math.DivRem(item, titlecolNum);
        cell.Node.Active = true;
        cell.Node.LocalPosition = new Vector3(p_titlestartX + column * titlecellW, p_titlestartY - line * titlecellH, 0);
        cell.Node.LocalScale = Vector3.One;
        cell.index = item;
        cell.SetData(titledatas[item]);
    }
}
