namespace Client;

/// <summary>Uses the buttons among its node's children as tabs. The first tab is selected at the start.</summary>
public sealed class QorTabbar : WoxComponent
{
    readonly List<UIButton> tabs = [];
    readonly TabChoice choice;

    public QorTabbar() => choice = new(tabs);

    public event Action? OnTabChange;
    public event Action<int>? OnDisableTabClick;

    /// <summary>The index of the selected tab, or -1.</summary>
    public int Crtindex => choice.Current;

    protected override void onCreated()
    {
        tabs.AddRange(Node.GetAll<UIButton>(true).Where(tab => IsShown(tab.Node)));
        foreach (var tab in tabs) tab.Click += Click;
        if (tabs.Count > 0) SetCrtTabIndex(0);
    }

    /// <summary>
    /// Whether a descendant of this node is active, and all nodes between the two are active as well. Does not use ActiveInHierarchy, which is still
    /// false while this node is being activated.
    /// </summary>
    bool IsShown(Node node) => node == Node || (node.Active && IsShown(node.Parent!));

    protected override void onDestroyed()
    {
        foreach (var tab in tabs) tab.Click -= Click;
    }

    public void SetCrtTabIndex(int index)
    {
        if (!choice.Choose(index)) OnDisableTabClick?.Invoke(index);
        else if (index >= 0) OnTabChange?.Invoke();
    }

    /// <summary>
    /// Prevents the player from selecting a tab. Its button stays enabled, so that clicks can raise <see cref="OnDisableTabClick"/>.
    /// </summary>
    public void SetDisableIndex(int index)
    {
        if (choice.Close(index)) tabs[index].IsEnabled = true;
    }

    public void ResetDisableIndex(int index) => choice.Open(index);

    void Click(Node node) => SetCrtTabIndex(tabs.FindIndex(tab => tab.Node == node));
}
