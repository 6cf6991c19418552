namespace Client;

/// <summary>Leads from one status to the next as orders come in. What comes while an order is carried out waits; the newest goes first.</summary>
public class BaseStatuMachine
{
    public const int STATU_NULL = -1;

    /// <summary>Returns the next status, or <see cref="STATU_NULL"/> to stay.</summary>
    public delegate int ProcMethod(BaseFsmOrder order);

    /// <summary>A status begins, perhaps the same one again.</summary>
    public delegate void OnTrunMethod(BaseFsmOrder order, int lastStatu);

    public delegate void InitMethod(BaseFsmOrder order);

    readonly Dictionary<int, ProcMethod?> m_procDict = [];
    readonly Dictionary<int, OnTrunMethod> m_onTrunDict = [];
    readonly Dictionary<int, InitMethod> m_onInitDict = [];
    readonly List<BaseFsmOrder> m_orderList = [];
    bool m_isStatuChanging;
    int m_statu = STATU_NULL;

    public int getStatu() => m_statu;

    /// <summary>Without a handler a status drops its orders. The other two stay as they were when none is given.</summary>
    public void registProc(int statu, ProcMethod? proc, OnTrunMethod? turn, InitMethod? init)
    {
        m_procDict[statu] = proc;
        if (turn is not null) m_onTrunDict[statu] = turn;
        if (init is not null) m_onInitDict[statu] = init;
    }

    /// <summary>Begins in a status, as if it had always been there.</summary>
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
            while (m_orderList.Count > 0) Carry(TakeNewest());
        }
        finally
        {
            m_isStatuChanging = false;
        }
    }

    /// <summary>Of an order that waits more than once, the first place becomes free.</summary>
    BaseFsmOrder TakeNewest()
    {
        var newest = m_orderList[^1];
        m_orderList.RemoveAt(m_orderList.FindIndex(order => ReferenceEquals(order, newest)));
        return newest;
    }

    void Carry(BaseFsmOrder order)
    {
        if (m_procDict.GetValueOrDefault(m_statu)?.Invoke(order) is not { } next || next == STATU_NULL) return;
        var last = m_statu;
        m_statu = next;
        if (m_onTrunDict.TryGetValue(next, out var turn)) turn(order, last);
    }
}
