using System.Security.Cryptography;

namespace Client;

public sealed partial class LoginRegistWnd
{
    /// <summary>The text keys of the messages about a refused name or password.</summary>
    static readonly Dictionary<LoginError, string> refusalTextKeys = new()
    {
        [LoginError.RepeatedAccount] = "Login_repeatedAccount",
        [LoginError.InputFormatError] = "Login_input_format_error",
        [LoginError.AccountError] = "Login_account_error",
        [LoginError.PasswordError] = "Login_password_error",
    };

    static readonly Dictionary<LoginType, string> failureTextKeys = new()
    {
        [LoginType.ACCOUNT_LOGIN] = "Login_account_login_error",
        [LoginType.ACCOUNT_REGIST] = "Login_regist_account_error",
        [LoginType.ACCOUNT_BIND] = "Login_account_bind_error",
        [LoginType.QUICK_PLAY] = "Login_quick_play_error",
    };

    public static void procErrorCode(LoginError error, LoginType type) => DialogManager.Instance.ShowTopDialog(new DialogArgs
    {
        info = LoginManager.DiskFullMessage ?? Text(refusalTextKeys.GetValueOrDefault(error) ?? failureTextKeys.GetValueOrDefault(type, "Login_server_error")),
        showBtnType = DialogShowBtnType.ONE,
    });

    void onClickLogin()
    {
        var (account, password) = (accountInput.Value.Trim(), passwordInput.Value);
        if (isRequestPending || !checkAccount(account) || !checkPassword(password, false)) return;
        SendRequest(LoginManager.Instance.loginToAccountCenter(account, ProtectedText.DigestOf(password), (_, login, error) =>
        {
            EndRequest();
            if (error != LoginError.Ok) procErrorCode(error, LoginType.ACCOUNT_LOGIN);
            else StoreAccount(account, password, login![0]);
        }));
    }

    /// <summary>
    /// Stores an account after its login. The uid of a known account may have changed, for example if the account was deleted and created again with
    /// the same name.
    /// </summary>
    void StoreAccount(string account, string password, string uid)
    {
        if (LoginData.Instance.findHistoryData(account) is { } known)
        {
            (known.uid, known.password) = (uid, password);
            Finish(known);
            return;
        }
        var record = NewAccountData(account, password, uid);
        isRequestPending = true;
        LoginManager.Instance.getLastServerFromServer(account, (_, server) => End(server), _ => End(record.last_serverid));

        void End(string server)
        {
            isRequestPending = false;
            record.last_serverid = server;
            Finish(record);
        }
    }

    void onClickRegistRegist()
    {
        if (!isRequestPending && regist.IsValid) Register(regist, LoginType.ACCOUNT_REGIST);
    }

    void Register(AccountForm form, LoginType type)
    {
        var (account, password) = (form.Account, form.Password);
        SendRequest(LoginManager.Instance.registAccount(account, ProtectedText.DigestOf(password), form.Mobile, false, (uid, error) =>
        {
            EndRequest();
            if (error != LoginError.Ok) procErrorCode(error, type);
            else Finish(NewAccountData(account, password, uid));
        }));
    }

    void onClickBindRegist()
    {
        if (isRequestPending || !bind.IsValid) return;
        if (LoginData.Instance.getTmpAccount() is not { } guest)
        {
            Register(bind, LoginType.QUICK_PLAY);
            return;
        }
        var (account, password) = (bind.Account, bind.Password);
        SendRequest(LoginManager.Instance.bindAccount(guest.account, ProtectedText.DigestOf(guest.password), account, ProtectedText.DigestOf(password), bind.Mobile, (uid, error) =>
        {
            EndRequest();
            if (error is LoginError.Ok or LoginError.BindError) LoginData.Instance.setTmpAccount(null);
            if (error == LoginError.Ok)
            {
                var record = NewAccountData(account, password, uid);
                record.last_serverid = guest.last_serverid;
                Finish(record, guest.account);
                return;
            }
            if (error == LoginError.BindError) showLogin(true);
            procErrorCode(error, LoginType.ACCOUNT_BIND);
        }));
    }

    /// <summary>Handles the back button of the form in which guests can name their account. Enters the game with the unnamed account.</summary>
    void onClickBindBack()
    {
        if (!isRequestPending) visitJoinGame();
    }

    void visitJoinGame()
    {
        if (LoginData.Instance.getTmpAccount() is not { } guest)
        {
            randTmpAccount();
            return;
        }
        LoginData.Instance.setCurAccount(guest.account);
        registFinish();
    }

    void randTmpAccount()
    {
        var account = UtilsGame.MD5Encrypt16($"{UtilsGame.DeviceId()}{TimeUtils.GetTime()}");
        var password = $"{RandomNumberGenerator.GetInt32(10_000_000, 1_000_000_000)}";
        SendRequest(LoginManager.Instance.registAccount(account, ProtectedText.DigestOf(password), "", true, (uid, error) =>
        {
            EndRequest();
            if (error == LoginError.RepeatedAccount) return;
            if (error != LoginError.Ok)
            {
                procErrorCode(error, LoginType.QUICK_PLAY);
                return;
            }
            var guest = NewAccountData(account, password, uid);
            guest.isvisit = true;
            guest.lasttime = TimeUtils.GetTime();
            LoginData.Instance.setTmpAccount(guest);
            visitJoinGame();
        }));
    }

    static AccountData NewAccountData(string account, string password, string uid) => new()
    {
        account = account,
        password = password,
        uid = uid,
        last_serverid = ServerListManager.Instance.getDefaultServer()?.uniqueServerid ?? NoServer,
    };

    const string NoServer = "-1";

    /// <param name="previous">The account's old name, if it has changed.</param>
    void Finish(AccountData record, string? previous = null)
    {
        record.lasttime = TimeUtils.GetTime();
        LoginData.Instance.replaceAccountToHistoryData(previous ?? record.account, record);
        LoginData.Instance.setCurAccount(record.account);
        LoginManager.Instance.updateCurrentServer(record.last_serverid);
        registFinish();
    }

    // Checks names and passwords before they are sent to the account service. If a check fails, the player sees the reason

    public static bool checkAccount(string account) =>
        account.Length == 0 ? ShowInputError("Login_Account_null")
        : account.Length is >= (int)LoginDefine.MIN_ACCOUNT_LENGTH and <= (int)LoginDefine.MAX_ACCOUNT_LENGTH || ShowInputError("Login_Account_tips");

    public static bool checkPassword(string password, bool isConfirm) =>
        password.Length == 0 ? ShowInputError(isConfirm ? "Login_password_confirm_null" : "Login_password_null")
        : checkPasswordSilent(password) || ShowInputError("Login_Password_tips");

    public static bool checkPassword(string password, string passwordConfirm, bool isConfirm)
    {
        if (password.Length == 0) return ShowInputError("Login_password_null");
        if (!isConfirm) return checkPasswordSilent(password) || ShowInputError("Login_Password_tips");
        if (passwordConfirm.Length == 0) return ShowInputError("Login_password_confirm_null");
        if (!checkPasswordSilent(password) && !checkPasswordSilent(passwordConfirm)) return ShowInputError("Login_Password_tips");
        return password == passwordConfirm || ShowInputError("Login_password_confirm_tips");
    }

    public static bool checkPasswordSilent(string password) =>
        password.Length is >= (int)LoginDefine.MIN_PASSWORD_LENGTH and <= (int)LoginDefine.MAX_PASSWORD_LENGTH;

    public static bool checkMobile(string mobile) => mobile.Length == (int)LoginDefine.MOBILE_NUM_LENGTH || ShowInputError("Login_mobile_num_tips");

    public static bool checkInput(string account, string password, string passwordConfirm, string mobile) =>
        checkAccount(account) && checkPassword(password, passwordConfirm, true) && (mobile.Length == 0 || checkMobile(mobile));

    static bool ShowInputError(string key)
    {
        Notify(key);
        return false;
    }
}
