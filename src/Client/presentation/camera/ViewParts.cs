using System.Numerics;

namespace Client;

/// <summary>Parts of the picture that the world camera takes. Places in it are shares of the screen.</summary>
static class ViewParts
{
    // What the player looks at stands within these.
    static readonly Vector3 LEFTTOP_VIEW_POINT = new(0.25f, 0.75f, 0), LEFTBOTTOM_VIEW_POINT = new(0.25f, 0.25f, 0);
    static readonly Vector3 RIGHTTOP_VIEW_POINT = new(0.75f, 0.75f, 0), RIGHTBOTTOM_VIEW_POINT = new(0.75f, 0.25f, 0);

    // Outside these a finger that carries something moves the camera.
    static readonly Vector3 EDGE_LEFTTOP_VIEW_POINT = new(0.1f, 0.9f, 0), EDGE_LEFTBOTTOM_VIEW_POINT = new(0.1f, 0.1f, 0);
    static readonly Vector3 EDGE_RIGHTTOP_VIEW_POINT = new(0.9f, 0.9f, 0), EDGE_RIGHTBOTTOM_VIEW_POINT = new(0.9f, 0.1f, 0);

    public static readonly Vector3 Middle = new(0.5f, 0.5f, 0);

    /// <summary>Whether a place lies outside the inner part.</summary>
    /// <param name="crossing">Where the way from the middle to the place leaves that part.</param>
    public static bool IsOffCentre(Vector3 place, out Vector3 crossing) =>
        MathToolsUtil.interRect(place, Middle, LEFTTOP_VIEW_POINT, LEFTBOTTOM_VIEW_POINT, RIGHTTOP_VIEW_POINT, RIGHTBOTTOM_VIEW_POINT, out crossing);

    /// <summary>The same for the larger part in which a finger leaves the camera alone.</summary>
    public static bool IsAtEdge(Vector3 place, out Vector3 crossing) =>
        MathToolsUtil.interRect(place, Middle, EDGE_LEFTTOP_VIEW_POINT, EDGE_LEFTBOTTOM_VIEW_POINT, EDGE_RIGHTTOP_VIEW_POINT, EDGE_RIGHTBOTTOM_VIEW_POINT, out crossing);
}
