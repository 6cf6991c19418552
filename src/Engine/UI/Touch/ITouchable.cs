namespace Engine;

/// <summary>
/// A component that receives the touches of its node. Touches only go to the topmost hit box. Drags and the mouse wheel also move the innermost list
/// that contains the node, unless a component of the node keeps them. The order is press, drag start, drags, drag end, release, click.
/// </summary>
public interface ITouchable
{
    /// <summary>Whether the component uses drags itself, so that they do not move a list that contains the node.</summary>
    bool KeepsDrags => false;
    /// <summary>Whether the component uses the mouse wheel itself.</summary>
    bool KeepsWheel => false;

    void OnPress(bool pressed) { }
    /// <summary>Called after a release, unless the finger has moved too far.</summary>
    void OnClick() { }
    void OnDragStart() { }
    /// <param name="delta">The movement since the last call, in interface space. A node that moves by it stays under the finger.</param>
    void OnDrag(Vector2 delta) { }
    void OnDragEnd() { }
    void OnHover(bool over) { }
    /// <param name="notches">How many notches the mouse wheel was turned. Positive values are away from the player.</param>
    void OnScroll(float notches) { }
    /// <summary>Called when the node starts or stops receiving typed text.</summary>
    void OnSelect(bool selected) { }
}

/// <summary>
/// Handlers for the touches of a node, one of each kind. Set them through the node: <c>node.OnClick(Close)</c> also adds the hit box.
/// </summary>
public sealed class TouchHandlers : Component, ITouchable
{
    public Action<Node>? Click { get; set; }
    public Action<Node, bool>? Press { get; set; }
    public Action<Node>? DragStart { get; set; }
    public Action<Node, Vector2>? Drag { get; set; }
    public Action<Node>? DragEnd { get; set; }
    public Action<Node, bool>? Hover { get; set; }
    public Action<Node, float>? Scroll { get; set; }
    public Action<Node, bool>? Select { get; set; }

    bool isPressed;

    bool ITouchable.KeepsDrags => Drag is not null;
    bool ITouchable.KeepsWheel => Scroll is not null;

    void ITouchable.OnClick() => Click?.Invoke(Node);
    void ITouchable.OnPress(bool pressed)
    {
        // Ignores presses while the hit box ignores clicks. If a press was reported, its release is always reported, even if the hit box ignores
        // clicks by that time.
        if (pressed ? Node.Get<HitBox>() is { IgnoresClicks: true } : !isPressed) return;
        isPressed = pressed;
        Press?.Invoke(Node, pressed);
    }

    void ITouchable.OnDragStart() => DragStart?.Invoke(Node);
    void ITouchable.OnDrag(Vector2 delta) => Drag?.Invoke(Node, delta);
    void ITouchable.OnDragEnd() => DragEnd?.Invoke(Node);
    void ITouchable.OnHover(bool over) => Hover?.Invoke(Node, over);
    void ITouchable.OnScroll(float notches) => Scroll?.Invoke(Node, notches);
    void ITouchable.OnSelect(bool selected) => Select?.Invoke(Node, selected);
}

public static class TouchBinding
{
    extension(Node node)
    {
        /// <summary>The node's touch handlers. Reading this property makes the node touchable.</summary>
        public TouchHandlers Touched
        {
            get
            {
                node.GetOrAdd<HitBox>();
                return node.GetOrAdd<TouchHandlers>();
            }
        }

        public void OnClick(Action handler) => node.Touched.Click = _ => handler();
        public void OnClick(Action<Node> handler) => node.Touched.Click = handler;
        public void OnPress(Action<bool> handler) => node.Touched.Press = (_, pressed) => handler(pressed);
        public void OnPress(Action<Node, bool> handler) => node.Touched.Press = handler;
        public void OnDrag(Action<Vector2> handler) => node.Touched.Drag = (_, delta) => handler(delta);
    }
}
