namespace Client;

/// <summary>
/// Manages which functions the player has unlocked and which ones the server has disabled. New functions are queued until they have been announced.
/// </summary>
public sealed partial class FunctionOpenManager : BaseManager<FunctionOpenManager>
{
    // Values of the column open_type, which says what unlocks a function.
    const int ByLevel = 1, ByBuilding = 2, ByStage = 3;

    readonly List<int> m_serverCloseFuncs = [];
    /// <summary>Functions that the player unlocked when their requirements were lower. They need no announcement.</summary>
    readonly HashSet<int> keptFunctions = [];
    /// <summary>Functions that were unlocked at the login. They stay unlocked.</summary>
    readonly HashSet<int> openedFunctionArr = [];
    /// <summary>The functions to be announced.</summary>
    readonly List<int> windowShowArr = [];
    Dictionary<string, string>? funcIdToNpcIdDict;

    public FunctionOpenManager()
    {
        FunctionOpenDefine.init();
        regist<NewFuncWnd>(WndNameDefine.NEW_FUNC_OPEN_NAME);
        MainCharManager.Instance.registerPropertyFunc(AttrKeyDefine.ATTR_LEVEL, (_, before, now, _) =>
            CheckNewfunc(Convert.ToInt32(before, CultureInfo.InvariantCulture), Convert.ToInt32(now, CultureInfo.InvariantCulture)));
        _ = new FunctionOpenPacket(this);
    }

    public bool getFuncIsopen(int funcId) => getFuncIsopen(funcId, false);

    /// <param name="checkWindow">Whether functions that have yet to be announced count as locked.</param>
    public bool getFuncIsopen(int funcId, bool checkWindow)
    {
        if (m_serverCloseFuncs.Contains(funcId) || checkWindow && windowShowArr.Contains(funcId)) return false;
        return openedFunctionArr.Contains(funcId) || keptFunctions.Contains(funcId) || isFunctionConditionOK(funcId);
    }

    /// <summary>Whether the player meets the requirements, even if the server has disabled the function.</summary>
    public bool isFunctionConditionOK(int funcId) => Row(funcId) is { } row && IsMet(row);

    /// <summary>Returns the same as <see cref="getFuncIsopen(int,bool)"/>. If the function is locked, a tip gives the reason.</summary>
    public bool checkandFlyTip(int funcId, bool checkWindow)
    {
        if (getFuncIsopen(funcId, checkWindow)) return true;
        FlyupOpenTip(funcId);
        return false;
    }

    public void FlyupOpenTip(int funcId)
    {
        if (m_serverCloseFuncs.Contains(funcId)) FlyWordManager.Instance.showSystemTipsWithLanguageKey("Common_Func_UnOpen");
        else if (UnlockText(funcId) is { Length: > 0 } when) FlyWordManager.Instance.showSystemTips(when);
    }

    /// <summary>Returns the function's requirement as text.</summary>
    internal string UnlockText(int funcId) => Row(funcId) is { tips_key: { Length: > 0 } key } row ? Text(key, row.open_condition.LastOrDefault()) : "";

    /// <summary>Returns a shorter text for places that already show the function's name.</summary>
    internal string UnlockLevelText(int funcId) => Row(funcId) is { open_type: ByLevel, open_condition: [.., var level] } ? Text("ACTIVELEVEL_STR", level) : UnlockText(funcId);

    /// <summary>Whether a window may open. If not, a tip gives the reason.</summary>
    public bool checkWndCanopenandFly(string wndName) =>
        !FunctionOpenDefine.WNDNAMETOFUNCTIONID.TryGetValue(wndName, out var function) || checkandFlyTip(function, false);

    /// <summary>
    /// Returns the functions that a level-up has unlocked, except those that are announced in a window or that a tutorial has explained.
    /// </summary>
    internal IEnumerable<funcopen_protoItem> OpenedSilently(int before, int now) =>
        OpenedBy(before, now).Where(static row => row.isneedwnd is not (Alone or OnWindow) && !GuideManager.Instance.GetIsHadGuideId(lessons.GetValueOrDefault(Number(row.id))));

    /// <summary>The tutorials that explain functions in a battle. The player may have seen them before the level-up is shown in town.</summary>
    static readonly Dictionary<int, int> lessons = new() { [FunctionOpenDefine.FUNC_AUTOBATTLE] = 11, [FunctionOpenDefine.FUNC_BREAKSCHEME] = 21 };

    static IEnumerable<funcopen_protoItem> OpenedBy(int before, int now) => funcopen_proto.Instance._table
        .Where(row => row.open_type == ByLevel && row.open_condition is [var level, ..] && level > before && level <= now).OrderBy(static row => row.open_condition[0]);

    /// <summary>Stores the functions that the player's level has unlocked, and restores the queue of announcements.</summary>
    public void InitFuncByLevel()
    {
        foreach (var row in funcopen_proto.Instance._table)
            if (row.open_type == ByLevel && IsMet(row)) openedFunctionArr.Add(Number(row.id));
        RestoreQueue();
    }

    /// <summary>Updates the lock on a function's button if its state has changed.</summary>
    public void CheckLockItem(IOpenFunctionLock? entrance)
    {
        if (entrance is null) return;
        if (entrance.funcID == 0)
        {
            if (entrance.IsUnlocking is null) entrance.UpdateLockState(true);
            return;
        }
        var isOpen = getFuncIsopen(entrance.funcID, true);
        if (Row(entrance.funcID) is not null && entrance.IsUnlocking != isOpen) entrance.UpdateLockState(isOpen);
    }

    /// <summary>Returns the ID of the city's NPC for a function, or 0.</summary>
    public long getNpcIdByFuncId(int funcId)
    {
        funcIdToNpcIdDict ??= npc_func_proto.Instance._table.GroupBy(row => row.funcid).ToDictionary(rows => rows.Key, rows => rows.Last().id);
        return long.Parse(funcIdToNpcIdDict.GetValueOrDefault($"{funcId}", "0"), CultureInfo.InvariantCulture);
    }

    [ForScripts] public int getNpcIdByWndName(string wndName) =>
        FunctionOpenDefine.WNDNAMETOFUNCTIONID.TryGetValue(wndName, out var function) ? (int)getNpcIdByFuncId(function) : 0;

    public void recv_function_ctrl_init_s2c(function_ctrl_init_s2c msg)
    {
        m_serverCloseFuncs.Clear();
        m_serverCloseFuncs.AddRange(msg.close_keys);
        OwnedManager.Instance.Changed();
    }

    public void recv_function_ctrl_keep_s2c(function_ctrl_keep_s2c msg) => keptFunctions.UnionWith(msg.keys);

    public void recv_function_ctrl_add_close_s2c(function_ctrl_add_close_s2c msg)
    {
        if (!m_serverCloseFuncs.Contains(msg.close_key)) m_serverCloseFuncs.Add(msg.close_key);
        OwnedManager.Instance.Changed();
    }

    /// <summary>Enables a function again. It needs no announcement.</summary>
    public void recv_function_ctrl_delete_close_s2c(function_ctrl_delete_close_s2c msg)
    {
        m_serverCloseFuncs.RemoveAll(key => key == msg.close_key);
        RemoveWindowShowFunc(msg.close_key);
        OwnedManager.Instance.Changed();
    }

    static bool IsMet(funcopen_protoItem row) => (row.open_type, row.open_condition) switch
    {
        (ByLevel, [var level, ..]) => MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL) >= level,
        (ByBuilding, [var type, var level, ..]) => BuildingManager.Instance.GetCanUseBuilding(type)?.p_level >= level,
        (ByStage, [var stage, ..]) => TaskManager.Instance.getStage() == 0 || TaskManager.Instance.getHistoryStage() >= stage,
        _ => false,
    };

    static funcopen_protoItem? Row(int funcId) => funcopen_proto.Instance.FindById(funcId);

    static int Number(string id) => int.Parse(id, CultureInfo.InvariantCulture);
}
