namespace Client;

public interface ITabButton
{
    UIButton p_tabBtn { get; }
    void setIsSelected(bool isSelected);
}

/// <summary>
/// A row of tabs, one of which is selected. Reports clicks. The owner must then show the page and call <see cref="OnSetSelected"/>.
/// </summary>
public abstract class QorRecordTab<T> where T : ITabButton
{
    const string ClickSound = "tab.mp3";

    readonly List<T> tabs = [];

    public event Action<int>? OnTabChange;
    public event Action<int, bool>? OnTabPress;

    /// <summary>Whether the selected tab ignores touches.</summary>
    public bool isSetEnabled { get; set; }

    /// <summary>The index of the selected tab, or -1.</summary>
    public int Crtindex { get; private set; } = -1;

    public void addBtn(T button)
    {
        tabs.Add(button);
        button.p_tabBtn.Node.OnClick(_ => Click(tabs.IndexOf(button)));
        button.p_tabBtn.Node.OnPress((_, pressed) => Press(tabs.IndexOf(button), pressed));
    }

    public T getBtn(int index) => tabs[index];
    public List<T> getAllBtn() => tabs;

    public void SetCrtTabIndex(int index)
    {
        if (Crtindex >= 0) tabs[Crtindex].p_tabBtn.IsEnabled = true;
        if (index < 0) return;
        if (isSetEnabled) tabs[index].p_tabBtn.IsEnabled = false;
        OnTabChange?.Invoke(index);
    }

    public void OnSetSelected(int index)
    {
        if (index >= tabs.Count) return;
        for (var i = 0; i < tabs.Count; i++)
        {
            tabs[i].setIsSelected(i == index);
            tabs[i].p_tabBtn.IsEnabled = i != index || !isSetEnabled;
        }
        Crtindex = index;
    }

    void Click(int index)
    {
        GameInterface.p_soundmgr?.playUIEffectSound(ClickSound);
        SetCrtTabIndex(index);
    }

    /// <summary>Makes a pressed tab look selected until it is released.</summary>
    void Press(int index, bool pressed)
    {
        if (pressed || index != Crtindex) tabs[index].setIsSelected(pressed);
        OnTabPress?.Invoke(index, pressed);
    }
}

public sealed class QorLbTab : QorRecordTab<QorLbButton>;

public sealed class QorIconTab : QorRecordTab<QorIconButton>
{
    /// <summary>The time between the appearance of two tabs, in seconds.</summary>
    const float m_intertime = 0.07f;

    public void OnSetSelected(int index, bool needplayaction)
    {
        OnSetSelected(index);
        if (!needplayaction || index >= getAllBtn().Count) return;
        for (var i = 0; i < getAllBtn().Count; i++) getBtn(i).playChooseAction(i == index);
    }

    public void PlayApperaAction()
    {
        for (var i = 0; i < getAllBtn().Count; i++) getBtn(i).PlayApperaAction(m_intertime * i);
    }

    public void StopAppearAction() => getAllBtn().ForEach(static tab => tab.StopApperaAction());
}
