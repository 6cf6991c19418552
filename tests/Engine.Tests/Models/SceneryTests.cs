using System.Numerics;

namespace Engine.Tests;

public class SceneryTests
{
    [Theory]
    [InlineData("battle", 41_000, 17)]
    [InlineData("town", 85_000, 24)]
    public void Scenes_stay_within_their_triangle_budget(string name, int triangles, int meshes)
    {
        using var world = new World();
        var node = new Node(name, world: world);
        Scenery.Build(node, name, 1);
        var views = node.GetAll<MeshView>();
        Assert.InRange(views.Sum(v => v.Mesh!.Indices.Length / 3), triangles / 2, triangles);
        Assert.InRange(views.Count, 2, meshes);
        Assert.All(views, v => Assert.All(v.Mesh!.Vertices, p => Assert.True(float.IsFinite(p.Position.LengthSquared()))));
    }

    [Fact]
    public void Fighters_face_each_other_and_the_camera()
    {
        using var world = new World();
        var node = new Node("battle", world: world);
        Scenery.Build(node, "battle", 1);
        var view = node.Child("view");
        Assert.False(view.Active);
        for (var i = 1; i <= 5; i++)
        {
            var (left, right) = (node.Child($"left/{i}"), node.Child($"right/{i}"));
            Assert.True(Vector3.Dot(left.Forward, right.Position - left.Position) > 0);
            Assert.True(Vector3.Dot(right.Forward, left.Position - right.Position) > 0);
            Assert.True(left.Forward.Z < 0 && right.Forward.Z < 0);
            Assert.True(Vector3.Dot(view.Forward, Vector3.Normalize(left.Position - view.Position)) > 0.9f);
        }
    }

    [Fact]
    public async Task Landscape_prepared_on_another_thread_is_reused()
    {
        const int seed = 4711;
        var library = new TemplateLibrary();
        library.ReadText($"Maps/Camp\n land\n  gen scene kind=battle seed={seed}", "camp.node");
        Assert.False(Scenery.IsCached("battle", seed));
        await library.Find("Maps/Camp")!.Prepare();
        Assert.True(Scenery.IsCached("battle", seed));
        using var world = new World();
        Assert.Same(Ground(), Ground());

        Mesh Ground() => library.Create("Maps/Camp").Child("land/ground").Get<MeshView>()!.Mesh!;
    }

    [Fact]
    public void Ground_triangles_face_up()
    {
        using var world = new World();
        var node = new Node("town", world: world);
        Scenery.Build(node, "town", 3);
        var mesh = node.Child("ground").Get<MeshView>()!.Mesh!;
        for (var i = 0; i < mesh.Indices.Length; i += 3)
        {
            var (a, b, c) = (At(i), At(i + 1), At(i + 2));
            Assert.True(Vector3.Cross(b - a, c - a).Y >= 0, $"the triangle at {a} faces down");
        }
        Vector3 At(int i) => mesh.Vertices[mesh.Indices[i]].Position;
    }

    [Fact]
    public void Upper_ground_layers_are_drawn_first()
    {
        using var world = new World();
        var node = new Node("town", world: world);
        Scenery.Build(node, "town", 3);
        var mesh = node.Child("ground").Get<MeshView>()!.Mesh!;
        float[] heights = [.. mesh.Indices.Where((_, i) => i % 3 == 0).Select(corner => mesh.Vertices[corner].Position.Y)];
        Assert.True(heights[0] > 0);
        Assert.Equal(heights.OrderDescending(), heights);
    }

    [Fact]
    public void Buildings_are_darker_near_the_ground_and_shade_the_ground_around_them()
    {
        using var world = new World();
        var node = new Node("house", world: world);
        Prop.BuildBuilding(node, "tower", 0);
        var views = node.GetAll<MeshView>();
        var (body, shade) = (views[0].Mesh!, views[1].Mesh!);
        Assert.True(shade.Bounds.Size.X > body.Vertices.Where(v => v.Position.Y < 0.1f).Max(v => v.Position.X) * 2);
        Assert.Contains(shade.Vertices, v => v.Color.A == 0);
        Assert.True(Brightness(body, 0, 0.1f) < Brightness(body, 0.4f, 2.5f));

        static double Brightness(Mesh mesh, float low, float high) =>
            mesh.Vertices.Where(v => v.Position.Y >= low && v.Position.Y <= high && MathF.Abs(v.Normal.Y) < 0.3f).Average(v => v.Color.R + v.Color.G + v.Color.B);
    }

    [Fact]
    public void Tiles_of_the_ground_can_be_painted_one_by_one()
    {
        using var world = new World();
        var node = new Node("floor", world: world);
        NodeGenerators.Find("ground")!(node, new GenArgs(new Dictionary<string, string> { ["width"] = "140", ["depth"] = "140", ["repeat"] = "4" }));
        var mesh = node.Get<MeshView>()!.Mesh!;
        Assert.Equal(140 * 140 * 4, mesh.Vertices.Length);
        Assert.Equal((new Vector3(-70, 0, -70), new Vector3(70, 0, 70)), (mesh.Bounds.Min, mesh.Bounds.Max));
        // The texture repeats after four tiles, so the second tile shows the second quarter of the texture's first row. No tile shares a vertex with
        // its neighbour.
        Assert.Equal([new(0.25f, 0), new(0.25f, 0.25f), new(0.5f, 0.25f), new(0.5f, 0)], mesh.Vertices[4..8].Select(v => v.Uv));
        Assert.Equal([4, 5, 6, 4, 6, 7], mesh.Indices[6..12]);
    }

    [Fact]
    public void Colours_can_be_chosen_by_slot()
    {
        using var world = new World();
        var node = new Node("quarry", world: world);
        NodeGenerators.Find("building")!(node, new GenArgs(new Dictionary<string, string> { ["kind"] = "quarry", ["glow"] = "ff0000" }));
        Assert.Contains(node.Child("root").Get<MeshView>()!.Mesh!.Vertices, v => v.Glow > 0 && v.Color.R > 200 && v.Color.B < 60);
        Assert.NotNull(node.FindDescendant("animPos_1"));
    }

    [Theory]
    [InlineData("mainbase", 1600)]
    [InlineData("house", 400)]
    [InlineData("workshop", 1300)]
    public void Buildings_can_be_clicked_and_stay_within_their_triangle_budget(string kit, int triangles)
    {
        using var world = new World();
        for (var seed = 0; seed < 6; seed++)
        {
            var node = new Node(kit, world: world);
            Prop.BuildBuilding(node, kit, seed);
            var view = node.Child("root").Get<MeshView>()!;
            Assert.InRange(view.Mesh!.Indices.Length / 3, triangles / 2, triangles);
            var box = node.Get<BoxCollider>()!;
            foreach (var vertex in view.Mesh.Vertices)
            {
                var outside = Vector3.Abs(view.Node.ToWorld(vertex.Position) - box.Center) - box.Size / 2;
                Assert.True(MathF.Max(outside.X, MathF.Max(outside.Y, outside.Z)) < 0.01f, $"seed {seed}: the collider does not contain {vertex.Position}");
            }
            Assert.NotNull(node.Find("HeadPos"));
        }
    }

    public static TheoryData<string> WorldKits =>
        [.. new[] { "buildings", "works", "nature", "ruins", "items", "roads", "tavern", "battle" }.SelectMany(f => ArtRecipes.Read($"kits/{f}.json").EnumerateObject().Select(k => k.Name))];

    [Theory]
    [MemberData(nameof(WorldKits))]
    public void Every_kit_of_the_world_can_be_built(string kit)
    {
        var mesh = Prop.Mesh(kit);
        // Kits whose names start with "tap." are for the inside of the tavern. They may have more triangles, since a room contains few objects.
        Assert.InRange(mesh.Indices.Length / 3, 1, kit.StartsWith("tap.") ? 4000 : 1600);
        Assert.All(mesh.Vertices, v => Assert.InRange(v.Normal.Length(), 0.99f, 1.01f));
    }

    [Fact]
    public void Nested_kit_keeps_its_mirrored_parts_in_place()
    {
        const string kits = """
            {
              "pair": [{"p": "box", "size": [1, 1, 2], "at": [3, 0, 0], "rot": [0, 30, 0], "mirror": true}],
              "both": [{"kit": "pair", "at": [0, 0, 10], "rot": [0, 90, 0], "size": 2}]
            }
            """;
        var book = new ArtBook(f => f == "kits/test.json" ? ArtRecipes.Parse(f, kits) : ArtRecipes.Read(f), ["kits/test.json"]);
        var rig = book.Rigs["prop"];
        Mesh Build(string kit) => new PartMeshBuilder(book, rig, rig.Rest(), new Dictionary<string, Color>(), "world").Build(kit, [kit]);
        var transform = Matrix4x4.CreateScale(2) * Matrix4x4.CreateRotationY(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, 0, 10);
        var (pair, both) = (Build("pair"), Build("both"));
        Assert.Equal(pair.Vertices.Length, both.Vertices.Length);
        for (var i = 0; i < pair.Indices.Length; i++)
        {
            var (one, other) = (pair.Vertices[pair.Indices[i]], both.Vertices[both.Indices[i]]);
            Assert.True(Vector3.Distance(Vector3.Transform(one.Position, transform), other.Position) < 1e-4f);
            Assert.True(Vector3.Distance(Vector3.TransformNormal(one.Normal, transform) / 2, other.Normal) < 1e-4f);
        }
    }

    [Fact]
    public void People_are_placed_as_the_scene_defines()
    {
        using var world = new World();
        var land = new Node("land", world: world);
        Scenery.Build(land, "setOut", 0);
        var (name, at) = (ArtBook.Shared.Scenes["setOut"].Folk[1].Who, ArtBook.Shared.Scenes["setOut"].Folk[1].At[0]);
        var person = land.Child($"folk/{name}");
        Assert.Equal((name, new Vector3(at[0], 0, at[1])), (person.Get<Figure>()!.Model!.Name, person.LocalPosition));
    }

    [Fact]
    public void A_figure_holds_a_pose()
    {
        using var world = new World();
        var (still, posed) = (Build(""), Build("skill_1@0.3"));
        world.Run(10);
        Assert.NotEqual(Hand(still), Hand(posed));
        var before = Hand(posed);
        world.Run(10);
        Assert.Equal(before, Hand(posed));
        Assert.Throws<FormatException>(() => FigurePose.Parse("skill_1"));

        Node Build(string pose)
        {
            var node = new Node("figure", world: world);
            NodeGenerators.Find("figure")!(node, new GenArgs(new Dictionary<string, string> { ["kind"] = "vanguard", ["pose"] = pose }));
            return node;
        }

        static Vector3 Hand(Node figure) => figure.FindDescendant("Bip001 R Hand")!.Position;
    }

    [Fact]
    public void Node_files_can_call_every_generator()
    {
        using var world = new World();
        foreach (var (name, kind) in new[] { ("figure", "ember"), ("monster", "boss"), ("building", "mill"), ("obstacle", "rock"), ("prop", "chest"), ("scene", "battle") })
        {
            var node = new Node(name, world: world);
            NodeGenerators.Find(name)!(node, new GenArgs(new Dictionary<string, string> { ["kind"] = kind, ["seed"] = "5" }));
            Assert.NotEmpty(node.GetAll<MeshView>());
        }
    }
}
