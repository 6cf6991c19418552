namespace Engine;

public sealed class BallPart : Part
{
    public required Vector3 Size { get; init; }
    public float Soft { get; set; } = 1;
    public float Taper { get; set; }
    public float? Flat { get; set; }
    public int Seg { get; set; } = 10;
    public int Rows { get; set; }

    /// <summary>
    /// Returns the point of the surface at a longitude and latitude, in radians. Both are 0 at the front of the ball. Positive latitudes are on its
    /// upper half.
    /// </summary>
    public Vector3 Point(float lon, float lat)
    {
        var up = Soften(MathF.Sin(lat));
        var wide = Soften(MathF.Cos(lat)) * (1 + Taper * MathF.Sin(lat));
        var y = up;
        if (Flat is { } flat) y = MathF.Max(y, -flat);
        return new Vector3(wide * Soften(MathF.Sin(lon)), y, wide * Soften(MathF.Cos(lon))) * Size / 2;
    }

    float Soften(float value) =>
        Soft == 1 ? value : MathF.Abs(value) < 1e-6f ? 0 : MathF.CopySign(MathF.Pow(MathF.Abs(value), Soft), value);

    protected override Solid Build(BallPart? ball)
    {
        var solid = new Solid();
        var rows = Rows > 0 ? Rows : Math.Max(4, (int)MathF.Round(0.6f * Seg));
        var rings = new int[rows + 1][];
        for (var row = 0; row <= rows; row++)
        {
            var lat = MathF.PI * ((float)row / rows - 0.5f);
            rings[row] = row == 0 || row == rows
                ? solid.AddRing(Seg, _ => Point(0, lat) * Vector3.UnitY)
                : solid.AddRing(Seg, i => Point(MathF.Tau * i / Seg, lat));
        }
        solid.JoinAll(rings);
        return solid;
    }
}
