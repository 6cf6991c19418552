using System.Numerics;

namespace Client;

// Places in the world, on the screen and in the interface.
public static partial class GameUtils
{
    /// <summary>Where the interface shows a place of the world. What lies behind the camera goes off every screen.</summary>
    public static Vector3 ChangePosFormWorldToUI(Vector3 worldpos)
    {
        var away = new Vector3(-Screen.Width, -Screen.Height, 0);
        if (CameraManager.Instance.GetWorldCamera() is not { } camera) return away;
        var place = new CameraView(camera, Screen.Width, Screen.Height).ToScreen(worldpos);
        return place.Z < 0 ? away : ChangePosFormScreenToUIWorld(place);
    }

    public static Vector3 ChangePosFormScreenToUIWorld(Vector3 screenpos)
    {
        if (CameraManager.Instance.GetUIRootCamera() is not { } camera) return default;
        // A mirrored interface lies over a world that is not.
        if (World.Current.Ui.View.Mirrored) screenpos.X = Screen.Width - screenpos.X;
        return ChangePosFormScreenToWorld(camera, screenpos with { Z = UIManager.Instance.UICameraResultDis });
    }

    /// <summary>The place in the world under a place on the screen, whose z is the distance from the camera.</summary>
    public static Vector3 ChangePosFormScreenToWorld(Camera camera, Vector3 screenpos)
    {
        var (start, direction) = new CameraView(camera, Screen.Width, Screen.Height).Ray(new Vector2(screenpos.X, screenpos.Y));
        var forward = Vector3.Transform(Vector3.UnitZ, camera.Node.Rotation);
        // Rays start on the near plane.
        return start + direction * ((screenpos.Z - camera.Near) / Vector3.Dot(direction, forward));
    }

    /// <summary>The sign of a server: busy, full or closed.</summary>
    public static void SetServerState(UISprite m_stateIconSp, int serverState) => m_stateIconSp.SpriteName = serverState switch
    {
        1 => "redu_1",
        4 => "redu_2",
        _ => "weihu_1",
    };
}
