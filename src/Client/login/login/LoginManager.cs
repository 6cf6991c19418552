namespace Client;

/// <summary>Leads from the server list into the game.</summary>
public sealed class LoginManager : BaseManager<LoginManager>
{
    public LoginManager() => regist<LoginBgAnimationWnd>(WndNameDefine.LOGINBG);

    /// <summary>Avoids an address of the current server that has failed. Before a server is chosen there is none.</summary>
    public void serverDiscountHook(string ip) { }

    /// <summary>Looks for a way to the current server and says whether there is one. Before a server is chosen there is none.</summary>
    public void checkServerConnected(Action<bool> callback) => callback(false);
}
