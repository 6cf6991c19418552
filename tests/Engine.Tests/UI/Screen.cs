using System.Numerics;

namespace Engine.Tests;

/// <summary>A small interface with one panel in the middle of the screen, and a hand to click it.</summary>
sealed class Screen : IDisposable
{
    readonly Dictionary<Color, string> namesByColour = [];

    public World World { get; } = new();
    public Node Root { get; }
    public UIPanel Panel { get; }
    public Hand Hand { get; }
    public Ui Ui => World.Ui;
    public NullUiArt Art => (NullUiArt)Ui.Art;

    public Screen()
    {
        Root = new Node("Root", world: World);
        Panel = Root.Add<UIPanel>();
        Hand = new Hand(World);
    }

    /// <summary>Creates a sprite in a colour of its own, by which <see cref="Drawn"/> identifies it.</summary>
    public UISprite Sprite(string name, float x = 0, float y = 0, int width = 10, int height = 10, Node? parent = null)
    {
        var sprite = Node(name, x, y, parent).Add<UISprite>();
        sprite.SpriteName = name;
        sprite.SetSize(width, height);
        sprite.Color = new Color((byte)(namesByColour.Count / 255 + 1), (byte)(namesByColour.Count % 255), 7);
        namesByColour[sprite.Color] = name;
        return sprite;
    }

    public Node Node(string name, float x = 0, float y = 0, Node? parent = null) =>
        new(name, parent ?? Root) { LocalPosition = new Vector3(x, y, 0) };

    public UILabel Label(string text, int size = 20)
    {
        var label = Node("Label").Add<UILabel>();
        label.FontSize = size;
        label.Text = text;
        return label;
    }

    /// <summary>Returns the names of the sprites in the order in which they are drawn.</summary>
    public string Drawn()
    {
        var list = Ui.Draw();
        var drawn = new List<string>();
        for (var i = 0; i < list.VertexCount; i += 4) drawn.Add(namesByColour[list.Vertices[i].Color with { A = 255 }]);
        return string.Join(" ", drawn);
    }

    public List<UiRectangle> Quads()
    {
        var list = Ui.Draw();
        var quads = new List<UiRectangle>();
        for (var i = 0; i < list.VertexCount; i += 4)
        {
            var (a, b) = (list.Vertices[i].Position, list.Vertices[i + 2].Position);
            quads.Add(new UiRectangle(a.X, b.Y, b.X, a.Y));
        }
        return quads;
    }

    public void Dispose() => World.Dispose();
}
