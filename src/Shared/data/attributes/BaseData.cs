namespace Shared;

/// <summary>Receives an attribute's key, its old and new value, and the additional arguments of <see cref="BaseData.update"/>.</summary>
public delegate void AttrListener(int key, object? oldValue, object? newValue, object?[] args);

/// <summary>
/// The attributes of a player, hero, creature or model, by key (<see cref="AttrKeyDefine"/>). <see cref="init"/> sets a value without notifying
/// listeners. <see cref="update"/> changes an existing value and notifies the listeners.
/// </summary>
public sealed partial class BaseData
{
    static readonly object?[] noArgs = [];
    // The value 0, boxed only once. Almost every change of the health sets the temporary health to 0, and would otherwise allocate a new object.
    static readonly object none = 0L;

    readonly Dictionary<int, object?> m_dataDict = [];
    readonly Dictionary<int, List<AttrListener>> m_listenerDict = [];
    readonly List<EventJobStruct> m_loopAdd = [];
    readonly List<EventJobStruct> m_loopDel = [];
    int loopDepth;

    /// <summary>
    /// Whether listeners are being called. Adding or removing a listener during this time only takes effect after the outermost call.
    /// </summary>
    bool m_isLooping => loopDepth > 0;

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

    public bool HasLastBreakthrough => getValueInt32(AttrKeyDefine.ATTR_BREAK_TIMES) >= hero_break_limit_proto.Instance.Count;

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
        // Keeps the list of listeners even if it is empty, since another list cell will probably show this object soon and add its own listener.
        if (m_listenerDict.TryGetValue(key, out var listeners)) listeners.Remove(listener);
    }

    /// <summary>Returns a copy of the attributes that are numbers, strings or Booleans, without lists and listeners.</summary>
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
        loopDepth++;
        try
        {
            if (!m_listenerDict.TryGetValue(key, out var listeners)) return;
            foreach (var listener in listeners) listener(key, oldValue, newValue, args);
        }
        finally
        {
            loopDepth--;
            if (!m_isLooping) ApplyPendingListeners();
        }
    }

    void ApplyPendingListeners()
    {
        foreach (var job in m_loopAdd) addUpdateListener(job.p_key, job.p_event);
        m_loopAdd.Clear();
        foreach (var job in m_loopDel) removeUpdateListener(job.p_key, job.p_event);
        m_loopDel.Clear();
    }

    readonly record struct EventJobStruct(int p_key, AttrListener p_event);

    long HpMax => getValueInt64(AttrKeyDefine.ATTR_HPMAX);

    public long getCurHp() => getValueInt64(AttrKeyDefine.ATTR_HP);

    /// <summary>Returns the temporary health: the part of the health that exceeds the creature's health at the start of the battle.</summary>
    public long getCurTempHp() => getValueInt64(AttrKeyDefine.ATTR_TEMP_HP);

    public long getCurFixHp() => getCurHp() - getCurTempHp();

    /// <summary>Returns the current health, in thousandths of the maximum.</summary>
    public int getCurHpPrecnet() => HpMax == 0 ? 0 : (int)(getCurHp() * Units.PerMille / HpMax);

    /// <summary>Whether the hero has lost health or has wounds.</summary>
    public bool GetIsNeedRecover() => getCurHp() < HpMax || get(AttrKeyDefine.ATTR_SELF_ABNORMALS) is Array { Length: > 0 };

    /// <summary>
    /// Adds a value to the health, within its limits, and returns the actual change. Health above firstHp, the health at the start of the battle, is
    /// temporary.
    /// </summary>
    public long ChangeHp(long change, long firstHp, params object?[] args)
    {
        var old = getCurHp();
        var now = ClampHealth(old + change);
        SetTempHp(now - firstHp);
        update(AttrKeyDefine.ATTR_HP, now, args);
        return now - old;
    }

    public void ChangeHpFixToTemp(long change, params object?[] args)
    {
        SetTempHp(getCurTempHp() + Math.Min(change, getCurFixHp()));
        update(AttrKeyDefine.ATTR_HP, get(AttrKeyDefine.ATTR_HP), args);
    }

    /// <summary>Removes all temporary health, and adds the given amount to the permanent health.</summary>
    public void ChangeHpTempToFix(long change, params object?[] args)
    {
        var now = ClampHealth(getCurFixHp() + change);
        SetTempHp(0);
        update(AttrKeyDefine.ATTR_HP, now, args);
    }

    public void ReInitHp(long newHp, long origionHp)
    {
        SetTempHp(newHp - origionHp);
        update(AttrKeyDefine.ATTR_HP, newHp, true);
    }

    long ClampHealth(long health) => Math.Min(Math.Max(0, health), HpMax);

    void SetTempHp(long health) => update(AttrKeyDefine.ATTR_TEMP_HP, health > 0 ? health : none, noArgs);
}
