namespace Engine;

public sealed class UITweenPosition : UITween
{
    [Authored] public Vector3 From { get; set; }
    [Authored] public Vector3 To { get; set; }
    /// <summary>Whether the values are world positions instead of positions relative to the parent.</summary>
    [Authored] public bool InWorld { get; set; }

    protected override void Write(float progress)
    {
        var value = Vector3.Lerp(From, To, progress);
        if (InWorld) Node.Position = value;
        else Node.LocalPosition = value;
    }
}

public sealed class UITweenScale : UITween
{
    [Authored] public Vector3 From { get; set; } = Vector3.One;
    [Authored] public Vector3 To { get; set; } = Vector3.One;

    protected override void Write(float progress) => Node.LocalScale = Vector3.Lerp(From, To, progress);
}

/// <summary>Rotates through all angles between two values, in degrees, instead of taking the shortest way. From 0 to 360 is a full turn.</summary>
public sealed class UITweenRotation : UITween
{
    [Authored] public Vector3 From { get; set; }
    [Authored] public Vector3 To { get; set; }

    protected override void Write(float progress) => Node.LocalAngles = Vector3.Lerp(From, To, progress);
}

/// <summary>Fades the node's widget or panel, including all of its descendants.</summary>
public sealed class UITweenAlpha : UITween
{
    [Authored] public float From { get; set; } = 1f;
    [Authored] public float To { get; set; } = 1f;

    protected override void Write(float progress)
    {
        if (Node.Get<UIRect>() is { } rect) rect.Alpha = float.Lerp(From, To, progress);
    }
}

public sealed class UITweenColor : UITween
{
    [Authored] public Color From { get; set; } = Color.White;
    [Authored] public Color To { get; set; } = Color.White;

    protected override void Write(float progress)
    {
        if (Node.Get<UIWidget>() is { } widget) widget.Color = Color.Mix(From, To, progress);
    }
}

public sealed class UITweenHeight : UITween
{
    [Authored] public int From { get; set; }
    [Authored] public int To { get; set; }

    protected override void Write(float progress)
    {
        if (Node.Get<UIWidget>() is { } widget) widget.Height = (int)MathF.Round(float.Lerp(From, To, progress));
    }
}
