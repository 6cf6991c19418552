namespace Client;

/// <summary>Lets the player select one of the buttons on its node and below it. The first one is selected at the start.</summary>
public sealed class QorTabbar : WoxComponent
{
    readonly List<UIButton> tabs = [];
    readonly TabChoice choice;

    public QorTabbar() => choice = new(tabs);

    /// <summary>Raised when <see cref="Crtindex"/> has changed.</summary>
    public event Action? OnTabChange;
    public event Action<int>? OnDisableTabClick;

    /// <summary>The index of the selected tab, or -1.</summary>
    public int Crtindex => choice.Current;

    protected override void onCreated()
    {
        base.onCreated();
        tabs.AddRange(Node.GetAll<UIButton>(true).Where(tab => IsShown(tab.Node)));
        foreach (var tab in tabs) tab.Click += Click;
        if (tabs.Count > 0) SetCrtTabIndex(0);
    }

    /// <summary>While a node is being activated, the nodes below it are not active in the hierarchy yet.</summary>
    bool IsShown(Node node) => node == Node || (node.Active && IsShown(node.Parent!));

    protected override void onDestroyed()
    {
        foreach (var tab in tabs) tab.Click -= Click;
        base.onDestroyed();
    }

    public void SetCrtTabIndex(int index)
    {
        if (!choice.Choose(index)) OnDisableTabClick?.Invoke(index);
        else if (index >= 0) OnTabChange?.Invoke();
    }

    /// <summary>Disables a tab. Clicks on it only raise <see cref="OnDisableTabClick"/>.</summary>
    public void SetDisableIndex(int index)
    {
        if (choice.Close(index)) tabs[index].IsEnabled = true;
    }

    public void ResetDisableIndex(int index) => choice.Open(index);

    void Click(Node node) => SetCrtTabIndex(tabs.FindIndex(tab => tab.Node == node));
}
