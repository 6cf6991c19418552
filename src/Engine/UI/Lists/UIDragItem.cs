namespace Engine;

/// <summary>Marks a node on which items can be dropped. Items that are dropped on one of its descendants count, too.</summary>
public sealed class UIDropPlace : Component;

/// <summary>
/// An item that the player can drag. Dropped on a <see cref="UIDropPlace"/>, it becomes a child of that node. Anywhere else, it returns to its
/// previous position.
/// </summary>
public class UIDragItem : Component, ITouchable
{
    Vector3 startPosition;

    public bool IsDragged { get; private set; }

    protected virtual void OnDragDropStart()
    {
        startPosition = Node.LocalPosition;
        // The item's own hit box would hide the node under the finger, so it is disabled during the drag.
        if (Node.Get<HitBox>() is { } box) box.Enabled = false;
    }

    /// <param name="delta">The movement since the last call, in interface units.</param>
    protected virtual void OnDragDropMove(Vector2 delta) => Node.Position += new Vector3(delta, 0);

    /// <param name="surface">The touchable node below the finger, or null.</param>
    protected virtual void OnDragDropRelease(Node? surface)
    {
        if (surface?.GetInParents<UIDropPlace>() is { } target) Node.SetParent(target.Node);
        else Node.LocalPosition = startPosition;
    }

    bool ITouchable.KeepsDrags => true;

    void ITouchable.OnDragStart()
    {
        IsDragged = true;
        OnDragDropStart();
    }

    void ITouchable.OnDrag(Vector2 delta) => OnDragDropMove(delta);

    void ITouchable.OnDragEnd()
    {
        var touch = World.Ui.Touch;
        var surface = touch.Pick(touch.Position);
        IsDragged = false;
        if (Node.Get<HitBox>() is { } box) box.Enabled = true;
        OnDragDropRelease(surface);
    }
}
