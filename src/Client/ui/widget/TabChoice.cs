namespace Client;

/// <summary>The selected tab and the disabled ones among several tabs.</summary>
sealed class TabChoice(List<UIButton> tabs)
{
    readonly HashSet<int> closed = [];

    /// <summary>The index of the selected tab, or -1.</summary>
    public int Current { get; private set; } = -1;

    public bool IsClosed(int index) => closed.Contains(index);

    /// <summary>Selects a tab. Returns false if the tab is disabled.</summary>
    public bool Choose(int index)
    {
        if (IsClosed(index)) return false;
        if (Current >= 0) tabs[Current].IsEnabled = true;
        Current = index;
        return true;
    }

    /// <summary>Disables a tab. Returns true if it was selected. In that case, no tab is selected any more.</summary>
    public bool Close(int index)
    {
        if (index < 0 || index >= tabs.Count || !closed.Add(index) || index != Current) return false;
        Current = -1;
        return true;
    }

    public void Open(int index) => closed.Remove(index);
}
