namespace Shared;

public static class FunctionOpenDefine
{
    public const int FUNC_ADVENTURE = 1;
    public const int FUNC_TASK = 2;
    public const int FUNC_GUILD = 3;
    public const int FUNC_MIRROR = 4;
    public const int FUNC_SALLY = 5;
    public const int FUNC_GROUP_CHALLENGE = 6;
    public const int FUNC_AUTOBATTLE = 7;
    public const int FUNC_LINKAGE = 8;
    public const int FUNC_ZOMBIE = 10;
    public const int FUNC_EXPEDITION = 11;
    public const int FUNC_BREAKSCHEME = 12;
    public const int FUNC_CDK_CODE = 13;
    public const int FUNC_LOOK_INFO = 14;
    public const int FUNC_GAINPHYSICAL = 15;

    /// <summary>The main screen. It is not a window, but has buttons that open game features, like some windows.</summary>
    public const string MainScreen = "MainUI";

    public static readonly Dictionary<string, List<int>> ShowOnWindowFuncIDArr = [];

    /// <summary>Maps the names of windows to the game features that must be unlocked before these windows can open.</summary>
    public static readonly Dictionary<string, int> WNDNAMETOFUNCTIONID = [];

    public static readonly Dictionary<int, string> NPC_TO_WND = [];

    public static void init()
    {
        if (ShowOnWindowFuncIDArr.Count > 0) return;
        ShowOnWindowFuncIDArr.Add("MainLineChooseWnd", []);
        ShowOnWindowFuncIDArr.Add(MainScreen, [FUNC_TASK, FUNC_SALLY, FUNC_ZOMBIE, FUNC_ADVENTURE, FUNC_GUILD, FUNC_MIRROR, FUNC_GROUP_CHALLENGE, FUNC_EXPEDITION]);
    }
}
