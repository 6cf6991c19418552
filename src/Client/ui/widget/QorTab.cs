namespace Client;

/// <summary>A row of buttons that are used as tabs. Reports clicks. The owner must then show the page and call <see cref="OnSetSelected"/>.</summary>
public sealed class QorTab
{
    readonly List<UIButton> tabs = [];
    readonly TabChoice choice;

    public event Action<int>? OnTabChange;
    public event Action<int, bool>? OnTabPress;
    public event Action<int>? OnDisableTabClick;

    public QorTab() => choice = new(tabs);

    /// <summary>Whether the selected tab ignores touches.</summary>
    public bool isSetEnabled { get; set; } = true;

    /// <summary>The index of the selected tab, or -1.</summary>
    public int Crtindex => choice.Current;

    public void addBtn(UIButton button)
    {
        tabs.Add(button);
        button.Node.OnClick(_ => SetCrtTabIndex(tabs.IndexOf(button)));
        button.Node.OnPress((_, pressed) => Press(tabs.IndexOf(button), pressed));
    }

    public UIButton getBtn(int index) => tabs[index];
    public List<UIButton> getAllBtn() => tabs;

    public void SetCrtTabIndex(int index)
    {
        if (!choice.Choose(index))
        {
            OnDisableTabClick?.Invoke(index);
            return;
        }
        if (index < 0) return;
        if (isSetEnabled) tabs[index].IsEnabled = false;
        OnTabChange?.Invoke(index);
    }

    /// <summary>Shows which tab is selected, by setting the sprites of all tabs.</summary>
    /// <param name="spname">The sprite of the selected tab.</param> <param name="normalname">The sprite of the other tabs.</param>
    public void OnSetSelected(int index, string spname, string normalname)
    {
        if (index >= tabs.Count) return;
        for (var i = 0; i < tabs.Count; i++)
        {
            tabs[i].NormalSprite = i == index ? spname : normalname;
            tabs[i].IsEnabled = i != index || !isSetEnabled;
        }
    }

    /// <summary>Disables a tab. Clicks on it only raise <see cref="OnDisableTabClick"/>.</summary>
    public void SetDisableIndex(int index)
    {
        if (choice.Close(index)) tabs[index].IsEnabled = false;
    }

    public void ResetDisableIndex(int index) => choice.Open(index);

    void Press(int index, bool pressed)
    {
        if (!choice.IsDisabled(index)) OnTabPress?.Invoke(index, pressed);
    }
}
