namespace Client;

/// <summary>
/// A state machine that processes one order at a time. Orders that arrive while it is busy have to wait. The newest waiting order is processed first.
/// </summary>
public class BaseStatuMachine
{
    public const int STATU_NULL = -1;

    /// <summary>Processes an order. Returns the next state, or <see cref="STATU_NULL"/> to keep the current one.</summary>
    public delegate int ProcMethod(BaseFsmOrder order);

    /// <summary>Called when a state begins. Also called if the same state begins again.</summary>
    public delegate void OnTrunMethod(BaseFsmOrder order, int lastStatu);

    public delegate void InitMethod(BaseFsmOrder order);

    readonly Dictionary<int, ProcMethod?> m_procDict = [];
    readonly Dictionary<int, OnTrunMethod> m_onTrunDict = [];
    readonly Dictionary<int, InitMethod> m_onInitDict = [];
    readonly List<BaseFsmOrder> m_orderList = [];
    bool m_isStatuChanging;
    int m_statu = STATU_NULL;

    public int getStatu() => m_statu;

    /// <summary>
    /// Registers the handlers of a state. proc handles the orders that arrive in this state. turn is called when the state machine changes to this
    /// state, and init when the state machine starts in this state. If proc is null, orders are ignored. If turn or init is null, the previous
    /// handler is kept.
    /// </summary>
    public void registProc(int statu, ProcMethod? proc, OnTrunMethod? turn, InitMethod? init)
    {
        m_procDict[statu] = proc;
        if (turn is not null) m_onTrunDict[statu] = turn;
        if (init is not null) m_onInitDict[statu] = init;
    }

    /// <summary>
    /// Sets the first state. If an order is given, calls the state's init handler. Does not call the turn handler, which is only for changes from a
    /// previous state.
    /// </summary>
    public void initStatu(int statu, BaseFsmOrder? order)
    {
        m_statu = statu;
        if (order is not null && m_onInitDict.TryGetValue(statu, out var init)) init(order);
    }

    public void proc(BaseFsmOrder order)
    {
        m_orderList.Add(order);
        if (m_isStatuChanging) return;
        m_isStatuChanging = true;
        try
        {
            while (m_orderList.Count > 0) Process(TakeNewest());
        }
        finally
        {
            m_isStatuChanging = false;
        }
    }

    /// <summary>
    /// Returns the newest waiting order and removes it from the list. If the same object is in the list several times, only its first occurrence is
    /// removed.
    /// </summary>
    BaseFsmOrder TakeNewest()
    {
        var newest = m_orderList[^1];
        m_orderList.RemoveAt(m_orderList.FindIndex(order => ReferenceEquals(order, newest)));
        return newest;
    }

    void Process(BaseFsmOrder order)
    {
        if (m_procDict.GetValueOrDefault(m_statu)?.Invoke(order) is not { } next || next == STATU_NULL) return;
        var last = m_statu;
        m_statu = next;
        if (m_onTrunDict.TryGetValue(next, out var turn)) turn(order, last);
    }
}
