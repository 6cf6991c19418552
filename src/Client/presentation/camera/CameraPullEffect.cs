namespace Client;

/// <summary>
/// Moves the camera to a close-up. At the end, calls pullCall and returns the camera to its previous pose. The effect remains the main move until
/// another camera move replaces it.
/// </summary>
public sealed class CameraPullEffect(Vector3 pos, Vector3 euler, Action? pullCall, float durationtime) : BaseCameraEffect(EffectType.PULL_TO)
{
    public const float PULL_CAMERA_TIME = 0.6f;

    readonly CameraBlend m_blend = new(pos, euler, durationtime);

    public override bool Update(int deltaTime, int curTime, CameraData cameraData)
    {
        if (!m_blend.IsOver && m_blend.Advance(deltaTime, cameraData)) pullCall?.Invoke();
        return false;
    }
}
