/*
 * Checks camera projection and mesh merging on small scenes built by hand. The camera tests put a
 * Camera on a node and compare what its CameraView returns with known geometry, so an error in
 * either direction of the mapping shows up. The merge test places one triangle under two nodes,
 * merges their root and compares corners in world space.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class LookTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Ray_through_the_pixel_of_a_point_hits_the_point(bool orthographic)
    {
        using var world = new World();
        var node = new Node("eye", world: world) { LocalPosition = new(3, 5, -9), LocalAngles = new(20, -15, 4) };
        var frame = new CameraView(node.Add(new Camera { Orthographic = orthographic }), 1334, 750);
        var point = new Vector3(1.5f, 0.5f, 4);
        var pixel = frame.ToScreen(point);
        var (start, direction) = frame.RayThrough(new Vector2(pixel.X, pixel.Y));
        // The offset to the point is projected onto the ray, and the remaining distance is then
        // checked. This only works out if direction has unit length.
        var along = Vector3.Dot(point - start, direction);
        Assert.True(along > 0);
        Assert.True((start + direction * along - point).Length() < 0.01f);
        // Sees takes an offset from the eye, not a world position.
        Assert.True(frame.Sees(point - frame.Eye, 0.1f));
        Assert.False(frame.Sees(node.Forward * -5, 0.1f));
    }

    [Fact]
    public void Points_to_the_right_and_above_get_larger_pixels()
    {
        using var world = new World();
        var frame = new CameraView(new Node("eye", world: world).Add<Camera>(), 1334, 750);
        var pixel = frame.ToScreen(new Vector3(1, 1, 10));
        // 667 and 375 are half of 1334 and 750, so pixel Y grows upwards.
        Assert.True(pixel.X > 667 && pixel.Y > 375);
    }

    [Fact]
    public void Copied_camera_has_the_same_view()
    {
        using var world = new World();
        var first = new Node("first", world: world).Add(new Camera { FieldOfView = 20, Near = 2, Target = new RenderTarget(300, 100) });
        var second = new Node("second", world: world).Add<Camera>();
        second.CopyFrom(first);
        // The target must be copied too, since the size of 300 by 100 comes from it.
        Assert.Equal(first.View.ViewProjection, second.View.ViewProjection);
        Assert.Equal(new Vector2(300, 100), second.View.Size);
    }

    [Fact]
    public void Merging_keeps_every_triangle_in_place_and_facing_outwards()
    {
        using var world = new World();
        var material = new Material("Wox/scene/common");
        var mesh = new Mesh
        {
            Vertices = [.. new Vector3[] { new(0, 0, 0), new(0, 1, 0), new(1, 0, 0) }.Select(p => new Vertex { Position = p, Normal = -Vector3.UnitZ })],
            Indices = [0, 1, 2],
        };
        mesh.Changed();
        var root = new Node("Combine", world: world) { LocalPosition = new(5, 0, 0) };
        Node[] nodes = [new("a", root) { LocalPosition = new(1, 2, 3) }, new("mirrored", root) { LocalScale = new(-1, 1, 1) }];
        foreach (var node in nodes) node.Add(new MeshView { Mesh = mesh, Material = material });

        StaticMerge.Merge(root);

        var merged = Assert.Single(root.GetAll<MeshView>(), v => v.IsLive);
        var corners = merged.Mesh!.Indices.Select(i => merged.Node.ToWorld(merged.Mesh.Vertices[i].Position)).ToArray();
        Assert.Equal([new(6, 2, 3), new(6, 3, 3), new(7, 2, 3)], corners[..3]);
        // Mirroring X turns (1, 0, 0) into (-1, 0, 0), which the root moves to (4, 0, 0). It also
        // reverses the winding, so the merge must swap two corners to keep the triangle facing
        // outwards.
        Assert.Equal([new(5, 0, 0), new(4, 0, 0), new(5, 1, 0)], corners[3..]);
    }
}
