namespace Client;

/// <summary>A hero's story, clothing colours and comments.</summary>
public sealed partial class HeroMationWnd : BaseWnd
{
    const int Biography = 0, Skin = 1, Appraise = 2;

    static readonly string[] titles = ["BIOGRPHY_TITLE_STR", "SKIN_TIPS_STR", "APPRAISE_TIPS_STR"];

    /// <summary>The resource that the title bar shows next to the gold, for each tab. 0 for none.</summary>
    static readonly int[] tabResources = [ResourceTypeDefine.PHYSICAL, ResourceTypeDefine.ITEM_PROTO_ID_COST, 0];

    [Argument] BaseData m_data;
    [Argument] int m_currentTab;
    [Asset(PathManager.HEROINFO_PANEL_PATH)] Template heroPanel;
    [Node("mainPanel/WndBg/BaseWndTitle")] Node titlePlace;
    [Node("mainPanel")] Node m_mainPanel;
    [Node("mainPanel/BottomNode")] Node m_bottomNode;
    [Node("mainPanel/BottomNode/{BiographyBtn,SkinBtn,AppraiseBtn}")] Node[] m_tabBtns;
    [Node("mainPanel/BottomNode/{BiographyBtn,SkinBtn,AppraiseBtn}/bg")] UISprite[] m_tabBgs;
    [Node("mainPanel/BottomNode/{BiographyBtn,SkinBtn,AppraiseBtn}/Label")] UILabel[] m_tabLbs;
    [Node("mainPanel/BiographyNode")] Node m_biographyConGo;

    HeroInfoPanel m_heroinfoPanel = null!;
    SkinCon? m_skinCon;
    AppraiseCon? m_appraiseCon;

    protected override void OnArguments() => m_currentTab = Math.Clamp(m_currentTab, Biography, Appraise);

    protected override void init() => AddTitleBar(titlePlace);

    protected override void initTweenTrans() => setBottomNode(m_bottomNode);

    protected override void initFixLb()
    {
        string[] labels = ["BIOGRPHY_BTN_STR", "SKIN_TIPS_STR", "APPRAISE_TIPS_STR"];
        for (var i = 0; i < labels.Length; i++) m_tabLbs[i].Text = Text(labels[i]);
    }

    protected override void onInitLoadCompleted() => m_heroinfoPanel = heroPanel.Create(Node).Add<HeroInfoPanel>();

    protected override void registEvent()
    {
        foreach (var (i, button) in m_tabBtns.Index())
        {
            button.OnClick(() =>
            {
                if (m_currentTab != i) ChooseRightTab(i);
            });
        }
    }

    protected override void initWnd()
    {
        m_heroinfoPanel.SetData(m_data);
        ChooseRightTab(m_currentTab);
    }

    void ChooseRightTab(int index)
    {
        m_currentTab = index;
        for (var i = 0; i < m_tabBgs.Length; i++) m_tabBgs[i].SpriteName = i == index ? "tiaozhuan_diban" : "tiaozhuan_diban1";
        m_baseWndTitle!.setTitle(Text(titles[index]));
        m_baseWndTitle.setResType(ResourceTypeDefine.GOLD, tabResources[index]);
        switch (index)
        {
            case Biography:
                ShowPage(m_biographyConGo.GetOrAdd<BiographyCon>(), m_data);
                // Restores the hero's own colours, in case the player has tried others without saving them.
                if (m_data.get(ATTR_SELF_TINTS) is Ternary<int>[] tints) m_heroinfoPanel.UpdateColor(tints);
                break;
            case Skin when HeroUtil.Row(m_data)?.Color is not { Count: > 0 }:
                Notify("HERO_DYEING_UNOPEN_STR");
                break;
            case Skin when m_skinCon is null:
                LoadPage("HeroInfo/SkinNode", node =>
                {
                    m_skinCon ??= node.Add<SkinCon>();
                    m_skinCon.setChooseColorAction(m_heroinfoPanel);
                });
                break;
            case Skin:
                ShowPage(m_skinCon, m_data);
                break;
            case Appraise when m_appraiseCon is null:
                LoadPage("HeroInfo/AppraiseNode", node => m_appraiseCon ??= node.Add<AppraiseCon>());
                break;
            case Appraise:
                ShowPage(m_appraiseCon, m_data.getValueInt32(ATTR_PROTOID));
                break;
        }
    }

    void LoadPage(string path, Action<Node> add) => LoadResource([PathManager.Instance.getUITemplatePath(path)], (loaded, _) =>
    {
        var node = ((Template)loaded[0]!).Create(m_mainPanel);
        add(node);
        // If the player taps a tab twice quickly, its page is loaded twice. Only the first copy gets a BaseWnd component, so a copy without this
        // component is removed.
        if (node.Get<BaseWnd>() is not { } page) node.Destroy();
        else page.setDepth(Node.GetAll<UIPanel>(includeInactive: true).Max(static panel => panel.Depth) + 1);
        ChooseRightTab(m_currentTab);
    });

    void ShowPage(BaseWnd page, object shown)
    {
        foreach (var each in (BaseWnd?[])[m_biographyConGo.Get<BiographyCon>(), m_skinCon, m_appraiseCon]) each?.Node.Active = each == page;
        page.setData([shown]);
    }
}
