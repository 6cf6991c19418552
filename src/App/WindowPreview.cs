using Client;
using Engine;
using StandIn;

namespace App;

/// <summary>Opens a window of the game with real data. Starts servers in this process, and logs in as an advanced player.</summary>
sealed class WindowPreview : IDisposable
{
    /// <summary>
    /// With the option --open, "newcomer" shows the city of a new player, and "lesson 3 newcomer" starts lesson 3 for a new player.
    /// </summary>
    const string Newcomer = "newcomer";

    /// <summary>Passed instead of a window's name, this opens all windows of the game, one after another.</summary>
    const string All = "all";

    const string City = "city", Lesson = "lesson";

    /// <summary>Passed instead of a window's name, this starts the battle in which a new player learns to fight.</summary>
    const string Story = "story";

    static readonly TimeSpan timeout = TimeSpan.FromMinutes(1);

    /// <summary>The folder for the servers' data. A new one each time, since data of an earlier preview may lack what newer features need.</summary>
    readonly string folder = Directory.CreateTempSubdirectory("tinholm").FullName;

    readonly StandInHost host;
    readonly string name;
    readonly string arguments;
    readonly bool opensAll;

    /// <param name="window">The window's name, optionally with arguments as in a script, such as "ExplainWnd 5". Can also be a file with such lines, or
    /// "all".</param>
    public WindowPreview(string window, int days)
    {
        opensAll = window == All;
        string[] lines = File.Exists(window) ? [.. File.ReadLines(window).Select(static line => line.Trim()).Where(static line => line.Length > 0)] : [];
        Windows = [.. lines.Where(static line => line != Newcomer)];
        // If there are several windows, starts in the city and opens them there one after another.
        (name, arguments) = lines is [Newcomer, ..] ? (Newcomer, "") : opensAll || lines.Length > 0 ? (City, "") : Parse(window);
        (host, Configuration) = StandInProcess.StartInProcess(folder, Engine.App.PackageFolder, new BattleSource(), days).GetAwaiter().GetResult();
    }

    public string[] Windows { get; private set; }

    static (string Name, string Arguments) Parse(string window) => window.Split(' ', 2) is [var name, var arguments] ? (name, arguments) : (window, "");

    /// <summary>The configuration file that directs the client to the preview's own servers.</summary>
    public string Configuration { get; }

    /// <returns>False if the window does not open. The reason is printed.</returns>
    public bool Open(World world)
    {
        if (!RunUntil(world, "the login", () => PopWindowManager.Instance.getWndByname(WndNameDefine.LOGINBG) is not null)) return false;
        // Puts battles last, since a battle would still be running when the next window opens.
        if (opensAll) Windows = [.. PopWindowManager.Instance.Names.Order(StringComparer.Ordinal).OrderBy(StartsBattle)];
        return LogIn(world) && Show(world);
    }

    static bool StartsBattle(string window) => window == WndNameDefine.BATTLE_ASSISTANT_TARGET_WND || WindowSetups.Of(window) is SampleFight;

    bool LogIn(World world)
    {
        if (name == Newcomer || arguments == Story || arguments.EndsWith(Newcomer, StringComparison.Ordinal)) SampleLogin.Restart(host);
        else SampleLogin.Begin(host, role =>
        {
            SampleRoad.SetProgress(role);
            foreach (var setup in Windows.Select(static window => Parse(window).Name).Append(name).Select(WindowSetups.Of).OfType<IWindowSetup>().Distinct())
                Prepare(setup, role);
            // Marks all heroes except the last one as seen, as if the player had opened their windows before.
            foreach (var hero in role.Company.Heroes.SkipLast(1)) hero.IsNew = false;
        });
        return RunUntil(world, "the game", () => SampleLogin.IsDone && !LoadingManager.Instance.ActiveTypes.Any());
    }

    /// <summary>
    /// Prepares the player's data for a window. If several windows are opened, the preparation for one window can make that for another impossible.
    /// In this case, only prints a message.
    /// </summary>
    void Prepare(IWindowSetup setup, Role role)
    {
        try
        {
            setup.Prepare(role);
        }
        catch (Refusal) when (Windows.Length > 0)
        {
            Console.Error.WriteLine($"{setup.GetType().Name} cannot prepare its window together with the other windows");
        }
    }

    /// <summary>
    /// Opens the requested window, or the main screen for "city". The word "city" can be followed by a line of script, which then runs on the main
    /// screen.
    /// </summary>
    bool Show(World world)
    {
        // Waits until the city is visible. Before that, new players have no tasks, and the camera is still moving.
        if ((name is City or Newcomer or Lesson || arguments.EndsWith(Newcomer, StringComparison.Ordinal))
            && !RunUntil(world, "the city", static () => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true })) return false;
        if (name is City or Newcomer)
        {
            if (arguments.Length > 0) GameStart.Instance.RunScript(arguments);
            return true;
        }
        if (WindowSetups.Of(name) is { } setup)
        {
            setup.Open(host, name, arguments);
            return RunUntil(world, name, () => setup.Advance(name, arguments));
        }
        Console.Error.WriteLine($"There is no window \"{name}\".{Spelling.Hint(name, PopWindowManager.Instance.Names)}");
        return false;
    }

    public bool Begin(string window)
    {
        var (name, arguments) = Parse(window);
        WindowSetups.Of(name)?.Open(host, name, arguments);
        return Advance(window);
    }

    public static bool Advance(string window) => Parse(window) is var (name, arguments) && WindowSetups.Of(name)?.Advance(name, arguments) == true;

    /// <summary>
    /// Runs the game until a condition is met. Does not wait between frames, so only the servers' responses take real time. Returns false after a
    /// timeout, or if the game exits.
    /// </summary>
    static bool RunUntil(World world, string name, Func<bool> isThere)
    {
        var end = DateTime.UtcNow + timeout;
        while (!isThere())
        {
            if (Engine.App.IsQuitting) return false;
            if (DateTime.UtcNow > end)
            {
                Console.Error.WriteLine($"Timeout: {name} did not open. See the game's log.");
                return false;
            }
            world.Step();
            WebCall.LetServersRespond();
        }
        return true;
    }

    public void Dispose()
    {
        host.DisposeAsync().AsTask().GetAwaiter().GetResult();
        SafeFile.Attempt(() => Directory.Delete(folder, recursive: true));
    }
}
