namespace Client;

/// <summary>Orbits the camera around the scene's focus point as the player drags.</summary>
public sealed class CameraCircleLookEffect : BaseCameraEffect
{
    readonly float m_minAngleZ;
    readonly float m_maxAngleZ;
    readonly bool m_useCollider;
    readonly float m_distance;
    Vector3 m_startAngles;
    Vector2 m_addAngle;

    /// <param name="minAngle">The lowest pitch, in degrees.</param>
    /// <param name="maxAngle">The highest pitch, in degrees.</param>
    /// <param name="useCollider">Whether the camera moves closer if a wall is in the way.</param>
    public CameraCircleLookEffect(float minAngle, float maxAngle, bool useCollider) : base(EffectType.CIRCLE_ROUND, stays: true)
    {
        m_minAngleZ = minAngle;
        m_maxAngleZ = maxAngle;
        m_useCollider = useCollider;
        var from = CameraManager.Instance.getCurCameraData().m_kCameraPos;
        m_distance = Vector3.Distance(LookAt, from);
        resetCircle(from);
    }

    static Vector3 LookAt => CameraManager.Instance.getCameraLookAt();

    /// <param name="x">The change of pitch in the next frame, in degrees. Positive values raise the camera.</param>
    public void addCircleAngle(float x, float y) => m_addAngle = new Vector2(x, y);

    public void resetCircle(Vector3 curPos)
    {
        m_startAngles = MathUtil.WrapAngle(Angles.FromRotation(Angles.Look(LookAt - curPos, Vector3.UnitY)));
        m_addAngle = Vector2.Zero;
    }

    public override bool Update(int deltaTime, int curTime, CameraData cameraData)
    {
        cameraData.m_kCameraPos = useAngleChange();
        cameraData.LookAt(LookAt);
        if (m_addAngle != Vector2.Zero) resetCircle(cameraData.m_kCameraPos);
        return false;
    }

    public Vector3 useAngleChange()
    {
        var pitch = MathF.Min(MathF.Max(m_minAngleZ, m_startAngles.X + m_addAngle.X), m_maxAngleZ);
        var sight = Vector3.Transform(Vector3.UnitZ, Angles.ToRotation(new Vector3(pitch, m_startAngles.Y + m_addAngle.Y, 0)));
        return LookAt - sight * (m_useCollider ? FreeDistance(-sight) : m_distance);
    }

    float FreeDistance(Vector3 way) =>
        World.Current.Service<Colliders>().First(new Ray(LookAt, way), m_distance, Layers.Mask(Layer.Default))?.Distance ?? m_distance;
}
