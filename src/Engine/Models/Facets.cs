namespace Engine;

public sealed class Facets
{
    public readonly record struct Corner(Vector3 Position, Vector3 Normal, Vector3 OutlineNormal);

    public required Corner[] Corners { get; init; }
    public required int[] Indices { get; init; }

    /// <summary>
    /// Cuts a solid into triangles. Faces that meet at less than the crease angle, in degrees, are shaded smoothly. Others have a visible edge.
    /// </summary>
    public static Facets Of(Solid solid, float crease)
    {
        var limit = MathF.Cos(crease * Angles.ToRadians);
        var faces = new Vector3[solid.FaceCount];
        var units = new Vector3[solid.FaceCount];
        var facesAt = new List<int>[solid.Points.Count];
        for (var f = 0; f < faces.Length; f++)
        {
            faces[f] = solid.FaceNormal(f);
            units[f] = SafeNormalize(faces[f]);
            foreach (var point in solid.Face(f)) (facesAt[point] ??= []).Add(f);
        }

        var corners = new List<Corner>();
        var indices = new List<int>();
        var made = new List<int>[solid.Points.Count];
        Span<int> cut = stackalloc int[64];
        for (var f = 0; f < faces.Length; f++)
        {
            var face = solid.Face(f);
            if (face.Length > cut.Length) cut = new int[face.Length];
            for (var i = 0; i < face.Length; i++)
            {
                var normal = Vector3.Zero;
                foreach (var other in facesAt[face[i]])
                {
                    if (other == f || Vector3.Dot(units[f], units[other]) > limit) normal += faces[other];
                }
                cut[i] = CornerAt(face[i], SafeNormalize(normal));
            }
            Polygon.Cut(solid.Points, face, units[f], cut, indices);
        }
        return new Facets { Corners = [.. corners], Indices = [.. indices] };

        int CornerAt(int point, Vector3 normal)
        {
            var known = made[point] ??= [];
            foreach (var index in known)
            {
                if (Vector3.Dot(corners[index].Normal, normal) > 0.9999f) return index;
            }
            var hull = Vector3.Zero;
            foreach (var f in facesAt[point]) hull += units[f];
            known.Add(corners.Count);
            corners.Add(new Corner(solid.Points[point], normal, SafeNormalize(hull)));
            return corners.Count - 1;
        }
    }

    static Vector3 SafeNormalize(Vector3 v)
    {
        var length = v.Length();
        return length < 1e-12f ? Vector3.UnitY : v / length;
    }
}
