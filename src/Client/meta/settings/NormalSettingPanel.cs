/*
 * Shows the account, language, volume and graphics quality settings, and opens the windows or web
 * pages behind them. init builds the helpers for volume and quality and has to run before initWnd,
 * which loads the current values into them. A chosen quality stays inside the SettingChoice until
 * SaveSettingData, the destruction of the panel or the end of the program writes it.
 */
namespace Client;

[Template("Setting/SettingWnd", "shownode/infonode")]
public sealed partial class NormalSettingPanel : BaseWnd, ISettingPage
{
    [Node("accountNode/curLb")] UILabel m_accountLb;
    [Node("accountNode/changeBtn")] Node m_accountBtn;
    [Node("languageNode/curLb")] UILabel m_languageLb;
    [Node("languageNode/changeBtn")] Node m_languageBtn;
    [Node("qualityNode")] Node m_qualitynode;

    VolumeSettings volumes = null!;
    SettingChoice? quality;

    static PlatformBase Edition => PlatformManager.Instance.CurPlatform;

    /// <summary>
    /// The account's name. Publishers' accounts have no name, only a number that must stay secret, since anybody could log in with it. For these
    /// accounts, the user ID is shown instead.
    /// </summary>
    static string AccountName => LoginData.Instance.getCurAccountData() is { HasName: true } record
        ? record.account : $"{SettingManager.Instance.getShowUserId()}";

    protected override void init()
    {
        volumes = new VolumeSettings(Node, isTried: true);
        quality = SettingChoice.CreateQualityChoice(m_qualitynode);
    }

    protected override void initWnd()
    {
        m_accountLb.Text = AccountName;
        // Only two channel types let the player open the account window from here.
        m_accountBtn.Active = Edition.ChannelType is PlatformChannelType.Brindle or PlatformChannelType.Test;
        m_languageLb.Text = mutil_language_setting.Instance.FindById((int)GameLanguageManager.Instance.Lan)?.name ?? "";
        volumes.Load();
        quality!.Load();
    }

    protected override void registEvent()
    {
        m_accountBtn.OnClick(onClickAccount);
        m_languageBtn.OnClick(onClickLanguage);
    }

    /// <summary>
    /// Writes only a quality that differs from the last loaded or saved one, so a second call from
    /// onDestroyed changes nothing. Before init there is no choice yet and nothing to save.
    /// </summary>
    public void SaveSettingData() => quality?.Save();

    protected override void onDestroyed() => SaveSettingData();

    public void onClickHelp() => Edition.showCS();
    [ForScripts] public void onClickFaq() => Edition.showCS();
    [ForScripts] public void onClickService() => OpenPage(GameUtils.getTOSUrl());
    [ForScripts] public void onClickPrivacy() => OpenPage(GameUtils.getPPUrl());

    static void onClickAccount() => PopWindowManager.Instance.open(WndNameDefine.ACCOUNTINFO_WND);

    static void onClickLanguage()
    {
        // A forced language replaces the window with a notice, except on one channel type, where
        // the window still opens.
        if (GameLanguageInternal.Instance.IsForceSet && Edition.ChannelType != PlatformChannelType.Orrin) FlyWordManager.Instance.showNotOpen();
        else PopWindowManager.Instance.open(WndNameDefine.LANGUAGE_SETTING_WND_NAME);
    }

    static void OpenPage(string url)
    {
        if (url.Length > 0) Browser.Open(url);
    }
}
