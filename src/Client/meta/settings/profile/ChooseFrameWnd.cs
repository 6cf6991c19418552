namespace Client;

/// <summary>
/// Lets the player choose a portrait and a frame. A new portrait is previewed with the current frame, and a new frame with the current portrait.
/// </summary>
public sealed partial class ChooseFrameWnd : ChooseWornWnd
{
    const int Frames = 1;

    [Argument] int m_currentTab;
    [Node("Tab")] Node m_tabnode;
    [Node("NormalNode/IconBgSp")] UISprite m_iconBgSp;
    [Node("NormalNode/roleIconSp")] UISprite m_iconSp;
    [Node("nameLb")] UILabel m_nameLb;

    WoxIconTab m_tab = null!;

    protected override WearableVo? Worn => m_currentTab == Frames ? WornFrame : WornIcon;

    protected override int WornId => MainCharManager.Instance.getAttrValueInt32(m_currentTab == Frames ? ATTR_ICON_FRAME : ATTR_ICON);

    internal static FrameVo? WornIcon => SettingManager.Instance.getIconbyId(MainCharManager.Instance.getAttrValueInt32(ATTR_ICON));
    internal static FrameVo? WornFrame => SettingManager.Instance.getFrameById(MainCharManager.Instance.getAttrValueInt32(ATTR_ICON_FRAME));

    public override void SetFrame(Template template) => AddFrame(template, "CHANGE_PORTRAIT_STR");

    /// <summary>Shows a portrait or a frame, together with the player's current frame or portrait.</summary>
    internal static void ShowHead(FrameVo shown, UISprite icon, UISprite frame)
    {
        icon.SpriteName = (shown.p_type == FramType.ICON ? shown : WornIcon)?.p_iconStr ?? icon.SpriteName;
        frame.SpriteName = (shown.p_type == FramType.ICONBG ? shown : WornFrame)?.p_iconStr ?? frame.SpriteName;
    }

    protected override void init()
    {
        m_tab = m_tabnode.Add<WoxIconTab>();
        m_tab.InitIconTab(null);
        for (var i = 0; i <= Frames; i++)
        {
            var button = m_tabnode.Child($"{i}");
            var label = button.Child("Label").Get<UILabel>()!;
            label.Text = Text($"FRAME_TAB_{i}");
            m_tab.addBtn(new WoxIconButton(new IconButtonVo(button) { p_titleLb = label, p_tabsp = [button.Child("Sprite").Get<UISprite>()!], p_chosestr = ["yeqian_2"],
                p_unchosestr = ["yeqian_1"] }));
        }
        m_tab.OnTabChange += index =>
        {
            if (index != m_currentTab) setChooseTab(index);
        };
        base.init();
    }

    protected override IEnumerable<WearableVo> Choices =>
        m_currentTab == Frames ? SettingManager.Instance.getFrameList() : SettingManager.Instance.getIconList();

    protected override void initWnd() => setChooseTab(m_currentTab);

    protected override void registEvent()
    {
        base.registEvent();
        Subscribe(() => CloseWnd(false), Event.CHANEGICON, Event.CHANGEFRAME);
    }

    protected override string TimeText(int seconds) => TimeUtils.formatTime(seconds);

    protected override void Wear(WearableVo chosen)
    {
        if (((FrameVo)chosen).p_type == FramType.ICONBG) SettingManager.Instance.send_frame_change_c2s(chosen.p_id);
        else SettingManager.Instance.send_icon_change_c2s(chosen.p_id);
    }

    protected override void ShowChosen(WearableVo chosen)
    {
        m_nameLb.Text = chosen.Name;
        ShowHead((FrameVo)chosen, m_iconSp, m_iconBgSp);
    }

    protected override WornCell AddCell(Node node) => node.GetOrAdd<ChooseFrameCell>();

    void setChooseTab(int index)
    {
        m_currentTab = index;
        m_tab.OnSetSelected(index, true);
        base.initWnd();
    }
}

[Template("Setting/ChooseFrameWnd", "GuideNode/Cell")]
public sealed partial class ChooseFrameCell : WornCell
{
    [Node("roleIconSp")] UISprite m_iconSp;
    [Node("IconBgSp")] UISprite m_iconBgSp;
    [Node("bg")] UISprite m_bgSp;
    [Node("NotOpenNode")] Node m_NotOpenNode;

    protected override void initCell()
    {
        base.initCell();
        ChooseFrameWnd.ShowHead((FrameVo)m_data!, m_iconSp, m_iconBgSp);
        m_iconSp.Color = m_iconBgSp.Color = m_data!.p_lock ? ColorDefine.SYSTEM_GRAY : ColorDefine.WHITE;
        m_NotOpenNode.Active = m_data.p_lock;
    }

    protected override void setChoseBg(bool isChosen) => m_bgSp.SpriteName = isChosen ? "jiugongge_xuanzeduihao" : "jiugongge_weixuanze";
}
