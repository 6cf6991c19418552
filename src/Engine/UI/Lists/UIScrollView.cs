namespace Engine;

/// <summary>
/// Scrolls content that is larger than the clip area of its node's panel. The content follows the finger and the mouse wheel, keeps moving after a
/// flick, and returns if it was pulled beyond its ends.
/// </summary>
public class UIScrollView : Component, ITouchable
{
    const float MomentumSmoothing = 0.67f;
    const float MomentumDecay = 0.9f;
    const float OverscrollResistance = 0.5f;
    const float OverscrollReturnRate = 0.35f;
    const float WheelStep = 60f;
    const float ClipMargin = 8f;

    /// <summary>How much of the finger's movement the content follows, for each axis: 1 for all of it, 0 for none.</summary>
    [Authored] public Vector2 Movement { get; set; } = Vector2.UnitY;
    [Authored] public UIScrollBar? HorizontalBar { get; set; }
    [Authored] public UIScrollBar? VerticalBar { get; set; }
    [Authored] public Node? Content { get; set; }

    UIScrollBar? subscribedHorizontal, subscribedVertical;
    Vector2 momentum;
    bool isHeld;
    bool isMoving;

    public void ScrollBy(Vector2 step)
    {
        Move(step * Movement);
        Move(Overscroll);
        UpdateBars();
    }

    public void ResetPosition()
    {
        momentum = Vector2.Zero;
        if (Measure() is not var (view, content)) return;
        Move(new Vector2(view.Left - content.Left, view.Top - content.Top) * Axes);
        UpdateBars();
    }

    public void UpdateBars()
    {
        Subscribe(ref subscribedHorizontal, HorizontalBar, value => ScrollTo(value, 0));
        Subscribe(ref subscribedVertical, VerticalBar, value => ScrollTo(0, value));
        if (Measure() is not var (view, content)) return;
        HorizontalBar?.Set(ScrolledFraction(view.Left - content.Left, content.Width - view.Width), view.Width / MathF.Max(1, content.Width));
        VerticalBar?.Set(ScrolledFraction(content.Top - view.Top, content.Height - view.Height), view.Height / MathF.Max(1, content.Height));
    }

    bool ITouchable.KeepsDrags => true;
    bool ITouchable.KeepsWheel => true;

    public virtual void OnPress(bool pressed)
    {
        isHeld = pressed;
        if (pressed) momentum = Vector2.Zero;
        isMoving = !pressed;
    }

    public virtual void OnDrag(Vector2 delta)
    {
        var step = delta * Movement;
        var excess = Overscroll;
        // Slows the content down beyond its ends, so that it follows the finger only part of the way.
        if (excess.X != 0) step.X *= OverscrollResistance;
        if (excess.Y != 0) step.Y *= OverscrollResistance;
        momentum = Vector2.Lerp(momentum, step, MomentumSmoothing);
        Move(step);
        UpdateBars();
    }

    public virtual void OnScroll(float notches) =>
        ScrollBy(Movement.Y != 0 ? new Vector2(0, -notches * WheelStep) : new Vector2(notches * WheelStep, 0));

    protected internal override void OnCreate()
    {
        Node.GetOrAdd<HitBox>();
        Content ??= Node.Children.FirstOrDefault();
        Node.Get<UIPanel>()?.ClipMargin = ClipMargin;
    }

    protected internal override void OnUpdate()
    {
        if (isHeld || !isMoving) return;
        var excess = Overscroll;
        momentum *= MomentumDecay;
        if (excess != Vector2.Zero) momentum = Vector2.Zero;
        var step = excess.Length() < 1 ? excess : excess * OverscrollReturnRate;
        Move(momentum + step);
        isMoving = momentum.Length() > 0.1f || excess != Vector2.Zero;
        UpdateBars();
    }

    protected internal override void OnDisable()
    {
        isHeld = isMoving = false;
        momentum = Vector2.Zero;
    }

    Vector2 Axes => new(Movement.X != 0 ? 1 : 0, Movement.Y != 0 ? 1 : 0);

    /// <summary>The distance by which the content must move back to its nearest end. Zero if it has not been scrolled beyond an end.</summary>
    Vector2 Overscroll
    {
        get
        {
            if (Measure() is not var (view, content)) return Vector2.Zero;
            var x = content.Width <= view.Width || content.Left > view.Left ? view.Left - content.Left : MathF.Max(0, view.Right - content.Right);
            var y = content.Height <= view.Height || content.Top < view.Top ? view.Top - content.Top : MathF.Min(0, view.Bottom - content.Bottom);
            return new Vector2(x, y) * Axes;
        }
    }

    /// <summary>Returns the visible area and the area of the content, in the node's own space. Null if there is nothing to scroll.</summary>
    (UiRectangle View, UiRectangle Content)? Measure()
    {
        if (!Content.Exists() || Node.Get<UIPanel>() is not { IsClipping: true } panel) return null;
        var content = UiRectangle.Around(Content, Node);
        return content.IsEmpty ? null : (panel.ClipArea, content);
    }

    void ScrollTo(float x, float y)
    {
        if (Measure() is not var (view, content)) return;
        var left = view.Left - x * MathF.Max(0, content.Width - view.Width);
        var top = view.Top + y * MathF.Max(0, content.Height - view.Height);
        Move(new Vector2(left - content.Left, top - content.Top) * Axes);
    }

    void Move(Vector2 step)
    {
        if (step != Vector2.Zero && Content.Exists()) Content.LocalPosition += new Vector3(step, 0);
    }

    static float ScrolledFraction(float scrolled, float all) => all <= 0 ? 0 : scrolled / all;

    static void Subscribe(ref UIScrollBar? subscribed, UIScrollBar? bar, Action<float> scroll)
    {
        if (subscribed == bar) return;
        subscribed = bar;
        if (bar is not null) bar.Dragged += scroll;
    }
}

/// <summary>Passes touches on its node to the scroll view that contains the node, so that a list can be dragged by its cells.</summary>
public class UIDragScroll : Component, ITouchable
{
    UIScrollView? view;

    public UIScrollView? ScrollView
    {
        get => view ??= Node.GetInParents<UIScrollView>();
        set => view = value;
    }

    bool ITouchable.KeepsDrags => true;
    bool ITouchable.KeepsWheel => true;

    public virtual void OnPress(bool pressed) => ScrollView?.OnPress(pressed);
    public virtual void OnDrag(Vector2 delta) => ScrollView?.OnDrag(delta);
    public virtual void OnScroll(float notches) => ScrollView?.OnScroll(notches);
}
