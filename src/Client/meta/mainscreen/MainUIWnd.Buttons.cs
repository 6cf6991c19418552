using static Shared.FunctionOpenDefine;

namespace Client;

public sealed partial class MainUIWnd : IWindowFunctionOpen
{
    const string FlipToPageOne = "BottomRighthui", FlipToPageTwo = "BottomRight";
    const byte TownRankingType = 2;

    [Node("shownode/selfnode/TopLeft/topleftpos/visitBtn")] Node visitBtn;
    [Node("shownode/selfnode/TopLeft/topleftpos/zombieBtn")] Node zombieBtn;
    [Node("shownode/selfnode/TopLeft/topleftpos/zomfriendBtn")] Node zomfriendBtn;
    [Node("shownode/selfnode/TopRight/toprightpos/LookInfo")] Node lookInfo;
    [Node("shownode/selfnode/TopRight/toprightpos/LookInfo/lookBtn")] Node lookBtn;
    [Node("shownode/selfnode/TopRight/toprightpos/LookInfo/lookBtn/iconsp")] UISprite lookSp;
    [Node("shownode/selfnode/BottomRight/pos")] Node pages;
    [Node("shownode/selfnode/BottomRight/pos/changeBtn")] Node changeBtn;
    [Node("shownode/selfnode/BottomRight/pos/changeBtn/tipshownode")] Node changeTips;
    [Node("shownode/selfnode/BottomRight/pos/{HPanel,VPanel}/pos/first")] Node[] first;
    [Node("shownode/selfnode/BottomRight/pos/{HPanel,VPanel}/pos/second")] Node[] second;

    QorPlayAnimtion flip = null!;
    bool m_isinfirststate = true;

    public bool IsSecondPageOpen => !m_isinfirststate;

    /// <summary>Switches back to the first page of buttons, for tutorials and for the announcement of new functions.</summary>
    public void ChangeToNormalState()
    {
        if (!m_isinfirststate) ChangeState();
    }

    /// <summary>
    /// Returns the position to which collected resources fly: the warehouse's button or, if that is on the hidden page, the button that switches
    /// pages.
    /// </summary>
    public Vector3 getResTopRes(int restype) => (Button("warehouse") is { ActiveInHierarchy: true } store ? store : changeBtn).Position;

    public Node? getItemFlyTransform(int resType) => iconnode;

    public void flyResCallBack(int restype) { }

    public void UpdateBtnVisible(string name, bool isall)
    {
        if (name is not ("" or MainUIDefine.ZOMBIE_BTN)) return;
        zombieBtn.Active = FunctionOpenManager.Instance.getFuncIsopen(FunctionOpenDefine.FUNC_ZOMBIE);
        zomfriendBtn.Active = zombieBtn.Active && ZombieManager.Instance.testFriendisOpen();
    }

    public void onClickGm() => PlatformManager.Instance.CurPlatform?.showCS();

    void BindButtons()
    {
        flip = pages.Add<QorPlayAnimtion>();
        Bind(changeBtn, "MainUI_CHANGE_BTN_STR", ChangeState);
        Bind(lookBtn, "LOOK_INFO_BTN_STR", OpenSurvey);
        Bind("explore", "MainUI_explore_STR", static () => ExploreManager.Instance.OnGotoChallenge(1, 0));
        Bind("fight", "MainUI_challenge_STR", WndNameDefine.CHALLENGE_ENTRANCE_WND);
        Bind("warehouse", "MainUI_BUILDING_WAREHOUSE_STR", WndNameDefine.ITEM_WND);
        Bind("hero", "MainUI_renzaoren_STR", WndNameDefine.HEROLIST_WND);
        Bind("recruit", "MainUI_bar_STR", WndNameDefine.BAR_UI_WND);
        Bind("build", "MainUI_building_STR", static () => BuildingCityManager.Instance.CheckAndDoGoEditor());
        Bind("friend", "FRIEND_TITLE_0", WndNameDefine.FRIEND_WND, 0);
        Bind("tujian", "MainUI_tujian_STR", WndNameDefine.GUIDE_LIST_WND);
        Bind("Achieve", "MainUI_achieve_STR", WndNameDefine.ACHIEVE_WND);
        Bind("rank", "RANK_TITLE_STR", static () => RankManager.Instance.send_rank_infos_c2s(TownRankingType));
        Bind("guild", "GUILD_TAB_0", static () =>
        {
            if (FunctionOpenManager.Instance.checkandFlyTip(FunctionOpenDefine.FUNC_GUILD, false)) GuildManager.Instance.DoOpenGuild();
        });
        Bind("email", "MAIL_TITLE_STR", static () => PopWindowManager.Instance.OpenOrNotify(WndNameDefine.MAIL_WND_NAME, MailManager.Instance.getNewMalType()));
        iconnode.OnClick(() =>
        {
            if (GetIsShowSelfInfo()) PopWindowManager.Instance.OpenOrNotify(WndNameDefine.PLAYER_MSG_WND);
        });
        visitBtn.OnClick(static () => BuildingInfoManager.Instance.send_building_query_visit_record_c2s());
        zombieBtn.OnClick(static () => ZombieManager.Instance.OpenZomeWnd(true));
        zomfriendBtn.OnClick(static () => ZombieBossManager.Instance.send_zombie_boss_query_friend_list_c2s());
    }

    Node Button(string name) => first.Concat(second).SelectMany(static row => row.Children).First(button => button.Name == name);

    void Bind(string name, string caption, string window, params object?[] list) =>
        Bind(name, caption, () => PopWindowManager.Instance.OpenOrNotify(window, list));

    void Bind(string name, string caption, Action click) => Bind(Button(name), caption, click);

    static void Bind(Node button, string caption, Action click)
    {
        button.Child("btnLb").Get<UILabel>()!.Text = Text(caption);
        button.OnClick(click);
    }

    /// <summary>Switches between the first and the second page of buttons. Both pages are visible during the animation.</summary>
    void ChangeState()
    {
        m_isinfirststate = !m_isinfirststate;
        foreach (var row in first.Concat(second)) row.Active = true;
        changeTips.Active = false;
        GuideManager.Instance.HideCurGuideShow();
        flip.PlayAndResetFixtime(m_isinfirststate ? FlipToPageOne : FlipToPageTwo, () =>
        {
            GuideManager.Instance.ShowCurGuideShow(false);
            ShowPage();
        });
    }

    void ShowPage()
    {
        foreach (var row in first) row.Active = m_isinfirststate;
        foreach (var row in second) row.Active = !m_isinfirststate;
        changeTips.Active = m_isinfirststate;
    }

    void ShowSurvey()
    {
        lookInfo.Active = GameUtils.getCommanValue(CommonValueDefine.COMMON_LOOK_OPEN_KEY) == 1;
        lookSp.SpriteName = FunctionOpenManager.Instance.getFuncIsopen(FunctionOpenDefine.FUNC_LOOK_INFO) ? "diaochakaiqi" : "diaochaweikaiqi";
    }

    static void OpenSurvey()
    {
        if (!FunctionOpenManager.Instance.checkandFlyTip(FunctionOpenDefine.FUNC_LOOK_INFO, false)) return;
        var channel = ((int)PlatformManager.Instance.CurPlatform.ChannelType).ToString(CultureInfo.InvariantCulture);
        if (urlinfomation_proto.Instance.Find(channel)?.lookinfo_url is { Length: > 0 } address) Browser.Open(address);
    }

    // The buttons to which the icons of new functions fly.

    [Node("shownode/selfnode/TopLeft/topleftpos/guidenode/guideBtn")] Node taskBtn;

    public string windowName => MainScreen;

    public FunctionOpenInfo? GetOpenFuncTarget(int funcID) =>
        EntranceOf(funcID) is { ActiveInHierarchy: true } entrance ? FunctionOpenInfo.Create(funcID, entrance) : null;

    public void CheckFunctionOpen() { }

    public void FuncOpenShow(int funcID) => ChangeToNormalState();

    public void FlyIconStart(int funcID) { }

    public void FlyIconComplete(int funcID)
    {
        if (EntranceOf(funcID) is { } entrance) FlyWordManager.Pulse(entrance);
    }

    /// <summary>Returns the button that opens a game feature. For features on the second page, returns the button that switches pages.</summary>
    Node? EntranceOf(int function) => function switch
    {
        FUNC_TASK => taskBtn,
        FUNC_GUILD => changeBtn,
        FUNC_ZOMBIE => zombieBtn,
        FUNC_ADVENTURE or FUNC_MIRROR or FUNC_SALLY or FUNC_GROUP_CHALLENGE or FUNC_EXPEDITION => Button("fight"),
        _ => null,
    };
}
