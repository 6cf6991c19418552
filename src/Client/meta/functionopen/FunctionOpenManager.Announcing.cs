namespace Client;

// New functions are announced one after the other, some of them by an icon that flies to their entrance.
public sealed partial class FunctionOpenManager : IHomeNews
{
    // isneedwnd
    const int Alone = 1, OnWindow = 2;

    /// <summary>Where functions are at home. One whose window does not exist yet is no news.</summary>
    static readonly Dictionary<int, string> homes = new()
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

    static PerPlayerPreference untold = new("untoldfunctions");

    /// <summary>The player's level has risen: what it has opened will be announced.</summary>
    public void CheckNewfunc(int beforelevel, int nowlevel) =>
        ProcessFuncID([.. OpenedBy(beforelevel, nowlevel).Select(static row => Number(row.id))
            .Where(id => !keptFunctions.Contains(id) && getFuncIsopen(id) && PopWindowManager.Instance.Names.Contains(homes.GetValueOrDefault(id, "")))]);

    /// <summary>The entrances to what is new must be in view.</summary>
    bool IHomeNews.IsNews => UICenterManager.Instance.p_mainWnd is not { IsTurned: true } && GetNextShowFuncID(out _) != 0;

    void IHomeNews.Tell() => CheckAndDoNewFuncOpen();

    /// <summary>The player is free to hear what is new.</summary>
    public void CheckAndDoNewFuncOpen() => CheckFunctionOpen();

    public void ProcessFuncID(int[] ids)
    {
        foreach (var id in ids)
            if (Row(id)?.isneedwnd is Alone or OnWindow && !windowShowArr.Contains(id)) windowShowArr.Add(id);
        KeepUntold();
    }

    /// <summary>Whoever leaves before an announcement hears it the next time.</summary>
    void KeepUntold() => untold.Words = string.Join(',', windowShowArr);

    void RecallUntold() =>
        ProcessFuncID([.. untold.Words.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(Number).Where(id => getFuncIsopen(id))]);

    /// <summary>Begins the next announcement that can be shown now.</summary>
    public void CheckFunctionOpen()
    {
        if (GetNextShowFuncID(out var window) is not 0 and var id) ShowFunctionOpenWnd(id, window);
    }

    /// <summary>0 when none can be shown now.</summary>
    /// <param name="window">Where the function's entrance is.</param>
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

    /// <summary>The window, while the player sees it.</summary>
    static IWindowFunctionOpen? HostOf(string name) =>
        name != FunctionOpenDefine.MainScreen ? PopWindowManager.Instance.getWndByname(name) as IWindowFunctionOpen
        : UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true } screen ? screen as IWindowFunctionOpen : null;

    public string? GetWndNameByFuncID(int funcId) =>
        FunctionOpenDefine.ShowOnWindowFuncIDArr.Where(window => window.Value.Contains(funcId)).Select(window => window.Key).FirstOrDefault();

    /// <summary>A battle is not disturbed: the news waits for the city.</summary>
    public void ShowFunctionOpenWnd(int funcId, IWindowFunctionOpen? window)
    {
        if (BattleManager.Instance.IsInbattleScene) WorldManager.Instance.addSceneChangedFunc(_ => Show(), null, WorldManager.SceneCallPriority.BACK_WND, null, false);
        else Show();

        void Show() => PopWindowManager.Instance.open(WndNameDefine.NEW_FUNC_OPEN_NAME, [funcId, window]);
    }

    /// <summary>A window with entrances has opened.</summary>
    [ForScripts] public void CheckWindowOnOpen(IWindowFunctionOpen? window)
    {
        if (window is null || !FunctionOpenDefine.ShowOnWindowFuncIDArr.TryGetValue(window.windowName, out var functions)) return;
        if (functions.Find(windowShowArr.Contains) is not 0 and var id) ShowFunctionOpenWnd(id, window);
    }

    /// <summary>The announcement is over.</summary>
    public void RemoveWindowShowFunc(int funcId)
    {
        if (windowShowArr.Remove(funcId)) KeepUntold();
    }
}
