namespace Client;

/// <summary>
/// Base class for windows that show a river with boats, and a list of their arrivals. The boats arrive and leave by the server's clock. Checks once a
/// second which boats are due.
/// </summary>
public abstract partial class RiverWnd : BaseWnd
{
    [Node("top")] protected Node m_topform;
    [Node("lefttop/arrivalrecord")] protected Node m_recordform;
    [Node("rightmiddle/landingnode/flyendpos")] Node m_flyendnode;
    [Node("leftmiddle/flystartpos")] Node m_flystartpos;
    [Node("infonode/flynode/FlyCell")] Node m_flycellGo;

    readonly List<RiverBoat> m_flycells = [];
    readonly Queue<RiverBoat> m_recycleflycells = [];
    /// <summary>The arrival times of the boats that have been launched.</summary>
    readonly HashSet<int> m_isflyingtimelist = [];
    /// <summary>The arrival times of the boats in the list of arrivals.</summary>
    readonly HashSet<int> m_islastrecordtimelist = [];
    int m_lastdurationtime;
    bool m_hadinitfly;

    protected abstract RecordUI Log { get; }
    protected abstract IEnumerable<Arrival> Arrivals { get; }
    protected abstract Arrival? NextArrival { get; }

    protected IReadOnlyList<RiverBoat> BoatsOnRiver => m_flycells;

    static int Now => ServerDataTimeManager.Instance.getCurrentTimeStamp();

    protected abstract RiverBoat MakeBoat(Node node);

    protected abstract void Sail(RiverBoat boat, Arrival arrival);

    protected abstract void Dispatch(bool isOpening);

    protected virtual void OnLanded(RiverBoat boat) { }

    protected override void init() => m_flycellGo.Active = false;

    protected override void initWnd()
    {
        Dispatch(!m_hadinitfly);
        (m_lastdurationtime, m_hadinitfly) = (Now, true);
    }

    protected override void OnUpdate()
    {
        if (!m_hadinitfly || m_lastdurationtime == Now) return;
        m_lastdurationtime = Now;
        Dispatch(false);
        Log.UpdateLeftTime();
    }

    /// <summary>Launches all boats that should be on the river now, and adds the next boat to the list of arrivals.</summary>
    protected void CheckAndAddFly()
    {
        var reach = AutoBenefitManager.Instance.GetAutoFlyInTime();
        foreach (var arrival in Arrivals)
            if (Math.Abs(arrival.SecondsLeft) <= reach && m_isflyingtimelist.Add(arrival.p_second)) Launch(arrival);
        if (NextArrival is { } next) AddToLog(next);
    }

    protected void AddToLog(Arrival arrival)
    {
        if (m_islastrecordtimelist.Add(arrival.p_second)) Log.AddNewRecord(arrival);
    }

    protected void Forget(Arrival arrival) => m_islastrecordtimelist.Remove(arrival.p_second);

    protected void Launch(Arrival arrival)
    {
        if (!m_recycleflycells.TryDequeue(out var boat))
        {
            boat = MakeBoat(m_flycellGo.Clone(m_flyendnode));
            boat.p_getStartPos = StartPosition;
            boat.p_getEndPos = () => m_flyendnode.Position;
            boat.p_flyToTargetCall = OnLanded;
            boat.p_flyEndCall = Recycle;
        }
        boat.Node.Active = true;
        m_flycells.Add(boat);
        Sail(boat, arrival);
    }

    /// <summary>The position is outside the screen, even on a wide one.</summary>
    Vector3 StartPosition()
    {
        var beyond = Math.Max(0, World.Ui.View.Width - UiView.DesignWidth) / 2;
        return Node.ToWorld(Node.ToLocal(m_flystartpos.Position) - new Vector3(beyond, 0, 0));
    }

    /// <summary>Clears both lists of arrival times, because the server has sent new arrival times for the boats.</summary>
    /// <param name="leaves">Selects the boats that disappear from the river.</param>
    protected void ResetArrivals(Predicate<RiverBoat> leaves)
    {
        m_isflyingtimelist.Clear();
        m_islastrecordtimelist.Clear();
        foreach (var boat in m_flycells.FindAll(leaves)) Recycle(boat);
        Log.onRefreshCollectTime();
    }

    void Recycle(RiverBoat boat)
    {
        m_flycells.Remove(boat);
        boat.Node.Active = false;
        m_recycleflycells.Enqueue(boat);
    }
}
