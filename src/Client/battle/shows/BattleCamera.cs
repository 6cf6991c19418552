using System.Numerics;

namespace Client;

/// <summary>From where battles are seen. The places are nodes that come with the battle's scene.</summary>
static class BattleCamera
{
    public const string Near = "MapPoints/Camera1", Fight = "MapPoints/Camera2", Victory = "MapPoints/Victory", Friends = "MapPoints/Camera3", Foes = "MapPoints/Camera4";

    const string Focus = "Focus";
    const float UsualHeight = 2;

    static Node? Place(string path) => BattleManager.Instance.p_battleposGo?.Find(path);

    public static void Jump(string path)
    {
        if (Place(path) is { } place) CameraManager.Instance.setConstentCameraPos(place.Position, place.WorldAngles, CameraManager.Instance.getCurCameraData().m_fFieldOfView);
    }

    public static void MoveTo(string path, float seconds)
    {
        if (Place(path) is { } place) CameraManager.Instance.setMoveTo(place.Position, place.WorldAngles, seconds, null);
    }

    /// <summary>A place for the moves that show a skill to look at. It is the larger, the taller who stands there is.</summary>
    public static Node? FocusOn(Vector3Ext place, GOBaseCreature? figure)
    {
        if (BattleManager.Instance.p_battleposGo is not { } points) return null;
        var focus = points.Find(Focus) ?? new Node(Focus, points);
        focus.Position = place.toVector3();
        focus.LocalScale = new Vector3(Math.Max(1, (figure?.p_Model?.p_height ?? 0) / UsualHeight));
        return focus;
    }
}
