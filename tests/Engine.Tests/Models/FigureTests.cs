using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine.Tests;

public class FigureTests
{
    static readonly string[] boneNames = ["Bip001", "Bip001 Spine", "Bip001 Spine1", "Bip001 Head", "Bip001 L Thigh", "Bip001 R Thigh", "HeadPos", "BillBoardPos", "DmgPos", "shadow"];

    public static TheoryData<string> Heroes => [.. ArtBook.Shared.Heroes.Keys];
    public static TheoryData<string> Monsters => [.. ArtBook.Shared.Monsters.Keys];

    [Theory]
    [MemberData(nameof(Heroes))]
    public void Hero_meshes_are_complete(string name)
    {
        var model = FigureFactory.Hero(name, 0);
        Assert.InRange(model.Mesh.Indices.Length / 3, 1150, 1500);
        CheckFigure(model);
    }

    [Theory]
    [MemberData(nameof(Monsters))]
    public void Monster_meshes_are_complete(string name)
    {
        var model = FigureFactory.Monster(name, 0);
        Assert.InRange(model.Mesh.Indices.Length / 3, 350, model.Recipe.Kind == "boss" ? 1800 : 1300);
        CheckFigure(model);
    }

    [Fact]
    public void Every_seed_gives_a_complete_hero_and_monster()
    {
        for (var seed = 1; seed <= 150; seed++)
        {
            var hero = FigureFactory.Hero("", seed);
            Assert.InRange(hero.Mesh.Indices.Length / 3, 900, 1900);
            CheckFigure(hero);
            CheckFigure(FigureFactory.Monster("", seed));
        }
    }

    static void CheckFigure(FigureModel model)
    {
        using var world = new World();
        var node = new Node(model.Name, world: world);
        var figure = Figure.Build(node, model);

        Assert.All(boneNames, p => Assert.True(node.FindDescendant(p) is not null, $"{model.Name} has no {p}"));
        var camera = node.Find("CameraPos/cameraPos")!;
        Assert.False(camera.Active);
        Assert.True(Vector3.Dot(camera.Forward, node.Position - camera.Position) > 0, "the camera does not face the figure");
        Assert.True(node.Get<BoxCollider>()!.Hit(new Ray(new(0, 0.5f, 10), -Vector3.UnitZ)) > 0);

        var lowest = float.MaxValue;
        foreach (var vertex in model.Mesh.Vertices)
        {
            var bone = figure.Body!.Bones[vertex.Bone];
            var point = Vector3.Transform(Vector3.Transform(vertex.Position, model.BindPoses[vertex.Bone]), bone.Matrix);
            Assert.InRange(vertex.Normal.Length(), 0.99f, 1.01f);
            Assert.InRange(vertex.OutlineNormal.Length(), 0.99f, 1.01f);
            if (model.Rig.NameOf(vertex.Bone).Contains("Foot")) lowest = MathF.Min(lowest, point.Y);
        }
        if (model.Rig.Recipe.Contacts.Length > 0 && lowest < float.MaxValue) Assert.InRange(lowest - model.Recipe.Air, -0.12f, 0.12f);
    }

    [Fact]
    public void A_seed_always_gives_the_same_figure()
    {
        var book = ArtBook.Shared;
        var first = FigureModel.Make("a", FigureFactory.Compose(7, book), book).Mesh;
        var again = FigureModel.Make("b", FigureFactory.Compose(7, book), book).Mesh;
        var other = FigureModel.Make("c", FigureFactory.Compose(8, book), book).Mesh;
        Assert.Equal(first.Vertices, again.Vertices);
        Assert.Equal(first.Indices, again.Indices);
        Assert.NotEqual(first.Vertices, other.Vertices);
    }

    [Fact]
    public void Figures_in_use_stay_cached_and_others_are_rebuilt_identically()
    {
        const int shown = 5000, hidden = 5001, others = 300;
        var here = FigureFactory.Hero("", shown);
        var (left, vertices) = CreateFigure(hidden);
        for (var seed = hidden + 1; seed <= hidden + others; seed++) FigureFactory.Hero("", seed);
        GC.Collect();

        Assert.False(left.TryGetTarget(out _), "the unused figure is still in memory");
        Assert.Same(here, FigureFactory.Hero("", shown));
        Assert.Equal(vertices, FigureFactory.Hero("", hidden).Mesh.Vertices);
    }

    /// <summary>This is a separate method because the caller's local variables would keep the figure in memory.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static (WeakReference<FigureModel>, Vertex[]) CreateFigure(int seed)
    {
        var model = FigureFactory.Hero("", seed);
        return (new WeakReference<FigureModel>(model), [.. model.Mesh.Vertices]);
    }

    [Fact]
    public void Copied_figures_have_their_own_bones()
    {
        using var world = new World();
        var node = new Node("hero", world: world);
        Figure.Build(node, FigureFactory.Hero("vanguard", 0));
        var copy = node.Clone().Get<Figure>()!;
        Assert.Same(copy.Node.FindDescendant("Bip001 Head"), copy.Body!.Bones[copy.Model!.Rig.IndexOf("Bip001 Head")]);
    }

    [Fact]
    public void Monster_family_is_the_same_for_every_seed()
    {
        for (var seed = 1; seed < 20; seed++) Assert.Equal("zombie", FigureFactory.Monster("zombie", seed).Recipe.Kind);
    }
}
