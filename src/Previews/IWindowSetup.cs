namespace StandIn;

/// <summary>
/// Prepares the player of <see cref="SampleLogin"/> for a window, so that tests and the program's option "--open" can show it. Features implement
/// this for windows that need more than a simple call to open. All implementations are found automatically.
/// </summary>
public interface IWindowSetup
{
    bool CanOpen(string window);

    /// <summary>Gives the role what the window needs. Called before the role enters the game.</summary>
    void Prepare(Role role) { }

    /// <param name="arguments">The text after the window's name in the option "--open", such as "5" in "ExplainWnd 5".</param>
    void Open(StandInHost host, string window, string arguments) => WindowSetups.Open(window, arguments);

    /// <summary>
    /// Takes the next step to open the window, such as a click on a tab, and returns whether the window is open. Called in each frame until it is.
    /// </summary>
    bool Advance(string window, string arguments) =>
        PopWindowManager.Instance.IsFullyOpen(window) || PopWindowManager.Instance.IsFullyOpen(WndNameDefine.TOP_DIALOG);
}

public static class WindowSetups
{
    public static readonly IWindowSetup[] All =
    [
        .. typeof(IWindowSetup).Assembly.GetTypes().Where(static type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(IWindowSetup)))
            .Select(static type => (IWindowSetup)Activator.CreateInstance(type)!),
    ];

    public static IWindowSetup? Of(string window) =>
        Array.Find(All, trial => trial.CanOpen(window)) ?? (PopWindowManager.Instance.Names.Contains(window) ? new Plain() : null);

    /// <summary>Windows that change or close by themselves, and the number of frames after which each can be judged by a screenshot.</summary>
    static readonly Dictionary<string, int> screenshotFrames = new() { [NEW_FUNC_OPEN_NAME] = 25, [BATTLE_WAVEUI_WND] = 20, [BATTLE_ENDSHOW_WND] = 30, ["FirstScenarioWnd"] = 90 };

    public static int FramesToScreenshot(string window) => screenshotFrames.GetValueOrDefault(window, 60);

    /// <param name="arguments">The text after the window's name in the option "--open", such as "5" in "ExplainWnd 5".</param>
    public static void Open(string window, string arguments) => GameStart.Instance.RunScript($"PopWindowManager.Instance:open('{window}', {{ {arguments} }})");

    /// <summary>Runs an action with the role of this process's client.</summary>
    public static void ChangePlayer(this StandInHost host, Action<Role> change)
    {
        var id = MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_ID);
        host.Server.Run(game => change(game.Role(id)));
    }

    sealed class Plain : IWindowSetup
    {
        public bool CanOpen(string window) => false;
    }
}
