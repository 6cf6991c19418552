namespace Engine;

/// <summary>The running program: its folders, its version, and the way out.</summary>
public static class App
{
    /// <summary>How long the end of the program waits for what is still being posted.</summary>
    const double LastWordsSeconds = 1;

    /// <summary>The read-only folder that the build makes.</summary>
    public static string PackageFolder { get; set; } = "";

    /// <summary>Takes the place of the package's configuration; empty for that one itself.</summary>
    public static string ConfigurationFile { get; set; } = "";

    /// <summary>The writable folder. Everything the game keeps lies below it.</summary>
    public static string DataFolder { get; set; } = "";

    /// <summary>
    /// The top of the sources, in development only: node files are then read from there, so that a change shows at the
    /// next start without a build.
    /// </summary>
    public static string SourceFolder { get; set; } = "";

    public static string Version { get; set; } = "1.0.0";

    /// <summary>What shops know the program by.</summary>
    public static string PackageName => "tinholm.client";

    /// <summary>With which priority threads load and unpack in the background.</summary>
    public static ThreadPriority LoadingPriority { get; set; } = ThreadPriority.Normal;

    /// <summary>Asked to end; the frame in progress still completes.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>Runs once when the program ends, however it is asked to.</summary>
    public static event Action? Quitting;

    /// <summary>The window lost the focus (true) or has it back (false).</summary>
    public static event Action<bool>? Paused;

    public static void Quit()
    {
        if (IsQuitting) return;
        IsQuitting = true;
        Quitting?.Invoke();
        WebCall.Settle(LastWordsSeconds);
    }

    /// <summary>Ends the program and starts it again.</summary>
    public static void Restart()
    {
        JavaBridge.Call("RestartApp");
        Quit();
    }

    public static void SetPaused(bool paused) => Paused?.Invoke(paused);

    /// <summary>For tests, which start many sessions in one process.</summary>
    public static void Restore()
    {
        IsQuitting = false;
        (ConfigurationFile, DataFolder) = ("", "");
        Reach.Restore();
        Browser.Restore();
        LoadingPriority = ThreadPriority.Normal;
        Quitting = null;
        Paused = null;
    }
}
