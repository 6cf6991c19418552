using System.Numerics;

namespace Engine;

/// <summary>
/// A component that hears the touches of its node. Touches go to the topmost hit box only; drags and the wheel also move
/// the nearest list above, unless somebody on the node keeps them. The order is press, drag start, drags, drag end,
/// release, click.
/// </summary>
public interface ITouchable
{
    /// <summary>Drags mean something here, so no list above may follow them.</summary>
    bool KeepsDrags => false;
    /// <summary>The wheel means something here.</summary>
    bool KeepsWheel => false;

    void OnPress(bool pressed) { }
    /// <summary>After a release that ended no drag.</summary>
    void OnClick() { }
    void OnDragStart() { }
    /// <param name="delta">Pixels since the last call, y up.</param>
    void OnDrag(Vector2 delta) { }
    void OnDragEnd() { }
    /// <summary>The mouse has come over the node or has left it.</summary>
    void OnHover(bool over) { }
    /// <param name="notches">Turns of the wheel, away from the player above zero.</param>
    void OnScroll(float notches) { }
    /// <summary>Typed text now goes to this node, or no longer.</summary>
    void OnSelect(bool selected) { }
}

/// <summary>
/// Handlers for the touches of a node. One of each kind: setting replaces. Reached through the node:
/// <c>node.OnClick(Close)</c>, which also sees to the hit box.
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
        // Whoever heard a press hears its release, even if the node was disabled in between.
        if (pressed ? Node.Get<HitBox>() is { IsMuted: true } : !isPressed) return;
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
        /// <summary>The node's handlers; makes the node touchable.</summary>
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
