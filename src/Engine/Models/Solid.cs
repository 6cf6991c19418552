namespace Engine;

/// <summary>Points and the faces between them, before they are cut into triangles. The normal of a face is cross(b - a, c - a).</summary>
public sealed class Solid
{
    readonly List<int> corners = [];
    readonly List<int> starts = [0];

    public List<Vector3> Points { get; } = [];
    public int FaceCount => starts.Count - 1;

    public int Add(Vector3 point)
    {
        Points.Add(point);
        return Points.Count - 1;
    }

    public ReadOnlySpan<int> Face(int index) =>
        System.Runtime.InteropServices.CollectionsMarshal.AsSpan(corners)[starts[index]..starts[index + 1]];

    /// <summary>
    /// Adds a face. Leaves out repeated corners, which occur when a ring of points shrinks to a single point, for example at the tip of a cone.
    /// </summary>
    public void AddFace(params ReadOnlySpan<int> face)
    {
        var first = corners.Count;
        foreach (var corner in face)
        {
            if (corners.Count > first && corners[^1] == corner) continue;
            corners.Add(corner);
        }
        while (corners.Count > first + 1 && corners[^1] == corners[first]) corners.RemoveAt(corners.Count - 1);
        if (corners.Count - first < 3) corners.RemoveRange(first, corners.Count - first);
        else starts.Add(corners.Count);
    }

    /// <summary>
    /// Adds a ring of points, and returns their indices. If all points are at the same position, only adds a single one, and repeats its index.
    /// </summary>
    public int[] AddRing(int count, Func<int, Vector3> point)
    {
        var points = new Vector3[count];
        var spread = 0f;
        for (var i = 0; i < count; i++)
        {
            points[i] = point(i);
            spread = MathF.Max(spread, Vector3.DistanceSquared(points[i], points[0]));
        }
        var ring = new int[count];
        if (spread < 1e-10f) Array.Fill(ring, Add(points[0]));
        else for (var i = 0; i < count; i++) ring[i] = Add(points[i]);
        return ring;
    }

    /// <summary>
    /// Adds the faces between two rings. They face outwards if the points of each ring run from +z to +x, and the second ring is above the first.
    /// </summary>
    public void Join(int[] lower, int[] upper, bool closed = true)
    {
        for (var i = 0; i < (closed ? lower.Length : lower.Length - 1); i++)
        {
            var next = (i + 1) % lower.Length;
            AddFace(lower[i], lower[next], upper[next], upper[i]);
        }
    }

    public void JoinAll(IReadOnlyList<int[]> rings, bool closed = true)
    {
        for (var i = 1; i < rings.Count; i++) Join(rings[i - 1], rings[i], closed);
    }

    /// <summary>Closes one or both ends of a tube: 1 closes the first ring, 2 the last one, and 3 both.</summary>
    public void Close(IReadOnlyList<int[]> rings, int ends)
    {
        if ((ends & 1) != 0) AddFace([.. rings[0].Reverse()]);
        if ((ends & 2) != 0) AddFace(rings[^1]);
    }

    /// <summary>Returns the normal of a face. The length of the normal is twice the area of the face.</summary>
    public Vector3 FaceNormal(int index)
    {
        var face = Face(index);
        var sum = Vector3.Zero;
        var origin = Points[face[0]];
        for (var i = 2; i < face.Length; i++) sum += Vector3.Cross(Points[face[i - 1]] - origin, Points[face[i]] - origin);
        return sum;
    }
}
