namespace Engine;

/// <summary>
/// A road or stream: a smooth curve through some points, with slightly uneven edges. In recipes, it is a list of numbers: half the width, then x and
/// z of each point.
/// </summary>
sealed class PathStrip
{
    const int StepsPerPoint = 10;
    const float WidthVariation = 0.12f;

    readonly Vector2[] middle;
    readonly Vector2[] left;
    readonly Vector2[] right;

    public PathStrip(float[] path, ref Dice dice)
    {
        middle = [.. Steps(path)];
        (left, right) = (new Vector2[middle.Length], new Vector2[middle.Length]);
        // Each point of the recipe has a random width on either side. Between these points, the width changes gradually.
        var widths = new Vector2[middle.Length / StepsPerPoint + 2];
        for (var i = 0; i < widths.Length; i++)
            widths[i] = new Vector2(dice.Within(1 - WidthVariation, 1 + WidthVariation), dice.Within(1 - WidthVariation, 1 + WidthVariation));
        for (var i = 0; i < middle.Length; i++)
        {
            var along = Vector2.Normalize(middle[Math.Min(i + 1, middle.Length - 1)] - middle[Math.Max(i - 1, 0)]);
            var aside = new Vector2(-along.Y, along.X) * path[0];
            var width = Vector2.Lerp(widths[i / StepsPerPoint], widths[i / StepsPerPoint + 1], i % StepsPerPoint / (float)StepsPerPoint);
            (left[i], right[i]) = (aside * width.X, -aside * width.Y);
        }
    }

    /// <summary>Returns the points of the curve, with ten steps from each given point to the next.</summary>
    public static IEnumerable<Vector2> Steps(float[] path) =>
        Tube.Smooth([.. path.Skip(1).Chunk(2).Select(static point => new Tube.Knot(new Vector3(point[0], 0, point[1]), 0, 0))], StepsPerPoint)
            .Select(static knot => new Vector2(knot.Point.X, knot.Point.Z));

    public void AddTo(MeshBuilder builder, float height, float scale, Color color)
    {
        for (var i = 0; i + 1 < middle.Length; i++)
        {
            builder.AddPolygon(height, color, middle[i] + left[i] * scale, middle[i + 1] + left[i + 1] * scale,
                middle[i + 1] + right[i + 1] * scale, middle[i] + right[i] * scale);
        }
    }
}
