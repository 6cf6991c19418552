namespace Engine;

public sealed class LockPart : Part
{
    /// <summary>The points along the lock of hair. Each has x, y, z, half the width and, optionally, half the thickness.</summary>
    public required float[][] Path { get; init; }
    public float Thin { get; set; } = 0.5f;
    public int Sub { get; set; } = 2;
    public int Seg { get; set; } = 6;
    public Vector3 Round { get; set; }
    public int Ends { get; set; } = 2;

    protected override Solid Build(BallPart? ball)
    {
        var knots = Array.ConvertAll(Path, p => p.Length switch
        {
            4 => new Tube.Knot(new Vector3(p[0], p[1], p[2]), p[3], p[3] * Thin),
            5 => new Tube.Knot(new Vector3(p[0], p[1], p[2]), p[3], p[4]),
            _ => throw new ArtException($"{Place}: a path point has {p.Length} numbers instead of 4 or 5"),
        });
        return Tube.Along(Tube.Smooth(knots, Sub), Round, Seg, Ends);
    }
}
