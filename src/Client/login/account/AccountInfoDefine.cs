namespace Client;

public static class AccountInfoDefine
{
    /// <summary>The external accounts that can be linked to a game account.</summary>
    public enum AccountLinkType { NULL = 0, GOOGLE = 1, FACKBOOK = 2, NAVER = 3, TWITTER = 4, APPLE = 5 }
}
