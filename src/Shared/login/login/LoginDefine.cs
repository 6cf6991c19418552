namespace Shared;

/// <summary>The keys of the values in a login request, and the permitted lengths of account names, passwords and phone numbers.</summary>
public static class LoginDefine
{
    public const uint OPENID = 5001;
    public const uint OPENKEY = 5002;
    public const uint PLATFORMNAME = 5003;
    public const uint SERVERID = 5012;
    public const uint SESSIONID = 5021;
    public const uint SUID = 5022;
    public const uint LOGINTIME = 5023;
    public const uint SIGNATURE = 5024;
    public const uint MAC = 5025;
    public const uint LAN = 5026;
    public const uint CHANNELNAME = 5027;
    public const uint LOGIN_ACCOUNT_TYPE = 5028;
    public const uint PLATFORM_ORI_ACCOUNT = 5029;

    public const uint MIN_ACCOUNT_LENGTH = 5;
    public const uint MAX_ACCOUNT_LENGTH = 16;
    public const uint MIN_PASSWORD_LENGTH = 6;
    public const uint MAX_PASSWORD_LENGTH = 16;
    public const uint MOBILE_NUM_LENGTH = 11;
}

public enum LoginError
{
    Ok = 0,
    ServerError = 1,
    RepeatedAccount = 2,
    InputFormatError = 3,
    AccountError = 4,
    PasswordError = 5,
    BindError = 6,
    TimeOut = 7,
}

public enum LoginType
{
    ACCOUNT_LOGIN = 0,
    ACCOUNT_REGIST = 1,
    ACCOUNT_BIND = 2,
    QUICK_PLAY = 3,
}
