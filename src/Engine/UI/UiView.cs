namespace Engine;

/// <summary>
/// The size of the interface, and its position on the screen. The origin is in the centre, and y is up. The interface always fills the screen.
/// <see cref="Height"/> is the same number of units on all screens. The width follows from the screen's aspect ratio.
/// </summary>
public sealed class UiView
{
    public const int DesignWidth = 1334;
    public const int DesignHeight = 750;

    /// <summary>
    /// Raised when the view has changed: the size of the screen, the height of the interface, the height of the area for controls, or the mirroring.
    /// </summary>
    public event Action? Changed;

    public int PixelWidth { get; private set; } = DesignWidth;
    public int PixelHeight { get; private set; } = DesignHeight;

    public float Height
    {
        get;
        set
        {
            if (value > 0) Set(ref field, value);
        }
    } = DesignHeight;

    public float Width => Height * PixelWidth / PixelHeight;

    /// <summary>The maximum height of <see cref="ControlArea"/>, in interface units. On taller screens, the area is centred.</summary>
    public float MaxControlAreaHeight { get; set => Set(ref field, value); } = float.PositiveInfinity;

    /// <summary>
    /// The area for buttons and other controls. The area is as wide as the screen, and at most <see cref="MaxControlAreaHeight"/> high.
    /// </summary>
    public UiRectangle ControlArea => UiRectangle.Around(Vector2.Zero, new(Width, MathF.Min(MaxControlAreaHeight, Height)));

    float UnitsPerPixel => Height / PixelHeight;

    /// <summary>Whether the layout is mirrored, for right-to-left languages. Texts are not mirrored.</summary>
    public bool IsMirrored { get; set => Set(ref field, value); }

    public void SetPixels(int width, int height)
    {
        if (width <= 0 || height <= 0 || (width == PixelWidth && height == PixelHeight)) return;
        (PixelWidth, PixelHeight) = (width, height);
        Changed?.Invoke();
    }

    /// <summary>Converts a position in pixels, measured from the lower left corner of the window, to interface space.</summary>
    public Vector2 ToUi(Vector2 pixel)
    {
        var x = (pixel.X - PixelWidth / 2f) * UnitsPerPixel;
        return new Vector2(IsMirrored ? -x : x, (pixel.Y - PixelHeight / 2f) * UnitsPerPixel);
    }

    public Vector2 ToUiOffset(Vector2 pixels) => (IsMirrored ? pixels with { X = -pixels.X } : pixels) * UnitsPerPixel;

    public Vector2 ToPixel(Vector2 ui)
    {
        var pixels = PixelHeight / Height;
        return new Vector2((IsMirrored ? -ui.X : ui.X) * pixels + PixelWidth / 2f, ui.Y * pixels + PixelHeight / 2f);
    }

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Changed?.Invoke();
    }
}
