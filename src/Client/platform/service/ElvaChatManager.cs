namespace Client;

/// <summary>The chat with the customer service. Its methods are empty unless scripts replace them.</summary>
public static class ElvaChatManager
{
    /// <summary>Whether the player is logged in to the chat.</summary>
    public static bool isLogin;

    public static void init() { }
    public static void login() { }
    public static void logout() => isLogin = false;
    public static void showWnd() { }
    public static void showPrivacy() { }
    [ForScripts] public static void showService() { }

    /// <summary>Whether the customer service takes a line that the player wrote, so that it does not go to the game's chat.</summary>
    public static bool onWordFilter(string word) => false;
}
