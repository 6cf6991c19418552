namespace Client;

/// <summary>From where battles are seen. The places are nodes that come with the battle's scene.</summary>
static class BattleCamera
{
    public const string Near = "MapPoints/Camera1", Fight = "MapPoints/Camera2", Victory = "MapPoints/Victory";

    static Node? Place(string path) => BattleManager.Instance.p_battleposGo?.Find(path);

    public static void Jump(string path)
    {
        if (Place(path) is { } place) CameraManager.Instance.setConstentCameraPos(place.Position, place.WorldAngles, CameraManager.Instance.getCurCameraData().m_fFieldOfView);
    }

    public static void MoveTo(string path, float seconds)
    {
        if (Place(path) is { } place) CameraManager.Instance.setMoveTo(place.Position, place.WorldAngles, seconds, null);
    }
}
