using System.Numerics;

namespace Engine.Tests;

public class PartTests
{
    public static TheoryData<string, Part> Closed => new()
    {
        { "ball", new BallPart { Size = new(1, 2, 3), Taper = 0.2f, Soft = 0.8f } },
        { "flat ball", new BallPart { Size = Vector3.One, Flat = 0.4f, Seg = 7, Rows = 5 } },
        { "closed lathe", new LathePart { Profile = [new(0.3f, 0), new(0.5f, 1), new(0.2f, 2)], Ends = 3, Squash = 0.7f } },
        { "pointed lathe", new LathePart { Profile = [new(0, 0), new(0.5f, 1), new(0, 2)] } },
        { "round limb", new LimbPart { B = new(0.3f, -1, 0.2f), R = new(0.2f, 0.1f) } },
        { "pointed limb", new LimbPart { B = new(0, 1, 0), R = new(0.2f, 0.1f), Caps = Vector2.Zero } },
        { "box", new BoxPart { Size = new(1, 2, 3), Taper = new(0.5f, 1) } },
        { "bevelled box", new BoxPart { Size = new(1, 2, 3), Bevel = 0.1f } },
        { "plate", new PlatePart { Outline = [new(-1, 0), new(1, 0), new(0, 1)], Depth = 0.2f } },
        { "bevelled plate, clockwise", new PlatePart { Outline = [new(0, 1), new(1, 0), new(0, 0.3f), new(-1, 0)], Depth = 0.4f, Bevel = 0.05f } },
        { "blade", new PlatePart { Outline = [new(0, 0), new(0.3f, 0.2f), new(0, 2)], MirrorOutline = true, Depth = 0.1f, Bevel = 0.05f, Sharp = true } },
        { "lock", new LockPart { Path = [[0, 0, 0.1f, 0.2f], [0.1f, 1, 0.2f, 0.3f], [0.3f, 2, 0, 0]], Ends = 3 } },
    };

    [Theory]
    [MemberData(nameof(Closed))]
    public void Closed_parts_have_no_holes_and_face_outwards(string name, Part part)
    {
        var shape = part.On(null);
        var edges = new HashSet<(Vector3, Vector3)>();
        var volume = 0f;
        foreach (var (a, b, c) in Triangles(shape))
        {
            volume += Vector3.Dot(a, Vector3.Cross(b, c)) / 6;
            foreach (var edge in new[] { (a, b), (b, c), (c, a) }) Assert.True(edges.Add(edge), $"{name}: two triangles use an edge in the same direction");
        }
        Assert.All(edges, edge => Assert.Contains((edge.Item2, edge.Item1), edges));
        Assert.True(volume > 0, $"{name} is inside out");
    }

    [Theory]
    [MemberData(nameof(Closed))]
    public void Normals_point_in_the_direction_of_their_faces(string name, Part part)
    {
        var shape = part.On(null);
        for (var i = 0; i < shape.Indices.Length; i += 3)
        {
            var corners = shape.Indices[i..(i + 3)].Select(n => shape.Corners[n]).ToArray();
            var face = Vector3.Cross(corners[1].Position - corners[0].Position, corners[2].Position - corners[0].Position);
            Assert.All(corners, c => Assert.True(Vector3.Dot(c.Normal, face) > 0, $"{name}: {c}"));
        }
    }

    [Fact]
    public void Box_has_hard_edges_and_a_ball_is_smooth()
    {
        Assert.Equal(24, new BoxPart { Size = Vector3.One }.On(null).Corners.Length);
        Assert.Equal(2 + 10 * 9, new BallPart { Size = Vector3.One, Seg = 10, Rows = 10 }.On(null).Corners.Length);
    }

    [Fact]
    public void Decals_lie_on_their_ball_and_face_outwards()
    {
        var ball = new BallPart { Size = new(2, 1.6f, 2), At = new(0, 3, 0) };
        foreach (var shape in new[] { "oval", "dot", "diamond", "bar" })
        {
            var decal = new DecalPart { Shape = new Outline(shape, null), Size = new(0.3f, 0.3f), Yaw = 40, Pitch = -20, Lift = 0.02f, Spin = 15 };
            foreach (var (a, b, c) in Triangles(decal.On(ball)))
            {
                Assert.True(Vector3.Dot(Vector3.Cross(b - a, c - a), a - ball.At) > 0, $"{shape} faces inwards");
                Assert.InRange(((a - ball.At) / (ball.Size / 2)).Length(), 1.01f, 1.03f);
            }
        }
    }

    static IEnumerable<(Vector3, Vector3, Vector3)> Triangles(Facets shape)
    {
        for (var i = 0; i < shape.Indices.Length; i += 3)
            yield return (At(i), At(i + 1), At(i + 2));
        Vector3 At(int i) => shape.Corners[shape.Indices[i]].Position;
    }
}
