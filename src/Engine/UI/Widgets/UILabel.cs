namespace Engine;

/// <summary>What a label does if its text does not fit its size.</summary>
public enum Overflow
{
    /// <summary>Depends on the label's size: Free without a size, Grow with only a width, Shrink with a width and a height.</summary>
    Auto,
    /// <summary>The label is as large as its text.</summary>
    Free,
    /// <summary>Lines break at the label's width, and its height follows from the number of lines.</summary>
    Grow,
    /// <summary>The font gets smaller until the text fits.</summary>
    Shrink,
    /// <summary>Lines that do not fit are left out.</summary>
    Clamp,
}

public enum TextAlign { Auto, Left, Center, Right }

/// <summary>
/// Receives the vertices of the visible characters before they are drawn, and can change them. Each character has four vertices. The characters of a
/// line come from left to right, which is not the order of reading in Arabic.
/// </summary>
/// <param name="textIndices">The position of each character in the text without tags.</param>
public delegate void GlyphHook(UILabel label, Span<UiVertex> vertices, ReadOnlySpan<int> textIndices);

/// <summary>A text. Whenever the label's size is read, its layout is updated first, so that the size always matches the current text.</summary>
public sealed class UILabel : UIWidget
{
    public const float LineHeight = 1.3f;
    /// <summary>Texts are never shrunk below this font size.</summary>
    const int MinFontSize = 14;
    /// <summary>The maximum width of an outline, relative to the font size. A wider one would fill the gaps between words.</summary>
    const float MaxOutline = 0.18f;

    [Authored] string text = "";
    [Authored] int fontSize = 24;
    [Authored] FontWeight weight = FontWeight.Text;
    [Authored] Overflow overflow;
    [Authored] TextAlign align;
    [Authored] bool marks = true;
    [Authored] int lineSpacing;
    [Authored] int maxWidth;
    /// <summary>
    /// The margin on every side of a label that fills its parent widget, if the parent's size depends on an image. The label gets its size when it is
    /// shown, because the image's size is not known earlier. Null for all other labels.
    /// </summary>
    [Authored] float? inset;
    [Authored] float outline;
    [Authored] Color outlineColor = new(0x19, 0x1D, 0x21);
    [Authored] Color gradientTop = Color.White;
    [Authored] Color gradientBottom = Color.White;

    readonly TextLayout layout = new();
    readonly List<Markup.Style> styles = [];
    string plain = "";
    bool isTextStale = true;
    int lastArtVersion = -1;
    int textWidth, textHeight;
    UIWidget? parentWidget;

    public string Text { get => text; set => SetText(ref text, value ?? ""); }
    public int FontSize { get => fontSize; set => SetText(ref fontSize, Math.Max(1, value)); }
    public FontWeight Weight { get => weight; set => SetText(ref weight, value); }
    public TextAlign Align { get => align; set => SetText(ref align, value); }
    /// <summary>Whether tags for colours and underlines have an effect. Must be false for text that players have written.</summary>
    public bool Marks { get => marks; set => SetText(ref marks, value); }
    /// <summary>Extra space between lines, added to the normal line height.</summary>
    public int LineSpacing { get => lineSpacing; set => SetText(ref lineSpacing, value); }
    /// <summary>The width at which lines break if the label's size adapts to its text (<c>Overflow.Free</c>). 0 for no limit.</summary>
    public int MaxWidth { get => maxWidth; set => SetText(ref maxWidth, value); }

    /// <summary>The width of the outline around characters. Half of it is outside the characters. Small fonts get a thinner outline.</summary>
    public float Outline { get => outline; set => Set(ref outline, value); }
    public Color OutlineColor { get => outlineColor; set => Set(ref outlineColor, value); }
    public Color GradientTop { get => gradientTop; set => Set(ref gradientTop, value); }
    public Color GradientBottom { get => gradientBottom; set => Set(ref gradientBottom, value); }

    public event GlyphHook? GlyphsLaidOut;

    public Overflow Overflow
    {
        get => overflow != Overflow.Auto ? overflow
            : width == 0 ? Overflow.Free
            : height == 0 ? Overflow.Grow : Overflow.Shrink;
        set => SetText(ref overflow, value);
    }

    public override int Width
    {
        get
        {
            LayOut();
            return Overflow == Overflow.Free ? textWidth : width;
        }
        set => base.Width = value;
    }

    public override int Height
    {
        get
        {
            LayOut();
            return Overflow is Overflow.Free or Overflow.Grow ? textHeight : height;
        }
        set => base.Height = value;
    }

    /// <summary>The size of the text itself, regardless of the label's size.</summary>
    public Vector2 TextSize
    {
        get
        {
            LayOut();
            return new Vector2(textWidth, textHeight);
        }
    }

    /// <summary>The font size that is used. It is smaller than <see cref="FontSize"/> if the text had to shrink.</summary>
    public float FinalFontSize
    {
        get
        {
            LayOut();
            return layout.Style.Size;
        }
    }

    /// <summary>Whether a word is split between two lines, because it is too long for one line even at the final font size.</summary>
    public bool SplitsWords
    {
        get
        {
            LayOut();
            return layout.SplitsWords;
        }
    }

    public static string StripTags(string text) => Markup.Strip(text);

    /// <summary>Removes all tags from a text, even nested ones. Used for texts that players have written.</summary>
    public static string StripAllTags(string text) => Markup.StripAll(text);

    /// <summary>Returns a text with line breaks where this label would break it.</summary>
    /// <param name="atSpaces">Whether to keep words together. If false, lines can break between any two characters.</param>
    /// <param name="carryColors">Whether an open colour is closed at the end of a line and opened again in the next one.</param>
    /// <param name="taken">The width in the first line that is already used. The line stays empty if no word fits into the rest.</param>
    public string Wrap(string text, int width, bool atSpaces = true, bool carryColors = true, int taken = 0) =>
        TextWrapper.Wrap(Ui.Art, text, Style(fontSize), width, atSpaces, carryColors, taken);

    /// <summary>Returns the cursor position before a character: x from the left end of the lines, y in the middle of its line.</summary>
    internal Vector2 CursorAt(int index)
    {
        LayOut();
        var (line, x) = layout.CursorAt(index);
        return new Vector2(Ui.View.IsMirrored ? layout.Width - x : x, TextTop - layout.Style.Size / 2 - line * layout.Style.LineAdvance);
    }

    /// <summary>Whether the line with this character reads from right to left.</summary>
    internal bool IsRightToLeftAt(int index)
    {
        LayOut();
        return layout.IsRightToLeftAt(index);
    }

    float TextTop => Area.Top - (Area.Height - textHeight) * (1 - pivot.Part.Y);

    private protected override void Resize(int newWidth, int newHeight)
    {
        isTextStale = true;
        inset = null;
        base.Resize(newWidth, newHeight);
    }

    protected internal override void OnEnable()
    {
        isTextStale = true;
        if (inset is not null && parentWidget is null && Node.Parent?.Get<UIWidget>() is { } above)
        {
            parentWidget = above;
            above.Resized += RefitToParent;
        }
        base.OnEnable();
    }

    protected internal override void OnDestroy()
    {
        if (parentWidget is not null) parentWidget.Resized -= RefitToParent;
    }

    void RefitToParent()
    {
        isTextStale = true;
        Repaint();
    }

    TextStyle Style(float size) => new(weight, size, MathF.Round(size * LineHeight) + lineSpacing);

    void LayOut()
    {
        if (!isTextStale && lastArtVersion == Ui.ArtVersion) return;
        isTextStale = false;
        lastArtVersion = Ui.ArtVersion;
        if (inset is { } edge && parentWidget is not null)
            (width, height) = (Math.Max(1, (int)(parentWidget.Width - 2 * edge)), Math.Max(1, (int)(parentWidget.Height - 2 * edge)));
        styles.Clear();
        plain = marks ? Markup.Parse(text, styles) : text;
        var mode = Overflow;
        var room = mode != Overflow.Free ? width : maxWidth > 0 ? maxWidth : float.PositiveInfinity;
        layout.Set(Ui.Art, plain, Style(fontSize), room);
        if (mode == Overflow.Shrink) Shrink();
        if (mode == Overflow.Clamp) layout.Clamp(height);
        textWidth = (int)MathF.Ceiling(layout.Width);
        textHeight = (int)MathF.Ceiling(layout.Height);
    }

    /// <summary>Reduces the font size until the text fits the height and no word is split, or until the minimum is reached.</summary>
    void Shrink()
    {
        for (var size = fontSize - 1; (layout.Height > height || layout.SplitsWords) && size >= MinFontSize; size--)
            layout.Set(Ui.Art, plain, Style(size), width);
    }

    protected internal override void Build(QuadList quads, IUiArt art)
    {
        LayOut();
        if (layout.Lines.Count == 0) return;
        var area = Area;
        // Rounds the position, since characters are only sharp at whole units.
        var left = MathF.Floor(area.Left);
        var top = MathF.Floor(TextTop);
        var painter = TextPainter.Start(art, layout.Style, new Ink(MathF.Min(outline, layout.Style.Size * MaxOutline), outlineColor, gradientTop, gradientBottom));
        for (var i = 0; i < layout.Lines.Count; i++)
        {
            var line = layout.Lines[i];
            var x = left + MathF.Round((area.Width - line.Width) * AlignFraction);
            AddLine(painter, line, new Vector2(x, top - i * layout.Style.LineAdvance));
        }
        if (GlyphsLaidOut is not null && painter.Characters.Length > 0) GlyphsLaidOut(this, painter.Characters, painter.TextIndices);
        painter.Finish(quads);
    }

    void AddLine(TextPainter painter, in TextLayout.Line line, Vector2 corner)
    {
        if (Ui.View.IsMirrored) painter.MirrorAxis = corner.X + line.Width / 2;
        for (var i = line.FirstGlyph; i < line.FirstGlyph + line.GlyphCount; i++)
        {
            var glyph = layout.Glyphs[i];
            var index = line.Start + glyph.Cluster;
            var style = StyleAt(index);
            var color = style.Color ?? Tint;
            if (style.Underlined) painter.Underline(glyph, corner, color);
            if (!char.IsWhiteSpace(plain[index])) painter.Add(glyph, index, corner, color);
        }
    }

    Markup.Style StyleAt(int index)
    {
        var found = default(Markup.Style);
        foreach (var style in styles)
        {
            if (style.Start > index) break;
            found = style;
        }
        return found;
    }

    float AlignFraction => align switch
    {
        TextAlign.Left => 0,
        TextAlign.Center => 0.5f,
        TextAlign.Right => 1,
        _ => pivot.Part.X,
    };

    void SetText<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        isTextStale = true;
        RaiseResized();
    }
}
