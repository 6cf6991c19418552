using System.Numerics;

namespace Engine;

/// <summary>How the interface lies on the screen: its origin in the middle, y up, a fixed number of units high.</summary>
public sealed class UiView
{
    public const int DesignWidth = 1334;
    public const int DesignHeight = 750;

    int pixelWidth = DesignWidth;
    int pixelHeight = DesignHeight;
    float height = DesignHeight;
    bool mirrored;
    float maxInnerHeight = float.PositiveInfinity;

    /// <summary>The size in pixels or in units has changed, or the side from which the screen is read.</summary>
    public event Action? Changed;

    public int PixelWidth => pixelWidth;
    public int PixelHeight => pixelHeight;

    /// <summary>Units from the lower to the upper edge.</summary>
    public float Height
    {
        get => height;
        set
        {
            if (height == value || value <= 0) return;
            height = value;
            Changed?.Invoke();
        }
    }

    public float Width => Height * pixelWidth / pixelHeight;

    /// <summary>The maximum height of the area for controls, in units. On taller screens it is centred.</summary>
    public float MaxInnerHeight
    {
        get => maxInnerHeight;
        set
        {
            if (maxInnerHeight == value) return;
            maxInnerHeight = value;
            Changed?.Invoke();
        }
    }

    /// <summary>The area for controls: as wide as the screen.</summary>
    public UiRectangle Inner => UiRectangle.Around(Vector2.Zero, new(Width, MathF.Min(maxInnerHeight, Height)));

    float UnitsPerPixel => Height / pixelHeight;

    /// <summary>Turned left to right, as for languages read from the right. Texts stay readable.</summary>
    public bool Mirrored
    {
        get => mirrored;
        set
        {
            if (mirrored == value) return;
            mirrored = value;
            Changed?.Invoke();
        }
    }

    public void SetPixels(int width, int height)
    {
        if (width <= 0 || height <= 0 || (width == pixelWidth && height == pixelHeight)) return;
        (pixelWidth, pixelHeight) = (width, height);
        Changed?.Invoke();
    }

    /// <summary>From pixels, counted from the lower left corner, to the interface's space.</summary>
    public Vector2 ToUi(Vector2 pixel)
    {
        var x = (pixel.X - pixelWidth / 2f) * UnitsPerPixel;
        return new Vector2(Mirrored ? -x : x, (pixel.Y - pixelHeight / 2f) * UnitsPerPixel);
    }

    /// <summary>The same for a movement.</summary>
    public Vector2 ToUiStep(Vector2 pixels) => (Mirrored ? pixels with { X = -pixels.X } : pixels) * UnitsPerPixel;

    public Vector2 ToPixel(Vector2 ui)
    {
        var pixels = pixelHeight / Height;
        return new Vector2((Mirrored ? -ui.X : ui.X) * pixels + pixelWidth / 2f, ui.Y * pixels + pixelHeight / 2f);
    }
}
