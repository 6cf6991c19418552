namespace Engine;

/// <summary>
/// A rectangle of the interface. This class draws nothing and is used as a container or a touch area. Labels, sprites and textures derive from it.
/// Panels are drawn in the order of their depth. Within a panel, widgets are drawn in the order of their own depth. Widgets with the same depth are
/// drawn in tree order.
/// </summary>
public class UIWidget : UIRect
{
    public const int DefaultDepth = 10;

    // Node files and clones set these fields directly. All other code must use the properties, which also redraw the widget and move its node if
    // necessary.
    [Authored] private protected int width;
    [Authored] private protected int height;
    [Authored] private protected Pivot pivot = Pivot.Center;
    [Authored] int depth = DefaultDepth;
    [Authored] Color color = Color.White;

    List<CustomDrawing>? customDrawings;

    /// <summary>Raised when the rectangle gets a different size, or a different position relative to its node.</summary>
    public event Action? Resized;

    public virtual int Width { get => width; set => Resize(value, height); }
    public virtual int Height { get => height; set => Resize(width, value); }

    public int Depth
    {
        get => depth;
        set
        {
            if (depth == value) return;
            depth = value;
            World.InterfaceVersion++;
        }
    }

    /// <summary>The point of the rectangle that is at the node's position. Setting it moves the node, not the image.</summary>
    public Pivot Pivot
    {
        get => pivot;
        set
        {
            if (pivot == value) return;
            var step = (value.Part - pivot.Part) * new Vector2(Width, Height) * Node.LocalScale.AsVector2();
            pivot = value;
            Node.LocalPosition += Vector3.Transform(new Vector3(step, 0), Node.LocalRotation);
            RaiseResized();
        }
    }

    /// <summary>The tint. Its alpha is the widget's own opacity. Descendants inherit the opacity, but not the colour.</summary>
    public Color Color
    {
        get => color.WithAlpha(Alpha);
        set
        {
            Alpha = value.A / 255f;
            value = value with { A = 255 };
            if (color == value) return;
            color = value;
            Repaint();
        }
    }

    /// <summary>Returns whether a touch at a world position hits the widget. If null, the whole hit box is touchable.</summary>
    public Func<Vector3, bool>? HitTest { get; set; }

    public UiRectangle Area
    {
        get
        {
            var size = new Vector2(Width, Height);
            var corner = -pivot.Part * size;
            return new UiRectangle(corner.X, corner.Y, corner.X + size.X, corner.Y + size.Y);
        }
    }

    /// <summary>Returns a depth at which a new widget is in front of the widgets of a node and all of its descendants.</summary>
    public static int NextDepth(Node node)
    {
        var widgets = node.GetAll<UIWidget>(true);
        return widgets.Count == 0 ? DefaultDepth : widgets.Max(static w => w.Depth) + 1;
    }

    public void SetSize(int width, int height) => Resize(width, height);

    /// <summary>Draws a component directly after this widget, and within the widget's clip area if requested.</summary>
    /// <param name="step">The order if there are several such components, lowest first.</param>
    public void DrawAfter(Component drawing, bool clipped, int step = 0)
    {
        drawing.IsInterface = true;
        (customDrawings ??= []).RemoveAll(f => f.Drawing == drawing || f.Drawing.IsDestroyed);
        var index = customDrawings.FindIndex(f => f.Step > step);
        customDrawings.Insert(index < 0 ? customDrawings.Count : index, new CustomDrawing(drawing, clipped, step));
        World.InterfaceVersion++;
    }

    public void Repaint() => IsStale = true;

    /// <summary>Adds the quads in the node's own space, in the widget's tint but without its opacity.</summary>
    protected internal virtual void Build(QuadList quads, IUiArt art) { }

    protected internal virtual object? Texture => null;

    protected Color Tint => color;

    private protected virtual void Resize(int newWidth, int newHeight)
    {
        newWidth = Math.Max(0, newWidth);
        newHeight = Math.Max(0, newHeight);
        if (width == newWidth && height == newHeight) return;
        (width, height) = (newWidth, newHeight);
        RaiseResized();
    }

    /// <summary>Sets a field that changes the widget's look, but not its size or position.</summary>
    private protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Repaint();
    }

    private protected void RaiseResized()
    {
        Repaint();
        Resized?.Invoke();
    }

    protected internal override void OnEnable() => Repaint();

    // The following members are only used by the widget itself and by UiBuilder.

    internal readonly record struct CustomDrawing(Component Drawing, bool Clipped, int Step);
    internal List<CustomDrawing>? CustomDrawings => customDrawings;
    internal readonly QuadList Quads = new();
    internal bool IsStale = true;
    internal LastDrawnState LastDrawn;
    /// <summary>The distance by which the widget's own image is moved up. Its descendants stay where they are.</summary>
    internal float Lift;
    /// <summary>The opacity of the widget's descendants, but not of its own image.</summary>
    internal float Fade = 1f;
}

struct LastDrawnState
{
    public int Pose;
    public float Alpha;
    public Vector2 Shift;
    public Vector4 Clip;
    public int FirstVertex;
    public int VertexCount;
    public object? Texture;
}
