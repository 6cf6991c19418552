using System.Globalization;

namespace Client;

/// <summary>
/// Says which functions the player has come far enough for, and which the servers have closed. New ones wait here until
/// their window has announced them.
/// </summary>
public sealed partial class FunctionOpenManager : BaseManager<FunctionOpenManager>
{
    // open_type
    const int ByLevel = 1, ByBuilding = 2, ByStage = 3;

    readonly List<int> m_serverCloseFuncs = [];
    /// <summary>What the player had when it took less than today. He has heard of it then.</summary>
    readonly HashSet<int> keptFunctions = [];
    /// <summary>What was open when the player came in. It does not close again.</summary>
    readonly HashSet<int> openedFunctionArr = [];
    /// <summary>Functions that wait to be announced.</summary>
    readonly List<int> windowShowArr = [];
    Dictionary<string, string>? funcIdToNpcIdDict;

    public FunctionOpenManager()
    {
        FunctionOpenDefine.init();
        regist<NewFuncWnd>(WndNameDefine.NEW_FUNC_OPEN_NAME);
        MainCharManager.Instance.registerPropertyFunc(AttrKeyDefine.ATTR_LEVEL, (_, before, now, _) =>
            CheckNewfunc(Convert.ToInt32(before, CultureInfo.InvariantCulture), Convert.ToInt32(now, CultureInfo.InvariantCulture)));
        NetWorkManager.Instance.AddHandler(function_ctrl_init_s2c.MSG_ID, msg => recv_function_ctrl_init_s2c((function_ctrl_init_s2c)msg));
        NetWorkManager.Instance.AddHandler(function_ctrl_reinit_s2c.MSG_ID, msg => recv_function_ctrl_reinit_s2c((function_ctrl_reinit_s2c)msg));
        NetWorkManager.Instance.AddHandler(function_ctrl_add_close_s2c.MSG_ID, msg => recv_function_ctrl_add_close_s2c((function_ctrl_add_close_s2c)msg));
        NetWorkManager.Instance.AddHandler(function_ctrl_delete_close_s2c.MSG_ID, msg => recv_function_ctrl_delete_close_s2c((function_ctrl_delete_close_s2c)msg));
        NetWorkManager.Instance.AddHandler(function_ctrl_keep_s2c.MSG_ID, msg => keptFunctions.UnionWith(((function_ctrl_keep_s2c)msg).keys));
    }

    public bool getFuncIsopen(int funcId) => getFuncIsopen(funcId, false);

    /// <param name="checkWindow">A function that has still to be announced counts as closed.</param>
    public bool getFuncIsopen(int funcId, bool checkWindow)
    {
        if (m_serverCloseFuncs.Contains(funcId) || checkWindow && windowShowArr.Contains(funcId)) return false;
        return openedFunctionArr.Contains(funcId) || keptFunctions.Contains(funcId) || isFunctionConditionOK(funcId);
    }

    /// <summary>Whether the player is far enough, whatever the servers say.</summary>
    public bool isFunctionConditionOK(int funcId) => Row(funcId) is { } row && IsMet(row);

    /// <summary>The same as <see cref="getFuncIsopen(int,bool)"/>; a closed function says why in a notice.</summary>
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

    /// <summary>What it takes stands in the row, and nowhere else.</summary>
    internal string UnlockText(int funcId) => Row(funcId) is { tips_key: { Length: > 0 } key } row ? Text(key, row.open_condition.LastOrDefault()) : "";

    /// <summary>The same where the function's name stands already.</summary>
    internal string UnlockLevelText(int funcId) => Row(funcId) is { open_type: ByLevel, open_condition: [.., var level] } ? Text("ACTIVELEVEL_STR", level) : UnlockText(funcId);

    /// <summary>Whether a window may open; if not, a notice says what is missing.</summary>
    public bool checkWndCanopenandFly(string wndName) =>
        !FunctionOpenDefine.WNDNAMETOFUNCTIONID.TryGetValue(wndName, out var function) || checkandFlyTip(function, false);

    /// <summary>What a rise of the player's level has opened that no window announces.</summary>
    internal IEnumerable<funcopen_protoItem> OpenedSilently(int before, int now) =>
        OpenedBy(before, now).Where(static row => row.isneedwnd is not (Alone or OnWindow) && !GuideManager.Instance.GetIsHadGuideId(lessons.GetValueOrDefault(Number(row.id))));

    /// <summary>What a battle teaches on the road may be known before its level is announced in town.</summary>
    static readonly Dictionary<int, int> lessons = new() { [FunctionOpenDefine.FUNC_AUTOBATTLE] = 11, [FunctionOpenDefine.FUNC_BREAKSCHEME] = 21 };

    static IEnumerable<funcopen_protoItem> OpenedBy(int before, int now) => funcopen_proto.Instance._table
        .Where(row => row.open_type == ByLevel && row.open_condition is [var level, ..] && level > before && level <= now).OrderBy(static row => row.open_condition[0]);

    /// <summary>Notes what the player's level has opened, and of which of it he has not heard yet.</summary>
    public void InitFuncByLevel()
    {
        foreach (var row in funcopen_proto.Instance._table)
            if (row.open_type == ByLevel && IsMet(row)) openedFunctionArr.Add(Number(row.id));
        RecallUntold();
    }

    /// <summary>Shows an entrance open or locked, if it does not already.</summary>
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

    /// <summary>Who offers a function in the city; 0 when nobody does.</summary>
    public long getNpcIdByFuncId(int funcId)
    {
        funcIdToNpcIdDict ??= npc_func_proto.Instance._table.GroupBy(row => row.funcid).ToDictionary(rows => rows.Key, rows => rows.Last().id);
        return long.Parse(funcIdToNpcIdDict.GetValueOrDefault($"{funcId}", "0"), CultureInfo.InvariantCulture);
    }

    [ForScripts] public int getNpcIdByWndName(string wndName) =>
        FunctionOpenDefine.WNDNAMETOFUNCTIONID.TryGetValue(wndName, out var function) ? (int)getNpcIdByFuncId(function) : 0;

    public void recv_function_ctrl_init_s2c(function_ctrl_init_s2c msg) => TakeClosed(msg.close_keys);

    public void recv_function_ctrl_reinit_s2c(function_ctrl_reinit_s2c msg) => TakeClosed(msg.close_keys);

    public void recv_function_ctrl_add_close_s2c(function_ctrl_add_close_s2c msg)
    {
        if (!m_serverCloseFuncs.Contains(msg.close_key)) m_serverCloseFuncs.Add(msg.close_key);
        OwnedManager.Instance.Changed();
    }

    /// <summary>What the servers open again needs no announcement.</summary>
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

    void TakeClosed(int[] functions)
    {
        m_serverCloseFuncs.Clear();
        m_serverCloseFuncs.AddRange(functions);
        OwnedManager.Instance.Changed();
    }
}
