namespace Client;

// Checks names and passwords before they are sent to the account service. If a check fails, the player sees the reason.
public sealed partial class LoginRegistWnd
{
    public static bool checkAccount(string account) =>
        account.Length == 0 ? Refuse("Login_Account_null")
        : account.Length is >= (int)LoginDefine.MIN_ACCOUNT_LENGTH and <= (int)LoginDefine.MAX_ACCOUNT_LENGTH || Refuse("Login_Account_tips");

    public static bool checkPassword(string password, bool isConfirm) =>
        password.Length == 0 ? Refuse(isConfirm ? "Login_password_confirm_null" : "Login_password_null")
        : checkPasswordSilent(password) || Refuse("Login_Password_tips");

    public static bool checkPassword(string password, string passwordConfirm, bool isConfirm)
    {
        if (password.Length == 0) return Refuse("Login_password_null");
        if (!isConfirm) return checkPasswordSilent(password) || Refuse("Login_Password_tips");
        if (passwordConfirm.Length == 0) return Refuse("Login_password_confirm_null");
        if (!checkPasswordSilent(password) && !checkPasswordSilent(passwordConfirm)) return Refuse("Login_Password_tips");
        return password == passwordConfirm || Refuse("Login_password_confirm_tips");
    }

    public static bool checkPasswordSilent(string password) =>
        password.Length is >= (int)LoginDefine.MIN_PASSWORD_LENGTH and <= (int)LoginDefine.MAX_PASSWORD_LENGTH;

    public static bool checkMobile(string mobile) => mobile.Length == (int)LoginDefine.MOBILE_NUM_LENGTH || Refuse("Login_mobile_num_tips");

    public static bool checkInput(string account, string password, string passwordConfirm, string mobile) =>
        checkAccount(account) && checkPassword(password, passwordConfirm, true) && (mobile.Length == 0 || checkMobile(mobile));

    static bool Refuse(string key)
    {
        FlyWordManager.Instance.showSystemTips(Text(key));
        return false;
    }
}
