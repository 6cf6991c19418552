using System.Text.Json.Serialization;

namespace Engine;

public sealed class DecalPart : SurfacePart
{
    static readonly Dictionary<string, Vector2[]> shapes = new()
    {
        ["oval"] = Circle(10),
        ["dot"] = Circle(6),
        ["diamond"] = [new(0, 0.5f), new(0.5f, 0), new(0, -0.5f), new(-0.5f, 0)],
        ["bar"] = [new(-0.5f, 0.3f), new(-0.5f, -0.3f), new(0.5f, -0.5f), new(0.5f, 0.5f)],
    };

    [JsonPropertyName("on")] public string BallId { get; set; } = "skull";
    public Outline Shape { get; set; } = new("oval", null);
    public required Vector2 Size { get; init; }
    public float Yaw { get; set; }
    public float Pitch { get; set; }
    public float Spin { get; set; }
    public float Lift { get; set; } = 0.02f;

    public override string Base => BallId;
    public override float DefaultInk => 0;

    protected override Solid Build(BallPart? ball)
    {
        var solid = new Solid();
        var outline = Shape.Points ?? shapes.GetValueOrDefault(Shape.Name!)
            ?? throw new ArtException($"{Place}: there is no decal shape \"{Shape.Name}\"");
        var ring = Array.ConvertAll(Polygon.ToCounterclockwise(outline), p => solid.Add(ProjectOntoBall(ball!, p)));
        if (Shape.IsRound && MathF.Max(Size.X, Size.Y) >= 0.16f)
        {
            var middle = solid.Add(ProjectOntoBall(ball!, Vector2.Zero));
            for (var i = 0; i < ring.Length; i++) solid.AddFace(ring[i], ring[(i + 1) % ring.Length], middle);
        }
        else solid.AddFace(ring);
        return solid;
    }

    Vector3 ProjectOntoBall(BallPart ball, Vector2 point)
    {
        var (sin, cos) = MathF.SinCos(Spin * Angles.ToRadians);
        point *= Size;
        point = new Vector2(point.X * cos - point.Y * sin, point.X * sin + point.Y * cos);
        var pitch = Pitch * Angles.ToRadians;
        var lat = pitch + point.Y / (ball.Size.Y / 2);
        var lon = Yaw * Angles.ToRadians + point.X / (ball.Size.X / 2 * MathF.Max(0.4f, MathF.Cos(lat)));
        return ball.Point(lon, lat) * (1 + Lift) + ball.At;
    }

    static Vector2[] Circle(int count)
    {
        var points = new Vector2[count];
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / count);
            points[i] = new Vector2(cos, sin) / 2;
        }
        return points;
    }
}

/// <summary>The name of a predefined shape, or the points of a custom one.</summary>
public sealed record Outline(string? Name, Vector2[]? Points)
{
    public bool IsRound => Name is "oval" or "dot";
}
