/*
 * Builds generated scenes, buildings and figures into empty nodes and checks the meshes that come
 * out. Triangle counts have a lower bound as well as an upper one, so a generator that produces
 * almost nothing fails too. The other tests look at geometry that play relies on: ground that
 * faces up, and tap boxes that enclose their building.
 */
using System.Numerics;

namespace Engine.Tests;

public class SceneryTests
{
    [Theory]
    [InlineData("battle", 41_000, 16)]
    [InlineData("town", 85_000, 24)]
    public void Scenes_keep_to_their_budget(string name, int triangles, int meshes)
    {
        using var world = new World();
        var node = new Node(name, world: world);
        Scenery.Build(node, name, 1);
        var views = node.GetAll<MeshView>();
        // For the battle, this accepts 20,500 to 41,000 triangles.
        Assert.InRange(views.Sum(v => v.Mesh!.Indices.Length / 3), triangles / 2, triangles);
        Assert.InRange(views.Count, 2, meshes);
        // The squared length is NaN or infinite as soon as one coordinate is, so one check covers
        // all three.
        Assert.All(views, v => Assert.All(v.Mesh!.Vertices, p => Assert.True(float.IsFinite(p.Position.LengthSquared()))));
    }

    [Fact]
    public void Ground_looks_up()
    {
        using var world = new World();
        var node = new Node("town", world: world);
        Scenery.Build(node, "town", 3);
        var mesh = node.Child("ground").Get<MeshView>()!.Mesh!;
        for (var i = 0; i < mesh.Indices.Length; i += 3)
        {
            var (a, b, c) = (At(i), At(i + 1), At(i + 2));
            // The Y of the cross product is positive if the corners' winding faces up. Zero is
            // allowed, for upright or empty triangles.
            Assert.True(Vector3.Cross(b - a, c - a).Y >= 0, $"the triangle at {a} looks down");
        }
        Vector3 At(int i) => mesh.Vertices[mesh.Indices[i]].Position;
    }

    [Theory]
    [InlineData("mainbase", 1600)]
    [InlineData("house", 400)]
    [InlineData("workshop", 1300)]
    public void Buildings_can_be_tapped_and_keep_to_their_budget(string kit, int triangles)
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
                // A positive component is the distance by which the vertex sticks out of the box
                // on that axis. With a size of 4, a vertex 2.5 from the centre gives 0.5.
                var outside = Vector3.Abs(view.Node.ToWorld(vertex.Position) - box.Center) - box.Size / 2;
                Assert.True(MathF.Max(outside.X, MathF.Max(outside.Y, outside.Z)) < 0.01f, $"seed {seed}: the tap box leaves out {vertex.Position}");
            }
            Assert.NotNull(node.Find("HeadPos"));
        }
    }

    [Fact]
    public void Node_files_can_call_every_generator()
    {
        using var world = new World();
        foreach (var (name, kind) in new[] { ("figure", "ember"), ("monster", "boss"), ("building", "mill"), ("scene", "battle") })
        {
            var node = new Node(name, world: world);
            // Arguments are passed as text, as a node file would give them. An unknown generator
            // name fails here with a null reference.
            NodeGenerators.Find(name)!(node, new GenArgs(new Dictionary<string, string> { ["kind"] = kind, ["seed"] = "5" }));
            Assert.NotEmpty(node.GetAll<MeshView>());
        }
    }
}
