/*
 * Shows one page of the guest list at a time, with a tab for each page. setChooseTab stores the
 * index, loads the background and calls UpdateActive, which fetches the page from RecruitManager
 * and redraws the right side. The events for start, end and unlocking lead to the same redraw,
 * while changes to a single group are handled by its RecruitBtnCell. The countdown is refreshed
 * separately every second.
 */
namespace Client;

/// <summary>The guest list with its three pages. Each page has three groups of heroes that can be invited.</summary>
public sealed partial class RecruitWnd : BaseWnd
{
    const int Pages = 3, Unlocked = 1;
    const float TimeLabelGap = 10, TimeLabelY = 262;

    [Node("WndBg/BaseWndTitle")] Node m_titlePlace;
    [Node("LeftNode")] Node m_tabnode;
    [Node("LeftNode/chooseSp")] Node m_choose;
    [Node("RightNode/TitleNode/Label")] UILabel m_titleLb;
    [Node("RightNode/TitleNode/TimeLb")] UILabel m_timeLb;
    [Node("RightNode/TitleNode/PreviewBtn")] Node m_previewBtn;
    [Node("RightNode/Tips{0..1}/Label")] UILabel[] m_tipsLbs;
    [Node("RightNode/LockState")] Node m_lockGo;
    [Node("RightNode/LockState/Label")] UILabel m_lockLb;
    [Node("RightNode/BtnNode")] Node m_BtnNode;
    [Node("RightNode/BtnNode/Cell{0..2}")] Node[] m_BtnNodes;
    [Node("RightNode/bgTexture")] Node m_bgtext;
    [Node("RightNode/PlayerNode")] Node m_playerGo;
    [Node("RightNode/PlayerNode/IconNode")] Node m_iconNode;
    [Node("RightNode/PlayerNode/IconNode/IconBg")] UISprite m_iconbgSp;
    [Node("RightNode/PlayerNode/IconNode/Icon")] UISprite m_iconSp;
    [Node("RightNode/PlayerNode/nameLb")] UILabel m_playerLb;

    WoxIconTab m_tab = null!;
    RecruitBtnCell[] m_BtnList = [];
    SelfLoadTexTure m_roleTexLoad = null!;
    int m_currentTab;
    /// <summary>
    /// Null if the servers have sent no page for the current tab.
    /// </summary>
    RecruitVo? m_currentData;

    static RecruitManager Recruits => RecruitManager.Instance;

    protected override void init()
    {
        AddTitleBar(m_titlePlace, "RECRUIT_BTN_STR").setResType();
        initTab();
        m_BtnList = Array.ConvertAll(m_BtnNodes, static node => node.GetOrAdd<RecruitBtnCell>());
        m_roleTexLoad = m_bgtext.Add<SelfLoadTexTure>();
    }

    protected override void registEvent()
    {
        m_previewBtn.OnClick(static () => PopWindowManager.Instance.OpenOrNotify(WndNameDefine.BOARD_GIRL_WND, Recruits.getPreviewList(), OpenHeroOnlyList.Active));
        m_iconNode.OnClick(() => RoleManager.Instance.send_inspect_role_base_generic_c2s(m_currentData!.p_players.roleid));
        Subscribe(UpdateActive, Event.RECRUIT_START, Event.RECRUIT_END, Event.RECRUIT_UNLOCK);
        EverySecond(ShowTime);
    }

    protected override void initWnd()
    {
        setChooseTab(0);
        ShowTime();
    }

    void initTab()
    {
        m_tab = m_tabnode.Add<WoxIconTab>();
        m_tab.InitIconGoTab(m_choose);
        for (var i = 0; i < Pages; i++)
        {
            // The tab nodes are named by their index, "0" to "2", which also selects the title
            // text.
            var node = m_tabnode.Child($"{i}");
            var label = node.Child("Label").Get<UILabel>()!;
            label.Text = Text($"RECRUIT_TITLE_{i}");
            m_tab.addBtn(new WoxIconButton(new IconButtonVo(node) { p_titleLb = label, p_tabsp = [node.Child("lock").Get<UISprite>()!], p_chosestr = [""], p_unchosestr = ["jiugongge_baidi"] }));
        }
        m_tab.OnTabChange += index =>
        {
            if (index != m_currentTab) setChooseTab(index);
        };
    }

    void setChooseTab(int index)
    {
        // Must be set before OnSetSelected: if that raises OnTabChange, the handler finds the
        // index unchanged and does not call this method again.
        m_currentTab = index;
        m_tab.OnSetSelected(index, true);
        // Index 0 loads "huodong1".
        m_roleTexLoad.LoadTeatureMat(PathManager.Instance.getCodeLoadMat(Recruits.getBgString(index)), null);
        UpdateActive();
    }

    void UpdateActive()
    {
        // Fetched anew each time, because a start of the event replaces the RecruitVo objects and
        // the old one would show outdated groups.
        m_currentData = Recruits.getRecruitData(m_currentTab);
        // Without a page the right side stays as it was.
        if (m_currentData is not null) UpdateRightCon(m_currentData);
    }

    void UpdateRightCon(RecruitVo page)
    {
        for (var i = 0; i < m_tipsLbs.Length; i++) m_tipsLbs[i].Text = Text($"RECRUIT_TIPS_{m_currentTab}_{i}");
        m_titleLb.Text = Text(Recruits.IsRunning ? "RECRUIT_LEVELTIME_STR" : "RECRUIT_NEXTTIME_STR");
        // Puts the time right behind the title, whose width depends on the text set above. A title
        // at X 100 with a width of 150 puts the time at 260.
        m_timeLb.Node.LocalPosition = new Vector3(m_titleLb.Node.LocalPosition.X + m_titleLb.Width + TimeLabelGap, TimeLabelY, 0);
        var isOpen = page.p_unlock == Unlocked;
        m_lockGo.Active = !isOpen;
        m_BtnNode.Active = isOpen;
        // Only pages of type GUILD name a player who unlocked them.
        m_playerGo.Active = isOpen && page.p_type == (int)RecruitType.GUILD;
        if (!isOpen)
        {
            // The texts ending in 0 and 1 are the page's tips; the one ending in 2 tells why it is
            // locked. The cells keep their old groups, but their parent is inactive.
            m_lockLb.Text = Text($"RECRUIT_TIPS_{m_currentTab}_2");
            return;
        }
        for (var i = 0; i < m_BtnList.Length; i++) Show(m_BtnList[i], page, i);
        if (m_playerGo.Active) UpdatePlayer(page.p_players);
    }

    static void Show(RecruitBtnCell cell, RecruitVo page, int index)
    {
        // The list is sorted by the groups' index, so the cells follow that order. With two groups
        // the third cell is hidden.
        cell.Node.Active = index < page.p_list.Count;
        if (!cell.Node.Active) return;
        // The cell needs the servers' type, which is one higher than the tab's index, since it
        // sends it with invitations and compares it with events.
        cell.setBtuuontype(page.p_type);
        cell.SetData(page.p_list[index]);
    }

    void UpdatePlayer(display_role player)
    {
        // An unknown icon or frame id gives an empty sprite name.
        m_iconSp.SpriteName = SettingManager.Instance.getIconbyId(player.icon)?.p_iconStr ?? "";
        m_iconbgSp.SpriteName = SettingManager.Instance.getFrameById(player.frame)?.p_iconStr ?? "";
        m_playerLb.Text = player.rolename;
    }

    /// <summary>
    /// Counts down to the end of a running event, otherwise to the next start, matching the title
    /// chosen in UpdateRightCon.
    /// </summary>
    void ShowTime() => m_timeLb.Text = ServerDataTimeManager.Instance.getDateTimeShortestShowStr(Recruits.getLeftTime());
}
