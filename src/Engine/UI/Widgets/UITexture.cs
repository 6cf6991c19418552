namespace Engine;

/// <summary>An image that is not in the atlas: a <see cref="Picture"/>, a <see cref="RenderTarget"/> or a <see cref="Material"/>.</summary>
public class UITexture : UIWidget
{
    /// <summary>The shader for materials that only show their shape, filled with the widget's colour.</summary>
    const string ShapeShader = "Wox/Unlit/Transparent OnlyColored";

    [Authored] object? source;
    [Authored] Vector4 part = new(0, 0, 1, 1);

    public object? Source { get => source; set => Set(ref source, value); }

    /// <summary>The left, top, right and bottom of the visible part. 0, 0, 1, 1 is the whole image.</summary>
    public Vector4 Part { get => part; set => Set(ref part, value); }

    /// <summary>How far the image extends beyond the widget on every side, relative to the widget's size.</summary>
    public float Overhang { get; set => Set(ref field, value); }

    public void SetNaturalSize()
    {
        if (source is Picture picture) SetSize(picture.Width, picture.Height);
        else if (source is RenderTarget target) SetSize(target.Width, target.Height);
    }

    protected internal override object? Texture => source;

    UiRectangle PaintedArea
    {
        get
        {
            var (area, beyond) = (Area, new Vector2(Overhang));
            if (source is Picture { Margin: > 0 } picture) beyond += new Vector2(picture.Margin) / new Vector2(picture.Width, picture.Height);
            return beyond == Vector2.Zero ? area : UiRectangle.Around(area.Center, new Vector2(area.Width, area.Height) * (Vector2.One + 2 * beyond));
        }
    }

    /// <summary>Returns the visible part. On a mirrored screen, this turns an image round that must not be mirrored.</summary>
    Vector4 ShownPart(IUiArt art) => source switch
    {
        _ when !Ui.View.IsMirrored => part,
        Picture { Name: { } name } when art.IsNeverMirrored(name) => part with { X = part.Z, Z = part.X },
        // The parts of a torn image change places on a mirrored screen, so each one must show the opposite part.
        RenderTarget { ShowsScreen: true } => part with { X = 1 - part.X, Z = 1 - part.Z },
        _ => part,
    };

    protected internal override void Build(QuadList quads, IUiArt art)
    {
        if (source is null) return;
        if (source is Picture { Pixels: null } unpainted) unpainted.Margin = art.MarginOf(unpainted);
        quads.Add(PaintedArea, ShownPart(art), source is Material { Shader: ShapeShader } ? new QuadPaint(Tint, Look: QuadLook.Shape) : QuadPaint.Of(Tint));
    }
}
