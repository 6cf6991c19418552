namespace Client;

/// <summary>Reports presses and drags of its node. The distance of a drag is in units of the interface.</summary>
public sealed class UIPressDragDropItem : Component, ITouchable
{
    public Action<Node, bool>? OnPressCall;
    public Action<Vector2>? OnDragCall;

    bool mPressed;

    public void StopDragging() => Press(false);

    void ITouchable.OnPress(bool pressed) => Press(pressed);

    void ITouchable.OnDrag(Vector2 delta) => OnDragCall?.Invoke(delta);

    protected override void OnCreate() => Node.GetOrAdd<HitBox>();

    protected override void OnDisable() => StopDragging();

    void Press(bool pressed)
    {
        if (mPressed == pressed) return;
        mPressed = pressed;
        OnPressCall?.Invoke(Node, pressed);
    }
}
