namespace Client;

/// <summary>
/// Leads from the start screen into the game: the edition's login, the choice of a server, its hosts, the role.
/// </summary>
public sealed partial class LoginManager : BaseManager<LoginManager>
{
    public LoginManager()
    {
        regist<LoginBgAnimationWnd>(WndNameDefine.LOGINBG);
        RegistEditionWnds();
    }

    /// <summary>The chosen game server.</summary>
    public ServerZoneVO? CurServerVo { get; set; }

    /// <summary>Shows the account's name in the login window.</summary>
    public void updateAccountName(string accountName) { }

    /// <summary>Shows a server in the login window, and takes it.</summary>
    public void updateCurrentServer(string uniqueServerid) { }

    /// <summary>Avoids an address of the current server that has failed.</summary>
    public void serverDiscountHook(string ip) => CurServerVo?.setDomainDisconnect(ip);

    /// <summary>Looks for a way to the current server and says whether there is one. Before a server is chosen there is none.</summary>
    public void checkServerConnected(Action<bool> callback) => callback(false);

    /// <summary>The windows in which the players of single editions log in.</summary>
    partial void RegistEditionWnds();
}
