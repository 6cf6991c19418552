using System.Numerics;

namespace Engine.Tests;

/// <summary>Tests that drawing only the changes gives the same result as drawing everything, regardless of what happens between two frames.</summary>
public sealed class RedrawTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void DrawingOnlyTheChangesLooksLikeDrawingEverything(int seed)
    {
        using var screen = new Screen();
        var random = new Random(seed);
        var nodes = new List<Node> { screen.Root };
        for (var i = 0; i < 60; i++) nodes.Add(AddWidget(screen, random, i, nodes[random.Next(nodes.Count)]));

        for (var step = 0; step < 600; step++)
        {
            for (var change = random.Next(4); change >= 0; change--) Change(nodes[random.Next(1, nodes.Count)], nodes, random);
            if (random.Next(3) == 0) screen.World.Step();
            var changed = Snapshot(screen);
            screen.Ui.Art = screen.Ui.Art;
            screen.Root.SiblingIndex = 0;
            var anew = Snapshot(screen);
            Assert.True(changed.Vertices.AsSpan().SequenceEqual(anew.Vertices), $"vertices differ after step {step}");
            Assert.Equal(anew.Commands, changed.Commands);
        }
    }

    [Fact]
    public void NodesWithoutWidgetsDoNotRedrawTheInterface()
    {
        using var screen = new Screen();
        var sprite = screen.Sprite("a");
        var before = screen.Ui.Draw().Version;
        var spark = new Node("spark", sprite.Node);
        spark.Add<MeshView>();
        spark.Active = false;
        spark.SetParent(null);
        spark.DestroyNow();
        Assert.Equal(before, screen.Ui.Draw().Version);
        sprite.Node.SetParent(screen.Node("other"));
        Assert.NotEqual(before, screen.Ui.Draw().Version);
    }

    static Node AddWidget(Screen screen, Random random, int index, Node parent)
    {
        var node = screen.Node($"n{index}", random.Next(-50, 50), random.Next(-50, 50), parent);
        if (index % 3 == 0) node.Add<UILabel>().Text = $"text {index}";
        else if (index % 7 == 0) node.Add<UITexture>().Source = new Picture($"p{index}", 8, 8);
        else if (index % 5 == 0) node.Add<UIPanel>();
        else node.Add<UISprite>().SpriteName = "s";
        return node;
    }

    static void Change(Node node, List<Node> nodes, Random random)
    {
        var rect = node.Get<UIRect>()!;
        var widget = rect as UIWidget;
        switch (random.Next(12))
        {
            case 0: node.Active = !node.Active; break;
            case 1: rect.Alpha = random.Next(4) / 3f; break;
            case 2: rect.Enabled = !rect.Enabled; break;
            case 3: node.SiblingIndex = random.Next(5); break;
            case 4: node.LocalScale = new Vector3(random.Next(1, 3)); break;
            case 5: node.LocalAngles = new Vector3(0, 0, random.Next(4) * 30); break;
            case 6 when widget is not null: widget.Depth = random.Next(8, 13); break;
            case 7 when widget is not null: widget.Color = new Color((byte)random.Next(256), 5, 5); break;
            case 8 when widget is not null: widget.SetSize(random.Next(100), random.Next(60)); break;
            case 9 when rect is UIPanel panel: panel.ClipRegion = new Vector4(0, 0, random.Next(200), random.Next(200)); break;
            case 10:
                var parent = nodes[random.Next(nodes.Count)];
                if (!IsBelow(parent, node)) node.SetParent(parent, random.Next(2) == 0);
                break;
            default: node.LocalPosition += new Vector3(random.Next(-9, 9), random.Next(-9, 9), 0); break;
        }
        if (widget is UILabel label && random.Next(4) == 0) label.Text = new string('x', random.Next(9));
    }

    static bool IsBelow(Node node, Node above) =>
        node == above || (node.Parent is not null && IsBelow(node.Parent, above));

    static (UiVertex[] Vertices, UiCommand[] Commands) Snapshot(Screen screen)
    {
        var list = screen.Ui.Draw();
        return (list.Vertices[..list.VertexCount], [.. list.Commands]);
    }
}
