namespace Client;

/// <summary>The player's profile, with buttons for the settings, customer service and other pages.</summary>
[Template("MainChar/PlayerMsgWnd")]
public sealed partial class PlayerMsgWnd : BaseWnd
{
    const int SignatureLimit = 50;
    /// <summary>The gap between the player's name and the button that changes the name.</summary>
    const int m_linewidth = 40;
    /// <summary>The width that the background adds to the text of the player's title.</summary>
    const int TitleMargin = 40;
    const int TitleButtonGap = 60;

    static readonly Vector3 goldTipsPosition = new(246, -71, 0);

    [Node("infonode/rolenode/levelLb")] UILabel m_rolelevelLb;
    [Node("infonode/rolenode/expbar/barbgsp")] UIProgressBar m_expBar;
    [Node("infonode/rolenode/expbar/expLb")] UILabel m_expLb;
    [Node("infonode/rolenode/roleIconSp")] UISprite m_roleicon;
    [Node("infonode/rolenode/IconBgSp")] UISprite m_roleBgicon;
    [Node("infonode/rolenode/exchangeIcon")] Node m_changeRoleGo;
    [Node("infonode/namenode/nameLb")] UILabel m_nameLb;
    [Node("infonode/namenode/changBtn")] Node m_changenameBtn;
    [Node("infonode/idnode/idLb")] UILabel m_idLb;
    [Node("infonode/signnode/signLb")] UIInput m_signInput;
    [Node("infonode/titlenode/nameLb")] UILabel m_titlenameLb;
    [Node("infonode/titlenode/Sprite")] UISprite m_titlebgSp;
    [Node("infonode/titlenode/changBtn")] Node m_titleBtn;
    [Node("infonode/forcenode/nameLb")] UILabel m_forceLb;
    [Node("infonode/completenode/completerate/rateLb")] UILabel m_completeLb;
    [Node("infonode/completenode/achieverate/rateLb")] UILabel m_achieveLb;
    [Node("infonode/LikeNode/Label")] UILabel m_likeLb;
    [Node("infonode/GoldBtn")] Node m_goldTips;
    [Node("infonode/bottom/btnspos/startpos")] Node m_bottomBtnsStartPos;
    [Node("infonode/bottom/btnspos/endpos")] Node m_bottomBtnsEndPos;
    [Node("infonode/bottom/btnspos/settingBtn")] Node m_settingBtn;
    [Node("infonode/bottom/btnspos/serviceBtn")] Node m_serviceBtn;
    [Node("infonode/bottom/btnspos/codeBtn")] Node m_codeBtn;
    [Node("infonode/bottom/btnspos/forumBtn")] Node m_forumBtn;
    [Node("infonode/bottom/btnspos/provisionBtn")] Node m_provisionBtn;
    [Node("infonode/bottom/btnspos/noticeBtn")] Node m_noticeBtn;
    [Node("infonode/bottom/btnspos/logoutBtn")] Node m_logoutBtn;

    static MainCharManager Player => MainCharManager.Instance;
    static PlatformBase Edition => PlatformManager.Instance.CurPlatform;

    public override void SetFrame(Template template) => AddFrame(template, "PLAYERMSG_TITLE_STR");

    protected override void init()
    {
        m_signInput.Limit = SignatureLimit;
        GuideManager.Instance.adjustPos(false);
    }

    protected override void initWnd()
    {
        _initSignUI();
        RefreshOnChange(ShowPlayer, Event.LIKEUPDATE);
    }

    void ShowPlayer()
    {
        m_goldTips.Active = MallManager.Instance.isMarlPlatForm() && GoldPacks.AreForSale;
        m_rolelevelLb.Text = Text("COMMON_BIG_LEVEL_STR", Player.getAttrValueInt32(ATTR_LEVEL));
        var (has, needs) = (Player.getAttrValueInt64(ATTR_SELF_EXP), Player.getAttrValueInt64(ATTR_SELF_UPEXP));
        m_expBar.Value = needs > 0 ? (float)has / needs : 1;
        m_expLb.Text = needs > 0 ? Text("COMMON_FENHAO_STR", Math.Min(has, needs), needs) : Text("BUILDING_MAX_LEVEL_STR");
        GuideListManager.Instance.getAllheroData(out var rate);
        m_completeLb.Text = Text("COMMON_PERCENT_STR", (int)(rate * 100));
        m_achieveLb.Text = NumberTexts.Of(Player.getAttrValueInt32(ATTR_SELF_ACHIEVE_POINT));
        m_forceLb.Text = GuildManager.Instance.getData() is { p_guildid: not 0 } guild ? guild.p_guildname : Text("SETTING_NOTFORCE_STR");
        _initLike();
        m_idLb.Text = $"{SettingManager.Instance.getShowUserId()}";
        _initNameUI();
        _initTitleUI();
        _initIconUI();
        _initFrameUI();
        _initBottomBtnShow();
    }

    protected override void registEvent()
    {
        OpenOnClick(m_changenameBtn, WndNameDefine.CHANGE_NAME_WND_NAME);
        OpenOnClick(m_changeRoleGo, WndNameDefine.CHOOSE_FRAME_WND);
        OpenOnClick(m_titleBtn, WndNameDefine.CHOOSE_TITLE_WND);
        OpenOnClick(m_settingBtn, WndNameDefine.SETTING_WND);
        OpenOnClick(m_codeBtn, WndNameDefine.CDKEXCHANGE_WND_NAME);
        m_serviceBtn.OnClick(static () => Edition.showCS());
        m_forumBtn.OnClick(static () => Edition.showFourm());
        m_provisionBtn.OnClick(static () => Edition.showPrivacy());
        m_logoutBtn.OnClick(static () => Edition.logout());
        m_noticeBtn.OnClick(static () => NoticeManager.Instance.openNoticeWnd(false));
        m_goldTips.OnClick(static () => TipsManager.Instance.DirecOpenGoldTips(goldTipsPosition));
        m_signInput.Submitted += _ => onSubmitSign();
        // Also submits the signature if the player leaves the field without confirming.
        m_signInput.SelectionChanged += isSelected =>
        {
            if (!isSelected && Node.ActiveInHierarchy && m_signInput.Value != TextOf(ATTR_SIGNATURE)) onSubmitSign();
        };
        // Updates the signature only when it changes, not together with the other values. Otherwise, the text would be replaced while the player is
        // typing.
        AtEnd(Player.Follow(ATTR_SIGNATURE, _initSignUI));
    }

    protected override void realCloseWndSelfAll() => GuideManager.Instance.TriggerEvent(GuideTriggerType.CloseWnd, MyWndname);

    void _initLike() => m_likeLb.Text = NumberTexts.Of(LikeManager.Instance.getLikeCount());

    void _initNameUI()
    {
        m_nameLb.Text = TextOf(ATTR_NAME);
        m_changenameBtn.LocalPosition = m_changenameBtn.LocalPosition with { X = m_nameLb.Node.LocalPosition.X + m_nameLb.Width + m_linewidth, Z = 0 };
    }

    void _initSignUI() => m_signInput.Value = TextOf(ATTR_SIGNATURE);

    // Shows the name of the player's title. If the title is unknown, the label stays as it is.
    void _initTitleUI()
    {
        m_titlenameLb.Text = SettingManager.Instance.GetTitleWithId(Player.getAttrValueInt32(ATTR_TITLE))?.p_name ?? m_titlenameLb.Text;
        var width = (int)m_titlenameLb.TextSize.X;
        m_titlebgSp.Width = width + TitleMargin;
        m_titleBtn.LocalPosition = m_titlenameLb.Node.LocalPosition + new Vector3(width + TitleButtonGap, 0, 0);
    }

    void _initIconUI() => m_roleicon.SpriteName = SettingManager.Instance.getIconbyId(Player.getAttrValueInt32(ATTR_ICON))?.p_iconStr ?? m_roleicon.SpriteName;
    void _initFrameUI() => m_roleBgicon.SpriteName = SettingManager.Instance.getFrameById(Player.getAttrValueInt32(ATTR_ICON_FRAME))?.p_iconStr ?? m_roleBgicon.SpriteName;

    void _initBottomBtnShow()
    {
        Node[] code = GetIsNeedShowCode() ? [m_codeBtn] : [];
        Node[] shown = Edition.ChannelType switch
        {
            PlatformChannelType.Brindle => [m_settingBtn, m_serviceBtn, .. code, m_forumBtn, m_noticeBtn, m_logoutBtn],
            PlatformChannelType.Marl => [m_settingBtn, m_serviceBtn, .. code, m_provisionBtn, m_noticeBtn, m_logoutBtn],
            _ => [m_settingBtn, .. code, m_noticeBtn, m_logoutBtn],
        };
        foreach (var button in new[] { m_settingBtn, m_serviceBtn, m_codeBtn, m_forumBtn, m_provisionBtn, m_noticeBtn, m_logoutBtn })
            button.Active = shown.Contains(button);
        var (start, end) = (m_bottomBtnsStartPos.LocalPosition, m_bottomBtnsEndPos.LocalPosition);
        for (var i = 0; i < shown.Length; i++) shown[i].LocalPosition = start with { X = start.X + i * (end.X - start.X) / (shown.Length - 1) };
    }

    /// <summary>
    /// Whether to show the button for gift codes. On phones, a value in a table decides, since the app stores have rules about such codes.
    /// </summary>
    static bool GetIsNeedShowCode()
    {
        if (!FunctionOpenManager.Instance.getFuncIsopen(FunctionOpenDefine.FUNC_CDK_CODE)) return false;
        if (OperatingSystem.IsAndroid()) return GameUtils.getCommanValue(CommonValueDefine.COMMON_CODE_ANDROID_OPEN_KEY) == 1;
        return !OperatingSystem.IsIOS() || GameUtils.getCommanValue(CommonValueDefine.COMMON_CODE_IOS_OPEN_KEY) == 1;
    }

    void onSubmitSign()
    {
        var text = StringUtils.getArabicSupportStr(UILabel.StripTags(m_signInput.Value));
        if (text.Length > 0 && text == TextOf(ATTR_SIGNATURE)) Notify("SING_SAME_TIP_STR");
        else SettingManager.Instance.send_signature_modify_c2s(text);
    }

    static string TextOf(int key) => Player.getAttrValue(key) as string ?? "";

    static void OpenOnClick(Node button, string window) => button.OnClick(() => PopWindowManager.Instance.open(window));
}
