namespace Engine;

public sealed class LathePart : Part
{
    /// <summary>The outline that is rotated around the vertical axis: the radius and height of each point, from bottom to top.</summary>
    public required Vector2[] Profile { get; init; }
    public int Seg { get; set; } = 10;
    public float Squash { get; set; } = 1;
    public float From { get; set; }
    public float Arc { get; set; } = 360;
    public float Jag { get; set; }
    public int Ends { get; set; }

    protected override Solid Build(BallPart? ball)
    {
        var solid = new Solid();
        var closed = MathF.Abs(Arc) >= 360;
        var rings = new int[Profile.Length][];
        for (var row = 0; row < rings.Length; row++)
        {
            var (radius, y) = (Profile[row].X, Profile[row].Y);
            var hem = row == 0 ? Jag : 0;
            rings[row] = solid.AddRing(closed ? Seg : Seg + 1, i =>
            {
                var angle = (From + Arc * i / Seg) * Angles.ToRadians;
                return new Vector3(radius * MathF.Sin(angle), y + JagHeight(i) * hem, radius * MathF.Cos(angle) * Squash);
            });
        }
        solid.JoinAll(rings, closed);
        solid.Close(rings, Ends);
        return solid;
    }

    static float JagHeight(int i) => (i % 2 == 1 ? 1 : 0) + (i % 3 == 2 ? 0.4f : 0);
}
