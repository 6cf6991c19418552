using static Client.EaseFuntion;

namespace Client;

/// <summary>
/// A boat that comes up the river, lands, stays for a while and leaves again. Its position is calculated from the time, not from the number of
/// frames. A boat that is created late therefore starts in the middle of its route.
/// </summary>
public abstract partial class RiverBoat : BaseComponent
{
    protected enum Phase { FLY_IN = 1, STAY = 2, FLY_OUT = 3 }

    /// <summary>
    /// The durations of the stages of a boat's trip, in seconds. Total is the whole arrival, which ends with Turn and Landing. Stay is the time at
    /// the landing. The departure takes as long as the arrival.
    /// </summary>
    protected readonly record struct Times(int Total, int Turn, int Landing, int Stay)
    {
        public int Straight => Math.Max(0, Total - Turn - Landing);
    }

    const int HEIGHT_DIS_RANDOM = 80, DIS_MIDDLE_TO_END = 120, QuarterTurn = 90;

    [Node("flysp")] protected UISprite m_flySp;
    [Node("flysp/diguangsp")] UISprite m_flyingTipSp;

    // These callbacks must be set before the first trip.
    public Func<Vector3>? p_getStartPos;
    public Func<Vector3>? p_getEndPos;
    public Action<RiverBoat>? p_flyEndCall;
    public Action<RiverBoat>? p_flyToTargetCall;

    Times times;
    Phase m_state;
    int m_stepIndex;
    float m_stepTime;
    int m_lasttime;
    Vector3 m_flystartpos, m_flymiddlepos, m_flyendpos, m_flyoutmiddlepos, m_flyoutendpos;

    protected Arrival? Trip { get; private set; }

    /// <summary>Boats start at least this far below the position that <see cref="p_getStartPos"/> returns. A random distance is added.</summary>
    protected abstract int Drop { get; }

    protected abstract float LandedScale { get; }

    protected abstract Times ReadTimes();

    protected virtual void OnPhase(Phase course) { }

    public bool GetIsMovingIn() => m_state == Phase.FLY_IN;

    internal void Begin(Arrival trip)
    {
        Trip = trip;
        times = ReadTimes();
        m_lasttime = TimeUtils.GetTimeStampMS(true);
        CalculateRoute();
        var left = trip.SecondsLeft;
        if (trip.IsFirstGoOut) Start(Phase.FLY_OUT, Math.Abs(left));
        else if (left > 0) Start(Phase.FLY_IN, Math.Max(0, times.Total - left));
        else if (-left < times.Stay) Start(Phase.STAY, -left);
        else Start(Phase.FLY_OUT, -left - times.Stay);
        Move();
    }

    protected override void OnUpdate()
    {
        if (Trip is null) return;
        var now = TimeUtils.GetTimeStampMS(true);
        m_stepTime += (now - m_lasttime) / 1000f;
        m_lasttime = now;
        Move();
    }

    /// <summary>
    /// Calculates the route: straight along the river, then a turn to the landing. The way back is the mirror image of this route, on the other side
    /// of the landing.
    /// </summary>
    void CalculateRoute()
    {
        var water = Node.Parent!;
        m_flystartpos = water.ToLocal(p_getStartPos!()) - new Vector3(0, Drop + GameUtils.getRandom(HEIGHT_DIS_RANDOM), 0);
        m_flyendpos = water.ToLocal(p_getEndPos!());
        m_flymiddlepos = m_flystartpos with { X = m_flyendpos.X - DIS_MIDDLE_TO_END };
        m_flyoutmiddlepos = m_flymiddlepos with { Y = 2 * m_flyendpos.Y - m_flystartpos.Y };
        m_flyoutendpos = m_flystartpos with { Y = m_flyoutmiddlepos.Y };
    }

    int[] StepsOf(Phase course) => course switch
    {
        Phase.FLY_IN => [times.Straight, times.Turn, times.Landing],
        Phase.STAY => [times.Stay],
        _ => [times.Landing, times.Turn, times.Straight],
    };

    void Start(Phase course, int elapsed)
    {
        m_state = course;
        m_stepIndex = 0;
        m_stepTime = elapsed;
        var steps = StepsOf(course);
        while (m_stepIndex < steps.Length - 1 && m_stepTime >= steps[m_stepIndex]) m_stepTime -= steps[m_stepIndex++];
        m_flyingTipSp.Node.Active = course != Phase.STAY;
        if (course == Phase.STAY) Show(m_flyendpos, QuarterTurn, LandedScale, 0);
        OnPhase(course);
    }

    /// <summary>
    /// Draws the current step of the route. When the step is over, starts the next one from its beginning, so that no step is skipped, even after a
    /// pause.
    /// </summary>
    void Move()
    {
        var steps = StepsOf(m_state);
        var length = steps[m_stepIndex];
        if (m_state == Phase.STAY ? m_stepTime < length : m_stepTime <= length) Draw(m_stepTime);
        else if (m_stepIndex < steps.Length - 1) (m_stepIndex, m_stepTime) = (m_stepIndex + 1, 0);
        else Finish();
    }

    void Finish()
    {
        switch (m_state)
        {
            case Phase.FLY_IN:
                // Contacts the server immediately, because it has now added the boat's goods to the income.
                Global.httpClietnMgr.ForceHeartBeat();
                p_flyToTargetCall?.Invoke(this);
                Start(Phase.STAY, 0);
                break;
            case Phase.STAY:
                Start(Phase.FLY_OUT, 0);
                break;
            default:
                Trip = null;
                p_flyEndCall?.Invoke(this);
                break;
        }
    }

    void Draw(float t)
    {
        var straight = times.Straight;
        var turn = times.Turn;
        var landing = times.Landing;
        switch (m_state, m_stepIndex)
        {
            case (Phase.FLY_IN, 0):
                Show(Interpolate(m_flystartpos, m_flymiddlepos, t, straight), 0, 1, 1);
                break;
            case (Phase.FLY_IN, 1):
                var (way, start) = (m_flyendpos - m_flymiddlepos, m_flymiddlepos);
                Show(start with { X = QuadEaseOut(t, start.X, way.X, turn), Y = QuadEaseIn(t, start.Y, way.Y, turn) }, QuadEaseOut(t, 0, QuarterTurn, turn), 1, 1);
                break;
            case (Phase.FLY_IN, 2):
                Show(m_flyendpos, QuarterTurn, QuadEaseOut(t, 1, LandedScale - 1, landing), QuadEaseOut(t, 1, -1, landing));
                break;
            case (Phase.FLY_OUT, 0):
                Show(m_flyendpos, QuarterTurn, QuadEaseOut(t, LandedScale, 1 - LandedScale, landing), QuadEaseOut(t, 0, 1, landing));
                break;
            case (Phase.FLY_OUT, 1):
                var back = m_flyoutmiddlepos - m_flyendpos;
                Show(m_flyendpos with { X = QuadEaseIn(t, m_flyendpos.X, back.X, turn), Y = QuadEaseOut(t, m_flyendpos.Y, back.Y, turn) }, QuadEaseIn(t, QuarterTurn, QuarterTurn, turn), 1, 1);
                break;
            case (Phase.FLY_OUT, 2):
                Show(Interpolate(m_flyoutmiddlepos, m_flyoutendpos, t, straight), 2 * QuarterTurn, 1, 1);
                break;
        }
    }

    void Show(Vector3 position, float angle, float size, float light)
    {
        Node.LocalPosition = position;
        (m_flySp.Node.LocalAngles, m_flySp.Node.LocalScale) = (new Vector3(0, 0, angle), new Vector3(size));
        m_flyingTipSp.Alpha = light;
    }

    static Vector3 Interpolate(Vector3 from, Vector3 to, float t, int length) => length == 0 ? to : Vector3.Lerp(from, to, Math.Clamp(t / length, 0, 1));
}

/// <summary>The arrival of a boat or, for a new boat, its first departure.</summary>
public abstract class Arrival
{
    /// <summary>Whether the boat leaves for the first time and has no rewards yet.</summary>
    public bool p_isfirstgoout;
    /// <summary>
    /// The time at which the boat arrives or leaves. Arrivals are in seconds since the last full hour on the servers' clock, and departures in Unix
    /// seconds.
    /// </summary>
    public int p_second;
    public List<rw> p_rewards = [];
    /// <summary>The time at which the boat was added to the list of arrivals, in seconds since the last full hour on the servers' clock.</summary>
    public int p_cursecond;

    public bool IsFirstGoOut => p_isfirstgoout;

    /// <summary>The seconds until the boat arrives or leaves. Negative afterwards.</summary>
    internal int SecondsLeft =>
        p_second - (p_isfirstgoout ? ServerDataTimeManager.Instance.getCurrentTimeStamp() : ServerDataTimeManager.Instance.getCurrentSecond());

    public void RecordCreateCellTime() => p_cursecond = ServerDataTimeManager.Instance.getCurrentSecond();

    /// <summary>Returns the next boat that arrives in the current hour, or null if there is none. The list must be sorted by arrival time.</summary>
    internal static T? Next<T>(List<T> arrivals) where T : Arrival
    {
        var now = ServerDataTimeManager.Instance.getCurrentSecond();
        return arrivals.Find(arrival => arrival.p_second > now);
    }
}
