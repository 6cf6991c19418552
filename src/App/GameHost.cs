using System.ComponentModel;
using System.Diagnostics;
using Client;
using Engine;
using Renderer;
using StandIn;

namespace App;

sealed class GameHost(AppOptions options, ExitSignals signals)
{
    FileStream? folderLock;
    LocalServers? servers;
    WindowPreview? preview;

    public int Run()
    {
        if (!Prepare()) return 1;
        if (options.Weak) WebCall.Transport = new WeakNetwork();
        using var world = new World(CreateClock());
        signals.QuitOnSignal(world);
        FirstLanguage.Choose(options.Language);
        try
        {
            return Run(world);
        }
        catch (Exception e) when (e is WindowException or ThemeException or IOException)
        {
            PublishedBuild.ReportError(e switch
            {
                WindowException { Message: WindowException.NoOpenGl } => OldGraphicsMessage(),
                ThemeException => ProgramTexts.Of(AppConfig.VERSION_MSG_DAMAGED, e.Message),
                _ => e.Message,
            });
            return 1;
        }
        finally
        {
            Engine.App.Quit();
            preview?.Dispose();
            servers?.Dispose();
            folderLock?.Dispose();
        }
    }

    /// <summary>
    /// Without OpenGL, the game cannot draw this message itself. On Linux, the system's message boxes do not wrap lines, and can often only display
    /// Latin letters, so this adds line breaks, and the English text for all other letters.
    /// </summary>
    static string OldGraphicsMessage()
    {
        var text = ProgramTexts.Of(AppConfig.VERSION_MSG_OLD_GRAPHICS);
        if (!OperatingSystem.IsLinux()) return text;
        if (text.Any(static letter => letter > 'ÿ'))
        {
            AppConfig.Language = ELanguage.EN;
            text += $"\n{ProgramTexts.Of(AppConfig.VERSION_MSG_OLD_GRAPHICS)}";
        }
        return text.Replace(". ", ".\n", StringComparison.Ordinal);
    }

    bool Prepare()
    {
        Engine.App.PackageFolder = Path.GetFullPath(options.Package);
        Engine.App.SourceFolder = options.Sources;
        Engine.App.ConfigurationFile = options.Config;
        LoggerHelper.ToConsole = !PublishedBuild.IsPublished;
        try
        {
            InstallationCheck.Run();
            folderLock = DataFolder.Open(options);
            Preferences.Load();
            if (options.Open is { } window) preview = GameServers.StartPreview(window, options.Days);
            else if (options.Show is null && !GameServers.AreConfigured()) servers = GameServers.StartLocal(options.Days);
            return true;
        }
        catch (Exception e) when (e is IOException or Win32Exception)
        {
            if (options is { Headless: false, Frames: 0, Play: null }) PublishedBuild.ReportErrorInWindow(e.Message, signals);
            else PublishedBuild.ReportError(e.Message);
            return false;
        }
    }

    /// <summary>
    /// Returns a clock that measures real time. If there is no window, or if an input script takes screenshots, returns a clock that counts frames
    /// instead, so that the result does not depend on the computer's speed.
    /// </summary>
    Clock CreateClock()
    {
        if (options.Headless || options is { Play: not null, Shot: not null }) return new Clock();
        var stopwatch = Stopwatch.StartNew();
        var watch = new SleepAwareStopwatch(() => stopwatch.Elapsed.TotalSeconds, () => DateTime.UtcNow);
        return new Clock(() => watch.Seconds);
    }

    int Run(World world)
    {
        using var recording = options.Record is { } file ? new SoundRecording(file, world) : null;
        if (preview is not null)
        {
            OpenLoginScene();
            if (!preview.Open(world)) return 2;
        }
        return options.Headless ? RunHeadless(world) : RunInWindow(world);
    }

    int RunInWindow(World world)
    {
        // Sets the saved graphics quality before the window opens, so that the first frame already uses it.
        if (Preferences.Has(GamePerformance.QUALITYSAVE))
            world.Service<RenderScene>().Quality = SceneQuality.Of(Preferences.GetInt(GamePerformance.QUALITYSAVE));
        using var window = new Window(world, "Tinholm", Path.Combine(Engine.App.PackageFolder, "theme"), options.Size);
        // Restores the window's last size, except for screenshots, which must not depend on it.
        if (options.Shot is null && options.Size is null) window.RestoreSize();
        if (!OpenFirstScene()) return 2;
        if (preview is { Windows.Length: > 0 } && options.Shot is { } folder)
        {
            var screenshots = new WindowScreenshots(preview, world, window, folder);
            window.Run();
            return screenshots.IsComplete ? 0 : 1;
        }
        var isFilm = options.Every > 0;
        var script = options.Play is { } file ? new InputScript(file, world, window, isFilm ? null : options.Shot) { KeepsRunning = isFilm && options.Frames > 0 } : null;
        window.DrawsEveryFrame = options.Shot is not null;
        if (isFilm) window.SaveScreenshots(options.Shot!, options.Every, options.Frames, options.Between);
        else window.Run(options.Frames, script is null ? options.Shot : null);
        return script?.IsDone == false ? 1 : 0;
    }

    int RunHeadless(World world)
    {
        if (!OpenFirstScene()) return 2;
        var script = options.Play is { } file ? new InputScript(file, world) : null;
        for (var frame = 0; !Engine.App.IsQuitting && (options.Frames == 0 || frame < options.Frames); frame++)
        {
            world.Step();
            WebCall.LetServersRespond();
        }
        return script?.IsDone == false ? 1 : 0;
    }

    bool OpenFirstScene()
    {
        if (servers is not null) ConnectLauncher(servers);
        if (options.Show is { } name) return new Node("Preview").Add(new TemplatePreview(name)).Show();
        if (preview is null) OpenLoginScene();
        return true;
    }

    static void OpenLoginScene()
    {
        // Opens the log again, since the data folder was not known when it was first used.
        LoggerHelper.Init();
        SceneFiles.Open(SceneFiles.Login);
    }

    /// <summary>
    /// Connects the launcher to the local servers, which start in the background. The launcher shows their progress, and the player can restart them
    /// there after an error. Screenshots and input scripts wait until the servers have started.
    /// </summary>
    void ConnectLauncher(LocalServers servers)
    {
        var serverFolder = Path.GetDirectoryName(servers.Configuration);
        GameLauncher.Servers = Task.Run(servers.Await);
        GameLauncher.StartServers = servers.TryAgain;
        GameLauncher.GetServerError = () => servers.Error;
        GameLauncher.DataLocation = options.Data == PublishedBuild.Folder ? Path.GetDirectoryName(Engine.App.DataFolder) : $"{Engine.App.DataFolder}, {serverFolder}";
        if (options.Headless && GameLauncher.Servers.Result is { } fault) throw new IOException($"The game's servers did not start in {serverFolder}: {fault}");
        if (options.Frames > 0 || options.Play is not null) GameLauncher.Servers.Wait();
    }
}
