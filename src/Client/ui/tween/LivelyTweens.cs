namespace Client;

/// <summary>Squeezes its node and stretches it again, as if it were soft.</summary>
public sealed class TwistTween : StepTween
{
    /// <summary>The node's scales at the start of the animation and at the end of each quarter.</summary>
    static readonly Vector2[] scales = [Vector2.One, new(1.1f, 0.76f), new(0.9f, 0.89f), new(1, 0.79f), Vector2.One];

    float m_duration = 0.2f;
    bool m_isloop;

    /// <param name="duration">The duration of the animation. 0 keeps the previous one.</param>
    public void Play(float duration, bool isloop)
    {
        if (duration != 0) m_duration = duration;
        m_isloop = isloop;
        Node.LocalScale = Vector3.One;
        Begin();
    }

    protected override void Advance()
    {
        if (m_movetime > m_duration)
        {
            m_isplaying = false;
            Node.LocalScale = Vector3.One;
            if (m_isloop) Play(0, true);
            return;
        }
        var progress = m_movetime / m_duration * (scales.Length - 1);
        var index = Math.Min((int)progress, scales.Length - 2);
        Node.LocalScale = new Vector3(Vector2.Lerp(scales[index], scales[index + 1], progress - index), 1);
    }
}

public sealed class BlinkTween : WoxComponent
{
    const float DURATION_TIME = 2;
    const int DELAY_TIME = 3;

    UITweenAlpha m_tipTween = null!;
    int m_lasttime;

    protected override void onCreated()
    {
        m_tipTween = Node.GetOrAdd<UITweenAlpha>();
        m_tipTween.From = 1;
        m_tipTween.To = 0;
        m_tipTween.Duration = DURATION_TIME;
        m_tipTween.Delay = 1;
    }

    protected override void OnUpdate()
    {
        var now = TimeUtils.GetTime();
        if (now - m_lasttime <= DELAY_TIME) return;
        m_lasttime = now;
        m_tipTween.Restart();
    }
}

/// <summary>
/// Leaves footprints along a straight line. They are copies of the first sprite among the node's children, and they do not disappear.
/// </summary>
public sealed class FootPrintTween : StepTween
{
    /// <summary>The direction in which the footprint's image points, in degrees.</summary>
    const float PictureAngle = -45;

    readonly List<Node> m_footList = [];
    UISprite? m_footPrefab;
    Vector3 m_start, m_end;
    float m_duration, m_gapTime, m_gapMovingTime;
    Action? m_finCall;
    Action<Vector3>? m_perFootUpdate;

    public void Play(Vector3 start, Vector3 end, float duration, float footGapTime, Action? fincalCall, Action<Vector3>? perFootUpdate)
    {
        m_footPrefab ??= Node.GetAll<UISprite>(true).Find(sprite => sprite.Node != Node);
        m_footPrefab?.Node.Active = false;
        m_start = start;
        m_end = end;
        m_duration = duration;
        m_gapTime = footGapTime;
        (m_finCall, m_perFootUpdate) = (fincalCall, perFootUpdate);
        m_footList.Clear();
        Begin();
    }

    /// <summary>Does nothing, but scripts can replace this method to remove the footprints that the tween has added.</summary>
    public void Clean() { }

    protected override void Advance()
    {
        m_gapMovingTime += FrameStep;
        if (m_movetime >= m_duration)
        {
            m_isplaying = false;
            Clean();
            var call = m_finCall;
            (m_finCall, m_perFootUpdate) = (null, null);
            call?.Invoke();
        }
        else if (m_gapMovingTime >= m_gapTime)
        {
            m_gapMovingTime = 0;
            AddFootprint(Vector3.Lerp(m_start, m_end, m_movetime / m_duration));
        }
    }

    void AddFootprint(Vector3 position)
    {
        if (m_footPrefab.Exists())
        {
            var way = m_end - m_start;
            var foot = m_footPrefab.Node.Clone();
            foot.LocalPosition = position;
            foot.LocalAngles = new Vector3(0, 0, MathF.Atan2(way.Y, way.X) * Angles.ToDegrees - PictureAngle);
            foot.Active = true;
            m_footList.Add(foot);
        }
        m_perFootUpdate?.Invoke(position);
    }
}

/// <summary>
/// Moves its node when the player tilts a phone, which gives an impression of depth. Does nothing on devices without a motion sensor.
/// </summary>
public sealed class GameGyroTween : WoxComponent
{
    const float m_lowPassFilterFactor = 0.05f;
    /// <summary>
    /// The tilt of the phone at which the node is at its original height, from 0 (the phone is flat) to 1 (the phone is upright). Players normally
    /// hold a phone at about this angle.
    /// </summary>
    const float NeutralTilt = 0.8f;

    float m_maxrowx = 100, m_maxrowy = 80;
    Vector3 m_origionRot;
    Vector3 m_currentRot;

    [ForScripts] public void setMaxMoveXY(float x, float y) => (m_maxrowx, m_maxrowy) = (x, y);

    protected override void onCreated() => m_origionRot = Node.LocalPosition;

    protected override void OnUpdate()
    {
        if (Accelerometer.Gravity is not { } force) return;
        var goal = new Vector3(-force.X * m_maxrowx, (-force.Y - NeutralTilt) * m_maxrowy, 0);
        m_currentRot = Vector3.Lerp(m_currentRot, goal, m_lowPassFilterFactor);
        Node.LocalPosition = m_origionRot + m_currentRot;
    }
}

/// <summary>Shows several images in turn until the animation is stopped.</summary>
public sealed class SpriteFramgeChangeTween : StepTween
{
    UISprite? m_sprite;
    IReadOnlyList<string> m_frames = [];
    int m_index;
    float m_changetime;

    public void init() => m_sprite = Node.Get<UISprite>();

    /// <param name="frames">The names of the images. There must be at least one.</param>
    public void PlayForwad(IReadOnlyList<string> frames, float changetime)
    {
        if (m_sprite is null) init();
        m_frames = frames;
        m_changetime = changetime;
        m_index = 0;
        Begin();
    }

    public void StopAction() => m_isplaying = false;

    protected override void Advance()
    {
        if (m_movetime < m_changetime) return;
        m_movetime = 0;
        m_sprite?.SpriteName = m_frames[m_index];
        m_index = (m_index + 1) % m_frames.Count;
    }
}

/// <summary>Fills its node's sprite like a progress bar. Runs at twice the speed of other tweens.</summary>
public sealed class FillTween : StepTween
{
    float m_start, m_end = 1, m_duration, m_delay;
    UISprite? m_sprite;
    Action? m_finCall;

    protected override float Step => 2 * FrameStep;

    public void Play(float start, float end, float duration, float delay, Action? fincall)
    {
        m_start = start;
        m_end = end;
        m_duration = duration;
        m_delay = delay;
        m_finCall = fincall;
        m_isplaying = true;
    }

    protected override void onCreated()
    {
        m_sprite = Node.Get<UISprite>();
        if (m_sprite is null) return;
        if (m_sprite.Fill == SpriteFill.None) m_sprite.Fill = SpriteFill.Horizontal;
        m_sprite.FillAmount = m_start;
    }

    protected override void Advance()
    {
        var elapsed = m_movetime - m_delay;
        if (elapsed > 0) m_sprite?.FillAmount = EaseFuntion.QuadEaseOut(elapsed, m_start, m_end - m_start, m_duration);
        if (elapsed <= m_duration + FrameStep) return;
        m_movetime = 0;
        m_isplaying = false;
        m_finCall?.Invoke();
    }
}
