namespace Client;

/// <summary>Shows players' comments on a hero, which are loaded page by page. The player can add a comment.</summary>
[Template("HeroInfo/AppraiseNode")]
public sealed partial class AppraiseCon : BaseWnd
{
    const int MAXAPPRAISELENGTH = 100, MAXSENDTIMES = 3, PageLength = 10;

    [Argument] int m_data;
    [Node("titleLb")] UILabel m_headingLb;
    [Node("DropDownMenu")] Node m_menuNode;
    [Node("DropDownMenu/Sort")] Node m_sortNode;
    [Node("InputNode/ChatInput")] UIInput m_likeinput;
    [Node("InputNode/SendButton")] Node m_sendBtn;
    [Node("Gride/Node")] QorGridList m_grid;
    [Node("Gride/CellGo")] Node m_cellGo;
    [Node("Gride/empty")] Node m_emptyGo;

    readonly List<AppraiseData> m_appraiseList = [];
    WoxDropMenu m_dropmenu = null!;
    int m_curindex;
    bool m_firstopen = true;

    protected override void init()
    {
        m_dropmenu = m_menuNode.GetOrAdd<WoxDropMenu>();
        m_dropmenu.p_chooseIndexFunc = (index, _) => OnChoseMenuIndex(index);
        m_dropmenu.InitUI([Text("APPRAISE_SORT_0"), Text("APPRAISE_SORT_1")], m_sortNode.Position);
        m_grid.cellTemplateObj = m_cellGo;
        m_grid.OnPosChangeEndCall += UpdateInfo;
        m_grid.InitWith<AppraiseCell>();
    }

    protected override void registEvent()
    {
        m_sendBtn.OnClick(onClickSendFunc);
        Subscribe(Event.APPRAISE_INFOLIST, InitListIfon);
        Subscribe(Event.APPRAISE_APPENDLIST, UpdateListIfon);
        Subscribe(Event.APPRAISE_MYSELFAPPEND, remark => AddMyselfData(new AppraiseData(remark)));
    }

    /// <summary>Requests the comments only when the tab is first shown. They are kept while other tabs are shown.</summary>
    protected override void initWnd()
    {
        if (!m_firstopen) return;
        ShowNotice();
        m_dropmenu.SetData(DropMenuType.APPRAISE, m_curindex);
        m_firstopen = false;
        RequestComments();
    }

    void RequestComments() => HeroInfoManager.Instance.send_hero_assess_query_c2s(m_data, m_curindex + 1);

    void OnChoseMenuIndex(int index)
    {
        if (index == m_curindex) return;
        m_curindex = index;
        RequestComments();
    }

    void InitListIfon(hero_assess_content[] list)
    {
        m_appraiseList.Clear();
        m_appraiseList.AddRange(list.Select(comment => new AppraiseData(comment)));
        ShowAll();
    }

    void UpdateListIfon(hero_assess_content[] list)
    {
        foreach (var comment in list) Append(new AppraiseData(comment));
    }

    void Append(AppraiseData comment)
    {
        m_appraiseList.Add(comment);
        m_grid.AddData(comment, false);
    }

    /// <summary>
    /// Adds the player's new comment at the start of the list, so that the player sees it. If the list is sorted by likes and shorter than a page,
    /// adds the comment at the end, because new comments have no likes.
    /// </summary>
    void AddMyselfData(AppraiseData comment)
    {
        if (m_curindex == 0 && m_appraiseList.Count < PageLength)
        {
            Append(comment);
            ShowNotice();
            return;
        }
        m_appraiseList.Insert(0, comment);
        ShowAll();
    }

    void ShowAll()
    {
        m_grid.SetData([.. m_appraiseList]);
        ShowNotice();
    }

    void ShowNotice()
    {
        m_emptyGo.Active = m_appraiseList.Count == 0 && !m_firstopen;
        (m_headingLb.Node.Active, m_menuNode.Active) = (m_appraiseList.Count > 0, m_appraiseList.Count > 0);
    }

    /// <summary>Requests the next page when the player has scrolled to the end of the list. The servers remember which page comes next.</summary>
    void UpdateInfo()
    {
        if (m_grid.GetIsMoveToEnd) HeroInfoManager.Instance.send_hero_assess_more_info_c2s();
    }

    void onClickSendFunc()
    {
        var text = m_likeinput.Value;
        var refusal = text.Length == 0 ? "APPRAISETIPS_TIPS_0"
            : text.Length > MAXAPPRAISELENGTH ? "APPRAISETIPS_TIPS_1"
            : HeroInfoManager.Instance.getsendtimes(m_data) >= MAXSENDTIMES ? "APPRAISETIPS_TIPS_2" : null;
        if (refusal is not null)
        {
            Notify(refusal);
            return;
        }
        HeroInfoManager.Instance.send_hero_assess_publish_c2s(m_data, text);
        m_likeinput.Value = "";
    }
}
