namespace Client;

/// <summary>A scroll bar that shows which part of a list is in view.</summary>
public sealed class QorGridSlider : WoxComponent
{
    const int MIN_HEIGHT = 30;

    UISprite? m_sliderSp;
    Vector3 m_origionpos;
    float m_showarea;
    int m_totalarea;
    int m_setTotalHight;
    float m_setGridHight;

    /// <summary>
    /// Corrects the length and position of the bar. The first value is subtracted from the height of the view, and the second one from the height of
    /// the contents.
    /// </summary>
    [ForScripts] public void setAdjustScaleHight(float gridHight, int totalHight) => (m_setGridHight, m_setTotalHight) = (gridHight, totalHight);

    public void InitArea(float showarea, int totalarea)
    {
        if (m_sliderSp is null) _init();
        m_showarea = showarea - m_setGridHight;
        m_totalarea = totalarea - m_setTotalHight;
        Node.Active = m_showarea < m_totalarea;
        if (Node.Active) m_sliderSp!.Height = (int)MathF.Max(MIN_HEIGHT, showarea * showarea / m_totalarea);
    }

    public void ResetPos(float currentpos)
    {
        if (m_sliderSp is null) return;
        var free = m_totalarea - m_showarea;
        // Keeps the bar on its track while the player drags the list beyond one of its ends.
        var moved = free <= 0 ? 0 : Math.Clamp(currentpos / free, 0, 1) * (m_showarea - m_sliderSp.Height);
        Node.LocalPosition = m_origionpos - new Vector3(0, moved, 0);
    }

    void _init()
    {
        m_sliderSp = Node.Get<UISprite>() ?? throw new InvalidOperationException($"{Node.Path} needs a sprite to be a scroll bar");
        m_origionpos = Node.LocalPosition;
    }
}
