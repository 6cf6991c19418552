using System.Numerics;
using Engine;

namespace Client.Tests;

public sealed class WinnersTests
{
    const int Max = 5;

    [Theory]
    [InlineData("battle")]
    [InlineData("forest")]
    [InlineData("gloom")]
    [InlineData("desert")]
    [InlineData("snow")]
    [InlineData("rampart")]
    public void Scenery_never_hides_the_winners(string land)
    {
        using var world = new World();
        var scene = new Node(land, world: world);
        Scenery.Build(scene, land, 0);
        Vector3[][] props = [.. scene.Child("props").GetAll<MeshView>().SelectMany(static view => Triangles(view.Mesh!))];
        var rig = new Node("rig", world: world) { LocalPosition = BattleCamera.WinnerPosition(0, 1), LocalAngles = new(0, BattleCamera.WinnerYaw, 0) };
        var eye = new Node("Camera", rig);
        var camera = rig.Add(new Animator { Set = "cameras" });
        foreach (var (formation, time, winner) in from formation in Enumerable.Range(1, 4) from step in Enumerable.Range(0, 11) from winner in Enumerable.Range(0, Max) select (formation, step / 10f, winner))
        {
            camera.Pose($"BattleWinNum{Max}_{formation}", time);
            var head = BattleCamera.WinnerPosition(winner, Max) + new Vector3(0, 1.2f, 0);
            Assert.False(Array.Exists(props, prop => Hides(prop, eye.Position, head)), $"camera animation {formation} at {time}: the scenery hides winner {winner}");
        }
    }

    /// <summary>Returns the triangles of a mesh that are in front of the winners and above the grass, and could therefore hide the winners.</summary>
    static IEnumerable<Vector3[]> Triangles(Mesh mesh) =>
        mesh.Indices.Chunk(3).Select(corners => Array.ConvertAll(corners, corner => mesh.Vertices[corner].Position))
            .Where(static corners => Array.Exists(corners, static corner => corner is { Y: > 0.5f, Z: < 1 and > -9, X: < 12 and > -12 }));

    static bool Hides(Vector3[] triangle, Vector3 from, Vector3 to)
    {
        var (a, b, way) = (triangle[1] - triangle[0], triangle[2] - triangle[0], to - from);
        var across = Vector3.Cross(way, b);
        var size = Vector3.Dot(a, across);
        if (MathF.Abs(size) < 1e-7f) return false;
        var start = from - triangle[0];
        var along = Vector3.Cross(start, a);
        var (u, v, far) = (Vector3.Dot(start, across) / size, Vector3.Dot(way, along) / size, Vector3.Dot(b, along) / size);
        return u >= 0 && v >= 0 && u + v <= 1 && far is > 0 and < 1;
    }
}
