namespace Client;

/// <summary>A tab with a background, a caption and an icon. All three look different while the tab is selected.</summary>
public sealed class QorIconButton : ITabButton
{
    const float SlideDistance = 200f;

    public UIButton p_tabBtn { get; }
    public UILabel? p_tabBtnLb;
    public UISprite? p_tabIconSp;
    public UISprite? p_tabActionSp;
    public UISprite? p_repeatActionSp;
    public string p_selectpath;
    public string p_normalpath;
    /// <summary>The number of the colour scheme for the caption and the icon. See <see cref="Colors"/>.</summary>
    public int p_indexcolor;

    readonly UISprite? m_bgSp;
    readonly int m_oriWidth;
    readonly float m_oriLbPosX;
    readonly int m_selectOffsetX;
    bool m_isSelect;

    /// <param name="selectname">The background's sprite while the tab is selected. If it is empty, the background does not change.</param>
    /// <param name="selectOffsetX">The additional width of the background while the tab is selected.</param>
    public QorIconButton(UIButton tabBtn, UILabel? tabBtnLb, UISprite? tabiconSp, string selectname, string normalname, int indexcolor = 0, int selectOffsetX = 0)
    {
        p_tabBtn = tabBtn;
        p_tabBtnLb = tabBtnLb;
        p_tabIconSp = tabiconSp;
        p_selectpath = selectname;
        p_normalpath = normalname;
        p_indexcolor = indexcolor;
        m_selectOffsetX = selectOffsetX;
        m_bgSp = tabBtn.Node.Find("bg")?.Get<UISprite>();
        m_oriWidth = m_bgSp?.Width ?? 0;
        m_oriLbPosX = tabBtnLb?.Node.LocalPosition.X ?? 0;
    }

    [ForScripts] public void setActionSp(UISprite? sprite) => p_tabActionSp = sprite;
    [ForScripts] public void setRepeatActionSp(UISprite? sprite) => p_repeatActionSp = sprite;

    public void setIsSelected(bool isSelected)
    {
        playRepeatChooseAction(isSelected && m_isSelect);
        var plate = isSelected ? p_selectpath : p_normalpath;
        if (plate.Length > 0 && m_bgSp is not null) m_bgSp.SpriteName = plate;
        else if (plate.Length > 0) p_tabBtn.NormalSprite = plate;
        if (!isSelected) p_tabBtn.IsEnabled = true;
        ApplyColors(isSelected);
        if (m_selectOffsetX != 0 && m_bgSp is not null) Widen(isSelected ? m_selectOffsetX : 0);
        m_isSelect = isSelected;
    }

    void ApplyColors(bool isSelected)
    {
        var (text, outline, icon) = Colors(isSelected);
        p_tabBtnLb?.Color = text;
        if (outline is { } color) p_tabBtnLb?.OutlineColor = color;
        if (icon is { } tint) p_tabIconSp?.Color = tint;
        else p_tabIconSp?.Node.Active = isSelected;
    }

    /// <summary>Returns the colours of the tab. A null colour for the icon means that the icon is only visible while the tab is selected.</summary>
    (Color Text, Color? Outline, Color? Icon) Colors(bool isSelected) => (p_indexcolor, isSelected) switch
    {
        (1, true) => (ColorDefine.LeftTabSelectColor, ColorDefine.LeftTabSelect_OutLineColor, ColorDefine.LeftTabSelectIconColor),
        (1, false) => (ColorDefine.LeftTabNormalColor, ColorDefine.LeftTabNormal_OutLineColor, ColorDefine.LeftTabNorMalIconColor),
        (2, true) => (ColorDefine.LeftTabNormalColor, null, ColorDefine.LeftTabSelectIconColor),
        (2, false) => (ColorDefine.LeftTabSelectColor, null, ColorDefine.LeftTabNorMalIconColor),
        (3, true) => (ColorDefine.WHITE, null, null),
        (3, false) => (ColorDefine.RED, null, null),
        (4, true) => (ColorDefine.WHITE, null, ColorDefine.WHITE),
        (4, false) => (ColorDefine.BLACK_COLOR, null, ColorDefine.BLACK_COLOR),
        (_, true) => (ColorDefine.LeftTab2SelectColor, ColorDefine.LeftTab2Select_OutLineColor, ColorDefine.LeftTabSelectIconColor),
        (_, false) => (ColorDefine.LeftTab2NormalColor, ColorDefine.LeftTab2Normal_OutLineColor, ColorDefine.LeftTabNorMalIconColor),
    };

    void Widen(int by)
    {
        m_bgSp!.Width = m_oriWidth + by;
        if (p_tabBtnLb?.Node is { } label) label.LocalPosition = new(m_oriLbPosX + by, label.LocalPosition.Y, 0);
    }

    public void playChooseAction(bool play) => Pulse(p_tabActionSp, play);
    public void playRepeatChooseAction(bool play) => Pulse(p_repeatActionSp, play);

    static void Pulse(UISprite? sprite, bool play)
    {
        if (sprite is null) return;
        if (play) sprite.Node.GetOrAdd<TabTween>().PlayForwad();
        else sprite.Node.Get<TabTween>()?.StopAction();
    }

    public void PlayApperaAction(float delay) => p_tabBtn.Node.GetOrAdd<TabApperaTween>().PlayForwad(delay, SlideDistance);
    public void StopApperaAction() => p_tabBtn.Node.GetOrAdd<TabApperaTween>().StopAction();
}
