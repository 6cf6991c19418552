namespace Engine;

/// <summary>
/// A road or stream: a smooth curve through some points, with slightly uneven edges. Recipes give half the width, then x and z of each point.
/// </summary>
sealed class PathStrip
{
    const int StepsPerPoint = 10;
    const float Waver = 0.12f;

    readonly Vector2[] middle;
    readonly Vector2[] left;
    readonly Vector2[] right;

    public PathStrip(float[] way, ref Dice dice)
    {
        middle = [.. Steps(way)];
        (left, right) = (new Vector2[middle.Length], new Vector2[middle.Length]);
        // The width changes slowly: each point of the recipe has a random width on either side.
        var widths = new Vector2[middle.Length / StepsPerPoint + 2];
        for (var i = 0; i < widths.Length; i++) widths[i] = new Vector2(dice.Within(1 - Waver, 1 + Waver), dice.Within(1 - Waver, 1 + Waver));
        for (var i = 0; i < middle.Length; i++)
        {
            var along = Vector2.Normalize(middle[Math.Min(i + 1, middle.Length - 1)] - middle[Math.Max(i - 1, 0)]);
            var aside = new Vector2(-along.Y, along.X) * way[0];
            var width = Vector2.Lerp(widths[i / StepsPerPoint], widths[i / StepsPerPoint + 1], i % StepsPerPoint / (float)StepsPerPoint);
            (left[i], right[i]) = (aside * width.X, -aside * width.Y);
        }
    }

    /// <summary>Returns the points of the curve, with ten steps from each given point to the next.</summary>
    public static IEnumerable<Vector2> Steps(float[] way)
    {
        var count = (way.Length - 1) / 2;
        for (var i = 0; i + 1 < count; i++)
        {
            for (var step = 0; step < StepsPerPoint; step++)
                yield return Curved(At(i - 1), At(i), At(i + 1), At(i + 2), step / (float)StepsPerPoint);
        }
        yield return At(count - 1);

        Vector2 At(int point)
        {
            point = Math.Clamp(point, 0, count - 1);
            return new Vector2(way[1 + 2 * point], way[2 + 2 * point]);
        }
    }

    /// <summary>Interpolates between the second and the third of four points. The curve continues smoothly in the next section.</summary>
    static Vector2 Curved(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float t) => 0.5f *
        (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);

    public void AddTo(MeshBuilder pile, float height, float scale, Color color)
    {
        for (var i = 0; i + 1 < middle.Length; i++)
        {
            pile.AddFlat(height, color, middle[i] + left[i] * scale, middle[i + 1] + left[i + 1] * scale,
                middle[i + 1] + right[i + 1] * scale, middle[i] + right[i] * scale);
        }
    }
}
