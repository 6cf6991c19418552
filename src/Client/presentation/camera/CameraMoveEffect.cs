namespace Client;

/// <summary>Moves the camera to a pose and leaves it there.</summary>
/// <param name="durationtime">In seconds.</param>
public sealed class CameraMoveEffect(Vector3 pos, Vector3 euler, float durationtime) : BaseCameraEffect(EffectType.MOVE_TO, stays: true)
{
    readonly CameraBlend m_blend = new(pos, euler, durationtime);

    public override bool Update(int deltaTime, int curTime, CameraData cameraData) => m_blend.Advance(deltaTime, cameraData);
}
