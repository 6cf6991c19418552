namespace Engine;

public abstract class UIRect : Component
{
    [Authored] float alpha = 1f;

    /// <summary>The opacity, from 0 (invisible) to 1. The node's descendants fade with it.</summary>
    public float Alpha
    {
        get => alpha;
        set => alpha = Math.Clamp(value, 0f, 1f);
    }

    /// <summary>The offset at which this element and its descendants are drawn. The nodes themselves do not move.</summary>
    internal Vector2 Shift;

    protected UIRect() => IsInterface = true;

    protected Ui Ui => field ??= World.Ui;

    protected internal override void OnCreate() => Ui.Order.Add(this);
}
