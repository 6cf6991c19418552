namespace Client;

/// <summary>Receives the key, the old and the new value, and the additional arguments of <see cref="BaseData.update"/>.</summary>
public delegate void AttrListener(int key, object? oldValue, object? newValue, object?[] args);

/// <summary>
/// The attributes of a player, hero, creature or model, by key (<see cref="AttrKeyDefine"/>). <see cref="init"/> sets a value without notifying
/// listeners. <see cref="update"/> changes an existing value and notifies them.
/// </summary>
public sealed partial class BaseData
{
    static readonly object?[] noArgs = [];

    readonly Dictionary<int, object?> m_dataDict = [];
    readonly Dictionary<int, List<AttrListener>> m_listenerDict = [];
    readonly List<EventJobStruct> m_loopAdd = [];
    readonly List<EventJobStruct> m_loopDel = [];
    int walks;

    /// <summary>Whether listeners are being called. Changes to their lists are postponed until the outermost call has finished.</summary>
    bool m_isLooping => walks > 0;

    public void init(int key, object? value) => m_dataDict[key] = value;

    public void update(int key, object? value, params object?[] args)
    {
        if (!m_dataDict.TryGetValue(key, out var old))
        {
            LoggerHelper.Error($"BaseData call update but not init! key: {key}");
            return;
        }
        m_dataDict[key] = value;
        _callLitener(key, old, value, args);
    }

    public object? get(int key) => m_dataDict.GetValueOrDefault(key);

    public int getValueInt32(int key) => get(key) is int value ? value : Convert.ToInt32(get(key), CultureInfo.InvariantCulture);

    public long getValueInt64(int key) => get(key) is long value ? value : Convert.ToInt64(get(key), CultureInfo.InvariantCulture);

    /// <summary>Whether a hero has reached the last breakthrough.</summary>
    public bool IsBreakFull => getValueInt32(AttrKeyDefine.ATTR_BREAK_TIMES) >= hero_break_limit_proto.Instance.Count;

    public string? getValueString(int key) => get(key) is { } value ? Convert.ToString(value, CultureInfo.InvariantCulture) : null;

    public void addUpdateListener(int key, AttrListener listener)
    {
        if (m_isLooping)
        {
            m_loopAdd.Add(new EventJobStruct(key, listener));
            return;
        }
        if (!m_listenerDict.TryGetValue(key, out var listeners)) m_listenerDict[key] = listeners = [];
        listeners.Add(listener);
    }

    public void removeUpdateListener(int key, AttrListener listener)
    {
        if (m_isLooping)
        {
            m_loopDel.Add(new EventJobStruct(key, listener));
            return;
        }
        // Keeps the list even if it is empty, since the next cell that shows this data will use it again.
        if (m_listenerDict.TryGetValue(key, out var listeners)) listeners.Remove(listener);
    }

    /// <summary>Returns a copy of the numbers, strings and Booleans, without lists and listeners.</summary>
    public BaseData CloneProperty()
    {
        var copy = new BaseData();
        foreach (var (key, value) in m_dataDict)
        {
            if (value is string or bool or byte or short or int or long or float) copy.init(key, value);
        }
        return copy;
    }

    public static object? getValueByKeyFromKVObject(int key, kvobject[] kvs)
    {
        foreach (var each in kvs)
        {
            if (each.key == key) return each.value;
        }
        return null;
    }

    void _callLitener(int key, object? oldValue, object? newValue, object?[] args)
    {
        walks++;
        try
        {
            if (!m_listenerDict.TryGetValue(key, out var listeners)) return;
            foreach (var listener in listeners) listener(key, oldValue, newValue, args);
        }
        finally
        {
            walks--;
            if (!m_isLooping) ApplyWaiting();
        }
    }

    void ApplyWaiting()
    {
        foreach (var job in m_loopAdd) addUpdateListener(job.p_key, job.p_event);
        m_loopAdd.Clear();
        foreach (var job in m_loopDel) removeUpdateListener(job.p_key, job.p_event);
        m_loopDel.Clear();
    }

    readonly record struct EventJobStruct(int p_key, AttrListener p_event);
}
