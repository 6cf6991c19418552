namespace Client;

// Converts positions between the world, the screen and the interface.
public static partial class GameUtils
{
    /// <summary>
    /// Converts a world position to a position in the interface. Returns a position outside the screen for points behind the camera.
    /// </summary>
    public static Vector3 ChangePosFormWorldToUI(Vector3 worldpos)
    {
        var away = new Vector3(-Screen.Width, -Screen.Height, 0);
        if (CameraManager.Instance.GetWorldCamera() is not { } camera) return away;
        var position = new CameraView(camera, Screen.Width, Screen.Height).ToScreen(worldpos);
        return position.Z < 0 ? away : ChangePosFormScreenToUIWorld(position);
    }

    public static Vector3 ChangePosFormScreenToUIWorld(Vector3 screenpos)
    {
        if (CameraManager.Instance.GetUIRootCamera() is not { } camera) return default;
        // Mirrors the position if the interface is mirrored. The world itself is never mirrored.
        if (World.Current.Ui.View.IsMirrored) screenpos.X = Screen.Width - screenpos.X;
        return ChangePosFormScreenToWorld(camera, screenpos with { Z = UIManager.Instance.UICameraResultDis });
    }

    /// <summary>Converts a position on the screen to a position in the world. The Z of screenpos is the distance from the camera.</summary>
    public static Vector3 ChangePosFormScreenToWorld(Camera camera, Vector3 screenpos)
    {
        var (start, direction) = new CameraView(camera, Screen.Width, Screen.Height).RayThrough(new Vector2(screenpos.X, screenpos.Y));
        var forward = Vector3.Transform(Vector3.UnitZ, camera.Node.Rotation);
        // Rays start at the camera's near plane, so the distance of this plane is subtracted.
        return start + direction * ((screenpos.Z - camera.Near) / Vector3.Dot(direction, forward));
    }

    /// <summary>Shows whether a game server is open, recommended to new players, or closed.</summary>
    public static void SetServerState(UISprite m_stateIconSp, int serverState) => m_stateIconSp.SpriteName = serverState switch
    {
        1 => "redu_1",
        4 => "redu_2",
        _ => "weihu_1",
    };
}
