namespace Engine;

public sealed class BoxPart : Part
{
    public required Vector3 Size { get; init; }
    public float Bevel { get; set; }
    public Vector2 Taper { get; set; } = Vector2.One;

    public override float DefaultCrease => 30;

    protected override Solid Build(BallPart? ball)
    {
        var solid = new Solid();
        var half = Size / 2;
        var bevel = MathF.Min(Bevel, 0.98f * MathF.Min(half.X, MathF.Min(half.Y, half.Z)));

        // Creates three points for each corner, one for each face that meets there. Without a bevel, all three are at the same position.
        var points = new int[8, 3];
        for (var corner = 0; corner < 8; corner++)
        {
            var sign = Sign(corner);
            if (bevel <= 0)
            {
                points[corner, 0] = points[corner, 1] = points[corner, 2] = solid.Add(ApplyTaper(half * sign));
                continue;
            }
            for (var axis = 0; axis < 3; axis++)
            {
                var inset = new Vector3(bevel);
                inset[axis] = 0;
                points[corner, axis] = solid.Add(ApplyTaper((half - inset) * sign));
            }
        }

        for (var axis = 0; axis < 3; axis++)
        {
            var (u, v) = ((axis + 1) % 3, (axis + 2) % 3);
            for (var side = 0; side < 2; side++)
            {
                var (a, b, c, d) = (side << axis, side << axis | 1 << u, side << axis | 1 << u | 1 << v, side << axis | 1 << v);
                Add(solid, side == 1, points[a, axis], points[b, axis], points[c, axis], points[d, axis]);
            }
            if (bevel <= 0) continue;
            // Adds the bevels of the four edges that run along an axis. Each bevel connects two faces of the box.
            for (var edge = 0; edge < 4; edge++)
            {
                var low = (edge & 1) << u | (edge >> 1) << v;
                var high = low | 1 << axis;
                Add(solid, (edge is 1 or 2), points[low, u], points[high, u], points[high, v], points[low, v]);
            }
        }
        if (bevel <= 0) return solid;
        for (var corner = 0; corner < 8; corner++)
        {
            var sign = Sign(corner);
            Add(solid, sign.X * sign.Y * sign.Z > 0, points[corner, 0], points[corner, 1], points[corner, 2]);
        }
        return solid;
    }

    static void Add(Solid solid, bool forward, params ReadOnlySpan<int> face)
    {
        if (forward)
        {
            solid.AddFace(face);
            return;
        }
        var turned = face.ToArray();
        Array.Reverse(turned);
        solid.AddFace(turned);
    }

    static Vector3 Sign(int corner) => new((corner & 1) * 2 - 1, (corner >> 1 & 1) * 2 - 1, (corner >> 2 & 1) * 2 - 1);

    Vector3 ApplyTaper(Vector3 p)
    {
        var up = p.Y / Size.Y + 0.5f;
        return new Vector3(p.X * float.Lerp(1, Taper.X, up), p.Y, p.Z * float.Lerp(1, Taper.Y, up));
    }
}
