namespace Client;

/// <summary>
/// Checks whether a position on the screen is in certain areas of the world camera's view. Positions are fractions of the screen's size.
/// </summary>
static class ViewAreas
{
    // The corners of the inner area. A position outside it counts as off-centre.
    static readonly Vector3 LEFTTOP_VIEW_POINT = new(0.25f, 0.75f, 0), LEFTBOTTOM_VIEW_POINT = new(0.25f, 0.25f, 0);
    static readonly Vector3 RIGHTTOP_VIEW_POINT = new(0.75f, 0.75f, 0), RIGHTBOTTOM_VIEW_POINT = new(0.75f, 0.25f, 0);

    // The corners of the drag area. If the player drags an object out of this area, the camera moves.
    static readonly Vector3 EDGE_LEFTTOP_VIEW_POINT = new(0.1f, 0.9f, 0), EDGE_LEFTBOTTOM_VIEW_POINT = new(0.1f, 0.1f, 0);
    static readonly Vector3 EDGE_RIGHTTOP_VIEW_POINT = new(0.9f, 0.9f, 0), EDGE_RIGHTBOTTOM_VIEW_POINT = new(0.9f, 0.1f, 0);

    public static readonly Vector3 Middle = new(0.5f, 0.5f, 0);

    /// <summary>Whether a position is outside the inner area of the screen.</summary>
    /// <param name="crossing">The point where the line from the centre to the position leaves the area.</param>
    public static bool IsOffCentre(Vector3 point, out Vector3 crossing) =>
        MathToolsUtil.interRect(point, Middle, LEFTTOP_VIEW_POINT, LEFTBOTTOM_VIEW_POINT, RIGHTTOP_VIEW_POINT, RIGHTBOTTOM_VIEW_POINT, out crossing);

    /// <summary>Whether a position is outside the drag area.</summary>
    /// <param name="crossing">The point where the line from the centre to the position leaves the area.</param>
    public static bool IsAtEdge(Vector3 point, out Vector3 crossing) =>
        MathToolsUtil.interRect(point, Middle, EDGE_LEFTTOP_VIEW_POINT, EDGE_LEFTBOTTOM_VIEW_POINT, EDGE_RIGHTTOP_VIEW_POINT, EDGE_RIGHTBOTTOM_VIEW_POINT, out crossing);
}
