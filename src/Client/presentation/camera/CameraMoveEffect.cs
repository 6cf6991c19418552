using System.Numerics;

namespace Client;

/// <summary>Glides to a place and stays there.</summary>
public sealed class CameraMoveEffect : BaseCameraEffect
{
    readonly CameraBlend m_way;

    /// <param name="durationtime">Seconds.</param>
    public CameraMoveEffect(Vector3 pos, Vector3 euler, float durationtime) : base(EffectType.MOVE_TO)
    {
        m_way = new CameraBlend(pos, euler, durationtime);
        p_isUpdate2MainData = true;
    }

    public override bool Update(int deltaTime, int curTime, CameraData cameraData) => m_way.Advance(deltaTime, cameraData);
}
