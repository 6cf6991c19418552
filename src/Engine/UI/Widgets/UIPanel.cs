using System.Numerics;

namespace Engine;

/// <summary>
/// Draws the widgets below it together, in front of panels of lower depth, and may cut them off at a rectangle.
/// A panel that was never given a depth stands just above the next panel up the tree.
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

    /// <summary>Centre x and y, width and height of what shows, in the node's own space. No size shows all.</summary>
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

    /// <summary>It is there and nobody sees it, such as a window before it is filled.</summary>
    public bool IsHeldBack;

    /// <summary>What shows beyond the clip: in a list the edges and shadows of the first and last cells.</summary>
    internal float Rim;

    public bool IsClipping => clipRegion is { Z: > 0, W: > 0 };

    public UiRectangle ClipArea => IsClipping
        ? UiRectangle.Around(new Vector2(clipRegion.X, clipRegion.Y), new Vector2(clipRegion.Z, clipRegion.W))
        : UiRectangle.Everything;
}
