namespace Engine;

public class UISlider : UIProgressBar, ITouchable
{
    /// <summary>The handle, which moves with the value. By default, this is the descendant named "Thumb".</summary>
    [Authored] Node? thumb;

    public event Action<float>? DragEnd;

    public virtual void OnPress(bool pressed)
    {
        if (pressed) FollowTouch();
        else DragEnd?.Invoke(Value);
    }

    bool ITouchable.KeepsDrags => true;

    public virtual void OnDrag(Vector2 delta) => FollowTouch();

    protected internal override void OnCreate()
    {
        Node.GetOrAdd<HitBox>();
        thumb ??= Node.FindDescendant("Thumb");
        base.OnCreate();
    }

    protected override void Show()
    {
        base.Show();
        if (thumb is null || Foreground is not { } bar) return;
        var end = bar.Node.ToWorld(new Vector3(bar.Area.Left + FullWidth * Value, 0, 0));
        thumb.LocalPosition = thumb.LocalPosition with { X = thumb.Parent!.ToLocal(end).X };
    }

    void FollowTouch()
    {
        if (Foreground is not { } bar || FullWidth <= 0) return;
        var at = bar.Node.ToLocal(new Vector3(World.Ui.Touch.Position, 0));
        Value = (at.X - bar.Area.Left) / FullWidth;
    }
}
