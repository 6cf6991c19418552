namespace Client;

/// <summary>Plays an animation clip that moves the world camera, relative to the camera's pose at the start.</summary>
public sealed class CameraAnimationEffect : BaseCameraEffect
{
    readonly Camera? m_camera = CameraManager.Instance.GetWorldCamera();
    readonly Animator? m_cameraAnimator;
    readonly string m_animation;
    float m_time;

    /// <param name="controller">The name of the set of animation states that contains the clip.</param>
    public CameraAnimationEffect(string controller, string clip) : base(EffectType.ANIMATION)
    {
        m_animation = clip;
        m_cameraAnimator = m_camera?.Node.GetOrAdd<Animator>();
        m_cameraAnimator?.Enabled = false;
        m_cameraAnimator?.States = controller.Length > 0 ? StateSets.Find(controller) : null;
    }

    public override bool Update(int deltaTime, int curTime, CameraData cameraData)
    {
        var length = m_cameraAnimator.Exists() ? m_cameraAnimator.LengthOf(m_animation) : 0;
        if (length == 0) return true;
        m_time += deltaTime / 1000f;
        // The clip moves the camera relative to its current pose. Therefore, restores the starting pose first. Otherwise, the movement would be added
        // to the pose of the previous frame.
        CameraManager.Instance.useDataToCamera(cameraData);
        m_cameraAnimator!.Pose(m_animation, m_time / length);
        cameraData.setData(m_camera!.Node.Position, m_camera.Node.WorldAngles, float.NaN, m_camera.Far, m_camera.Near);
        return m_time >= length;
    }

    public override void Stop()
    {
        base.Stop();
        if (m_cameraAnimator.Exists()) m_cameraAnimator.Destroy();
    }
}
