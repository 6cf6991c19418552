namespace Client;

/// <summary>Shakes the camera with decreasing strength, in addition to its main move.</summary>
public sealed class CameraShakeEffect : BaseCameraEffect
{
    public enum ShakeType
    {
        UPANDDOWN = 1,
        LEFTANDRIGHT = 2,
        FORWARD = 3,
        SQUARE = 4,
    }

    const float EXT_RATE = 4;

    readonly float m_durationTime;
    readonly float m_shakeFrequency;
    readonly Vector3 m_shakeMag;
    float m_freqTime;
    float m_goTime;

    /// <param name="durationTime">In milliseconds.</param>
    /// <param name="rangeMM">In thousandths of a tile.</param>
    /// <param name="frequency">The length of one swing, in milliseconds.</param>
    public CameraShakeEffect(int durationTime, ShakeType type, int rangeMM, float frequency) : base(EffectType.SHAKE)
    {
        (m_durationTime, m_shakeFrequency) = (durationTime, frequency);
        var max = rangeMM / 1000f;
        var little = max / EXT_RATE;
        m_shakeMag = RandomSigns() * type switch
        {
            ShakeType.LEFTANDRIGHT => new Vector3(max, little, 0),
            ShakeType.FORWARD => new Vector3(little, 0, max),
            ShakeType.SQUARE => new Vector3(max, max, 0),
            _ => new Vector3(little, max, 0),
        };
    }

    public override bool Update(int deltaTime, int curTime, CameraData cameraData)
    {
        m_freqTime += deltaTime;
        m_goTime += deltaTime;
        if (m_freqTime >= m_shakeFrequency) m_freqTime = 0;
        // The last frame may be later than the end of the shake. The strength must then be 0, so that the camera returns to its exact position.
        var strength = MathF.Max(0, 1 - m_goTime / m_durationTime);
        var (sin, cos) = m_shakeFrequency > 0 ? MathF.SinCos(MathF.Tau * m_freqTime / m_shakeFrequency) : (0, 1);
        cameraData.m_kCameraPos += m_shakeMag * new Vector3(sin, cos, sin) * strength;
        return m_goTime >= m_durationTime;
    }

    /// <summary>Returns a random direction for the shake: 1 or -1 for each axis. -1 is more likely, because only values above 0.5 become 1.</summary>
    static Vector3 RandomSigns()
    {
        var dice = World.Current.Random;
        Vector3 point;
        do point = new Vector3(dice.NextSingle(), dice.NextSingle(), dice.NextSingle()) * 2 - Vector3.One;
        while (point.LengthSquared() > 1);
        return new Vector3(Sign(point.X), Sign(point.Y), Sign(point.Z));
    }

    static float Sign(float coordinate) => coordinate > 0.5f ? 1 : -1;
}
