namespace Client;

/// <summary>Which one of several tabs is chosen, and which are closed: clicks on those are only told.</summary>
sealed class TabChoice(List<UIButton> tabs)
{
    readonly HashSet<int> closed = [];

    /// <summary>-1 for none.</summary>
    public int Current { get; private set; } = -1;

    public bool IsClosed(int index) => closed.Contains(index);

    /// <summary>False for a closed one.</summary>
    public bool Choose(int index)
    {
        if (IsClosed(index)) return false;
        if (Current >= 0) tabs[Current].IsEnabled = true;
        Current = index;
        return true;
    }

    /// <summary>True when it was the current one: then none is.</summary>
    public bool Close(int index)
    {
        if (index < 0 || index >= tabs.Count || !closed.Add(index) || index != Current) return false;
        Current = -1;
        return true;
    }

    public void Open(int index) => closed.Remove(index);
}
