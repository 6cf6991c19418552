namespace Client;

/// <summary>Calculates intersections of lines, rectangles and polygons in a plane. Ignores the Z coordinate.</summary>
public static class MathToolsUtil
{
    public static bool intersect(Vector3 aa, Vector3 bb, Vector3 cc, Vector3 dd) =>
        MathF.Max(aa.X, bb.X) >= MathF.Min(cc.X, dd.X) && MathF.Max(aa.Y, bb.Y) >= MathF.Min(cc.Y, dd.Y) &&
        MathF.Max(cc.X, dd.X) >= MathF.Min(aa.X, bb.X) && MathF.Max(cc.Y, dd.Y) >= MathF.Min(aa.Y, bb.Y) &&
        mult(cc, bb, aa) * mult(bb, dd, aa) >= 0 && mult(aa, dd, cc) * mult(dd, bb, cc) >= 0;

    /// <summary>Returns a positive number if b is to the left of the line from c to a.</summary>
    static float mult(Vector3 a, Vector3 b, Vector3 c) => (a.X - c.X) * (b.Y - c.Y) - (b.X - c.X) * (a.Y - c.Y);

    /// <summary>Returns the intersection of two lines, each given by two points. The result is invalid if the lines are parallel.</summary>
    public static Vector3 Cross(Vector3 p1, Vector3 p2, Vector3 p3, Vector3 p4)
    {
        var (d1, d2) = (p2 - p1, p4 - p3);
        var l = d1.X * d2.Y - d1.Y * d2.X;
        var g = p1.X * d1.Y - p1.Y * d1.X;
        var h = p3.X * d2.Y - p3.Y * d2.X;
        return new Vector3((d1.X * h - d2.X * g) / l, (d1.Y * h - d2.Y * g) / l, 0);
    }

    /// <summary>
    /// Whether a line segment meets an edge of a rectangle, and where. Checks the upper edge first, then the lower, the left and the right one.
    /// </summary>
    public static bool interRect(Vector3 p1, Vector3 p2, Vector3 leftTop, Vector3 leftBottom, Vector3 rightTop, Vector3 rightBottom, out Vector3 crossing)
    {
        ReadOnlySpan<(Vector3 From, Vector3 To)> edges =
            [(leftTop, rightTop), (leftBottom, rightBottom), (leftBottom, leftTop), (rightBottom, rightTop)];
        foreach (var (from, to) in edges)
        {
            if (!intersect(p1, p2, from, to)) continue;
            crossing = Cross(p1, p2, from, to);
            return true;
        }
        crossing = default;
        return false;
    }

    /// <summary>
    /// Whether a point is inside a convex polygon that contains the origin. If the point is outside, also returns where the line from the point to
    /// the origin enters the polygon.
    /// </summary>
    public static bool IsPointInConvexPolygon(Vector2 point, Vector2[] polygon, out Vector2 crossing)
    {
        var position = new Vector3(point, 0);
        for (var i = 0; i < polygon.Length; i++)
        {
            var (from, to) = (new Vector3(polygon[i], 0), new Vector3(polygon[(i + 1) % polygon.Length], 0));
            if (!intersect(position, Vector3.Zero, from, to)) continue;
            crossing = Cross(position, Vector3.Zero, from, to).AsVector2();
            return false;
        }
        crossing = default;
        return true;
    }

    public static bool IsPointInPolygon(Vector2 point, Vector2[] polygon)
    {
        var inside = false;
        for (var i = 0; i < polygon.Length; i++)
        {
            var (a, b) = (polygon[i], polygon[(i + polygon.Length - 1) % polygon.Length]);
            if (a.Y > point.Y != b.Y > point.Y && point.X - a.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y)) inside = !inside;
        }
        return inside;
    }

    /// <summary>
    /// Whether two rectangles overlap. Each is given by its lower left corner and its size. Rectangles that only share an edge do not overlap.
    /// </summary>
    public static bool IsCollsionWithRect(float x1, float y1, float w1, float h1, float x2, float y2, float w2, float h2) =>
        x1 < x2 + w2 && x2 < x1 + w1 && y1 < y2 + h2 && y2 < y1 + h1;

    /// <summary>Whether two boxes overlap, seen from the front.</summary>
    public static bool IsCollsionWithBoxColliderUIXY(BoxCollider one, BoxCollider two)
    {
        var (a, b) = (Corner(one), Corner(two));
        return IsCollsionWithRect(a.X, a.Y, one.Size.X, one.Size.Y, b.X, b.Y, two.Size.X, two.Size.Y);
    }

    internal static Vector3 Corner(BoxCollider box)
    {
        var position = UIManager.Instance.wndLayer?.ToLocal(box.Node.Position) ?? box.Node.Position;
        return position + box.Center - box.Size / 2;
    }
}
