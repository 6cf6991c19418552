namespace Engine;

static class Tube
{
    public readonly record struct Knot(Vector3 Point, float Width, float Thick)
    {
        public static Knot Lerp(Knot a, Knot b, float t) =>
            new(Vector3.Lerp(a.Point, b.Point, t), float.Lerp(a.Width, b.Width, t), float.Lerp(a.Thick, b.Thick, t));
    }

    /// <summary>
    /// Returns the direction perpendicular to the tube that is closest to the wanted direction. If the wanted direction runs along the tube, uses the
    /// alternative direction instead.
    /// </summary>
    public static Vector3 FrontDirection(Vector3 along, Vector3 wanted, Vector3 otherwise)
    {
        var front = wanted - along * Vector3.Dot(wanted, along);
        if (front.LengthSquared() < 1e-6f) front = otherwise - along * Vector3.Dot(otherwise, along);
        return Vector3.Normalize(front);
    }

    /// <param name="start">The angle of the ring's first point, in radians from the front.</param>
    public static int[] Ring(Solid solid, Vector3 middle, Vector3 along, Vector3 front, float width, float thick, int seg, float start)
    {
        var side = Vector3.Cross(along, front);
        return solid.AddRing(seg, i =>
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / seg + start);
            return middle + front * (cos * thick) + side * (sin * width);
        });
    }

    /// <summary>
    /// Builds a tube through the knots. If the tube is flattened, like a lock of hair, its broad side faces away from the point
    /// <paramref name="round"/>.
    /// </summary>
    public static Solid Along(IReadOnlyList<Knot> knots, Vector3 round, int seg, int ends)
    {
        var solid = new Solid();
        var rings = new int[knots.Count][];
        var front = Vector3.Zero;
        for (var i = 0; i < rings.Length; i++)
        {
            var along = Vector3.Normalize(knots[Math.Min(i + 1, rings.Length - 1)].Point - knots[Math.Max(i - 1, 0)].Point);
            var away = knots[i].Point - round;
            away -= along * Vector3.Dot(away, along);
            if (away.Length() < 0.01f) away = front;
            // Keeps the front from flipping to the other side between two rings.
            if (front != Vector3.Zero && Vector3.Dot(away, front) < 0) away = -away;
            front = FrontDirection(along, away, front == Vector3.Zero ? Vector3.UnitZ : front);
            // Starts each ring at its side, so that a tube with six sides has a flat face at the front instead of an edge.
            rings[i] = Ring(solid, knots[i].Point, along, front, knots[i].Width, knots[i].Thick, seg, MathF.PI / 2);
        }
        solid.JoinAll(rings);
        solid.Close(rings, ends);
        return solid;
    }

    public static List<Knot> Smooth(IReadOnlyList<Knot> knots, int steps)
    {
        var smooth = new List<Knot>();
        for (var i = 0; i + 1 < knots.Count; i++)
        {
            var (a, b, c, d) = (knots[Math.Max(i - 1, 0)], knots[i], knots[i + 1], knots[Math.Min(i + 2, knots.Count - 1)]);
            for (var step = 0; step < steps; step++)
            {
                var t = (float)step / steps;
                smooth.Add(new Knot(
                    new Vector3(CatmullRom(a.Point.X, b.Point.X, c.Point.X, d.Point.X, t),
                        CatmullRom(a.Point.Y, b.Point.Y, c.Point.Y, d.Point.Y, t), CatmullRom(a.Point.Z, b.Point.Z, c.Point.Z, d.Point.Z, t)),
                    MathF.Max(0, CatmullRom(a.Width, b.Width, c.Width, d.Width, t)),
                    MathF.Max(0, CatmullRom(a.Thick, b.Thick, c.Thick, d.Thick, t))));
            }
        }
        smooth.Add(knots[^1]);
        return smooth;
    }

    static float CatmullRom(float a, float b, float c, float d, float t) =>
        0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
}
