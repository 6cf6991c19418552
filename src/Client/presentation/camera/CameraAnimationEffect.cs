namespace Client;

/// <summary>Flies as a state says, from and to the place where the camera belongs.</summary>
public sealed class CameraAnimationEffect : BaseCameraEffect
{
    readonly Camera? m_camera = CameraManager.Instance.GetWorldCamera();
    readonly Animator? m_cameraAnimator;
    readonly string m_animation;
    float m_time;

    /// <param name="controller">The set of states that holds the clip.</param>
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
        // The flight counts from where the camera stands, which must not be where the last frame left it.
        CameraManager.Instance.useDataToCamera(cameraData);
        m_cameraAnimator!.Pose(m_animation, m_time / length);
        cameraData.Take(m_camera!);
        return m_time >= length;
    }

    public override void Stop()
    {
        base.Stop();
        if (m_cameraAnimator.Exists()) m_cameraAnimator.Destroy();
    }
}
