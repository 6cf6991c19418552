namespace Client;

public sealed partial class SettingManager : BaseManager<SettingManager>
{
    /// <summary>
    /// Not a maximum, despite the name: this number is added to user IDs before players see them, so that all displayed IDs have the same number of
    /// digits.
    /// </summary>
    const int MAXCOUNT = 1_000_000;

    int m_name_gender_modify_tag;
    int m_user_id;
    int m_login_days;
    int m_day_after_create;

    public SettingManager()
    {
        regist<PlayerMsgWnd>(WndNameDefine.PLAYER_MSG_WND);
        regist<ChangeNameWnd>(WndNameDefine.CHANGE_NAME_WND_NAME);
        regist<LanguageSettingWnd>(WndNameDefine.LANGUAGE_SETTING_WND_NAME);
        regist<SettingWnd>(WndNameDefine.SETTING_WND);
        regist<ChooseFrameWnd>(WndNameDefine.CHOOSE_FRAME_WND);
        regist<ChooseTitleWnd>(WndNameDefine.CHOOSE_TITLE_WND);
        regist<FrameItemWnd>(WndNameDefine.FRAMENITEM_WND);
        regist<BattleSetingWnd>(WndNameDefine.BATTLESETING_WND);
        RegistTerms();
        regist<CDKExchangeWnd>(WndNameDefine.CDKEXCHANGE_WND_NAME);
        regist<PerformanceSettingWnd>(WndNameDefine.PERFORMANCESETTING_WND, layer: static ui => ui.msgLayer);
        regist<CustomerServerWnd>(WndNameDefine.CUSTOMERSERVER_WND);
        regist<InheritWnd>(WndNameDefine.INHERIT_WND_NAME);
    }

    public SettingData m_data { get; } = new();

    public int getUserId() => m_user_id;

    public int getShowUserId() => m_user_id + MAXCOUNT;

    public int getLogingDays() => m_login_days;

    /// <summary>The number of the current day, where 1 is the day on which the role was created.</summary>
    public int getDayAfterCreate() => m_day_after_create;

    public void recv_role_attr_init_s2c(role_attr_init_s2c msg)
    {
        (m_name_gender_modify_tag, m_user_id) = (msg.name_gender_modify_tag, msg.user_id);
        (m_login_days, m_day_after_create) = (msg.login_days, msg.day_after_create);
    }

    public void recv_role_attr_reinit_s2c(role_attr_reinit_s2c msg)
    {
        m_login_days = msg.login_days;
        SetDayAfterCreate(msg.day_after_create);
    }

    public void recv_role_update_days_after_create_s2c(role_update_days_after_create_s2c msg) => SetDayAfterCreate(msg.days_after_create);

    public void recv_role_login_days_update_s2c(role_login_days_update_s2c msg)
    {
        m_login_days = msg.login_days;
        Event.LOGIN_DAY_CHANGE.Publish();
        ActivityManager.Instance.OnLogInDaysChange();
    }

    void SetDayAfterCreate(int days)
    {
        m_day_after_create = days;
        Event.UPDATE_DAYAFTER_CREATE.Publish();
    }

    // The legal texts, and the player's consent to them.

    void RegistTerms()
    {
        regist<TermInfoWnd>(WndNameDefine.TERMINFO_WND);
        regist<TermTabInfoWnd>(WndNameDefine.TERMTABINFO_WND);
        regist<TermLookInfoWnd>(WndNameDefine.TERMLOOKINFO_WND);
    }

    /// <summary>Asks for the player's consent to the legal texts. The login waits for the answer.</summary>
    public void openTermlookWnd() => PopWindowManager.Instance.open(WndNameDefine.TERMLOOKINFO_WND);

    /// <summary>Saves whether the player accepts the legal texts, and continues the login.</summary>
    public void closeTermlookWnd(int value)
    {
        Preferences.Store(SettingDefine.TERMTITLE, value);
        PopWindowManager.Instance.hide(WndNameDefine.TERMLOOKINFO_WND, false);
        LoginManager.Instance.startPlatformLogin();
    }
}
