namespace Client;

// Windows that a battle waits for.
public sealed partial class BattleManager
{
    /// <summary>Opens a window that pauses the battle.</summary>
    /// <param name="gone">Called once when the window has closed for any reason, or immediately if it cannot open. Not called after the battle has been left.</param>
    public void OpenPausing(string wndName, object?[] list, Action? gone = null)
    {
        OpenAndFollow(wndName, list, gone);
        if (PopWindowManager.Instance.isOpen(wndName)) PauseWhileOpen(wndName);
    }

    /// <summary>Like <see cref="OpenPausing"/>, but without a pause.</summary>
    void OpenAndFollow(string wndName, object?[] list, Action? gone)
    {
        if (!PopWindowManager.Instance.OpenIfKnown(wndName, list))
        {
            gone?.Invoke();
            return;
        }
        var mine = making;
        PopWindowManager.Instance.OnceClosed(wndName, () =>
        {
            if (mine == making) gone?.Invoke();
        });
    }

    static void PauseWhileOpen(string wndName)
    {
        var hold = new object();
        Global.schedulerMgr.pauseGame(hold);
        PopWindowManager.Instance.OnceClosed(wndName, () => Global.schedulerMgr.resumeGame(hold));
    }
}
