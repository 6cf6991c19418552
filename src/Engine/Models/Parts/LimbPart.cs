namespace Engine;

public sealed class LimbPart : Part
{
    public Vector3 A { get; set; }
    public required Vector3 B { get; init; }
    public required Vector2 R { get; init; }
    public int Seg { get; set; } = 7;
    /// <summary>The shapes of the two ends: -1 open, 0 pointed, 1 round.</summary>
    public Vector2 Caps { get; set; } = Vector2.One;

    protected override Solid Build(BallPart? ball)
    {
        var solid = new Solid();
        var rings = new List<int[]>();
        var along = Vector3.Normalize(B - A);
        var front = Tube.FrontDirection(along, Vector3.UnitZ, Vector3.UnitX);

        // Adds the rings at both ends. The last two arguments are the ring's position along the limb, relative to the end, and the ring's radius.
        // Both are multiples of the limb's radius at this end. Positive positions are in the direction from A to B.
        if (Caps.X == 0) Ring(A, R.X, -0.5f, 0);
        if (Caps.X > 0) { Ring(A, R.X, -1, 0); Ring(A, R.X, -0.64f, 0.77f); }
        Ring(A, R.X, 0, 1);
        Ring(B, R.Y, 0, 1);
        if (Caps.Y > 0) { Ring(B, R.Y, 0.64f, 0.77f); Ring(B, R.Y, 1, 0); }
        if (Caps.Y == 0) Ring(B, R.Y, 0.5f, 0);
        solid.JoinAll(rings);
        return solid;

        void Ring(Vector3 end, float radius, float past, float wide) =>
            rings.Add(Tube.Ring(solid, end + along * past * radius, along, front, wide * radius, wide * radius, Seg, start: 0));
    }
}
