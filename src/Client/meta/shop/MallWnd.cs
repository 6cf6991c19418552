using static Client.OPENMALLTYPE;

namespace Client;

public sealed partial class MallWnd : BaseWnd
{
    const int FrameDepthOffset = 1000;

    static readonly (string Text, string Icon, string Panel)[] tabInfos =
    [
        ("MALL_TAB_0", "icon_shangdian", "MallPanel"), ("MALL_TAB_GIFT_STR", "icon_richang", "GiftPanel"), ("MALL_TAB_1", "icon_chongzhi", "ChargeContent"),
        ("MALL_TAB_2", "icon_yueka", "MonthCardPanel"), ("MALL_TAB_7", "icon_zhuanshuyueka", "SpecilCardPanel"),
    ];

    [Argument] OPENMALLTYPE m_tabtype;
    [Argument] int m_malltype = (int)MallType.Mall;

    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("WndBg/topbg")] Node m_decorateGo;
    [Node("ChargeTitleGo")] Node payTitle;
    [Node("chargeTips")] Node m_chargeTipsGo;
    [Node("ContentNode")] Node m_panelContentGo;
    [Node("TopNode")] Node m_lawNode;
    [Node("TopNode/Btn{1,2}")] Node[] laws;
    [Node("LeftTopNode/Tag")] Node m_tabForm;
    [Node("LeftTopNode/Tag/{0..4}")] Node[] signs;
    [Node("LeftTopNode/Tag/{0..4}/Label1")] UILabel[] m_normalLb;
    [Node("LeftTopNode/Tag/{0..4}/Label")] UILabel[] m_choseLb;
    [Node("LeftTopNode/Tag/3/completeSp")] Node m_cardTipsGo;
    [Node("LeftTopNode/Tag/4/completeSp")] Node m_specialcardTipsGo;

    readonly Dictionary<OPENMALLTYPE, BaseWnd> panels = [];
    readonly HashSet<OPENMALLTYPE> loadingPanels = [];
    PayTopTitle m_paytitle = null!;
    Vector3[] positions = [];
    /// <summary>The arguments that ask the window to show certain goods. Empty once these goods have been shown.</summary>
    object?[] m_requestedGoods = [];
    WoxIconTab m_tab = null!;

    Node[] FrameNodes => [titlePlace, m_tabForm.Parent!, m_lawNode];

    static MallManager Shop => MallManager.Instance;

    protected override void init()
    {
        var bar = AddTitleBar(titlePlace, "MALL_TITLE_STR");
        m_paytitle = payTitle.Add<PayTopTitle>();
        payTitle.SetParent(bar.getRightNodeTrans(), keepWorldPose: false);
        initTab();
        BrindleSDK.show_placement("Store");
    }

    void initTab()
    {
        positions = [.. signs.Select(static sign => sign.LocalPosition)];
        m_tab = m_tabForm.Add<WoxIconTab>();
        m_tab.InitIconTab(null);
        foreach (var (i, (text, icon, _)) in tabInfos.Index())
        {
            m_normalLb[i].Text = m_choseLb[i].Text = Text(text);
            m_tab.addBtn(new WoxIconButton(new IconButtonVo(signs[i])
            {
                p_tabsp = [signs[i].Child("icon").Get<UISprite>()!, signs[i].Get<UISprite>()!],
                p_chosestr = [icon, "shangcheng_anniu1"],
                p_unchosestr = [$"{icon}2", "shangcheng_anniu"],
            }));
        }
        m_tab.OnTabChange += index =>
        {
            if (index != (int)m_tabtype) setChooseTab(index);
        };
    }

    protected override void registEvent()
    {
        laws[0].OnClick(Shop.showLegal1);
        laws[1].OnClick(Shop.showLegal2);
        RunNowAndOn(UpdateTips, Event.MONTHCARD);
        RunNowAndOn(UpdateSpecialTips, Event.SPECIALCARD_UPDATE);
        Subscribe(UpdateSpecialCard, Event.SPECIALCARD_UPDATE);
    }

    protected override void initWnd()
    {
        ArrangeTabs();
        m_requestedGoods = [m_malltype];
        setChooseTab((int)m_tabtype);
    }

    void UpdateTips() => m_cardTipsGo.Active = ChargeManager.Instance.getMonthCardType() == MonthCardType.CANREWARD;
    void UpdateSpecialTips() => m_specialcardTipsGo.Active = Shop.getSpecialCard().CanClaim;

    /// <summary>Removes the tab of the month card when the card has expired. If that tab was open, the goods are shown instead.</summary>
    void UpdateSpecialCard()
    {
        ArrangeTabs();
        if (m_tabtype == SPECIALCARD && !Shop.IsAvailable(SPECIALCARD)) setChooseTab((int)MALL);
    }

    void ArrangeTabs()
    {
        var index = 0;
        foreach (var (i, sign) in signs.Index())
        {
            sign.Active = Shop.IsShown((OPENMALLTYPE)i);
            if (sign.Active) sign.LocalPosition = positions[index++];
        }
    }

    public void setChooseTab(int index)
    {
        m_tabtype = Shop.IsAvailable((OPENMALLTYPE)index) ? (OPENMALLTYPE)index : MALL;
        m_tab.OnSetSelected((int)m_tabtype, true);
        for (var i = 0; i < signs.Length; i++) (m_normalLb[i].Node.Active, m_choseLb[i].Node.Active) = (i != (int)m_tabtype, i == (int)m_tabtype);
        m_decorateGo.Active = m_tabtype >= CHARGE;
        UpdateLaw();
        UpdateTitle();
        foreach (var (sign, panel) in panels) panel.Node.Active = sign == m_tabtype;
        ShowPanel(m_tabtype);
    }

    void ShowPanel(OPENMALLTYPE sign)
    {
        if (!panels.TryGetValue(sign, out var panel))
        {
            if (loadingPanels.Add(sign)) LoadResource([PathManager.Instance.getUITemplatePath(Shop.PanelOf(sign).Path)], (loaded, _) =>
            {
                panels[sign] = Build(sign, (Template)loaded[0]!);
                // The player may have selected a different tab while the panel was loading.
                if (sign == m_tabtype) ShowPanel(sign);
                else panels[sign].Node.Active = false;
            });
            return;
        }
        if (panel is MallPanel goods) goods.RegistTitle(m_baseWndTitle!);
        panel.setData(sign == MALL ? m_requestedGoods : Shop.PanelOf(sign).Arguments);
        // Forgets the requested goods once they have been shown. When the panel opens again, it shows the goods that the player saw last.
        if (sign == MALL) m_requestedGoods = [];
    }

    BaseWnd Build(OPENMALLTYPE sign, Template template)
    {
        var node = template.Create(m_panelContentGo);
        node.Name = tabInfos[(int)sign].Panel;
        // Keeps the tabs and the title bar above panels that are added later.
        foreach (var panel in FrameNodes.SelectMany(static part => part.GetAll<UIPanel>(includeInactive: true))) panel.Depth += FrameDepthOffset;
        PopWindowManager.Instance.reorderDepth();
        return Shop.PanelOf(sign).Add(node);
    }

    // Differences between editions: some show legal notices, and some count free and purchased gold separately.

    const int HintX = 76;

    static readonly Vector3 goldTipsPosition = new(308, 200, 0);

    static PlatformChannelType? Edition => PlatformManager.Instance.CurPlatform?.ChannelType;

    void UpdateLaw()
    {
        var isMarl = Shop.isMarlPlatForm() && m_tabtype is CHARGE or MONTHCARD;
        m_lawNode.Active = GoldPacks.AreForSale && (isMarl || (Edition == PlatformChannelType.Brindle && m_tabtype is GIFT or CHARGE or MONTHCARD));
        laws[1].Active = isMarl;
    }

    /// <summary>
    /// Updates the gold counters in the title bar. The panel with the goods is an exception: it has several currencies and sets the bar itself.
    /// </summary>
    void UpdateTitle()
    {
        payTitle.Active = m_tabtype == GIFT && GoldPacks.IsPaidGoldSeparate;
        m_chargeTipsGo.Active = m_tabtype == CHARGE && GoldPacks.IsPaidGoldSeparate;
        if (m_tabtype == MALL) return;
        m_baseWndTitle!.setResType(payTitle.Active ? 0 : ResourceTypeDefine.GOLD);
        if (payTitle.Active) m_paytitle.SetCellData(m_tabtype);
        if (m_tabtype == GIFT || m_baseWndTitle.getResType(ResourceTypeDefine.GOLD) is not { } counter) return;
        // Hides the plus button on the page with the gold packs, since it leads to that page.
        counter.setResType(ResourceTypeDefine.GOLD, m_tabtype != CHARGE, false, m_tabtype == CHARGE && !GoldPacks.IsPaidGoldSeparate);
        if (!m_chargeTipsGo.Active) return;
        counter.RegistClickFunc(static () => TipsManager.Instance.DirecOpenGoldTips(goldTipsPosition));
        m_chargeTipsGo.SetParent(counter.Node, keepWorldPose: false);
        m_chargeTipsGo.LocalPosition = new(HintX, 0, 0);
    }
}
