namespace Client;

// A button in a cell takes the touch from the list below. Its drags and the wheel move the list all the same.
public sealed partial class QorGridList
{
    /// <summary>Units for a notch of the wheel.</summary>
    const float WheelStep = 100f;

    QorGridList? othergrid;
    bool isWheeling;

    // A list that was never in view hears of no end either, so it listens only while it is there.
    protected override void onEnabled()
    {
        base.onEnabled();
        World.Ui.Touch.AnyPress += TakeFromCell;
    }

    bool TakesDrags => canDrag && touchcontainer is { Node.ActiveInHierarchy: true };

    void TakeFromCell(Node? node, bool pressed)
    {
        if (!TakesDrags || (pressed && !IsCellNode(node))) return;
        foreach (var area in touchcontainer!.Node.GetAll<QorDragScrollView>()) area.Take(pressed);
    }

    bool IsCellNode(Node? node) => node.Exists() && node.GetInParents<QorGridList>() == this && !node.Components.Any(static part => part
        is BaseTouchArea or UIDragItem or UISlider or UIScrollView or UIDragScroll or UIScrollBar or TouchHandlers { Drag: not null });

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
