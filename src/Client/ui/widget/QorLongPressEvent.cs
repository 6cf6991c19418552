namespace Client;

/// <summary>Runs an action once when the player has held the node for a while. If the action opens a window, no click follows.</summary>
public sealed class QorLongPressEvent : WoxComponent, ITouchable
{
    const float m_maxpresstime = 0.8f;

    public Action<Node>? p_pressAction;

    bool m_ispress;
    float m_pressduratime;
    Vector2 dragOffset;

    public void stopPressAction()
    {
        m_ispress = false;
        m_pressduratime = 0;
    }

    void ITouchable.OnPress(bool pressed)
    {
        m_ispress = pressed;
        m_pressduratime = 0;
        dragOffset = Vector2.Zero;
    }

    void ITouchable.OnDrag(Vector2 delta)
    {
        dragOffset += delta;
        if (dragOffset.Length() > UiTouch.DragThreshold) stopPressAction();
    }

    protected override void onCreated() => Node.GetOrAdd<HitBox>();

    protected override void onDisabled() => stopPressAction();

    protected override void OnUpdate()
    {
        if (!m_ispress) return;
        m_pressduratime += World.Clock.Delta;
        if (m_pressduratime <= m_maxpresstime) return;
        stopPressAction();
        p_pressAction?.Invoke(Node);
    }
}
