namespace Client;

// Converts positions between the world, the screen and the interface.
public static partial class GameUtils
{
    /// <summary>Converts a world position to the interface. Positions behind the camera are moved off the screen.</summary>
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
        // Mirrors the position if the interface is mirrored, since the world below it never is.
        if (World.Current.Ui.View.Mirrored) screenpos.X = Screen.Width - screenpos.X;
        return ChangePosFormScreenToWorld(camera, screenpos with { Z = UIManager.Instance.UICameraResultDis });
    }

    /// <summary>Returns the world position under a screen position, whose z is the distance from the camera.</summary>
    public static Vector3 ChangePosFormScreenToWorld(Camera camera, Vector3 screenpos)
    {
        var (start, direction) = new CameraView(camera, Screen.Width, Screen.Height).Ray(new Vector2(screenpos.X, screenpos.Y));
        var forward = Vector3.Transform(Vector3.UnitZ, camera.Node.Rotation);
        // Subtracts the distance of the near plane, since rays start there.
        return start + direction * ((screenpos.Z - camera.Near) / Vector3.Dot(direction, forward));
    }

    /// <summary>Shows whether a server is busy, full or closed.</summary>
    public static void SetServerState(UISprite m_stateIconSp, int serverState) => m_stateIconSp.SpriteName = serverState switch
    {
        1 => "redu_1",
        4 => "redu_2",
        _ => "weihu_1",
    };
}
