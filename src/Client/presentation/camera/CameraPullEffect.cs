using System.Numerics;

namespace Client;

/// <summary>Glides to a close-up, says so, and lets go; it then waits to be replaced.</summary>
public sealed class CameraPullEffect(Vector3 pos, Vector3 euler, Action? pullCall, float durationtime) : BaseCameraEffect(EffectType.PULL_TO)
{
    public const float PULL_CAMERA_TIME = 0.6f;

    readonly CameraBlend m_way = new(pos, euler, durationtime);

    public override bool Update(int deltaTime, int curTime, CameraData cameraData)
    {
        if (!m_way.IsOver && m_way.Advance(deltaTime, cameraData)) pullCall?.Invoke();
        return false;
    }
}
