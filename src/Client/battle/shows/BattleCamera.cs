namespace Client;

/// <summary>The positions and moves of the camera in battles. The positions are nodes of the battle's scene.</summary>
static class BattleCamera
{
    public const string Near = "MapPoints/Camera1", Fight = "MapPoints/Camera2", Friends = "MapPoints/Camera3", Enemies = "MapPoints/Camera4", Defeat = "MapPoints/Lost";

    const string Focus = "Focus";
    const float UsualHeight = 2;

    static Node? FindPoint(string path) => BattleManager.Instance.p_battleposGo?.Find(path);

    public static void Jump(string path)
    {
        if (FindPoint(path) is { } point)
            CameraManager.Instance.setConstentCameraPos(point.Position, point.WorldAngles, CameraManager.Instance.getCurCameraData().m_fFieldOfView);
    }

    public static void MoveTo(string path, float seconds)
    {
        if (FindPoint(path) is { } point) CameraManager.Instance.setMoveTo(point.Position, point.WorldAngles, seconds, null);
    }

    /// <summary>In degrees. The winners face the camera.</summary>
    public const float WinnerYaw = 172;

    const float RowGap = 1.5f, RowDepth = 0.7f;

    /// <summary>
    /// Returns a winner's position in the row. Every second winner is a step further back, so that the winners do not hide each other. The row is in
    /// the middle of the field, because bushes and rocks at the sides could hide the winners.
    /// </summary>
    public static Vector3 WinnerPosition(int index, int count) => new((index - (count - 1) / 2f) * RowGap, 0, index % 2 * RowDepth);

    const string WinCamera = "MapPoints/WinCamera";

    /// <summary>Moves the camera around the winners, on a random path.</summary>
    /// <param name="count">The number of positions in the formation. More positions need a wider path.</param>
    public static void CircleWinners(int count)
    {
        if (FindPoint(WinCamera) is not { } rig || FocusOn(default, null) is not { } center) return;
        center.WorldAngles = new Vector3(0, WinnerYaw, 0);
        CameraManager.Instance.setCameraAnimTarget(rig, center, string.Format(CultureInfo.InvariantCulture, BattleDefine.BATTLE_CAMERA_ANIM, count, 1 + GameUtils.getRandom(3)), true, null);
    }

    /// <summary>Returns the node at which the camera looks during skills. Its scale grows with the height of the figure.</summary>
    public static Node? FocusOn(Vector3Ext position, GOBaseCreature? figure)
    {
        if (BattleManager.Instance.p_battleposGo is not { } points) return null;
        var focus = points.Find(Focus) ?? new Node(Focus, points);
        (focus.Position, focus.WorldAngles) = (position.toVector3(), Vector3.Zero);
        focus.LocalScale = new Vector3(Math.Max(1, (figure?.p_Model?.p_height ?? 0) / UsualHeight));
        return focus;
    }
}
