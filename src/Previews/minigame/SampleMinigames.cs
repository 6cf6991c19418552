namespace StandIn;

/// <summary>Starts an exploration at a site with a minigame, and opens the minigame's window.</summary>
public sealed class SampleMinigames : IWindowSetup
{
    static readonly Dictionary<string, MINIGFAMETYPE> games = new()
    {
        [MINIGAME_WND] = MINIGFAMETYPE.OPENBOX, [OPENBOXGAME_WND] = MINIGFAMETYPE.OPENBOX, [STONEFALL_WND] = MINIGFAMETYPE.STONEFALL, [UNIONMAP_WND] = MINIGFAMETYPE.UNIONMAP,
    };

    public bool CanOpen(string window) => games.ContainsKey(window);

    /// <param name="arguments">The number of the game to offer. If it is missing, offers the game that belongs to the window.</param>
    public void Open(StandInHost host, string window, string arguments) =>
        SampleRoad.Begin(host, run => (run.Visit, run.Minigame) = (SiteVisit.Game, Enum.TryParse<MINIGFAMETYPE>(arguments, out var game) ? game : games[window]));

    public bool Advance(string window, string arguments)
    {
        var windows = PopWindowManager.Instance;
        if (window != MINIGAME_WND && windows.IsFullyOpen(MINIGAME_WND))
            new Engine.Hand(Engine.World.Current).Click(windows.getWndByname(MINIGAME_WND)!.Node.Child("ContentNode/StartBtn"));
        return windows.IsFullyOpen(window);
    }
}
