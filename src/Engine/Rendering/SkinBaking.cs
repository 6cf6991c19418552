namespace Engine;

public static class SkinBaking
{
    /// <summary>
    /// Adds the view's mesh, in its current pose, to another mesh. The given position and rotation are those that the other mesh has in the world.
    /// </summary>
    public static void Bake(this SkinView view, Mesh into, Vector3 position, Quaternion rotation)
    {
        if (view.Mesh is not { } body) return;
        var toSpace = Matrix4x4.CreateTranslation(-position) * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(rotation));
        var bones = new Matrix4x4[view.Bones.Length];
        for (var i = 0; i < bones.Length; i++) bones[i] = view.BindPoses[i] * view.Bones[i].Matrix * toSpace;

        var first = into.Vertices.Length;
        var vertices = new Vertex[first + body.Vertices.Length];
        into.Vertices.CopyTo(vertices, 0);
        for (var i = 0; i < body.Vertices.Length; i++) vertices[first + i] = Pose(body.Vertices[i], bones);
        into.Vertices = vertices;
        into.Indices = [.. into.Indices, .. body.Indices.Select(index => first + index)];
        into.Changed();
    }

    /// <summary>Returns the distance along a world-space ray to the body in its current pose, or null if the ray misses it.</summary>
    public static float? Hit(this SkinView view, in Ray ray)
    {
        var body = new Mesh();
        view.Bake(body, Vector3.Zero, Quaternion.Identity);
        return body.Hit(ray, Matrix4x4.Identity);
    }

    static Vertex Pose(Vertex vertex, Matrix4x4[] bones)
    {
        var matrix = Matrix4x4.Lerp(bones[vertex.Bone2], bones[vertex.Bone], vertex.Weight / 255f);
        vertex.Position = Vector3.Transform(vertex.Position, matrix);
        vertex.Normal = Vector3.Normalize(Vector3.TransformNormal(vertex.Normal, matrix));
        vertex.OutlineNormal = Vector3.Normalize(Vector3.TransformNormal(vertex.OutlineNormal, matrix));
        return vertex;
    }
}
