using static Shared.BuildingDefine;

namespace Client;

/// <summary>The window of the town editor. Passes the player's input on to <see cref="BuildingCityManager"/>, and shows the costs.</summary>
[Template("Building/BuildingEditorUI")]
public sealed partial class BuildingEditorUI : WoxComponent
{
    const int None = -1, BuildTab = 0, RemoveTab = 1, CleanTab = 2;

    static readonly string[] tabIcons = ["icon_jianzao", "icon_chaihcu", "icon_qingli"];

    [Node("topleft/closeBtn")] Node m_closeBtn;
    [Node("topleft/infonode/nameLb")] UILabel m_nameLb;
    [Node("topleft/infonode/likeLb")] UILabel m_likeLb;
    [Node("topleft/infonode/editornameBtn")] Node m_editornameBtn;
    [Node("topleft/infonode/helpBtn")] Node m_helpBtn;
    [Node("topright/toprightpos/resnode")] Node m_resnode;
    [Node("bottomleft")] Node m_bottomleft;
    [Node("bottomleft/buildingchoosenode/tabnode")] Node m_tabnode;
    [Node("bottomleft/buildingchoosenode/tabnode/chooseSp")] Node m_tabchoose;
    [Node("bottomleft/buildingchoosenode/constructnode")] Node m_constructnode;
    [Node("bottomleft/buildingchoosenode/constructnode/constructtab")] Node m_constructtabnode;
    [Node("bottomleft/buildingchoosenode/constructnode/constructtab/choosesp")] Node m_constructchoose;

    readonly Subscriptions eventSubscriptions = new();
    WoxIconTab m_tab = null!, m_contstructtab = null!;
    int m_currentTab = None, m_currentconstructTab = None, m_initeditormodel, m_editormodel;
    bool m_isinit;

    static BuildingCityManager City => BuildingCityManager.Instance;

    bool IsBuilding => BuildingCityManager.GetIsEditorBuildingModel(m_editormodel);
    bool IsFloor => BuildingCityManager.GetIsEditorFloorModel(m_editormodel);

    /// <param name="model">The editor's mode, a <see cref="BuildingEditorModel"/>.</param>
    public void SetData(int model)
    {
        m_initeditormodel = model;
        if (!m_isinit) Init();
        ShowNameAndLikes();
        SetChooseTab(TabOf(model));
    }

    /// <summary>Hides the list while the player is moving a building, so that the whole town is visible.</summary>
    public void ShowHadCanEditorChoosedBuildings(bool moving) => m_bottomleft.Active = !moving;

    protected override void onDestroyed() => eventSubscriptions.End();

    void Init()
    {
        m_isinit = true;
        m_tab = CreateTabs(m_tabnode, m_tabchoose, tabIcons.Length, OnSelectTab, (icon, n) => [(icon, tabIcons[n - 1] + "2", tabIcons[n - 1])]);
        m_contstructtab = CreateTabs(m_constructtabnode, m_constructchoose, (int)BuildingShowType.FLOOR, OnSelectConstructTab, (icon, n) =>
            [(icon.Node.Parent!.Get<UISprite>()!, "leixing_xuanzhong", "leixing_weixuanze"),
                (icon, BuildingUtils.GetConstructIconByBuildingShowType(n, true), BuildingUtils.GetConstructIconByBuildingShowType(n, false))]);
        int[] resources = [310002, 310001, ResourceTypeDefine.ELECTOR, 310003];
        for (var i = 0; i < resources.Length; i++) m_resnode.Find($"resnode{i + 1}")!.Add<TopTitleCell>().setResType(resources[i], true, false, false);
        m_closeBtn.OnClick(City.CheckAndDoQuitEditor);
        m_editornameBtn.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.BUILDINGINFO_CHANGE_NAME_WND_NAME));
        m_helpBtn.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.EXPLAIN_WND, [(int)ExplainDefine.ExplainType.BUILDING_EDITOR]));
        InitCost();
        InitFloor();
        InitList();
        SubscribeToEvents();
    }

    void SubscribeToEvents()
    {
        eventSubscriptions.Add(Event.BUILDING_INFO_NAME_CHANGE, ShowNameAndLikes);
        eventSubscriptions.Add(Event.BUILDING_INFO_ADD_BE_LIKED, ShowNameAndLikes);
        eventSubscriptions.Add(Event.BUILDING_ADD, OnBuildingNumChange);
        eventSubscriptions.Add(Event.BUILDING_DELETE, OnBuildingNumChange);
        eventSubscriptions.Add(Event.BUILDING_FLOOR_CHANGE, ShowFloorChoice);
        eventSubscriptions.Add(Event.BUILDING_FLOOR_CANCLE_TYPE, ShowFloorChoice);
        eventSubscriptions.Add(Event.BUILDING_FLOOR_MUL_TYPE, ShowFloorChoice);
    }

    void ShowNameAndLikes()
    {
        m_nameLb.Text = BuildingInfoManager.Instance.GetNameStr();
        m_likeLb.Text = $"{BuildingInfoManager.Instance.GetBeLikedRoleNums()}";
    }

    static WoxIconTab CreateTabs(Node parent, Node highlight, int count, Action<int> choose, Func<UISprite, int, (UISprite Sprite, string Chosen, string Other)[]> looks)
    {
        var tabs = parent.Add<WoxIconTab>();
        tabs.InitIconGoTab(highlight);
        for (var n = 1; n <= count; n++)
        {
            var button = parent.Find($"tab{n}/chooseBtn")!;
            var sprites = looks(button.Find("iconsp")!.Get<UISprite>()!, n);
            tabs.addBtn(new(new(button)
            {
                p_tabsp = [.. sprites.Select(each => each.Sprite)],
                p_chosestr = [.. sprites.Select(each => each.Chosen)],
                p_unchosestr = [.. sprites.Select(each => each.Other)],
            }));
        }
        tabs.OnTabChange += choose;
        return tabs;
    }

    static int TabOf(int model) => (BuildingEditorModel)model switch
    {
        BuildingEditorModel.REMOVE => RemoveTab,
        BuildingEditorModel.CLEANUP => CleanTab,
        _ => BuildTab,
    };

    void OnSelectTab(int index)
    {
        if (index != m_currentTab) SwitchMode(() => SetChooseTab(index));
    }

    void OnSelectConstructTab(int index)
    {
        if (index != m_currentconstructTab) SwitchMode(() => SetConstructChooseTab(index));
    }

    /// <summary>Changes the editor's tab or mode. Asks for confirmation first if unconfirmed changes would be lost.</summary>
    static void SwitchMode(Action change)
    {
        if (City.GetIsHadUnSureEditor()) City.DoShowUnSureEditorTip(change);
        else change();
    }

    void SetChooseTab(int index)
    {
        m_currentTab = index;
        m_tab.OnSetSelected(index, true);
        m_constructnode.Active = index == BuildTab;
        if (index == BuildTab)
            SetConstructChooseTab(m_currentconstructTab == None ? Math.Clamp(m_initeditormodel, 1, (int)BuildingEditorModel.FLOOR) - 1 : m_currentconstructTab);
        else OnEditorModelChange(index == RemoveTab ? BuildingEditorModel.REMOVE : BuildingEditorModel.CLEANUP);
    }

    void SetConstructChooseTab(int index)
    {
        m_currentconstructTab = index;
        m_contstructtab.OnSetSelected(index, true);
        OnEditorModelChange((BuildingEditorModel)(index + 1));
        initBuildingList();
    }
}
