namespace Engine;

/// <summary>A strand of hair on the surface of the head. Values with three numbers are for the root, the middle and the tip.</summary>
public sealed class StrandPart : SurfacePart
{
    const float Thickness = 0.45f;

    public required Vector3 Yaw { get; init; }
    public required Vector3 Pitch { get; init; }
    public Vector3 Off { get; set; } = Vector3.One;
    public required Vector3 W { get; init; }
    public int Steps { get; set; } = 3;
    public int Seg { get; set; } = 4;

    public override string Base => "skull";

    protected override Solid Build(BallPart? ball)
    {
        var knots = new Tube.Knot[Steps + 1];
        for (var i = 0; i <= Steps; i++)
        {
            var t = (float)i / Steps;
            var width = MathF.Max(0, Through(W, t));
            var point = ball!.Point(Through(Yaw, t) * Angles.ToRadians, Through(Pitch, t) * Angles.ToRadians);
            knots[i] = new Tube.Knot(point * Through(Off, t) + ball.At, width, width * Thickness);
        }
        return Tube.Along(knots, ball!.At, Seg, ends: 2);
    }

    static float Through(Vector3 v, float t) =>
        t < 0.5f ? float.Lerp(v.X, v.Y, t * 2) : float.Lerp(v.Y, v.Z, t * 2 - 1);
}
