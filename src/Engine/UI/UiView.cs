namespace Engine;

/// <summary>The position of the interface on the screen. The origin is in the centre, y is up, and the height is a fixed number of units.</summary>
public sealed class UiView
{
    public const int DesignWidth = 1334;
    public const int DesignHeight = 750;

    int pixelWidth = DesignWidth;
    int pixelHeight = DesignHeight;
    float height = DesignHeight;
    bool mirrored;
    float maxInnerHeight = float.PositiveInfinity;

    /// <summary>Raised when a size, the frame or the mirroring has changed.</summary>
    public event Action? Changed;

    public int PixelWidth => pixelWidth;
    public int PixelHeight => pixelHeight;

    /// <summary>The height of the screen, in interface units.</summary>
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

    /// <summary>Whether left and right are swapped, for languages that are read from the right. Texts stay readable.</summary>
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

    /// <summary>Converts pixels from the lower left corner to interface space.</summary>
    public Vector2 ToUi(Vector2 pixel)
    {
        var x = (pixel.X - pixelWidth / 2f) * UnitsPerPixel;
        return new Vector2(Mirrored ? -x : x, (pixel.Y - pixelHeight / 2f) * UnitsPerPixel);
    }

    /// <summary>Converts a movement from pixels to interface units.</summary>
    public Vector2 ToUiStep(Vector2 pixels) => (Mirrored ? pixels with { X = -pixels.X } : pixels) * UnitsPerPixel;

    public Vector2 ToPixel(Vector2 ui)
    {
        var pixels = pixelHeight / Height;
        return new Vector2((Mirrored ? -ui.X : ui.X) * pixels + pixelWidth / 2f, ui.Y * pixels + pixelHeight / 2f);
    }
}
