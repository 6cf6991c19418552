namespace Client;

// Passes drags and the mouse wheel to the list when the touch began on a button in a cell, which receives it instead of the list.
public sealed partial class QorGridList
{
    /// <summary>The distance that the list moves per notch of the mouse wheel.</summary>
    const float WheelStep = 100f;

    QorGridList? othergrid;
    bool isWheeling;

    // Subscribes only while the list is active, because a list that was never active is not notified when it is destroyed.
    protected override void onEnabled() => World.Ui.Touch.AnyPress += TakeFromCell;

    bool TakesDrags => canDrag && touchcontainer is { Node.ActiveInHierarchy: true };

    void TakeFromCell(Node? node, bool pressed)
    {
        if (!TakesDrags || (pressed && !IsCellNode(node))) return;
        foreach (var area in touchcontainer!.Node.GetAll<QorDragScrollView>()) area.Take(pressed);
    }

    bool IsCellNode(Node? node) => node.Exists() && node.GetInParents<QorGridList>() == this && !node.Components.Any(static part =>
        part is BaseTouchArea or UIDragItem or UISlider or UIScrollView or UIDragScroll or UIScrollBar or TouchHandlers { Drag: not null });

    void FollowWheel()
    {
        var notches = World.Ui.Input.Wheel;
        if (notches == 0 || !TakesDrags || World.Ui.Touch.Under is not { } under || !GuideManager.Instance.getIsCanDrag()) return;
        if (under != touchcontainer!.Node && under.GetInParents<QorGridList>() != this) return;
        Turn(notches);
        othergrid?.Turn(notches);
    }

    void Turn(float notches)
    {
        if (isTweening && !isWheeling) return;
        var from = isTweening ? tweenTargetPos : Scrolled;
        ClearInertiaMove(false);
        if (smoothDrag) LimitPage(ClampPage(crtPage - Math.Sign(notches)));
        else GoToWithin(from - notches * WheelStep);
        if (tweenTargetPos == from) return;
        isWheeling = isByHand = true;
        DragEndTween(BackTime);
    }
}
