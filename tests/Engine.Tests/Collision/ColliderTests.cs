using System.Numerics;

namespace Engine.Tests;

public class ColliderTests
{
    readonly World world = new();

    BoxCollider Box(string name, Vector3 at, Vector3 size, Vector3 angles = default, float scale = 1, Layer layer = Layer.Default)
    {
        var node = new Node(name, world: world) { LocalPosition = at, LocalAngles = angles, LocalScale = new(scale), Layer = layer };
        return node.Add(new BoxCollider { Size = size });
    }

    static readonly Ray forward = new(Vector3.Zero, Vector3.UnitZ);

    [Fact]
    public void Hits_are_sorted_by_distance()
    {
        Box("far", new(0, 0, 9), Vector3.One);
        Box("near", new(0, 0, 3), Vector3.One);
        Box("aside", new(2, 0, 5), Vector3.One);
        Box("behind", new(0, 0, -3), Vector3.One);
        var rays = world.Service<Colliders>();
        Assert.Equal(["near", "far"], rays.Hits(forward).Select(h => h.Node.Name));
        Assert.Equal("near", rays.First(forward)!.Value.Node.Name);
        Assert.Equal(2.5f, rays.First(forward)!.Value.Distance, 4);
    }

    [Fact]
    public void Hit_distance_is_in_world_units()
    {
        // A cube with an edge length of 2, turned by 45 degrees. Its front edge is half a diagonal in front of its centre.
        Box("turned", new(0, 0, 10), Vector3.One, new(0, 45, 0), 2);
        Assert.Equal(10 - MathF.Sqrt(2), world.Service<Colliders>().First(forward)!.Value.Distance, 3);
    }

    /// <summary>The roof fills only the left half of its box. The right half contains only a shadow, which clicks must not hit.</summary>
    [Theory]
    [InlineData(-0.5f, 9f)]
    [InlineData(0.5f, null)]
    public void Hit_test_uses_the_visible_mesh_instead_of_the_box(float x, float? expected)
    {
        var box = Box("roof", new(0, 0, 10), new(1), scale: 2);
        var ray = new Ray(new(x, -0.5f, 0), Vector3.UnitZ);
        var hit = world.Service<Colliders>().First(ray)!.Value;
        Assert.Equal(hit.Distance, hit.DistanceToMesh(ray));
        // The triangle's coordinates are relative to the box. The triangle faces away from the camera, but clicks must still hit it.
        var mesh = new Mesh { Vertices = [.. new Vector3[] { new(-0.5f, -0.5f, -0.5f), new(0, 0.5f, -0.5f), new(0, -0.5f, -0.5f) }.Select(static at => new Vertex { Position = at })],
            Indices = [0, 2, 1] };
        new Node("roof", box.Node).Add(new MeshView { Mesh = mesh });
        new Node("shade", box.Node).Add(new MeshView { Mesh = mesh, CastsShadow = false }).Node.LocalPosition = new(0.5f, 0, 0);
        Assert.Equal(expected, hit.DistanceToMesh(ray) is { } at ? MathF.Round(at, 3) : null);
    }

    /// <summary>
    /// Each figure is in a click box that is wider than the figure. If a click hits the front figure's box but not the figure, the click must reach
    /// the figure behind.
    /// </summary>
    [Theory]
    [InlineData(0, "front")]
    [InlineData(0.4f, "back")]
    [InlineData(-0.4f, "back")]
    public void Click_selects_the_nearest_figure_at_its_visible_position(float x, string expected)
    {
        Person("front", 5, 0);
        // The figure at the back leans to the right, so the figure in front does not cover it.
        Person("back", 8, 0.4f);
        var ray = new Ray(new(x, 0, 0), Vector3.UnitZ);
        // A click on a figure's body selects this figure. If a click only hits the boxes around the figures, the last argument rates them, and the
        // lowest value wins. Here, this is the farthest figure.
        Assert.Equal(expected, RayHit.FindTouched(world.Service<Colliders>().Hits(ray), ray, static box => -box.Node.Position.Z)!.Value.Node.Name);

        void Person(string name, float z, float leans)
        {
            var box = Box(name, new(0, 0, z), Vector3.One);
            var bone = new Node("bone", box.Node) { LocalPosition = new(leans, 0, 0) };
            var body = new Mesh { Vertices = [.. new Vector3[] { new(-0.1f, -0.1f, 0), new(0, 0.2f, 0), new(0.1f, -0.1f, 0) }
                .Select(static at => new Vertex { Position = at, Weight = 255 })], Indices = [0, 2, 1] };
            new Node("body", box.Node).Add(new SkinView { Mesh = body, Bones = [bone], BindPoses = [Matrix4x4.Identity] });
        }
    }

    [Fact]
    public void Ray_hits_respect_masks_distance_and_disabled_nodes()
    {
        var building = Box("building", new(0, 0, 5), Vector3.One, layer: Layer.Building);
        var rays = world.Service<Colliders>();
        Assert.Null(rays.First(forward, mask: Layers.Mask(Layer.Gound)));
        Assert.Null(rays.First(forward, distance: 4));
        Assert.NotNull(rays.First(forward, 5, Layers.Mask(Layer.Building)));
        building.Node.Active = false;
        Assert.Null(rays.First(forward));
        building.Node.Active = true;
        building.Node.Destroy();
        world.Step();
        Assert.Null(rays.First(forward));
    }

    [Fact]
    public void Click_hits_the_object_that_the_camera_shows()
    {
        var camera = new Node("camera", world: world) { LocalPosition = new(-25, 30, -25) }.Add(new Camera { FieldOfView = 30 });
        camera.Node.LookAt(Vector3.Zero);
        for (var x = -2; x <= 2; x++) Box($"house {x}", new(x * 5, 1, x * 3), new(2));
        var frame = new CameraView(camera, 1334, 750);
        foreach (var top in world.RootNodes.Where(n => n.Name.StartsWith("house", StringComparison.Ordinal)))
        {
            var pixel = frame.ToScreen(top.Position);
            Assert.Same(top, world.Service<Colliders>().First(frame.RayThrough(new(pixel.X, pixel.Y)))?.Node);
        }
    }

    [Fact]
    public void Ray_from_inside_a_collider_hits_at_distance_zero()
    {
        Box("around", Vector3.Zero, new(4));
        Assert.Equal(0, world.Service<Colliders>().First(forward)!.Value.Distance);
    }
}
