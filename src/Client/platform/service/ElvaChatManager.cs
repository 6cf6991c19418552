namespace Client;

/// <summary>The chat with the customer service. Scripts bring it; the game says when.</summary>
public static class ElvaChatManager
{
    /// <summary>The player is logged in there.</summary>
    public static bool isLogin;

    public static void init() { }
    public static void login() { }
    public static void logout() => isLogin = false;
    public static void showWnd() { }
    public static void showPrivacy() { }
    [ForScripts] public static void showService() { }

    /// <summary>Whether the service takes a line that the player wrote, so that the chat does not.</summary>
    public static bool onWordFilter(string word) => false;
}
