namespace Client;

/// <summary>
/// A row of tabs with a highlight that glides to the selected one. Reports clicks. The owner must then show the page and call
/// <see cref="OnSetSelected"/>.
/// </summary>
public sealed class WoxIconTab : Component
{
    const string ClickSound = "tab.mp3";
    const float SlideTime = 0.3f;

    List<WoxIconButton> tabs = [];
    Node? m_chosebg;
    QorTweenPostion? m_positiontween;

    public event Action<int>? OnTabChange;

    public int Count => tabs.Count;

    /// <summary>The index of the selected tab, or -1.</summary>
    public int Crtindex { get; private set; }

    public void InitIconTab(UISprite? chosebg) => InitIconGoTab(chosebg?.Node);

    /// <summary>Removes all tabs.</summary>
    /// <param name="chosebg">The highlight that moves to the selected tab. Null if there is none.</param>
    public void InitIconGoTab(Node? chosebg)
    {
        tabs = [];
        m_chosebg = chosebg;
        m_positiontween = chosebg?.GetOrAdd<QorTweenPostion>();
    }

    /// <param name="index">The position of the new tab. -1 adds it at the end.</param>
    public void addBtn(WoxIconButton button, int index = -1)
    {
        tabs.Insert(index < 0 ? tabs.Count : index, button);
        button.p_data.p_obj.OnClick(() => Click(tabs.IndexOf(button)));
    }

    public WoxIconButton getIconBtn(int index) => tabs[index];

    public void SetCrtTabIndex(int index)
    {
        if (index < 0) return;
        if (Crtindex >= 0) tabs[index].setIsSelected(true);
        OnTabChange?.Invoke(index);
    }

    /// <param name="needplayaction">Whether the highlight glides to the tab. Otherwise, it jumps.</param>
    public void OnSetSelected(int index, bool needplayaction)
    {
        if (index >= tabs.Count) return;
        for (var i = 0; i < tabs.Count; i++) tabs[i].setIsSelected(i == index);
        if (needplayaction && index >= 0 && m_positiontween is not null) SlideTo(index);
        Crtindex = index;
    }

    void SlideTo(int index)
    {
        var to = PositionOf(index);
        m_positiontween!.from = Crtindex >= 0 && Crtindex < tabs.Count ? PositionOf(Crtindex) : to;
        m_positiontween.to = to;
        m_positiontween.duration = SlideTime;
        m_positiontween.PlayForward();
    }

    Vector3 PositionOf(int index)
    {
        var position = tabs[index].p_data.p_obj.Position;
        return m_chosebg!.Parent?.ToLocal(position) ?? position;
    }

    public void RemoveBtn(int index)
    {
        tabs[index].p_data.p_obj.Active = false;
        tabs.RemoveAt(index);
    }

    public void ReSetTabList(float startx, float distance)
    {
        for (var i = 0; i < tabs.Count; i++) tabs[i].p_data.p_obj.LocalPosition = new Vector3(0, startx + i * distance, 0);
    }

    void Click(int index)
    {
        GameInterface.p_soundmgr?.playUIEffectSound(ClickSound);
        SetCrtTabIndex(index);
    }
}
