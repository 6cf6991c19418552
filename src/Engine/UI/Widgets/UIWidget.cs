using System.Numerics;

namespace Engine;

/// <summary>
/// A rectangle of the interface. This one draws nothing and serves as a container or a touch area; labels, sprites and
/// textures derive from it. Widgets are drawn by panel depth, then by their own, then in the order of the tree.
/// </summary>
public class UIWidget : UIRect
{
    public const int DefaultDepth = 10;

    // Node files and clones write the fields, which moves nothing; code uses the properties.
    [Authored] private protected int width;
    [Authored] private protected int height;
    [Authored] private protected Pivot pivot = Pivot.Center;
    [Authored] int depth = DefaultDepth;
    [Authored] Color color = Color.White;

    List<Foreign>? foreign;

    /// <summary>The rectangle has another size or another place around its node.</summary>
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

    /// <summary>The place of the rectangle that lies on the node. Setting it moves the node, not the picture.</summary>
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

    /// <summary>The tint, the widget's own transparency included. Colours do not go down the tree.</summary>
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

    /// <summary>Decides whether a touch at a point of the world counts; none takes the whole hit box.</summary>
    public Func<Vector3, bool>? HitTest { get; set; }

    /// <summary>The rectangle in the node's own space.</summary>
    public UiRectangle Area
    {
        get
        {
            var size = new Vector2(Width, Height);
            var corner = -pivot.Part * size;
            return new UiRectangle(corner.X, corner.Y, corner.X + size.X, corner.Y + size.Y);
        }
    }

    /// <summary>The lowest depth that lies above every widget on a node and below it.</summary>
    public static int NextDepth(Node node)
    {
        var widgets = node.GetAll<UIWidget>(true);
        return widgets.Count == 0 ? DefaultDepth : widgets.Max(static w => w.Depth) + 1;
    }

    public void SetSize(int width, int height) => Resize(width, height);

    /// <summary>Draws a component's own picture directly after this widget, within the widget's clip if asked.</summary>
    /// <param name="step">Of several pictures those with a higher step come later.</param>
    public void DrawAfter(Component drawing, bool clipped, int step = 0)
    {
        drawing.IsInterface = true;
        (foreign ??= []).RemoveAll(f => f.Drawing == drawing || f.Drawing.IsDestroyed);
        var place = foreign.FindIndex(f => f.Step > step);
        foreign.Insert(place < 0 ? foreign.Count : place, new Foreign(drawing, clipped, step));
        World.InterfaceVersion++;
    }

    /// <summary>Has the geometry made again before the next drawing.</summary>
    public void Repaint() => IsStale = true;

    /// <summary>Adds the quads in the node's own space, in the widget's tint but without its transparency.</summary>
    protected internal virtual void Build(QuadList quads, IUiArt art) { }

    /// <summary>A texture of its own, drawn instead of the atlas.</summary>
    protected internal virtual object? Texture => null;

    /// <summary>The colour without the transparency.</summary>
    protected Color Tint => color;

    private protected virtual void Resize(int newWidth, int newHeight)
    {
        newWidth = Math.Max(0, newWidth);
        newHeight = Math.Max(0, newHeight);
        if (width == newWidth && height == newHeight) return;
        (width, height) = (newWidth, newHeight);
        RaiseResized();
    }

    private protected void RaiseResized()
    {
        Repaint();
        Resized?.Invoke();
    }

    protected internal override void OnEnable() => Repaint();

    // What follows is between the widget and the builder of the draw list.

    internal readonly record struct Foreign(Component Drawing, bool Clipped, int Step);
    internal List<Foreign>? ForeignDrawings => foreign;
    internal readonly QuadList Quads = new();
    internal bool IsStale = true;
    internal Drawn Drawn;
    /// <summary>Raises the widget's own picture, but nothing below it in the tree.</summary>
    internal float Lift;
    /// <summary>Fades what lies below the widget in the tree, but not its own picture.</summary>
    internal float Fade = 1f;
}

/// <summary>What the last drawing made of a widget.</summary>
struct Drawn
{
    public int Pose;
    public float Alpha;
    public Vector2 Shift;
    public Vector4 Clip;
    public int FirstVertex;
    public int VertexCount;
    public object? Texture;
}
