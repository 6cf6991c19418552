namespace Client;

/// <summary>Cameras that are moved by states. Their animators never run by themselves.</summary>
static class CameraRig
{
    /// <summary>The camera whose pose the world's takes over. It draws nothing.</summary>
    public static Camera? TakeCamera(Node below)
    {
        var camera = below.GetAll<Camera>(includeInactive: true).FirstOrDefault();
        camera?.Enabled = false;
        return camera;
    }

    /// <param name="part">0 is the state's start, 1 its end.</param>
    public static void Pose(this Animator animator, string state, float part)
    {
        animator.Enabled = false;
        animator.Play(state, part);
        animator.Step(0);
    }

    public static void Take(this CameraData data, Camera camera) =>
        data.setData(camera.Node.Position, camera.Node.WorldAngles, camera.FieldOfView, camera.Far, camera.Near);
}
