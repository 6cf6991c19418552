namespace Client;

/// <summary>An effect that moves the world camera or changes the rendered image.</summary>
/// <param name="stays">Whether the camera keeps its final pose when the effect ends.</param>
public class BaseCameraEffect(BaseCameraEffect.EffectType type, bool stays = false)
{
    public const int POSTEFFECT_START_INDEX = 11;

    public enum EffectType
    {
        NULL = 0,
        SHAKE = 1,
        BLACK = 2,
        KILLSKILL = 3,
        POSTEFFECT_SHOCKWAVE = 11,
        POSTEFFECT_COLOR_WHITEREDBLACK = 12,
        POSTEFFECT_BLUR = 13,
        FOLLOW = 101,
        CIRCLE_ROUND = 102,
        SKILLCONTROLL = 103,
        ANIMATION = 104,
        RETURN_BACK = 105,
        PRESKILL_CONTROLL = 106,
        PULL_TO = 107,
        CREATURE_CONTROLL = 108,
        MOVE_TO = 109,
        FOLLOW_WITHROT = 110,
        GYRO = 111,
        HORIZONTAL_MOVE = 112,
        FOLLOW_FIX = 113,
        ANIM_TARGET = 114,
    }

    public EffectType p_EffectType { get; } = type;

    /// <summary>Whether the camera keeps its final pose when the effect ends.</summary>
    public bool p_isUpdate2MainData { get; set; } = stays;

    /// <summary>Changes the given pose of the camera. Returns whether the effect is over.</summary>
    /// <param name="deltaTime">Game time in milliseconds.</param>
    public virtual bool Update(int deltaTime, int curTime, CameraData cameraData) => false;

    public virtual void Start() { }

    public virtual void Stop()
    {
        if (!p_isUpdate2MainData) CameraManager.Instance.Reset();
    }
}
