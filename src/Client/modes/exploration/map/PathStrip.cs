namespace Client;

/// <summary>Draws a path between two sites by rotating and stretching a strip.</summary>
static class PathStrip
{
    static readonly int[] heights = [20, 145, -64, 118, -82];

    /// <summary>Returns how far a site is moved up or down, so that the path between the sites winds.</summary>
    public static Vector3 Offset(int site) => new(0, heights[site % heights.Length], 0);

    /// <summary>Returns the direction of a path in degrees from the x axis, from -180 to 180.</summary>
    public static float AngleOf(Vector3 way) => MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;

    /// <param name="way">The vector from the first site to the second.</param>
    /// <param name="strips">Sprites that start at the first site.</param>
    public static void Lay(Node turned, Vector3 way, params ReadOnlySpan<UISprite> strips)
    {
        turned.LocalAngles = new Vector3(0, 0, AngleOf(way));
        foreach (var strip in strips) strip.Width = (int)way.Length();
    }
}
