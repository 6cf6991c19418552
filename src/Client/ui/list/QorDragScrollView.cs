using System.Numerics;

namespace Client;

/// <summary>Lets a drag that starts on this node move the list around it.</summary>
public sealed class QorDragScrollView : BaseTouchArea
{
    /// <summary>The list that moves; without one the nearest above does.</summary>
    public QorGridList? scrollView;

    Vector2 m_lastCallPos;
    double m_lastCallTime;

    QorGridList? List => IsLive ? scrollView ??= Node.GetInParents<QorGridList>() : null;

    /// <summary>Follows a finger that came down on another node.</summary>
    internal void Take(bool pressed) => ((ITouchable)this).OnPress(pressed);

    protected override void onTouchBegin()
    {
        base.onTouchBegin();
        m_lastCallPos = m_startPos;
        m_lastCallTime = World.Clock.RealTime;
        List?.Press(true, 0);
    }

    protected override void onTouchMove()
    {
        base.onTouchMove();
        m_lastCallTime = World.Clock.RealTime;
        // The list stays under the finger on screens that have more units than the design.
        var step = (m_callPos - m_lastCallPos) * (World.Ui.View.Height / UIScreen.SCREEN_MANUAL_HEIGHT);
        if (List?.Drag(step, true) != false) m_lastCallPos = m_callPos;
    }

    protected override void onTouchEnd()
    {
        base.onTouchEnd();
        // Also when this node has gone from under the finger.
        if (scrollView is { IsLive: true }) scrollView.Press(false, (float)(World.Clock.RealTime - m_lastCallTime));
    }
}
