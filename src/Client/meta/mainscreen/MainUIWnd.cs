namespace Client;

/// <summary>
/// The main screen of the city. Shows the player's profile and resources, the buttons that open other features, and the buttons of the selected
/// building. Also handles clicks in the city.
/// </summary>
[Template("MainUI/MainUI")]
public sealed partial class MainUIWnd : WoxComponent, IMainUI
{
    [Node] Node shownode;
    [Node("shownode/selfnode")] Node selfnode;
    [Node("shownode/selfnode/TopLeft/topleftpos/iconnode")] Node iconnode;
    [Node("shownode/selfnode/TopLeft/topleftpos/iconnode/ringSp")] UISprite faceSp;
    [Node("shownode/selfnode/TopLeft/topleftpos/iconnode/iconbgsp/lvLb")] UILabel lvLb;
    [Node("shownode/selfnode/TopLeft/topleftpos/iconnode/iconbgsp/nameLb")] UILabel nameLb;
    [Node("shownode/selfnode/TopLeft/topleftpos/iconnode/iconbgsp/expbarsp")] UIProgressBar expbar;

    QorPlayAnimtion showAnimation = null!;
    int m_type;
    bool m_isInit;
    bool m_isDestroy;

    static MainCharManager Player => MainCharManager.Instance;

    public void changeType(int type, Action? changeFinCall)
    {
        if (type != m_type)
        {
            m_type = type;
            if (!m_isInit) initScript();
            init();
            touchArea.Active = true;
            selfnode.Active = GetIsShowSelfInfo();
        }
        changeFinCall?.Invoke();
    }

    /// <summary>Shows the screen, which is hidden until a city has loaded.</summary>
    /// <param name="isself">Whether it is the player's own city, not a visited one.</param>
    public void setJoinCityFinShow(bool isself)
    {
        Node.Active = true;
        if (!isself) return;
        GuideManager.Instance.TriggerEvent(GuideTriggerType.JoinScene, SceneDefine.SCENE_ID_MAINCITY);
        // The event above may have started a tutorial step. The step's pointers appear at the end of the entry animation, so the animation is played
        // again.
        playInAction();
        mascot.Greet();
    }

    public void toDestory()
    {
        m_isDestroy = true;
        Node.Destroy();
        UIParticleEffectManager.Instance.removeAllByWndName("MainUI");
    }

    // These methods do nothing, and only exist so that scripts can replace them.
    public void clearChatInfo(ChatChannelType resetChannel) { }
    public void onCameraPull(bool isPull) { }
    public void CleanPull() { }

    protected override void onEnabled() => playInAction();

    /// <summary>
    /// The tutorial's pointers normally appear at the end of the entry animation. If the screen is hidden earlier, the animation never ends, so this
    /// method shows the pointers.
    /// </summary>
    protected override void onDisabled()
    {
        if (m_isInit && showAnimation.getIsPlaying()) GuideManager.ShowIfPlaying();
    }

    protected override void onDestroyed() => m_isDestroy = true;

    void Follow(int key, Action show) => AtEnd(MainCharManager.Instance.Follow(key, show));

    bool GetIsShowSelfInfo() => m_type == UIDefine.UITYPE_MAINUI_SELF;

    void initScript()
    {
        showAnimation = shownode.Add<QorPlayAnimtion>();
        AttachCity();
        AttachPanels();
        BindButtons();
        SubscribeToBadges();
        Follow(ATTR_SELF_EXP, ShowExperience);
        Follow(ATTR_NAME, ShowName);
        Follow(ATTR_ICON, ShowFace);
        Follow(ATTR_LEVEL, () =>
        {
            ShowLevel();
            ShowSurvey();
            mascot.Show();
            UpdateBtnVisible("", true);
        });
        Node.Active = false;
        m_isInit = true;
    }

    void init()
    {
        ShowLevel();
        ShowName();
        ShowFace();
        ShowExperience();
        ShowSurvey();
        ShowPanels();
        UpdataAllUITips();
        UpdateBtnVisible("", true);
        ShowPage();
    }

    void ShowLevel() => lvLb.Text = Player.getAttrValueInt32(ATTR_LEVEL).ToString(CultureInfo.InvariantCulture);

    void ShowName() => nameLb.Text = Player.getAttrValue(ATTR_NAME) as string ?? "";

    /// <summary>Shows the player's portrait. Keeps the old portrait if the game does not know the ID of the new one.</summary>
    void ShowFace() => faceSp.SpriteName = SettingManager.Instance.getIconbyId(Player.getAttrValueInt32(ATTR_ICON))?.p_iconStr ?? faceSp.SpriteName;

    void ShowExperience() =>
        expbar.Value = Player.getAttrValueInt64(ATTR_SELF_UPEXP) is > 0 and var next ? (float)Player.getAttrValueInt64(ATTR_SELF_EXP) / next : 1;

    /// <summary>Plays the screen's entry animation. The tutorial's pointers are hidden until the animation ends.</summary>
    void playInAction()
    {
        if (!m_isInit || m_isDestroy) return;
        if (shownode.Active) GuideManager.Instance.HideCurGuideShow();
        showAnimation.PlayAndResetFixtime("shownode", static () => GuideManager.Instance.ShowCurGuideShow(true));
    }

    [Node("shownode/selfnode/TopLeft/topleftpos/guidenode")] Node guidenode;
    [Node("shownode/selfnode/TopLeft/topleftpos/ActiveChargeCon")] Node chargeNode;
    [Node("shownode/selfnode/TopLeft/topleftpos/zombietide")] Node zombietide;
    [Node("shownode/selfnode/TopRight/toprightpos")] Node topright;
    [Node("shownode/selfnode/TopRight/toprightpos/resnode")] Node resnode;
    [Node("shownode/selfnode/TopRight/toprightpos/activityContainer")] Node activityContainer;
    [Node("shownode/selfnode/TopRight/toprightpos/ActiveBtnGo")] Node activityBtn;
    [Node("shownode/selfnode/MiddleRight/middlerightpos")] Node shortcuts;
    [Node("shownode/selfnode/TopMiddle/talkpos")] Node talkpos;
    [Node("shownode/selfnode/BottomLeft/bottomleftpos/notice")] Node notice;
    [Node("shownode/selfnode/BottomLeft/bottomleftpos/MiniChat")] Node miniChat;

    static readonly Vector3 m_activityItemSize = new(102, 102, 0);

    ActiveListUI activities = null!;
    MainUIMascot mascot = null!;

    public UIWidget? GetTopActivityUI(int type) => activities.GetTopActivityUI(type);

    [ForScripts] public void UpdateTopRightActivityBtnPos()
    {
        var column = 0;
        foreach (var button in activityContainer.Children.Where(static button => button.Active))
            button.LocalPosition = new Vector3(-m_activityItemSize.X * column++, 0, 0);
    }

    void AttachPanels()
    {
        guidenode.Add<MainUIGuideUI>().InitUI();
        chargeNode.Add<ActiveChargeCon>().setData([]);
        resnode.Add<MainUIResUI>().InitUI();
        activities = topright.Add<ActiveListUI>();
        activities.setData([activityBtn]);
        activityBtn.Active = false;
        notice.Add<MainUINoticeUI>().InitUI();
        shortcuts.Add<MainUIMiddleRightUI>().InitUI();
        mascot = talkpos.Add<MainUIMascot>();
        mascot.InitUI();
        var chat = miniChat.Add<ChatMiniPanel>();
        (chat.MaxShowNum, chat.p_omit) = (1, true);
        chat.init(ChatChannelType.WORLD);
    }

    void ShowPanels()
    {
        mascot.Show();
        RefreshOnChange(ShowZombieGauge, Event.ZOMBIETIDE_DANGER_UPDATE);
    }

    void ShowZombieGauge()
    {
        zombietide.Active = ZombieTideManager.Instance.GetCurDanger() is not null;
        if (zombietide.Active) zombietide.GetOrAdd<MainUIZombieUI>().InitUI();
    }
}
