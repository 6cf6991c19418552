namespace Client;

/// <summary>An account that was used on this device.</summary>
public sealed class AccountData
{
    public string account = "";
}

/// <summary>Who is logged in, and where. It lives as long as the program.</summary>
public sealed class LoginData
{
    static LoginData? m_instance;

    public static LoginData Instance => m_instance ??= new LoginData();

    /// <summary>The account's id, empty before the login.</summary>
    public string uid = "";

    public long roleId;
    public int serverId;

    public AccountData? CurrentAccount { get; set; }

    public AccountData? getCurAccountData() => CurrentAccount;

    /// <summary>Forgets the role and the server; the accounts stay.</summary>
    public void doClean()
    {
        uid = "";
        roleId = 0;
        serverId = 0;
    }
}
