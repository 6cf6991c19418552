using System.Numerics;

namespace Engine.Tests;

/// <summary>A small interface: one panel in the middle of the screen, and a hand to touch it.</summary>
sealed class Screen : IDisposable
{
    public World World { get; } = new();
    public Node Root { get; }
    public UIPanel Panel { get; }
    public Hand Hand { get; }
    public Ui Ui => World.Ui;

    public Screen()
    {
        Root = new Node("Root", world: World);
        Panel = Root.Add<UIPanel>();
        Hand = new Hand(World);
    }

    public UISprite Sprite(string name, float x, float y, int width, int height, Node? parent = null)
    {
        var sprite = Node(name, x, y, parent).Add<UISprite>();
        sprite.SpriteName = name;
        sprite.SetSize(width, height);
        return sprite;
    }

    public Node Node(string name, float x = 0, float y = 0, Node? parent = null) =>
        new(name, parent ?? Root) { LocalPosition = new Vector3(x, y, 0) };

    public void Dispose() => World.Dispose();
}
