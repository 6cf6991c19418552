namespace Engine;

/// <summary>The direction in which a sprite is filled if <see cref="UISprite.FillAmount"/> is below 1.</summary>
public enum SpriteFill { None, Horizontal, Vertical, Radial }

[Flags]
public enum SpriteMirror { None = 0, Horizontal = 1, Vertical = 2, Both = 3 }

/// <summary>
/// An image from the atlas, selected by its name. How it stretches depends on its shape. Plates, for example, keep the size of their corners. An
/// empty name draws nothing. If the tint is exactly black, the image is drawn in greys.
/// </summary>
public class UISprite : UIWidget
{
    [Authored] string spriteName = "";
    [Authored] SpriteFill fill;
    [Authored] float fillAmount = 1f;
    [Authored] bool fillReversed;
    [Authored] SpriteMirror mirror;
    [Authored] bool sliced = true;

    public string SpriteName { get => spriteName; set => Set(ref spriteName, value ?? ""); }
    public SpriteFill Fill { get => fill; set => Set(ref fill, value); }
    public float FillAmount { get => fillAmount; set => Set(ref fillAmount, Math.Clamp(value, 0f, 1f)); }
    /// <summary>Whether to fill in the opposite direction: from the right, from the top or anticlockwise.</summary>
    public bool FillReversed { get => fillReversed; set => Set(ref fillReversed, value); }
    public SpriteMirror Mirror { get => mirror; set => Set(ref mirror, value); }
    /// <summary>Whether the corners keep their size when the sprite stretches.</summary>
    public bool Sliced { get => sliced; set => Set(ref sliced, value); }
    /// <summary>Whether the height follows the width, so that the image keeps its aspect ratio.</summary>
    [Authored] public bool KeepsAspect { get; set; }
    public SpriteLook Look { get; set => Set(ref field, value); }

    /// <summary>The image's own width if no size was set.</summary>
    public override int Width { get => HasSize ? base.Width : (int)NaturalSize.X; set => base.Width = value; }
    public override int Height { get => HasSize ? base.Height : (int)NaturalSize.Y; set => base.Height = value; }

    /// <summary>The minimum size at which the corners of the current image do not overlap.</summary>
    public Vector2 MinSize
    {
        get
        {
            var slice = Region?.Slice ?? default;
            return new Vector2(slice.X + slice.Z, slice.Y + slice.W);
        }
    }

    public void SetNaturalSize() => SetSize((int)NaturalSize.X, (int)NaturalSize.Y);

    internal Region? Region => spriteName.Length == 0 ? null : Ui.Art.Sprite(spriteName, Width, Height, Look);

    bool HasSize => width != 0 || height != 0;
    Vector2 NaturalSize => spriteName.Length == 0 ? Vector2.Zero : Ui.Art.Sprite(spriteName).Size;

    private protected override void Resize(int newWidth, int newHeight)
    {
        if (KeepsAspect && NaturalSize is { X: > 0, Y: > 0 } natural) newHeight = (int)MathF.Round(newWidth * natural.Y / natural.X);
        base.Resize(newWidth, newHeight);
    }

    protected internal override void Build(QuadList quads, IUiArt art)
    {
        if (Region is not { } region || (fill != SpriteFill.None && fillAmount <= 0)) return;
        var area = Area;
        if (area.IsEmpty) return;
        var paint = QuadPaint.Of(Tint, region.Page);
        var mirror = Ui.View.IsMirrored && art.IsNeverMirrored(spriteName) ? this.mirror ^ SpriteMirror.Horizontal : this.mirror;
        if (fill == SpriteFill.Radial)
        {
            SpriteShape.AddFan(quads, SpriteShape.Stretched(area, region, mirror), paint, fillAmount, fillReversed);
            return;
        }
        SpriteShape.AddGrid(quads, area, region, mirror, sliced, paint);
        if (fill != SpriteFill.None && fillAmount < 1) SpriteShape.Cut(quads, FilledArea(area));
    }

    UiRectangle FilledArea(in UiRectangle area)
    {
        // Clips the image where the filled part ends. The margin beyond the widget is only visible on the side where the filling starts.
        var all = UiRectangle.Everything;
        return (fill, fillReversed) switch
        {
            (SpriteFill.Horizontal, false) => all with { Right = area.Left + area.Width * fillAmount },
            (SpriteFill.Horizontal, true) => all with { Left = area.Right - area.Width * fillAmount },
            (_, false) => all with { Top = area.Bottom + area.Height * fillAmount },
            _ => all with { Bottom = area.Top - area.Height * fillAmount },
        };
    }
}
