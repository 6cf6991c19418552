namespace Engine;

/// <summary>Shows which part of a list is visible, and scrolls the list when dragged. The widget on the same node is the track.</summary>
public sealed class UIScrollBar : Component, ITouchable
{
    [Authored] public bool IsVertical { get; set; } = true;
    [Authored] UIWidget? foreground;

    public event Action<float>? Dragged;

    /// <summary>The scroll position: 0 is the start of the list, 1 its end.</summary>
    public float Value { get; private set; }

    /// <summary>The visible part of the list, from 0 to 1.</summary>
    public float Size { get; private set; } = 1;

    public void Set(float value, float size)
    {
        (Value, Size) = (Math.Clamp(value, 0, 1), Math.Clamp(size, 0.05f, 1));
        if (foreground is null || Track is not { } track) return;
        var length = (IsVertical ? track.Height : track.Width) * Size;
        foreground.Pivot = Pivot.Center;
        if (IsVertical) foreground.Height = (int)length;
        else foreground.Width = (int)length;
        var start = IsVertical
            ? track.Top - track.Height * (1 - Size) * Value : track.Left + track.Width * (1 - Size) * Value;
        var middle = IsVertical
            ? new Vector2(track.Center.X, start - length / 2) : new Vector2(start + length / 2, track.Center.Y);
        foreground.Node.Position = Node.ToWorld(new Vector3(middle, 0));
    }

    protected internal override void OnCreate()
    {
        Node.GetOrAdd<HitBox>();
        foreground ??= Node.GetAll<UISprite>(true).Find(s => s.Node != Node);
    }

    bool ITouchable.KeepsDrags => true;

    void ITouchable.OnDrag(Vector2 delta)
    {
        if (Track is not { } track || Size >= 1) return;
        var fraction = IsVertical ? -delta.Y / track.Height : delta.X / track.Width;
        Set(Value + fraction / (1 - Size), Size);
        Dragged?.Invoke(Value);
    }

    UiRectangle? Track => Node.Get<UIWidget>() is { Area.IsEmpty: false } widget ? widget.Area : null;
}
