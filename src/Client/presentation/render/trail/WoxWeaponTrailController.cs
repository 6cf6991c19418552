/*
 * Poses its node at several moments within a frame and lets the trails added through AddTrail note
 * their blade's position at each. OnUpdate drops destroyed trails, sets the frame time and calls
 * RunAnimations. That method samples the playing animation, or interpolates the node's own
 * movement if none plays, then restores the current pose and updates the trails.
 */
namespace Client;

/// <summary>Samples the animation several times between two frames, so that the weapon's trail is smooth.</summary>
public sealed class WoxWeaponTrailController : Component
{
    const float MaxFrameTime = 0.066f;

    readonly List<WoxWeaponTrail> trails = [];
    Animator? m_animator;
    Vector3 lastEulerAngles;
    Vector3 lastPosition;
    float tempT;

    public float t { get; set; } = 0.033f;
    [Authored] public bool gatherDeltaTimeAutomatically { get; set; } = true;
    [Authored] public float animationIncrement { get; set; } = 0.003f;

    public void AddTrail(WoxWeaponTrail trail) => trails.Add(trail);

    public void RunAnimations()
    {
        // A frame without time adds no samples, and t is a divisor below.
        if (t <= 0) return;
        var angles = Node.WorldAngles;
        var position = Node.Position;
        var now = (float)World.Clock.Time;
        var playing = m_animator is { Enabled: true } ? m_animator.Current : default;
        // The remainder in tempT carries over, which keeps samples evenly spaced across frames.
        // Starting from 0 with t = 0.01 and an increment of 0.003, samples fall at 0.003, 0.006,
        // 0.009 and 0.012, and the next frame continues from 0.002.
        while (tempT <= t)
        {
            tempT += animationIncrement;
            if (playing.Length > 0) m_animator!.Sample(playing.NormalizedTime * playing.Length + tempT);
            else Interpolate(position, angles, tempT / t);
            Record(now);
        }
        tempT -= t;
        if (playing.Length > 0) m_animator!.Sample(playing.NormalizedTime * playing.Length);
        (Node.Position, Node.WorldAngles) = (position, angles);
        (lastPosition, lastEulerAngles) = (position, angles);
        Record(now);
        foreach (var trail in trails)
        {
            if (trail.time > 0) trail.UpdateTrail(now, t);
        }
    }

    protected override void OnCreate()
    {
        (lastPosition, lastEulerAngles) = (Node.Position, Node.WorldAngles);
        m_animator = Node.Get<Animator>();
    }

    protected override void OnUpdate()
    {
        trails.RemoveAll(static trail => !trail.Exists());
        if (gatherDeltaTimeAutomatically) t = Math.Clamp(World.Clock.Delta, 0, MaxFrameTime);
        RunAnimations();
    }

    void Interpolate(Vector3 position, Vector3 angles, float share)
    {
        Node.Position = Vector3.Lerp(lastPosition, position, share);
        var turn = angles - lastEulerAngles;
        // Wrapping chooses the shorter way round: from 350 to 10 degrees the raw turn is -340,
        // which becomes 20.
        Node.WorldAngles = lastEulerAngles + new Vector3(Angles.Wrap(turn.X + 180) - 180, Angles.Wrap(turn.Y + 180) - 180, Angles.Wrap(turn.Z + 180) - 180) * share;
    }

    void Record(float now)
    {
        foreach (var trail in trails)
        {
            if (trail.time > 0) trail.Itterate(now - t + tempT);
            else trail.ClearTrail();
        }
    }
}
