namespace Client;

/// <summary>Copies the pose of a creature's own camera while the creature plays an action.</summary>
public sealed class CameraCreatureAnimEffect : BaseCameraEffect
{
    readonly Node m_cameraController;
    readonly ActionController m_animController;
    readonly string m_actionName;
    readonly float m_fov;
    readonly Camera? m_tagCamera;
    /// <summary>Whether the effect has already tried to start the action. If the action is still not running afterwards, the effect ends.</summary>
    bool m_islastnotself;

    /// <param name="fov">The field of view if the creature has no camera. 0 keeps the current one.</param>
    /// <param name="needback">Whether the camera returns to its previous pose afterwards.</param>
    public CameraCreatureAnimEffect(Node cameraController, ActionController controller, string clip, float fov, bool needback)
        : base(EffectType.CREATURE_CONTROLL, stays: !needback)
    {
        m_cameraController = cameraController;
        m_animController = controller;
        m_actionName = clip;
        m_fov = fov;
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
