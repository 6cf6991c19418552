namespace Client;

/// <summary>Stores which of several tabs is selected, and which ones are disabled.</summary>
sealed class TabChoice(List<UIButton> tabs)
{
    readonly HashSet<int> disabledTabs = [];

    /// <summary>The index of the selected tab, or -1.</summary>
    public int Current { get; private set; } = -1;

    public bool IsDisabled(int index) => disabledTabs.Contains(index);

    public bool Choose(int index)
    {
        if (IsDisabled(index)) return false;
        if (Current >= 0) tabs[Current].IsEnabled = true;
        Current = index;
        return true;
    }

    /// <summary>Disables a tab. If it was selected, no tab is selected afterwards, and the method returns true.</summary>
    public bool Close(int index)
    {
        if (index < 0 || index >= tabs.Count || !disabledTabs.Add(index) || index != Current) return false;
        Current = -1;
        return true;
    }

    public void Open(int index) => disabledTabs.Remove(index);
}
