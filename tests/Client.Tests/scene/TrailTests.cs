using System.Numerics;
using Engine;

namespace Client.Tests.Places;

public sealed class TrailTests : GameFixture
{
    static CircularBuffer<string> FullBuffer()
    {
        var buffer = new CircularBuffer<string>(3);
        foreach (var item in "abcd") buffer.Add($"{item}");
        return buffer;
    }

    [Fact]
    public void Full_buffer_drops_its_oldest_entry()
    {
        Assert.Equal(["b", "c", "d"], FullBuffer());
        var buffer = FullBuffer();
        buffer.Insert(1, "x");
        Assert.Equal(["b", "x", "c"], buffer);
        buffer.RemoveAt(0);
        Assert.Equal(["x", "c"], buffer);
        buffer[0] = "y";
        Assert.Equal(["y", "x", "c"], buffer);
        buffer.Add("z");
        Assert.Equal((2, -1), (buffer.IndexOf("z"), buffer.IndexOf("y")));
        Assert.Throws<InvalidOperationException>(() => { foreach (var _ in buffer) buffer.Add("!"); });
    }

    [Fact]
    public void A_trail_grows_along_its_points()
    {
        var node = new Node("way");
        node.Add<MeshView>();
        var trail = node.Add(new FixedTrail { MaterialTileLength = 2, Points = [new(0, default), new(1, Vector3.UnitX), new(2, Vector3.UnitX * 3)] });
        trail.ShowIndex = 2;
        trail.refreshPoint();
        var mesh = node.Get<MeshView>()!.Mesh!;
        Assert.Equal([new(0, 0, -1), new(0, 0, 1), new(1, 0, -1), new(1, 0, 1)], mesh.Vertices.Select(v => v.Position));
        Assert.Equal([0, 1, 2, 3, 2, 1], mesh.Indices[..6]);
        trail.ShowIndex = 3;
        trail.refreshPoint();
        Assert.Equal(1.5f, node.Get<MeshView>()!.Mesh!.Vertices[4].Uv.X);
    }

    [Fact]
    public void Shadows_are_projected_onto_their_plane()
    {
        // The light comes from the -Z direction, 45 degrees above the plane.
        var matrix = ShadowRenderer.UpdateShadowMatrix(Vector3.UnitY, -2, new Vector3(0, 1, -1), 0);
        var point = new Vector4(3, 5, 7, 1);
        var laid = new Vector4(Row(0), Row(1), Row(2), Row(3));
        Assert.Equal(new Vector3(3, 2, 10), new Vector3(laid.X, laid.Y, laid.Z) / laid.W);

        float Row(int row) => Vector4.Dot(new Vector4(matrix[row, 0], matrix[row, 1], matrix[row, 2], matrix[row, 3]), point);
    }
}
