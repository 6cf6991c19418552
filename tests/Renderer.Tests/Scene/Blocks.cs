using System.Numerics;
using Engine;

namespace Renderer.Tests;

static class Blocks
{
    public static Mesh Ball(float radius, Engine.Color color, int segments = 16, int rows = 10)
    {
        var mesh = new Mesh("ball") { Vertices = new Vertex[(segments + 1) * (rows + 1)], Indices = new int[segments * rows * 6] };
        for (var row = 0; row <= rows; row++)
        for (var i = 0; i <= segments; i++)
        {
            var (lat, lon) = ((row / (float)rows - 0.5f) * MathF.PI, i * MathF.Tau / segments);
            var normal = new Vector3(MathF.Cos(lat) * MathF.Sin(lon), MathF.Sin(lat), MathF.Cos(lat) * MathF.Cos(lon));
            mesh.Vertices[row * (segments + 1) + i] = new Vertex
            {
                Position = normal * radius, Normal = normal, OutlineNormal = normal, Color = color, Ink = 255, Weight = 255, Shine = 100,
            };
        }
        var n = 0;
        for (var row = 0; row < rows; row++)
        for (var i = 0; i < segments; i++)
        {
            var a = row * (segments + 1) + i;
            var b = a + segments + 1;
            foreach (var index in new[] { a, a + 1, b, a + 1, b + 1, b }) mesh.Indices[n++] = index;
        }
        mesh.Changed();
        return mesh;
    }

    public static Mesh Floor(float size, Engine.Color color)
    {
        Vector3[] corners = [new(-size, 0, -size), new(-size, 0, size), new(size, 0, size), new(size, 0, -size)];
        var mesh = new Mesh("floor")
        {
            Vertices = [.. corners.Select(c => new Vertex { Position = c, Normal = Vector3.UnitY, Color = color, Weight = 255 })],
            Indices = [0, 1, 2, 0, 2, 3],
        };
        mesh.Changed();
        return mesh;
    }

    public static MeshView Show(World world, Mesh mesh, Vector3 at, string shader = "Wox/character/common")
    {
        var view = new Node(mesh.Name, world: world) { LocalPosition = at }.Add<MeshView>();
        view.Mesh = mesh;
        view.Material = new Engine.Material(shader);
        return view;
    }

    public static Camera Eye(World world, Vector3 at, Vector3 target, float fieldOfView = 30)
    {
        var node = new Node("eye", world: world) { LocalPosition = at };
        node.LookAt(target);
        var camera = node.Add<Camera>();
        camera.FieldOfView = fieldOfView;
        return camera;
    }
}
