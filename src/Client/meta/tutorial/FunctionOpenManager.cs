namespace Client;

/// <summary>Which features the player has come far enough for.</summary>
public sealed class FunctionOpenManager : BaseManager<FunctionOpenManager>
{
    /// <summary>Windows of features that are still closed.</summary>
    public HashSet<string> LockedWindows { get; } = [];

    /// <summary>Whether a window may open; if not, a notice says what is missing.</summary>
    public bool checkWndCanopenandFly(string wndname)
    {
        if (!LockedWindows.Contains(wndname)) return true;
        FlyWordManager.Instance.showSystemTipsWithLanguageKey("FUNCTION_IS_NOT_OPEN");
        return false;
    }
}
