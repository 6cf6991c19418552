namespace Client;

/// <summary>
/// The accounts that were used on this device, and the current login. This object exists until the program ends, even if the game restarts its
/// session.
/// </summary>
public sealed partial class LoginData
{
    public static readonly string savehistorykey = "account_history_data";
    public static readonly string savetmpkey = "account_tmp_data";
    public static readonly string savecurkey = "account_cur_data";

    const char Separator = '@';

    static LoginData? m_instance;

    public static LoginData Instance => m_instance ??= new LoginData();

    /// <summary>The ID of the server to which the last login request was sent.</summary>
    public string serverID = "";

    /// <summary>The ID of the role that is joining the game or already playing.</summary>
    public long roleId;

    /// <summary>The account's ID. Empty before the login. It must stay secret, because it is enough to sign requests for the account.</summary>
    public string uid = "";

    public readonly string userNameKey = "usernamekey";
    public readonly string serverNameKey = "serverNameKey";
    public readonly string passwordNameKey = "passwordNameKey";
    public readonly string passwordToggleKey = "passwordToggleKey";

    public List<AccountData> accountHistorylist = [];

    /// <summary>A new guest account to which the player has not given a name yet.</summary>
    public AccountData? tmpAccount;

    public string? curAccount;

    LoginData() => Load();

    public void doClean()
    {
        uid = serverID = "";
        roleId = 0;
        Load();
    }

    public List<AccountData> getAccountHistoryData() => accountHistorylist;

    public AccountData? findHistoryData(string account) => accountHistorylist.Find(data => data.account == account);

    /// <summary>Stores an account at the end of the list. If the list already contains an account with the same name, removes the old one.</summary>
    public void addAccountToHistoryData(AccountData data) => replaceAccountToHistoryData(data.account, data);

    public void replaceAccountToHistoryData(string oldAccount, AccountData data)
    {
        if (findHistoryData(oldAccount) is { } old) accountHistorylist.Remove(old);
        accountHistorylist.Add(data);
        saveHistoryAccountData();
    }

    public void saveHistoryAccountData() => Preferences.Store(savehistorykey, string.Join(Separator, accountHistorylist.Select(data => data.saveDataToStr())));

    public AccountData? getTmpAccount() => tmpAccount;

    public void setTmpAccount(AccountData? tmp)
    {
        tmpAccount = tmp;
        saveTmpAccountData();
    }

    public void saveTmpAccountData() => Preferences.Store(savetmpkey, tmpAccount?.saveDataToStr());

    public string? getCurAccount() => curAccount;

    public void setCurAccount(string curAccount)
    {
        this.curAccount = curAccount;
        Preferences.Store(savecurkey, curAccount);
    }

    /// <summary>
    /// Returns the data of the current account. This can be the new guest account in <see cref="tmpAccount"/>, which is not in the list.
    /// </summary>
    public AccountData? getCurAccountData()
    {
        if (string.IsNullOrEmpty(curAccount)) return null;
        return findHistoryData(curAccount) ?? (tmpAccount?.account == curAccount ? tmpAccount : null);
    }

    [ForScripts] public string getTempUserName() => Preferences.GetString(userNameKey);
    public void setTempUserName(string username) => Preferences.Store(userNameKey, username);

    [NotForScripts]
    public string getTempPassword() => ProtectedText.Decrypt(Preferences.GetString(passwordNameKey));
    [NotForScripts]
    public void setTempPassword(string password) => Preferences.Store(passwordNameKey, ProtectedText.Encrypt(password));

    public bool getTempPasswordToggle() => Preferences.GetString(passwordToggleKey) == "true";
    public void setTempPasswordToggle(bool value) => Preferences.Store(passwordToggleKey, value ? "true" : "false");

    [ForScripts] public void setTempServerName(string serverName) => Preferences.Store(serverNameKey, serverName);

    void Load()
    {
        accountHistorylist = [.. Preferences.GetString(savehistorykey).Split(Separator, StringSplitOptions.RemoveEmptyEntries).Select(Read).OfType<AccountData>()];
        tmpAccount = Preferences.Has(savetmpkey) ? Read(Preferences.GetString(savetmpkey)) : null;
        curAccount = Preferences.Has(savecurkey) ? Preferences.GetString(savecurkey) : null;
    }

    static AccountData? Read(string text)
    {
        var data = new AccountData();
        return data.readDataFromStr(text) ? data : null;
    }
}
