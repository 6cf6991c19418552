namespace Client;

// What a battle waits for until the player has seen it.
public sealed partial class BattleManager
{
    /// <summary>Opens a window that halts the battle.</summary>
    /// <param name="gone">Comes once, whatever made the window go, and at once when it cannot open; but not after the battle.</param>
    public void OpenPausing(string wndName, object?[] list, Action? gone = null)
    {
        OpenAndFollow(wndName, list, gone);
        if (PopWindowManager.Instance.isOpen(wndName)) PauseWhileOpen(wndName);
    }

    /// <summary>The same without a halt.</summary>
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
