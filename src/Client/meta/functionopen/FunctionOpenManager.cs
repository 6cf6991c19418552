namespace Client;

/// <summary>
/// Manages the game's functions, such as the guild, which are unlocked as the player progresses. The server can disable some of them. New functions
/// are queued until they have been announced.
/// </summary>
public sealed partial class FunctionOpenManager : BaseManager<FunctionOpenManager>, IHomeNews
{
    // Values of the column open_type, which says what unlocks a function.
    const int ByLevel = 1, ByBuilding = 2, ByStage = 3;

    readonly List<int> m_serverCloseFuncs = [];
    /// <summary>Functions that the player unlocked before an update raised their requirements. They stay unlocked and need no announcement.</summary>
    readonly HashSet<int> keptFunctions = [];
    /// <summary>Functions that the player's level had already unlocked at the login. They stay unlocked for the whole session.</summary>
    readonly HashSet<int> openedFunctionArr = [];
    /// <summary>The newly unlocked game features that have yet to be announced.</summary>
    readonly List<int> windowShowArr = [];
    Dictionary<string, string>? funcIdToNpcIdDict;

    public FunctionOpenManager()
    {
        FunctionOpenDefine.init();
        regist<NewFuncWnd>(WndNameDefine.NEW_FUNC_OPEN_NAME);
        MainCharManager.Instance.registerPropertyFunc(AttrKeyDefine.ATTR_LEVEL, (_, before, now, _) =>
            CheckNewfunc(Convert.ToInt32(before, CultureInfo.InvariantCulture), Convert.ToInt32(now, CultureInfo.InvariantCulture)));
    }

    public bool getFuncIsopen(int funcId) => getFuncIsopen(funcId, false);

    /// <param name="checkWindow">Whether functions that have yet to be announced count as locked.</param>
    public bool getFuncIsopen(int funcId, bool checkWindow)
    {
        if (m_serverCloseFuncs.Contains(funcId) || checkWindow && windowShowArr.Contains(funcId)) return false;
        return openedFunctionArr.Contains(funcId) || keptFunctions.Contains(funcId) || isFunctionConditionOK(funcId);
    }

    /// <summary>Whether the player meets the requirements, even if the server has disabled the function.</summary>
    public bool isFunctionConditionOK(int funcId) => Row(funcId) is { } row && IsConditionMet(row);

    /// <summary>
    /// Whether the function is unlocked, as in <see cref="getFuncIsopen(int,bool)"/>. If it is not, also shows a tip with the reason.
    /// </summary>
    public bool checkandFlyTip(int funcId, bool checkWindow)
    {
        if (getFuncIsopen(funcId, checkWindow)) return true;
        FlyupOpenTip(funcId);
        return false;
    }

    public void FlyupOpenTip(int funcId)
    {
        if (m_serverCloseFuncs.Contains(funcId)) Notify("Common_Func_UnOpen");
        else if (UnlockText(funcId) is { Length: > 0 } when) FlyWordManager.Instance.showSystemTips(when);
    }

    internal string UnlockText(int funcId) => Row(funcId) is { tips_key: { Length: > 0 } key } row ? Text(key, row.open_condition.LastOrDefault()) : "";

    /// <summary>Returns the requirement for unlocking a function in a short form, for places that already show the function's name.</summary>
    internal string UnlockLevelText(int funcId) =>
        Row(funcId) is { open_type: ByLevel, open_condition: [.., var level] } ? Text("ACTIVELEVEL_STR", level) : UnlockText(funcId);

    /// <summary>Whether a window may open. If not, a tip gives the reason.</summary>
    public bool checkWndCanopenandFly(string wndName) =>
        !FunctionOpenDefine.WNDNAMETOFUNCTIONID.TryGetValue(wndName, out var function) || checkandFlyTip(function, false);

    /// <summary>
    /// Returns the functions that a level-up has unlocked. Leaves out those that have an announcement of their own, and those that a tutorial has
    /// already explained.
    /// </summary>
    internal IEnumerable<funcopen_protoItem> UnlockedWithoutAnnouncement(int before, int now) =>
        UnlockedBetween(before, now).Where(static row =>
            row.isneedwnd is not (AnyTime or WhileButtonIsVisible) && !GuideManager.Instance.GetIsHadGuideId(lessonByFunction.GetValueOrDefault(Number(row.id))));

    /// <summary>
    /// Maps game features to the tutorials that explain them during a battle. A feature that the player knows from such a tutorial is not announced
    /// again when the player levels up.
    /// </summary>
    static readonly Dictionary<int, int> lessonByFunction = new() { [FunctionOpenDefine.FUNC_AUTOBATTLE] = 11, [FunctionOpenDefine.FUNC_BREAKSCHEME] = 21 };

    static IEnumerable<funcopen_protoItem> UnlockedBetween(int before, int now) => funcopen_proto.Instance._table
        .Where(row => row.open_type == ByLevel && row.open_condition is [var level, ..] && level > before && level <= now).OrderBy(static row => row.open_condition[0]);

    /// <summary>Stores the functions that the player's level has unlocked, and restores the queue of announcements.</summary>
    public void InitFuncByLevel()
    {
        foreach (var row in funcopen_proto.Instance._table)
            if (row.open_type == ByLevel && IsConditionMet(row)) openedFunctionArr.Add(Number(row.id));
        RestoreQueue();
    }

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

    public long getNpcIdByFuncId(int funcId)
    {
        funcIdToNpcIdDict ??= npc_func_proto.Instance._table.GroupBy(row => row.funcid).ToDictionary(rows => rows.Key, rows => rows.Last().id);
        return long.Parse(funcIdToNpcIdDict.GetValueOrDefault($"{funcId}", "0"), CultureInfo.InvariantCulture);
    }

    [ForScripts] public int getNpcIdByWndName(string wndName) =>
        FunctionOpenDefine.WNDNAMETOFUNCTIONID.TryGetValue(wndName, out var function) ? (int)getNpcIdByFuncId(function) : 0;

    public void recv_function_ctrl_init_s2c(function_ctrl_init_s2c msg)
    {
        m_serverCloseFuncs.Refill(msg.close_keys);
        BelongingsManager.Instance.Changed();
    }

    public void recv_function_ctrl_keep_s2c(function_ctrl_keep_s2c msg) => keptFunctions.UnionWith(msg.keys);

    public void recv_function_ctrl_add_close_s2c(function_ctrl_add_close_s2c msg)
    {
        if (!m_serverCloseFuncs.Contains(msg.close_key)) m_serverCloseFuncs.Add(msg.close_key);
        BelongingsManager.Instance.Changed();
    }

    /// <summary>Enables a game feature that the server had disabled. Also removes this feature from the queue of announcements.</summary>
    public void recv_function_ctrl_delete_close_s2c(function_ctrl_delete_close_s2c msg)
    {
        m_serverCloseFuncs.RemoveAll(key => key == msg.close_key);
        RemoveWindowShowFunc(msg.close_key);
        BelongingsManager.Instance.Changed();
    }

    static bool IsConditionMet(funcopen_protoItem row) => (row.open_type, row.open_condition) switch
    {
        (ByLevel, [var level, ..]) => MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL) >= level,
        (ByBuilding, [var type, var level, ..]) => BuildingManager.Instance.GetCanUseBuilding(type)?.p_level >= level,
        (ByStage, [var stage, ..]) => TaskManager.Instance.getStage() == 0 || TaskManager.Instance.getHistoryStage() >= stage,
        _ => false,
    };

    static funcopen_protoItem? Row(int funcId) => funcopen_proto.Instance.FindById(funcId);

    static int Number(string id) => int.Parse(id, CultureInfo.InvariantCulture);

    // Announces new functions one after the other. For some of them, an icon flies to their button.

    /// <summary>Values of the column isneedwnd, which determines when a newly unlocked game feature is announced.</summary>
    const int AnyTime = 1, WhileButtonIsVisible = 2;

    /// <summary>The window of each function. Functions whose window does not exist are not announced.</summary>
    static readonly Dictionary<int, string> functionWindows = new()
    {
        [FunctionOpenDefine.FUNC_ADVENTURE] = WndNameDefine.ADVENTURE_WND,
        [FunctionOpenDefine.FUNC_TASK] = WndNameDefine.STAGETASK_WND,
        [FunctionOpenDefine.FUNC_GUILD] = WndNameDefine.GUILD_INFO_WND,
        [FunctionOpenDefine.FUNC_MIRROR] = WndNameDefine.MIRROR_WND,
        [FunctionOpenDefine.FUNC_SALLY] = WndNameDefine.SALLY_WND,
        [FunctionOpenDefine.FUNC_GROUP_CHALLENGE] = WndNameDefine.GROUP_CHALLENGE_ENTRANCE_WND,
        [FunctionOpenDefine.FUNC_LINKAGE] = WndNameDefine.LINKAGE_INFO_WND,
        [FunctionOpenDefine.FUNC_ZOMBIE] = WndNameDefine.ZOMBIEWARNINGWND,
        [FunctionOpenDefine.FUNC_EXPEDITION] = WndNameDefine.EXPEDITION_ENTER_WND,
        [FunctionOpenDefine.FUNC_GAINPHYSICAL] = WndNameDefine.ACTIVITY_ENTRY_WND,
    };

    static PerPlayerPreference savedQueue = new("untoldfunctions");

    /// <summary>Queues announcements for the functions that the new level has unlocked.</summary>
    public void CheckNewfunc(int beforelevel, int nowlevel) =>
        ProcessFuncID([.. UnlockedBetween(beforelevel, nowlevel).Select(static row => Number(row.id))
            .Where(id => !keptFunctions.Contains(id) && getFuncIsopen(id) && PopWindowManager.Instance.Names.Contains(functionWindows.GetValueOrDefault(id, "")))]);

    /// <summary>
    /// Whether a newly unlocked game feature can be announced now. False while the second page of the main screen is open, since the feature's icon
    /// flies to a button on the first page.
    /// </summary>
    bool IHomeNews.CanShow => UICenterManager.Instance.p_mainWnd is not { IsSecondPageOpen: true } && GetNextShowFuncID(out _) != 0;

    void IHomeNews.Show() => CheckAndDoNewFuncOpen();

    public void CheckAndDoNewFuncOpen() => CheckFunctionOpen();

    public void ProcessFuncID(int[] ids)
    {
        foreach (var id in ids)
            if (Row(id)?.isneedwnd is AnyTime or WhileButtonIsVisible && !windowShowArr.Contains(id)) windowShowArr.Add(id);
        SaveQueue();
    }

    /// <summary>Saves the queue, so that announcements the player has missed are shown in the next session.</summary>
    void SaveQueue() => savedQueue.Text = string.Join(',', windowShowArr);

    void RestoreQueue() =>
        ProcessFuncID([.. savedQueue.Text.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(Number).Where(id => getFuncIsopen(id))]);

    /// <summary>Announces the next newly unlocked game feature, if an announcement can be shown now.</summary>
    public void CheckFunctionOpen()
    {
        if (GetNextShowFuncID(out var window) is not 0 and var id) ShowFunctionOpenWnd(id, window);
    }

    /// <summary>Returns the ID of the next newly unlocked game feature to announce, or 0 if no announcement can be shown now.</summary>
    /// <param name="window">The window with the feature's button.</param>
    public int GetNextShowFuncID(out IWindowFunctionOpen? window)
    {
        window = null;
        foreach (var id in windowShowArr)
        {
            var condition = Row(id)?.isneedwnd;
            if (condition == WhileButtonIsVisible && GetWndNameByFuncID(id) is { } name) window = FindWindow(name);
            if (condition == AnyTime || window is not null) return id;
        }
        return 0;
    }

    /// <summary>Returns the window with this name, or the main screen. Null if it is not visible.</summary>
    static IWindowFunctionOpen? FindWindow(string name) =>
        name != FunctionOpenDefine.MainScreen ? PopWindowManager.Instance.getWndByname(name) as IWindowFunctionOpen
        : UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true } screen ? screen as IWindowFunctionOpen : null;

    public string? GetWndNameByFuncID(int funcId) =>
        FunctionOpenDefine.ShowOnWindowFuncIDArr.Where(window => window.Value.Contains(funcId)).Select(window => window.Key).FirstOrDefault();

    /// <summary>Shows an announcement. During a battle, it is postponed until the player has left the battle.</summary>
    public void ShowFunctionOpenWnd(int funcId, IWindowFunctionOpen? window)
    {
        if (BattleManager.Instance.IsInbattleScene)
            WorldManager.Instance.addSceneChangedFunc(_ => Show(), null, WorldManager.SceneCallPriority.BACK_WND, null, false);
        else Show();

        void Show() => PopWindowManager.Instance.open(WndNameDefine.NEW_FUNC_OPEN_NAME, [funcId, window]);
    }

    /// <summary>Announces a newly unlocked game feature whose button is in the window that has just opened.</summary>
    [ForScripts] public void CheckWindowOnOpen(IWindowFunctionOpen? window)
    {
        if (window is null || !FunctionOpenDefine.ShowOnWindowFuncIDArr.TryGetValue(window.windowName, out var functions)) return;
        if (functions.Find(windowShowArr.Contains) is not 0 and var id) ShowFunctionOpenWnd(id, window);
    }

    public void RemoveWindowShowFunc(int funcId)
    {
        if (windowShowArr.Remove(funcId)) SaveQueue();
    }
}
