namespace StandIn;

/// <summary>
/// Leads the player of <see cref="SampleLogin"/> to windows, for "--open" and for tests. A feature whose windows cannot just be opened has a
/// trial of its own, which is found by its type.
/// </summary>
public interface IWindowSetup
{
    bool Leads(string window);

    /// <summary>What the player has behind him when he enters the game.</summary>
    void Prepare(Role role) { }

    /// <param name="arguments">What stands behind the window's name.</param>
    void Open(StandInHost host, string window, string arguments) => GameStart.Instance.RunScript($"PopWindowManager.Instance:open('{window}', {{ {arguments} }})");

    /// <summary>The player has got there. It is asked in each frame, so it may also do the next step of the way.</summary>
    bool IsThere(string window, string arguments) => PopWindowManager.Instance.IsFullyOpen(window) || PopWindowManager.Instance.IsFullyOpen(WndNameDefine.TOP_DIALOG);
}

public static class WindowSetups
{
    public static readonly IWindowSetup[] All =
    [
        .. typeof(IWindowSetup).Assembly.GetTypes().Where(static type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(IWindowSetup)))
            .Select(static type => (IWindowSetup)Activator.CreateInstance(type)!),
    ];

    /// <summary>None when there is no such window.</summary>
    public static IWindowSetup? Of(string window) => Array.Find(All, trial => trial.Leads(window)) ?? (PopWindowManager.Instance.Names.Contains(window) ? new Plain() : null);

    sealed class Plain : IWindowSetup
    {
        public bool Leads(string window) => false;
    }
}
