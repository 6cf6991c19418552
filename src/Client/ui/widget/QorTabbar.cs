namespace Client;

/// <summary>Makes one choice of the buttons on its node and below it. The first one is chosen at the start.</summary>
public sealed class QorTabbar : WoxComponent
{
    readonly List<UIButton> tabs = [];
    readonly TabChoice choice;

    public QorTabbar() => choice = new(tabs);

    /// <summary><see cref="Crtindex"/> has changed.</summary>
    public event Action? OnTabChange;
    public event Action<int>? OnDisableTabClick;

    /// <summary>The current tab, or -1.</summary>
    public int Crtindex => choice.Current;

    protected override void onCreated()
    {
        base.onCreated();
        tabs.AddRange(Node.GetAll<UIButton>(true).Where(tab => IsShown(tab.Node)));
        foreach (var tab in tabs) tab.Click += Click;
        if (tabs.Count > 0) SetCrtTabIndex(0);
    }

    /// <summary>While a tree comes up, the nodes below are not yet active.</summary>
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

    /// <summary>Closes a tab: clicks on it are only told.</summary>
    public void SetDisableIndex(int index)
    {
        if (choice.Close(index)) tabs[index].IsEnabled = true;
    }

    public void ResetDisableIndex(int index) => choice.Open(index);

    void Click(Node node) => SetCrtTabIndex(tabs.FindIndex(tab => tab.Node == node));
}
