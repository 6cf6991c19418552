namespace Client;

/// <summary>
/// Leads from the start screen into the game: the edition's login, the choice of a server, a host of it that answers, and
/// the role. docs/login.md shows the whole way.
/// </summary>
public sealed partial class LoginManager : BaseManager<LoginManager>
{
    /// <summary>Seconds that a request to the account service may take.</summary>
    public const float REQ_TIME_OUT = 15;

    /// <summary>What the test edition names in place of a server.</summary>
    public const string default_serber_id = "0";

    readonly LoginPacket m_packet;

    public LoginManager()
    {
        m_packet = new LoginPacket(this);
        regist<LoginWnd>(WndNameDefine.LOGIN);
        regist<LoginBgAnimationWnd>(WndNameDefine.LOGINBG);
        // Whoever is asked who they are has not waited in vain.
        regist<LoginRegistWnd>(WndNameDefine.LOGINRegist, (_, _) => refusedSince = null);
        RegistEditionWnds();
    }

    LoginWnd? m_loginWnd => PopWindowManager.Instance.getWndByname(WndNameDefine.LOGIN) as LoginWnd;
    LoginRegistWnd? m_loginRegistWnd => PopWindowManager.Instance.getWndByname(WndNameDefine.LOGINRegist) as LoginRegistWnd;

    /// <summary>The chosen game server.</summary>
    public ServerZoneVO? CurServerVo { get; set; }

    /// <summary>Shows the account's name in the login window.</summary>
    public void updateAccountName(string accountName) => m_loginWnd?.resetAccountName(accountName);

    /// <summary>Shows a server in the login window, and takes it.</summary>
    public void updateCurrentServer(string uniqueServerid) => m_loginWnd?.updateCurrentServer(uniqueServerid);

    /// <summary>Fills the account window with an account that was used before.</summary>
    public void selectAccount(string account) => m_loginRegistWnd?.setSelectAccount(account);

    /// <summary>The player is in the game: its way there closes behind them.</summary>
    public void closeLoginMainWnd()
    {
        if (m_loginWnd is not null)
        {
            PopWindowManager.Instance.hide(WndNameDefine.LOGINBG, false);
            PopWindowManager.Instance.hide(WndNameDefine.LOGIN, false);
        }
        foreach (var name in (string[])[WndNameDefine.LOGINRegist, WndNameDefine.LOGIN_ThirdParty, WndNameDefine.LOGIN_Marl])
            if (PopWindowManager.Instance.getWndByname(name) is not null) PopWindowManager.Instance.hide(name, false);
    }

    /// <summary>The windows in which the players of single editions log in.</summary>
    partial void RegistEditionWnds();
}
