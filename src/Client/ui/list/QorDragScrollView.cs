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
        // Scales the distance if the screen is taller than the height for which the interface was designed. Otherwise, the list would not stay under
        // the finger.
        var step = (m_callPos - m_lastCallPos) * (World.Ui.View.Height / UIScreen.SCREEN_MANUAL_HEIGHT);
        if (List?.Drag(step, true) != false) m_lastCallPos = m_callPos;
    }

    protected override void onTouchEnd()
    {
        // Tells the list that the finger was released, even if this node is no longer active.
        if (scrollView is { IsLive: true }) scrollView.Press(false, (float)(World.Clock.RealTime - m_lastCallTime));
    }
}
