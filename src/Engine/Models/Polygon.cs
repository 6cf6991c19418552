namespace Engine;

public static class Polygon
{
    /// <summary>Cuts a face into triangles by ear clipping.</summary>
    /// <param name="names">The vertex index for each corner of the face.</param>
    public static void Cut(IReadOnlyList<Vector3> points, ReadOnlySpan<int> face, Vector3 normal, ReadOnlySpan<int> names, List<int> triangles)
    {
        if (face.Length == 3)
        {
            triangles.AddRange(names[..3]);
            return;
        }
        var left = new List<int>(face.Length);
        for (var i = 0; i < face.Length; i++) left.Add(i);
        while (left.Count > 3)
        {
            var ear = BestEar(points, face, normal, left);
            triangles.Add(names[left[(ear + left.Count - 1) % left.Count]]);
            triangles.Add(names[left[ear]]);
            triangles.Add(names[left[(ear + 1) % left.Count]]);
            left.RemoveAt(ear);
        }
        foreach (var i in left) triangles.Add(names[i]);
    }

    /// <summary>
    /// Returns the corner whose two neighbours are closest to each other, since cutting it off gives the shortest cut. Ignores corners that are
    /// concave, or whose triangle contains another point.
    /// </summary>
    static int BestEar(IReadOnlyList<Vector3> points, ReadOnlySpan<int> face, Vector3 normal, List<int> left)
    {
        var best = 0;
        var shortest = float.MaxValue;
        for (var i = 0; i < left.Count; i++)
        {
            var a = points[face[left[(i + left.Count - 1) % left.Count]]];
            var b = points[face[left[i]]];
            var c = points[face[left[(i + 1) % left.Count]]];
            var length = Vector3.DistanceSquared(a, c);
            if (length >= shortest || Side(a, b, c, normal) <= 0 || ContainsAnyPoint(points, face, normal, left, i, a, b, c)) continue;
            shortest = length;
            best = i;
        }
        return best;
    }

    static bool ContainsAnyPoint(IReadOnlyList<Vector3> points, ReadOnlySpan<int> face, Vector3 normal, List<int> left, int ear, Vector3 a, Vector3 b, Vector3 c)
    {
        for (var i = 2; i < left.Count - 1; i++)
        {
            var p = points[face[left[(ear + i) % left.Count]]];
            if (Side(a, b, p, normal) >= 0 && Side(b, c, p, normal) >= 0 && Side(c, a, p, normal) >= 0) return true;
        }
        return false;
    }

    static float Side(Vector3 a, Vector3 b, Vector3 c, Vector3 normal) => Vector3.Dot(Vector3.Cross(b - a, c - a), normal);

    public static Vector2[] ToCounterclockwise(IReadOnlyList<Vector2> outline)
    {
        var area = 0f;
        for (var i = 0; i < outline.Count; i++)
        {
            var (a, b) = (outline[i], outline[(i + 1) % outline.Count]);
            area += a.X * b.Y - a.Y * b.X;
        }
        return area < 0 ? [.. outline.Reverse()] : [.. outline];
    }

    /// <summary>
    /// Returns the outline, moved inwards by a distance, or outwards if the distance is negative. Sharp corners move by at most three times the
    /// distance.
    /// </summary>
    public static Vector2[] Inset(Vector2[] outline, float distance)
    {
        var inner = new Vector2[outline.Length];
        for (var i = 0; i < outline.Length; i++)
        {
            var before = InwardNormal(outline[(i + outline.Length - 1) % outline.Length], outline[i]);
            var after = InwardNormal(outline[i], outline[(i + 1) % outline.Length]);
            var middle = before + after;
            var reach = MathF.Max(middle.LengthSquared() / 2, 0.33f);
            inner[i] = outline[i] + middle / reach * distance;
        }
        return inner;
    }

    static Vector2 InwardNormal(Vector2 a, Vector2 b)
    {
        var along = b - a;
        var length = along.Length();
        return length < 1e-9f ? Vector2.Zero : new Vector2(-along.Y, along.X) / length;
    }
}
