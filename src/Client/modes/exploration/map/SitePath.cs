using System.Numerics;

namespace Client;

/// <summary>A way between two sites of a map, as a strip that is turned and stretched.</summary>
static class SitePath
{
    static readonly int[] heights = [20, 145, -64, 118, -82];

    /// <summary>How far a site of a winding way stands above its middle.</summary>
    public static Vector3 Offset(int site) => new(0, heights[site % heights.Length], 0);

    /// <summary>Degrees from the x axis, up to half a turn either way.</summary>
    public static float AngleOf(Vector3 way) => MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;

    /// <param name="way">From one site to the other.</param>
    /// <param name="strips">Each begins at the first site.</param>
    public static void Lay(Node turned, Vector3 way, params ReadOnlySpan<UISprite> strips)
    {
        turned.LocalAngles = new Vector3(0, 0, AngleOf(way));
        foreach (var strip in strips) strip.Width = (int)way.Length();
    }
}
