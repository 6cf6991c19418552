namespace Engine;

/// <summary>A flat disc on the ground that fades towards its edge, such as a shadow or the light of a lamp.</summary>
/// <param name="Rings">The opacity at several distances from the centre. Distances are relative to the disc's radius. The first one is 0, the centre.</param>
sealed record SoftDisc(Color Color, int Corners, params (float Distance, float Alpha)[] Rings)
{
    public void AddTo(MeshBuilder builder, Vector3 center, float radius, float opacity = 1)
    {
        var first = builder.AddPoint(center, Color.WithAlpha(Rings[0].Alpha * opacity));
        for (var ring = 1; ring < Rings.Length; ring++)
        {
            for (var i = 0; i < Corners; i++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * i / Corners);
                var position = center + new Vector3(sin, 0, cos) * radius * Rings[ring].Distance;
                var point = builder.AddPoint(position, Color.WithAlpha(Rings[ring].Alpha * opacity));
                var next = first + 1 + (ring - 1) * Corners + (i + 1) % Corners;
                if (ring == 1)
                {
                    builder.AddTriangle(first, point, next);
                    continue;
                }
                builder.AddTriangle(point - Corners, point, next);
                builder.AddTriangle(point - Corners, next, next - Corners);
            }
        }
    }
}
