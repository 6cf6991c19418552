namespace Client;

/// <summary>Two arrows that turn the pages of a list. An arrow is only visible if the list can move in its direction.</summary>
public sealed class QorGridRow : WoxComponent
{
    const float PageTurnDuration = 0.15f;

    Node m_frontRowGo = null!;
    Node m_behindRowGo = null!;
    QorGridList? m_grid;

    /// <param name="frontRowGo">The arrow that leads to the start of the list.</param>
    public void InitRow(Node frontRowGo, Node behindRowGo) => (m_frontRowGo, m_behindRowGo) = (frontRowGo, behindRowGo);

    public void InitGrid(QorGridList grid)
    {
        if (m_grid is null)
        {
            m_grid = grid;
            m_frontRowGo.OnClick(() => TurnPages(-1));
            m_behindRowGo.OnClick(() => TurnPages(1));
        }
        SetPosChange();
    }

    /// <summary>Updates the arrows after the list has moved or its items have changed.</summary>
    public void SetPosChange()
    {
        if (m_grid is null) return;
        var canScroll = m_grid.irregularity || m_grid.getDatas().Length > 1;
        m_behindRowGo.Active = canScroll && !m_grid.GetIsMoveToEnd;
        m_frontRowGo.Active = canScroll && !m_grid.GetIsMoveToBegin;
    }

    void TurnPages(int pages)
    {
        if (m_grid!.irregularity) m_grid.TweenByView(pages > 0, PageTurnDuration);
        else m_grid.TweentoPage(m_grid.CrtPage + pages, PageTurnDuration);
    }
}
