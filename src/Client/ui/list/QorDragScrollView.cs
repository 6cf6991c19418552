namespace Client;

/// <summary>Scrolls the surrounding list when the player drags this node.</summary>
public sealed class QorDragScrollView : BaseTouchArea
{
    /// <summary>The list to scroll. Null uses the nearest list among the node's parents.</summary>
    public QorGridList? scrollView;

    Vector2 m_lastCallPos;
    double m_lastCallTime;

    QorGridList? List => IsLive ? scrollView ??= Node.GetInParents<QorGridList>() : null;

    /// <summary>Takes over a touch that has started on another node.</summary>
    internal void TakeOverTouch(bool pressed) => ((ITouchable)this).OnPress(pressed);

    protected override void onTouchBegin()
    {
        m_lastCallPos = m_startPos;
        m_lastCallTime = World.Clock.RealTime;
        List?.Press(true, 0);
    }

    protected override void onTouchMove()
    {
        m_lastCallTime = World.Clock.RealTime;
        if (List?.Drag(ToInterface(m_callPos - m_lastCallPos), true) != false) m_lastCallPos = m_callPos;
    }

    protected override void onTouchEnd()
    {
        // Tells the list that the finger was released, even if this node is no longer active.
        if (scrollView is { IsLive: true }) scrollView.Press(false, (float)(World.Clock.RealTime - m_lastCallTime));
    }
}
