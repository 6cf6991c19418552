using System.Numerics;

namespace Engine;

/// <summary>What widgets and panels share: a transparency that goes down the tree.</summary>
public abstract class UIRect : Component
{
    [Authored] float alpha = 1f;

    /// <summary>0 is invisible. Everything below the node fades along.</summary>
    public float Alpha
    {
        get => alpha;
        set => alpha = Math.Clamp(value, 0f, 1f);
    }

    /// <summary>Draws this and everything below it off its place, without moving the node.</summary>
    internal Vector2 Shift;

    protected UIRect() => IsInterface = true;

    protected Ui Ui => field ??= World.Ui;

    protected internal override void OnCreate() => Ui.Order.Add(this);
}
