namespace Client;

// What halts a battle until the player has seen it.
public sealed partial class BattleManager
{
    /// <summary>Opens a window for which the battle waits.</summary>
    /// <param name="gone">Comes once, whatever made the window go, and at once when it cannot open; but not after the battle.</param>
    public void OpenPausing(string wndName, object?[] list, Action? gone = null)
    {
        if (PopWindowManager.Instance.OpenIfKnown(wndName, list)) PauseWhileOpen(wndName, gone);
        else gone?.Invoke();
    }

    /// <inheritdoc cref="OpenPausing"/>
    void PauseWhileOpen(string wndName, Action? gone = null)
    {
        var (mine, hold) = (making, new object());
        Global.schedulerMgr.pauseGame(hold);
        PopWindowManager.Instance.WhenGone(wndName, () =>
        {
            Global.schedulerMgr.resumeGame(hold);
            if (mine == making) gone?.Invoke();
        });
    }
}
