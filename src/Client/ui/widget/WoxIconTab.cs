namespace Client;

/// <summary>
/// Lets the player select one of several tabs, with a highlight that glides from the old one to the new one. It reports clicks. Its owner then shows
/// the page and calls <see cref="OnSetSelected"/>.
/// </summary>
public sealed class WoxIconTab : Component
{
    const string ClickSound = "tab.mp3";
    const float GlideTime = 0.3f;

    List<WoxIconButton> tabs = [];
    Node? m_chosebg;
    QorTweenPostion? m_positiontween;

    public event Action<int>? OnTabChange;

    public int Count => tabs.Count;

    /// <summary>The index of the selected tab, or -1.</summary>
    public int Crtindex { get; private set; }

    public void InitIconTab(UISprite? chosebg) => InitIconGoTab(chosebg?.Node);

    /// <summary>Starts without tabs.</summary>
    /// <param name="chosebg">The highlight, or null.</param>
    public void InitIconGoTab(Node? chosebg)
    {
        tabs = [];
        m_chosebg = chosebg;
        m_positiontween = chosebg?.GetOrAdd<QorTweenPostion>();
    }

    /// <param name="index">The position among the tabs. -1 means the end.</param>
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

    /// <param name="needplayaction">Whether the highlight moves.</param>
    public void OnSetSelected(int index, bool needplayaction)
    {
        if (index >= tabs.Count) return;
        for (var i = 0; i < tabs.Count; i++) tabs[i].setIsSelected(i == index);
        if (needplayaction && index >= 0 && m_positiontween is not null) Glide(index);
        Crtindex = index;
    }

    void Glide(int index)
    {
        var to = PositionOf(index);
        m_positiontween!.from = Crtindex >= 0 && Crtindex < tabs.Count ? PositionOf(Crtindex) : to;
        m_positiontween.to = to;
        m_positiontween.duration = GlideTime;
        m_positiontween.PlayForward();
    }

    Vector3 PositionOf(int index)
    {
        var place = tabs[index].p_data.p_obj.Position;
        return m_chosebg!.Parent?.ToLocal(place) ?? place;
    }

    public void RemoveBtn(int index)
    {
        tabs[index].p_data.p_obj.Active = false;
        tabs.RemoveAt(index);
    }

    /// <summary>Arranges the tabs in a column.</summary>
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
