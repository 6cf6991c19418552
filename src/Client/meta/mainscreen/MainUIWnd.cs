using System.Globalization;
using static Client.AttrKeyDefine;

namespace Client;

/// <summary>
/// The main screen of the city: who the player is, what he owns, and the way to everything else. It carries the city's
/// touches and the buttons over the chosen building.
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

    /// <summary>The city stands: until then there is nothing to do on the screen.</summary>
    public void setJoinCityFinShow(bool isself)
    {
        Node.Active = true;
        if (!isself) return;
        GuideManager.Instance.TriggerEvent(GuideTriggerType.JoinScene, SceneDefine.SCENE_ID_MAINCITY);
        // Again, so that what the tutorial has begun to show waits for the end.
        playInAction();
        mascot.Greet();
    }

    public void toDestory()
    {
        m_isDestroy = true;
        Node.Destroy();
        UIParticleEffectManager.Instance.removeAllByWndName("MainUI");
    }

    // For scripts to fill.
    public void clearChatInfo(ChatChannelType resetChannel) { }
    public void onCameraPull(bool isPull) { }
    public void CleanPull() { }

    protected override void onEnabled()
    {
        base.onEnabled();
        playInAction();
    }

    /// <summary>Covered before it has come in, it keeps no lesson waiting.</summary>
    protected override void onDisabled()
    {
        if (m_isInit && showAnimation.getIsPlaying()) GuideManager.ShowIfPlaying();
        base.onDisabled();
    }

    protected override void onDestroyed()
    {
        m_isDestroy = true;
        base.onDestroyed();
    }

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

    /// <summary>A portrait that the game does not know changes nothing.</summary>
    void ShowFace() => faceSp.SpriteName = SettingManager.Instance.getIconbyId(Player.getAttrValueInt32(ATTR_ICON))?.p_iconStr ?? faceSp.SpriteName;

    void ShowExperience() =>
        expbar.Value = Player.getAttrValueInt64(ATTR_SELF_UPEXP) is > 0 and var next ? (float)Player.getAttrValueInt64(ATTR_SELF_EXP) / next : 0;

    /// <summary>The screen comes in. What the tutorial points at waits for the end.</summary>
    void playInAction()
    {
        if (!m_isInit || m_isDestroy) return;
        if (shownode.Active) GuideManager.Instance.HideCurGuideShow();
        showAnimation.PlayAndResetFixtime("shownode", static () => GuideManager.Instance.ShowCurGuideShow(true));
    }
}
