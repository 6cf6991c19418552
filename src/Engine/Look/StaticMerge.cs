using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Turns the many small meshes of a place that never moves into a few large ones, once, at load.</summary>
public static class StaticMerge
{
    /// <summary>Neighbours merge within squares of this size, so that cameras can still leave out what they do not see.</summary>
    const float Square = 24;

    readonly record struct Kind(Material? Material, Layer Layer, bool CastsShadow, float GroundHeight, int X, int Z);

    /// <summary>
    /// Merges all mesh views that are live at or below a node. Their own views are switched off; nodes and all else stay.
    /// </summary>
    public static void Merge(Node root)
    {
        var groups = root.GetAll<MeshView>()
            .Where(v => v is { Mesh: not null, IsLive: true } and not SkinView)
            .GroupBy(KindOf);
        foreach (var group in groups.ToArray())
        {
            var views = group.ToArray();
            if (views.Length > 1) Merge(root, group.Key, views);
        }
    }

    static Kind KindOf(MeshView view)
    {
        var place = view.Node.Position;
        return new Kind(view.Material, view.Node.Layer, view.CastsShadow, view.GroundHeight,
            (int)MathF.Floor(place.X / Square), (int)MathF.Floor(place.Z / Square));
    }

    static void Merge(Node root, Kind kind, MeshView[] views)
    {
        if (!Matrix4x4.Invert(root.Matrix, out var toRoot)) return;
        var vertices = new List<Vertex>();
        var indices = new List<int>();
        foreach (var view in views)
        {
            Append(view.Mesh!, view.Node.Matrix * toRoot, vertices, indices);
            view.Enabled = false;
        }
        var mesh = new Mesh($"{root.Name} merged") { Vertices = [.. vertices], Indices = [.. indices] };
        mesh.Changed();
        var node = new Node("merged", root) { Layer = kind.Layer };
        node.Add(new MeshView { Mesh = mesh, Material = kind.Material, CastsShadow = kind.CastsShadow, GroundHeight = kind.GroundHeight });
    }

    static void Append(Mesh mesh, in Matrix4x4 place, List<Vertex> vertices, List<int> indices)
    {
        var first = vertices.Count;
        vertices.AddRange(mesh.Vertices);
        foreach (ref var vertex in CollectionsMarshal.AsSpan(vertices)[first..])
        {
            vertex.Position = Vector3.Transform(vertex.Position, place);
            vertex.Normal = Unit(Vector3.TransformNormal(vertex.Normal, place));
            vertex.Hull = Unit(Vector3.TransformNormal(vertex.Hull, place));
        }
        // A mirrored place turns faces inside out.
        var (second, third) = place.GetDeterminant() < 0 ? (2, 1) : (1, 2);
        for (var i = 0; i + 2 < mesh.Indices.Length; i += 3)
        {
            indices.Add(first + mesh.Indices[i]);
            indices.Add(first + mesh.Indices[i + second]);
            indices.Add(first + mesh.Indices[i + third]);
        }
    }

    static Vector3 Unit(Vector3 v) => v.LengthSquared() > 1e-12f ? Vector3.Normalize(v) : v;
}
