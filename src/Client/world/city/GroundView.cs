using System.Numerics;

namespace Client;

/// <summary>Land that is looked at from above: the ground under a pixel, and the ways of the camera over it.</summary>
/// <param name="planeUnder">The level of the land that a ray meets.</param>
public sealed class GroundView(Func<Ray, Plane> planeUnder)
{
    const float FocusSeconds = 0.5f;

    /// <summary>Rides with the camera, on the ground in the middle of its picture.</summary>
    Node? m_cameraTag;

    /// <summary>From the world camera to the ground in the middle of its picture.</summary>
    public Vector3 m_cameraTagDir { get; private set; }

    /// <summary>The ground in the middle of the picture.</summary>
    public Vector3? Middle => m_cameraTag.Exists() ? m_cameraTag.Position : null;

    /// <summary>What moves the camera, once the player can touch the land.</summary>
    public BaseMapDrag? Touch { get; set; }

    static Camera? Camera => CameraManager.Instance.GetWorldCamera();

    /// <param name="ground">On which the middle of the picture lies.</param>
    public void Begin(Plane ground)
    {
        if (Camera is not { } camera) return;
        m_cameraTag = new Node("CameraTag", camera.Node) { Position = Meet(camera.View.Ray(camera.View.Size / 2), ground) };
        m_cameraTagDir = m_cameraTag.Position - camera.Node.Position;
    }

    public void End()
    {
        if (m_cameraTag.Exists()) m_cameraTag.Destroy();
        (m_cameraTag, Touch) = (null, null);
    }

    /// <summary>The place of the land that is seen at a pixel.</summary>
    public Vector3 Under(Vector2 pixel)
    {
        if (Camera is not { } camera) return Vector3.Zero;
        var ray = camera.View.Ray(pixel);
        return Meet(ray, planeUnder(ray));
    }

    /// <summary>Moves the camera until a place stands in the middle. Who waits for it is told in any case.</summary>
    /// <param name="needlock">The player can touch nothing meanwhile.</param>
    public void LookAt(Vector3 position, bool needlock, Action? finished)
    {
        var ray = new Ray(position, m_cameraTagDir);
        if (Touch is null || WayTo(Meet(ray, planeUnder(ray))) is not { } way) finished?.Invoke();
        else Touch.SetMovTo(Camera!.Node.Position + way, finished, FocusSeconds, needlock);
    }

    /// <summary>From the ground in the middle of the picture to another place, as far as the camera goes along.</summary>
    public Vector3? WayTo(Vector3 ground) => Camera is not null && m_cameraTag.Exists() ? (ground - m_cameraTag.Position) with { Y = 0 } : null;

    /// <summary>Moves the camera so that something can be seen. A lesson that points there waits.</summary>
    public void Pull(Vector3 way)
    {
        if (Touch is null || Camera is not { } camera) return;
        GuideManager.Instance.HideCurGuideShow();
        Touch.SetMovTo(camera.Node.Position + way with { Y = 0 }, static () => GuideManager.Instance.ShowCurGuideShow(false));
    }

    /// <summary>Where a ray meets a plane; its start if it never does.</summary>
    public static Vector3 Meet(Ray ray, Plane plane)
    {
        var rise = Vector3.Dot(plane.Normal, ray.Direction);
        return MathF.Abs(rise) < 1e-6f ? ray.Origin : ray.Origin - ray.Direction * (Plane.DotCoordinate(plane, ray.Origin) / rise);
    }
}
