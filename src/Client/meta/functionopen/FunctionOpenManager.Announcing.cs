namespace Client;

// New functions are announced one after the other, some of them by an icon that flies to their entrance.
public sealed partial class FunctionOpenManager
{
    // isneedwnd
    const int Alone = 1, OnWindow = 2;

    public void ProcessFuncID(int[] ids)
    {
        foreach (var id in ids)
            if (Row(id)?.isneedwnd is Alone or OnWindow && !windowShowArr.Contains(id)) windowShowArr.Add(id);
    }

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
            if (way == OnWindow && GetWndNameByFuncID(id) is { } name) window = PopWindowManager.Instance.getWndByname(name) as IWindowFunctionOpen;
            if (way == Alone || window is not null) return id;
        }
        return 0;
    }

    public string? GetWndNameByFuncID(int funcId) =>
        FunctionOpenDefine.ShowOnWindowFuncIDArr.Where(window => window.Value.Contains(funcId)).Select(window => window.Key).FirstOrDefault();

    /// <summary>A battle is not disturbed: the news waits for the city.</summary>
    public void ShowFunctionOpenWnd(int funcId, IWindowFunctionOpen? window)
    {
        if (BattleManager.Instance.IsInbattleScene) WorldManager.Instance.addSceneChangedFunc(_ => Show(), null, WorldManager.SceneCallPriority.BACK_WND, null, false);
        else Show();

        void Show() => PopWindowManager.Instance.open(NewFunctionWnd, [funcId, window]);
    }

    /// <summary>A window with entrances has opened.</summary>
    public void CheckWindowOnOpen(IWindowFunctionOpen? window)
    {
        if (window is null || !FunctionOpenDefine.ShowOnWindowFuncIDArr.TryGetValue(window.windowName, out var functions)) return;
        if (functions.Find(windowShowArr.Contains) is not 0 and var id) ShowFunctionOpenWnd(id, window);
    }

    /// <summary>The announcement is over.</summary>
    public void RemoveWindowShowFunc(int funcId) => windowShowArr.Remove(funcId);
}
