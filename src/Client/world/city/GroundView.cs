namespace Client;

/// <summary>Moves a camera that looks down on land, and finds the ground under a point on the screen.</summary>
/// <param name="planeUnder">Returns the plane of the ground that a ray hits.</param>
public sealed class GroundView(Func<Ray, Plane> planeUnder)
{
    const float FocusSeconds = 0.5f;

    /// <summary>A node that marks the position on the ground in the middle of the screen. It is a child of the camera and moves with it.</summary>
    Node? m_cameraTag;

    /// <summary>The vector from the world camera to the ground in the middle of the screen.</summary>
    public Vector3 m_cameraTagDir { get; private set; }

    /// <summary>The ground position in the middle of the screen. Null before Begin is called.</summary>
    public Vector3? Middle => m_cameraTag.Exists() ? m_cameraTag.Position : null;

    /// <summary>The component that handles touches and also moves the camera. Null until the player can touch the land.</summary>
    public BaseMapDrag? Touch { get; set; }

    static Camera? Camera => CameraManager.Instance.GetWorldCamera();

    /// <param name="ground">The plane of the ground in the middle of the screen.</param>
    public void Begin(Plane ground)
    {
        if (Camera is not { } camera) return;
        m_cameraTag = new Node("CameraTag", camera.Node) { Position = Intersect(camera.View.RayThrough(camera.View.Size / 2), ground) };
        m_cameraTagDir = m_cameraTag.Position - camera.Node.Position;
    }

    public void End()
    {
        if (m_cameraTag.Exists()) m_cameraTag.Destroy();
        (m_cameraTag, Touch) = (null, null);
    }

    public Vector3 GroundUnder(Vector2 pixel)
    {
        if (Camera is not { } camera) return Vector3.Zero;
        var ray = camera.View.RayThrough(pixel);
        return Intersect(ray, planeUnder(ray));
    }

    /// <summary>Moves the camera until a position is in the middle of the screen. The callback also runs if the camera cannot move.</summary>
    /// <param name="needlock">Whether to block touches during the movement.</param>
    public void LookAt(Vector3 position, bool needlock, Action? finished)
    {
        var ray = new Ray(position, m_cameraTagDir);
        if (Touch is null || OffsetTo(Intersect(ray, planeUnder(ray))) is not { } way) finished?.Invoke();
        else Touch.SetMovTo(Camera!.Node.Position + way, finished, FocusSeconds, needlock);
    }

    /// <summary>Returns how far the camera must move to bring a ground position to the middle of the screen.</summary>
    public Vector3? OffsetTo(Vector3 ground) => Camera is not null && m_cameraTag.Exists() ? (ground - m_cameraTag.Position) with { Y = 0 } : null;

    /// <summary>Moves the camera. Hides the tutorial's pointer until the camera has arrived.</summary>
    public void MoveBy(Vector3 way)
    {
        if (Touch is null || Camera is not { } camera) return;
        GuideManager.Instance.HideCurGuideShow();
        Touch.SetMovTo(camera.Node.Position + way with { Y = 0 }, static () => GuideManager.Instance.ShowCurGuideShow(false));
    }

    /// <summary>Returns the point where a ray meets a plane, or the ray's origin if they are parallel.</summary>
    public static Vector3 Intersect(Ray ray, Plane plane)
    {
        var rise = Vector3.Dot(plane.Normal, ray.Direction);
        return MathF.Abs(rise) < 1e-6f ? ray.Origin : ray.Origin - ray.Direction * (Plane.DotCoordinate(plane, ray.Origin) / rise);
    }
}
