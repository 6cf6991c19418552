namespace Engine;

public static class App
{
    /// <summary>The maximum time, in seconds, for which <see cref="Quit"/> waits until all POST requests have been sent.</summary>
    const double PostTimeout = 1;

    /// <summary>The read-only folder with the content that is delivered with the program.</summary>
    public static string PackageFolder { get; set; } = "";

    /// <summary>A file that replaces the package's configuration file. Empty to use the one in the package.</summary>
    public static string ConfigurationFile { get; set; } = "";

    /// <summary>The writable folder. It contains everything that the game saves.</summary>
    public static string DataFolder { get; set; } = "";

    /// <summary>
    /// The root folder of the source code, or empty. During development, the game reads node files from this folder, so that changes take effect at
    /// the next start without a build.
    /// </summary>
    public static string SourceFolder { get; set; } = "";

    public static string Version { get; set; } = "1.0.0";

    /// <summary>The program's ID in app stores.</summary>
    public static string PackageName => "tinholm.client";

    public static ThreadPriority LoadingPriority { get; set; } = ThreadPriority.Normal;

    /// <summary>True once <see cref="Quit"/> has been called. The game still completes the current frame.</summary>
    public static bool IsQuitting { get; private set; }

    public static event Action? Quitting;

    /// <summary>Raised with true when the window has lost the focus, and with false when it has the focus again.</summary>
    public static event Action<bool>? Paused;

    public static void Quit()
    {
        if (IsQuitting) return;
        IsQuitting = true;
        Quitting?.Invoke();
        Preferences.Save();
        WebCall.WaitForPosts(PostTimeout);
    }

    public static void Restart()
    {
        JavaBridge.Call("RestartApp");
        Quit();
    }

    public static void SetPaused(bool paused)
    {
        // When the player logs out on Linux, the program ends without notice.
        if (paused) Preferences.Save();
        Paused?.Invoke(paused);
    }

    /// <summary>Restores the initial state, since tests run many sessions in one process.</summary>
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
