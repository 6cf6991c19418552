namespace Engine;

/// <summary>Merges the many small meshes of a static scene into a few large ones when it is loaded.</summary>
public static class StaticMerge
{
    /// <summary>The side length of the squares within which meshes are merged. Cameras can still skip squares that are out of view.</summary>
    const float SquareSize = 24;

    readonly record struct MergeKey(Material? Material, Layer Layer, bool CastsShadow, float GroundHeight, bool BendsInWind, int X, int Z);

    /// <summary>Merges all live mesh views at or below a node, and disables them. Nodes and other components stay.</summary>
    public static void Merge(Node root)
    {
        var groups = root.GetAll<MeshView>()
            .Where(v => v is { Mesh: not null, IsLive: true } and not SkinView)
            .GroupBy(KeyOf);
        foreach (var group in groups.ToArray())
        {
            var views = group.ToArray();
            if (views.Length > 1) Merge(root, group.Key, views);
        }
    }

    static MergeKey KeyOf(MeshView view)
    {
        // Finds the square by the centre of the mesh, not by the position of its node. All meshes of a large scene can have their nodes at the same
        // position.
        var center = Vector3.Transform(view.Mesh!.Bounds.Center, view.Node.Matrix);
        return new MergeKey(view.Material, view.Node.Layer, view.CastsShadow, view.GroundHeight, view.Mesh.BendsInWind,
            (int)MathF.Floor(center.X / SquareSize), (int)MathF.Floor(center.Z / SquareSize));
    }

    static void Merge(Node root, MergeKey kind, MeshView[] views)
    {
        if (!Matrix4x4.Invert(root.Matrix, out var toRoot)) return;
        var mesh = MeshBuilder.Merge($"{root.Name} merged", [.. views.Select(view => (view.Mesh!, view.Node.Matrix * toRoot))]);
        foreach (var view in views) view.Enabled = false;
        var node = new Node("merged", root) { Layer = kind.Layer };
        node.Add(new MeshView { Mesh = mesh, Material = kind.Material, CastsShadow = kind.CastsShadow, GroundHeight = kind.GroundHeight });
    }
}
