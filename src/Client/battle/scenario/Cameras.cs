namespace Client;

/// <summary>Moves the camera. Arguments: the duration in milliseconds and the destination. The camera turns in the shorter direction.</summary>
public sealed class SACameraMove(scenario_protoItem row, string[] args) : BaseSA(row, args)
{
    const float FullTurn = 360, HalfTurn = 180;

    Node wantPos = null!;
    Vector3 m_startPos, m_startEulerAngle, m_wantEulerAngle;
    float m_duration, m_curTime;

    public override void Start()
    {
        (m_duration, wantPos) = (Number(1), Point(2));
        if (CameraManager.Instance.GetWorldCamera() is not { Node: var camera })
        {
            setFininsh();
            return;
        }
        (m_startPos, m_startEulerAngle) = (camera.Position, NormalizeAngles(camera.WorldAngles));
        m_wantEulerAngle = NearestAngles(NormalizeAngles(wantPos.WorldAngles), m_startEulerAngle);
        if (m_duration == 0) onUpdateFinish(0);
    }

    protected override void onUpdateFinish(int frameTime)
    {
        m_curTime += frameTime;
        var share = m_curTime >= m_duration ? 1 : m_curTime / m_duration;
        // Changes the camera's normal position, and not only the current one, so that later shakes and moves start from there.
        CameraManager.Instance.setConstentCameraPos(Vector3.Lerp(m_startPos, wantPos.Position, share), Vector3.Lerp(m_startEulerAngle, m_wantEulerAngle, share), float.NaN);
        CameraManager.Instance.OnCameraChange();
        if (share >= 1) setFininsh();
    }

    static Vector3 NormalizeAngles(Vector3 angles) => new(NormalizeAngle(angles.X), NormalizeAngle(angles.Y), NormalizeAngle(angles.Z));
    static float NormalizeAngle(float angle) => angle - MathF.Floor(angle / FullTurn) * FullTurn;

    static Vector3 NearestAngles(Vector3 want, Vector3 start) => new(NearestAngle(want.X, start.X), NearestAngle(want.Y, start.Y), NearestAngle(want.Z, start.Z));
    static float NearestAngle(float want, float start) => want - start > HalfTurn ? want - FullTurn : want - start < -HalfTurn ? want + FullTurn : want;
}

/// <summary>
/// Shakes the camera. Arguments: the direction, the total duration, the duration and distance of each swing, 1 for random directions, and 1 to blur
/// the image.
/// </summary>
public sealed class SACameraShake(scenario_protoItem row, string[] args) : BaseSA(row, args)
{
    int time, runTime;

    public override void Start()
    {
        time = Number(2);
        var ways = Enum.GetValues<CameraShakeEffect.ShakeType>();
        var type = Number(5) == 1 ? ways[GameUtils.getRandomCompareBattle(ways.Length) - 1] : (CameraShakeEffect.ShakeType)Number(1);
        CameraManager.Instance.ShakeScreen(type, time, Number(4), Number(3));
        if (Number(6) == 1) CameraManager.Instance.StartPostEffect(BaseCameraEffect.EffectType.POSTEFFECT_BLUR, time * ScenarioConstants.Thousandth);
    }

    protected override void onUpdateFinish(int frameTime)
    {
        runTime += frameTime;
        if (runTime <= time) return;
        CameraManager.Instance.StopShakeScreen();
        setFininsh();
    }
}
