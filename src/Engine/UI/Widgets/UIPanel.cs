namespace Engine;

/// <summary>
/// Draws the widgets of its descendants together, and can clip them to a rectangle. Panels with a higher depth are drawn in front. A panel without a
/// depth of its own is drawn directly above the panel that contains it.
/// </summary>
public sealed class UIPanel : UIRect
{
    const int Unset = int.MinValue;

    [Authored] int depth = Unset;
    [Authored] int above = 1;
    [Authored] Vector4 clipRegion;

    public int Depth
    {
        get => depth != Unset ? depth : (Node.Parent?.GetInParents<UIPanel>()?.Depth ?? -above) + above;
        set
        {
            if (depth == value) return;
            depth = value;
            World.InterfaceVersion++;
        }
    }

    /// <summary>The visible area in the node's own space: x and y of its centre, width and height. Without a size, everything is visible.</summary>
    public Vector4 ClipRegion
    {
        get => clipRegion;
        set
        {
            if (clipRegion == value) return;
            clipRegion = value;
            ClipChanged?.Invoke();
        }
    }

    public event Action? ClipChanged;

    /// <summary>Whether the panel is not drawn although its node is active, for example while a window has not been filled yet.</summary>
    public bool IsHidden;

    /// <summary>How far content is visible beyond the clip area. Lists need this for the edges and shadows of their first and last cells.</summary>
    internal float ClipMargin;

    public bool IsClipping => clipRegion is { Z: > 0, W: > 0 };

    public UiRectangle ClipArea => IsClipping
        ? UiRectangle.Around(new Vector2(clipRegion.X, clipRegion.Y), new Vector2(clipRegion.Z, clipRegion.W))
        : UiRectangle.Everything;
}
