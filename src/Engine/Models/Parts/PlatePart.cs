namespace Engine;

public sealed class PlatePart : Part
{
    public required Vector2[] Outline { get; init; }
    public bool MirrorOutline { get; set; }
    public required float Depth { get; init; }
    public float Bevel { get; set; }
    public bool Sharp { get; set; }
    public float Curve { get; set; }

    public override float DefaultCrease => 30;

    protected override Solid Build(BallPart? ball)
    {
        var solid = new Solid();
        var rim = Polygon.ToCounterclockwise(MirrorOutline ? Whole() : Outline);
        var face = Bevel > 0 ? Polygon.Inset(rim, Bevel) : rim;
        var half = Depth / 2;

        var rings = new List<int[]> { Ring(face, -half) };
        if (Sharp) rings.Add(Ring(rim, 0));
        else if (Bevel > 0)
        {
            var side = MathF.Max(half - Bevel, half * 0.3f);
            rings.Add(Ring(rim, -side));
            rings.Add(Ring(rim, side));
        }
        rings.Add(Ring(face, half));
        solid.JoinAll(rings);
        solid.Close(rings, 3);
        return solid;

        int[] Ring(Vector2[] outline, float z) =>
            Array.ConvertAll(outline, p => solid.Add(new Vector3(p, z - Curve * p.X * p.X)));
    }

    /// <summary>Returns the outline with its mirrored half. Points on the centre line are not repeated.</summary>
    Vector2[] Whole()
    {
        var other = Outline.Reverse().Where(p => MathF.Abs(p.X) > 1e-5f).Select(p => new Vector2(-p.X, p.Y));
        return [.. Outline, .. other];
    }
}
