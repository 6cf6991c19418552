namespace Engine;

public static class App
{
    /// <summary>How long <see cref="Quit"/> waits until all POST requests have been sent, in seconds.</summary>
    const double PostTimeout = 1;

    /// <summary>The read-only folder that the build produces.</summary>
    public static string PackageFolder { get; set; } = "";

    /// <summary>A file that replaces the package's configuration file. Empty to use the one in the package.</summary>
    public static string ConfigurationFile { get; set; } = "";

    /// <summary>The writable folder. It contains everything that the game saves.</summary>
    public static string DataFolder { get; set; } = "";

    /// <summary>
    /// The root of the sources, in development only. Node files are then read from there, so that a change shows at the next start without a build.
    /// </summary>
    public static string SourceFolder { get; set; } = "";

    public static string Version { get; set; } = "1.0.0";

    /// <summary>The program's ID in app stores.</summary>
    public static string PackageName => "tinholm.client";

    /// <summary>The priority of background threads that load and unpack files.</summary>
    public static ThreadPriority LoadingPriority { get; set; } = ThreadPriority.Normal;

    /// <summary>True after a call of <see cref="Quit"/>. The current frame still completes.</summary>
    public static bool IsQuitting { get; private set; }

    public static event Action? Quitting;

    /// <summary>True when the window has lost the focus, false when it has it back.</summary>
    public static event Action<bool>? Paused;

    public static void Quit()
    {
        if (IsQuitting) return;
        IsQuitting = true;
        Quitting?.Invoke();
        Preferences.Save();
        WebCall.Settle(PostTimeout);
    }

    public static void Restart()
    {
        JavaBridge.Call("RestartApp");
        Quit();
    }

    public static void SetPaused(bool paused) => Paused?.Invoke(paused);

    /// <summary>Resets everything. For tests, which run many sessions in one process.</summary>
    public static void Reset()
    {
        IsQuitting = false;
        (ConfigurationFile, DataFolder) = ("", "");
        NetworkAccess.Reset();
        Browser.Reset();
        LoadingPriority = ThreadPriority.Normal;
        Quitting = null;
        Paused = null;
    }
}
