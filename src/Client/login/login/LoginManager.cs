namespace Client;

/// <summary>
/// Leads the player from the start screen into the game: the edition's login, the choice of a server, the search for a working host, and the role.
/// docs/login.md describes all steps.
/// </summary>
public sealed partial class LoginManager : BaseManager<LoginManager>
{
    /// <summary>The timeout of requests to the account service, in seconds.</summary>
    public const float REQ_TIME_OUT = 15;

    /// <summary>The ID that the test edition sends in place of a server's ID.</summary>
    public const string default_serber_id = "0";

    static readonly string[] accountWindows = [WndNameDefine.LOGINRegist, WndNameDefine.LOGIN_ThirdParty, WndNameDefine.LOGIN_Marl];

    public LoginManager()
    {
        regist<LoginWnd>(WndNameDefine.LOGIN);
        regist<EnterGameQueueWnd>(WndNameDefine.ENTERGAMEQUEUEWND, layer: ui => ui.tipsLayer);
        regist<LoginBgAnimationWnd>(WndNameDefine.LOGINBG);
        // Forgets earlier failed logins, because the player can choose a different account in this window.
        regist<LoginRegistWnd>(WndNameDefine.LOGINRegist, (_, _) => refusedSince = null);
        regist<LoginThirdPartyWnd>(WndNameDefine.LOGIN_ThirdParty);
        regist<LoginMarlWnd>(WndNameDefine.LOGIN_Marl);
        regist<LoginVisitBox>(WndNameDefine.LOGIN_VISIT_BOX);
    }

    LoginWnd? m_loginWnd => PopWindowManager.Instance.getWndByname(WndNameDefine.LOGIN) as LoginWnd;
    LoginRegistWnd? m_loginRegistWnd => PopWindowManager.Instance.getWndByname(WndNameDefine.LOGINRegist) as LoginRegistWnd;

    public ServerZoneVO? CurServerVo { get; set; }

    public void updateAccountName(string accountName) => m_loginWnd?.resetAccountName(accountName);

    public void updateCurrentServer(string uniqueServerid) => m_loginWnd?.updateCurrentServer(uniqueServerid);

    public void selectAccount(string account) => m_loginRegistWnd?.setSelectAccount(account);

    public void closeLoginMainWnd()
    {
        if (m_loginWnd is not null)
        {
            PopWindowManager.Instance.hide(WndNameDefine.LOGINBG, false);
            PopWindowManager.Instance.hide(WndNameDefine.LOGIN, false);
        }
        foreach (var name in accountWindows)
            if (PopWindowManager.Instance.getWndByname(name) is not null) PopWindowManager.Instance.hide(name, false);
    }
}
