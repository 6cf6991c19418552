namespace Client;

/// <param name="distance">The distance from the start, along the trail.</param>
public readonly record struct PCTrailPoint(Vector3 Position, int PointNumber, float distance);

/// <summary>A flat ribbon through a list of points. Its arrays are created once, for the maximum number of points.</summary>
public sealed class PCTrail(int numPoints)
{
    readonly Vertex[] verticies = new Vertex[2 * numPoints];
    readonly int[] indicies = new int[6 * numPoints];

    public CircularBuffer<PCTrailPoint> Points { get; } = new(numPoints);
    public Mesh Mesh { get; } = new("trail");

    /// <param name="tileLength">The length after which the texture repeats along the trail. 0 stretches the texture over the whole trail.</param>
    /// <param name="widthScale">Half of the ribbon's width.</param>
    public void Build(float tileLength, float widthScale)
    {
        var count = Points.Count;
        if (count < 2)
        {
            (Mesh.Vertices, Mesh.Indices) = ([], []);
            Mesh.Changed();
            return;
        }
        for (var i = 0; i < count; i++)
        {
            var at = Math.Min(i, count - 2);
            var way = Vector3.Normalize(Points[at + 1].Position - Points[at].Position);
            var side = Vector3.Normalize(Vector3.Cross(way, -Vector3.UnitY)) * widthScale;
            Set(2 * i, Points[i], side, 0, tileLength);
            Set(2 * i + 1, Points[i], -side, 1, tileLength);
        }
        for (var m = 0; m < 2 * count - 2; m++)
        {
            // Reverses the order of the corners in every second triangle, so that all triangles face the same side.
            (indicies[3 * m], indicies[3 * m + 1], indicies[3 * m + 2]) = m % 2 == 0 ? (m, m + 1, m + 2) : (m + 2, m + 1, m);
        }
        // Moves unused vertices to the last point, where they are invisible.
        Array.Fill(verticies, verticies[2 * count - 1], 2 * count, verticies.Length - 2 * count);
        Array.Fill(indicies, 2 * count - 1, 3 * (2 * count - 2), indicies.Length - 3 * (2 * count - 2));
        (Mesh.Vertices, Mesh.Indices) = (verticies, indicies);
        Mesh.Changed();
    }

    void Set(int corner, PCTrailPoint point, Vector3 side, float v, float tileLength)
    {
        var u = tileLength > 0 ? point.distance / tileLength : (float)corner / Points.Count * 0.5f;
        verticies[corner] = new Vertex { Position = point.Position + side, Normal = -Vector3.UnitY, Uv = new Vector2(u, v), Color = Color.White, Weight = 255 };
    }
}
