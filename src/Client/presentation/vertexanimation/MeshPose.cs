using System.Runtime.CompilerServices;

namespace Client;

static class MeshPose
{
    static readonly ConditionalWeakTable<Mesh, MeshView> owners = [];

    /// <summary>Returns a mesh that only this node uses. The first call replaces the node's shared mesh with a copy.</summary>
    public static Mesh? GetOwnMesh(Node node)
    {
        if (node.Get<MeshView>() is not { Mesh: { } mesh } view) return null;
        if (owners.TryGetValue(mesh, out var owner) && owner == view) return mesh;
        view.Mesh = new Mesh(mesh.Name) { Vertices = [.. mesh.Vertices], Indices = mesh.Indices };
        view.Mesh.Changed();
        owners.Add(view.Mesh, view);
        return view.Mesh;
    }

    public static Vector3[] Read(Mesh mesh) => Array.ConvertAll(mesh.Vertices, vertex => vertex.Position);

    public static void Blend(Mesh mesh, Vector3[] from, Vector3[] to, float fraction)
    {
        var vertices = mesh.Vertices;
        fraction = Math.Clamp(fraction, 0, 1);
        for (var i = 0; i < vertices.Length; i++)
        {
            vertices[i].Position = Vector3.Lerp(from[i], to[i], fraction);
            vertices[i].Normal = Vector3.Zero;
        }
        var indices = mesh.Indices;
        for (var i = 0; i + 2 < indices.Length; i += 3)
        {
            ref var a = ref vertices[indices[i]];
            ref var b = ref vertices[indices[i + 1]];
            ref var c = ref vertices[indices[i + 2]];
            var normal = Vector3.Cross(b.Position - a.Position, c.Position - a.Position);
            (a.Normal, b.Normal, c.Normal) = (a.Normal + normal, b.Normal + normal, c.Normal + normal);
        }
        foreach (ref var vertex in vertices.AsSpan())
        {
            if (vertex.Normal != Vector3.Zero) vertex.Normal = Vector3.Normalize(vertex.Normal);
        }
        mesh.Changed();
    }
}
