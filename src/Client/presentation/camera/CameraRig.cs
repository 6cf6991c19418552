namespace Client;

/// <summary>
/// Helpers for cameras that are moved by an animator. The animators do not advance by themselves: in each frame, code sets the point of the animation
/// that they show.
/// </summary>
static class CameraRig
{
    /// <summary>Returns the rig's camera and disables it. It does not draw anything: the world camera only copies its pose.</summary>
    public static Camera? TakeCamera(Node below)
    {
        var camera = below.GetAll<Camera>(includeInactive: true).FirstOrDefault();
        camera?.Enabled = false;
        return camera;
    }

    /// <param name="progress">The position in the animation, from 0 to 1.</param>
    public static void Pose(this Animator animator, string state, float progress)
    {
        animator.Enabled = false;
        animator.Play(state, progress);
        animator.Step(0);
    }

    public static void Take(this CameraData data, Camera camera) =>
        data.setData(camera.Node.Position, camera.Node.WorldAngles, camera.FieldOfView, camera.Far, camera.Near);
}
