namespace Client;

// Announces new functions one after the other. For some of them, an icon flies to their button.
public sealed partial class FunctionOpenManager : IHomeNews
{
    // Values of the column isneedwnd: announced at any time, or only while the window with the function's button is visible.
    const int Alone = 1, OnWindow = 2;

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
        ProcessFuncID([.. OpenedBy(beforelevel, nowlevel).Select(static row => Number(row.id))
            .Where(id => !keptFunctions.Contains(id) && getFuncIsopen(id) && PopWindowManager.Instance.Names.Contains(functionWindows.GetValueOrDefault(id, "")))]);

    /// <summary>Waits until the first page of the main screen is visible, since the icon of a new function flies to a button there.</summary>
    bool IHomeNews.IsNews => UICenterManager.Instance.p_mainWnd is not { IsTurned: true } && GetNextShowFuncID(out _) != 0;

    void IHomeNews.Tell() => CheckAndDoNewFuncOpen();

    public void CheckAndDoNewFuncOpen() => CheckFunctionOpen();

    public void ProcessFuncID(int[] ids)
    {
        foreach (var id in ids)
            if (Row(id)?.isneedwnd is Alone or OnWindow && !windowShowArr.Contains(id)) windowShowArr.Add(id);
        SaveQueue();
    }

    /// <summary>Saves the queue, so that announcements the player has missed are shown in the next session.</summary>
    void SaveQueue() => savedQueue.Text = string.Join(',', windowShowArr);

    void RestoreQueue() =>
        ProcessFuncID([.. savedQueue.Text.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(Number).Where(id => getFuncIsopen(id))]);

    /// <summary>Shows the next announcement that is possible now.</summary>
    public void CheckFunctionOpen()
    {
        if (GetNextShowFuncID(out var window) is not 0 and var id) ShowFunctionOpenWnd(id, window);
    }

    /// <summary>Returns the next function to announce, or 0 if none can be shown now.</summary>
    /// <param name="window">The window with the function's button.</param>
    public int GetNextShowFuncID(out IWindowFunctionOpen? window)
    {
        window = null;
        foreach (var id in windowShowArr)
        {
            var way = Row(id)?.isneedwnd;
            if (way == OnWindow && GetWndNameByFuncID(id) is { } name) window = HostOf(name);
            if (way == Alone || window is not null) return id;
        }
        return 0;
    }

    /// <summary>Returns the window, or null if it is not visible.</summary>
    static IWindowFunctionOpen? HostOf(string name) =>
        name != FunctionOpenDefine.MainScreen ? PopWindowManager.Instance.getWndByname(name) as IWindowFunctionOpen
        : UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true } screen ? screen as IWindowFunctionOpen : null;

    public string? GetWndNameByFuncID(int funcId) =>
        FunctionOpenDefine.ShowOnWindowFuncIDArr.Where(window => window.Value.Contains(funcId)).Select(window => window.Key).FirstOrDefault();

    /// <summary>Shows an announcement. During a battle, it is postponed until the player has left the battle.</summary>
    public void ShowFunctionOpenWnd(int funcId, IWindowFunctionOpen? window)
    {
        if (BattleManager.Instance.IsInbattleScene) WorldManager.Instance.addSceneChangedFunc(_ => Show(), null, WorldManager.SceneCallPriority.BACK_WND, null, false);
        else Show();

        void Show() => PopWindowManager.Instance.open(WndNameDefine.NEW_FUNC_OPEN_NAME, [funcId, window]);
    }

    /// <summary>Announces a new function of a window that has just opened.</summary>
    [ForScripts] public void CheckWindowOnOpen(IWindowFunctionOpen? window)
    {
        if (window is null || !FunctionOpenDefine.ShowOnWindowFuncIDArr.TryGetValue(window.windowName, out var functions)) return;
        if (functions.Find(windowShowArr.Contains) is not 0 and var id) ShowFunctionOpenWnd(id, window);
    }

    /// <summary>Removes a function from the queue after its announcement.</summary>
    public void RemoveWindowShowFunc(int funcId)
    {
        if (windowShowArr.Remove(funcId)) SaveQueue();
    }
}
