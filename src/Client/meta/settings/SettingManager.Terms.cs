namespace Client;

// The legal texts, and the player's consent to them.
public sealed partial class SettingManager
{
    void RegistTerms()
    {
        regist<TermInfoWnd>(WndNameDefine.TERMINFO_WND);
        regist<TermTabInfoWnd>(WndNameDefine.TERMTABINFO_WND);
        regist<TermLookInfoWnd>(WndNameDefine.TERMLOOKINFO_WND);
    }

    /// <summary>Asks for the player's consent. The login waits for it.</summary>
    public void openTermlookWnd() => PopWindowManager.Instance.open(WndNameDefine.TERMLOOKINFO_WND);

    /// <summary>Saves the player's answer and continues the login.</summary>
    public void closeTermlookWnd(int value)
    {
        Preferences.Store(SettingDefine.TERMTITLE, value);
        PopWindowManager.Instance.hide(WndNameDefine.TERMLOOKINFO_WND, false);
        LoginManager.Instance.startPlatformLogin();
    }
}
