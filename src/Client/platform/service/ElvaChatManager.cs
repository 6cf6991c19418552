namespace Client;

/// <summary>The customer service chat. Its methods are empty unless scripts replace them.</summary>
public static class ElvaChatManager
{
    public static bool isLogin;

    public static void init() { }
    public static void login() { }
    public static void logout() => isLogin = false;
    public static void showWnd() { }
    public static void showPrivacy() { }
    [ForScripts] public static void showService() { }

    /// <summary>Whether a line that the player has typed goes to customer service instead of the game's chat.</summary>
    public static bool onWordFilter(string word) => false;
}
