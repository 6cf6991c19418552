using System.Numerics;

namespace Engine;

/// <summary>Marks a node that takes what is dropped on it or on anything below it.</summary>
public sealed class UIDropPlace : Component;

/// <summary>
/// A thing that the player carries with the finger. Dropped on a <see cref="UIDropPlace"/> it moves below it, anywhere else
/// it goes back to where it was.
/// </summary>
public class UIDragItem : Component, ITouchable
{
    Vector3 home;

    public bool IsDragged { get; private set; }

    /// <summary>Runs when the finger first moves.</summary>
    protected virtual void OnDragDropStart()
    {
        home = Node.LocalPosition;
        // What lies below the finger must be found, not the thing itself.
        if (Node.Get<HitBox>() is { } box) box.Enabled = false;
    }

    /// <param name="delta">Units since the last call.</param>
    protected virtual void OnDragDropMove(Vector2 delta) => Node.Position += new Vector3(delta, 0);

    /// <param name="surface">The touchable node below the finger.</param>
    protected virtual void OnDragDropRelease(Node? surface)
    {
        if (surface?.GetInParents<UIDropPlace>() is { } place) Node.SetParent(place.Node);
        else Node.LocalPosition = home;
    }

    bool ITouchable.KeepsDrags => true;

    void ITouchable.OnDragStart()
    {
        IsDragged = true;
        OnDragDropStart();
    }

    void ITouchable.OnDrag(Vector2 delta) => OnDragDropMove(World.Ui.View.ToUiStep(delta));

    void ITouchable.OnDragEnd()
    {
        var touch = World.Ui.Touch;
        var surface = touch.Pick(touch.Position);
        IsDragged = false;
        if (Node.Get<HitBox>() is { } box) box.Enabled = true;
        OnDragDropRelease(surface);
    }
}
