namespace Client;

/// <summary>Attaches a camera rig to a target and plays the rig's animation. The world camera copies the pose of the rig's camera.</summary>
public sealed class CameraAnimationTargetEffect() : BaseCameraEffect(EffectType.ANIM_TARGET)
{
    /// <summary>The animator state that plays if the requested state does not exist.</summary>
    const string DefaultState = "BattleWinNum1_1";

    Camera? m_tagCamera;
    Animator? m_cameraAnimator;
    string m_actionname = "";
    float m_time;

    public void SetCurMove(Node cameraanimform, Node targetform, string animname, bool needupdatemain)
    {
        m_tagCamera = CameraRig.TakeCamera(cameraanimform);
        cameraanimform.PutInto(targetform);
        m_cameraAnimator = cameraanimform.Get<Animator>();
        m_actionname = m_cameraAnimator?.Has(animname) == true ? animname : DefaultState;
        m_cameraAnimator?.Pose(m_actionname, 0);
        p_isUpdate2MainData = needupdatemain;
    }

    public override bool Update(int deltaTime, int curTime, CameraData cameraData)
    {
        if (!m_tagCamera.Exists() || !m_cameraAnimator.Exists() || m_cameraAnimator.Current.Length <= 0) return true;
        m_time += deltaTime / 1000f;
        var progress = m_time / m_cameraAnimator.Current.Length;
        m_cameraAnimator.Pose(m_actionname, progress);
        cameraData.Take(m_tagCamera);
        return progress >= 1;
    }
}
