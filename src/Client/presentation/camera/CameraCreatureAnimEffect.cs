namespace Client;

/// <summary>Sees what a creature's own camera sees, for as long as the creature plays its action.</summary>
public sealed class CameraCreatureAnimEffect : BaseCameraEffect
{
    readonly Node m_cameraController;
    readonly ActionController m_animController;
    readonly string m_actionName;
    readonly float m_fov;
    readonly Camera? m_tagCamera;
    /// <summary>The action was asked for, but has not begun to play.</summary>
    bool m_islastnotself;

    /// <param name="fov">For a creature without a camera; 0 keeps the current one.</param>
    /// <param name="needback">Afterwards the camera is where it was.</param>
    public CameraCreatureAnimEffect(Node cameraController, ActionController controller, string clip, float fov, bool needback)
        : base(EffectType.CREATURE_CONTROLL, stays: !needback)
    {
        (m_cameraController, m_animController, m_actionName, m_fov) = (cameraController, controller, clip, fov);
        m_tagCamera = CameraRig.TakeCamera(cameraController);
    }

    public override bool Update(int deltaTime, int curTime, CameraData cameraData)
    {
        if (!m_animController.Exists() || !m_cameraController.Exists() || m_animController.getCurSetAction() != m_actionName) return true;
        if (m_animController.getActionTime() is < 0 or >= 1)
        {
            if (m_islastnotself) return true;
            m_islastnotself = true;
            m_animController.forceUpdate();
            return Update(deltaTime, curTime, cameraData);
        }
        m_islastnotself = false;
        cameraData.m_kCameraPos = m_cameraController.Position;
        cameraData.m_kCameraRot = m_cameraController.WorldAngles;
        if (m_tagCamera.Exists()) cameraData.m_fFieldOfView = m_tagCamera.FieldOfView;
        else if (m_fov != 0) cameraData.m_fFieldOfView = m_fov;
        return false;
    }
}
