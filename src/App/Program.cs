using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;
using App;
using Client;
using Engine;
using Renderer;
using StandIn;

Console.SetError(new SafeConsoleWriter(Console.Error));
AppOptions options;
try
{
    options = AppOptions.Parse(args);
}
catch (FormatException e)
{
    PublishedBuild.ReportError(e.Message);
    return 2;
}

if (options.Help)
{
    Console.WriteLine(AppOptions.Usage);
    return 0;
}
if (options.Check) return DataCheck.Run(options.Sources);
if (options.Texts is { } asked) return TranslationCommands.Print(options.Sources, asked);
if (options.Translate is { } written) return TranslationCommands.Take(options.Sources, written);
if (options.StandIn is { } folder) return StandInProcess.Run(folder, options.Package, options.Attached, options.Days);

Engine.App.PackageFolder = Path.GetFullPath(options.Package);
Engine.App.SourceFolder = options.Sources;
Engine.App.ConfigurationFile = options.Config;
// Must come before the servers start. Otherwise, servers in this process would handle these signals themselves.
var isAskedToEnd = false;
using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
IDisposable? servers = null;
FileStream? claim = null;
try
{
    Engine.App.DataFolder = Path.GetFullPath(options.Data);
    if (PublishedBuild.IsPublished) Superuser.GiveWayToPlayer(Engine.App.DataFolder);
    if (options.Show is null) claim = Claim(Engine.App.DataFolder);
    if (options.Open is { } wanted) servers = StartTrial(wanted);
    else if (options.Show is null && !NamesServers()) servers = StartServers();
}
catch (Exception e) when (e is IOException or Win32Exception)
{
    if (options is { Headless: false, Frames: 0, Play: null }) PublishedBuild.ReportErrorInWindow(e.Message, () => isAskedToEnd);
    else PublishedBuild.ReportError(e.Message);
    return 1;
}
if (options.Weak) WebCall.Transport = new WeakNetwork();
var stopwatch = Stopwatch.StartNew();
var watch = new SleepAwareStopwatch(() => stopwatch.Elapsed.TotalSeconds, () => DateTime.UtcNow);
using var world = new World(options.Headless || options is { Play: not null, Shot: not null } ? new Clock() : new Clock(() => watch.Seconds));
world.Input += () =>
{
    if (isAskedToEnd) Engine.App.Quit();
};
FirstLanguage.Choose(options.Language);
try
{
    using var recording = options.Record is { } heard ? new SoundRecording(heard, world) : null;
    if (servers is WindowPreview trial)
    {
        SceneFiles.Open(SceneFiles.Login);
        if (!trial.Open(world)) return 2;
    }
    return options.Headless ? RunHeadless() : RunInWindow();
}
catch (Exception e) when (e is WindowException or ThemeException or IOException)
{
    PublishedBuild.ReportError(e switch
    {
        WindowException { Message: WindowException.NoOpenGl } => ProgramTexts.Of(AppConfig.VERSION_MSG_OLD_GRAPHICS),
        ThemeException => ProgramTexts.Of(AppConfig.VERSION_MSG_DAMAGED, e.Message),
        _ => e.Message,
    });
    return 1;
}
finally
{
    Engine.App.Quit();
    servers?.Dispose();
    claim?.Dispose();
}

void End(PosixSignalContext signal)
{
    signal.Cancel = true;
    isAskedToEnd = true;
}

// Nothing is loaded yet, so the language must be set for the message.
IOException Fault(string text, string folder)
{
    FirstLanguage.UseTemporarily(options.Language);
    if (!PublishedBuild.IsPublished) Console.Error.WriteLine($"{folder} cannot be used. Choose another folder with --data.");
    return new IOException(ProgramTexts.Of(text, folder));
}

// Two running games would overwrite each other's files. A game that restarts itself may need a moment to end.
FileStream Claim(string folder)
{
    try
    {
        return FolderLock.Acquire(folder, "running", TimeSpan.FromSeconds(5));
    }
    catch (IOException e)
    {
        throw Fault(SafeFile.IsInUse(e) ? AppConfig.VERSION_MSG_GAME_RUNS : SafeFile.IsFull(e) ? AppConfig.VERSION_MSG_DISK_FULL : AppConfig.VERSION_MSG_NO_ACCESS, folder);
    }
}

bool NamesServers()
{
    var file = FileUtils.getConfigPath();
    if (!File.Exists(file)) return true; // The launcher reports this.
    var configuration = new ConfigFileParser();
    configuration.parseWithFilePath(file);
    return configuration.getValue(AppConfig.CONFIG_OF_SECTION_SETTING, AppConfig.CONFIG_OF_SERVER_LIST_DOWNLOAD_ADDR).Length > 0;
}

// The servers' data is next to the client's data folder, not in it, since servers may request files from there.
LocalServers StartServers()
{
    var folder = Engine.App.DataFolder.TrimEnd('/', '\\') + "-server";
    var started = LocalServers.Start(folder, ["--standin", folder, "--attached", "--package", Engine.App.PackageFolder, .. options.Days > 0 ? (string[])["--days", $"{options.Days}"] : []]);
    Engine.App.ConfigurationFile = started.Configuration;
    return started;
}

WindowPreview StartTrial(string window)
{
    var started = new WindowPreview(window, Engine.App.DataFolder.TrimEnd('/', '\\') + "-trial", options.Days);
    Engine.App.ConfigurationFile = started.Configuration;
    return started;
}

// The servers start while the window opens. The player sees their progress and can try again. Screenshots and input scripts wait for them.
bool Begin()
{
    if (servers is LocalServers own)
    {
        (GameLauncher.Servers, GameLauncher.StartServers, GameLauncher.ServersFault) = (Task.Run(own.Await), own.TryAgain, () => own.Fault);
        GameLauncher.DataLocation = options.Data == PublishedBuild.Folder ? Path.GetDirectoryName(Engine.App.DataFolder) : $"{Engine.App.DataFolder}, {Path.GetDirectoryName(own.Configuration)}";
        if (options.Headless && GameLauncher.Servers.Result is { } fault)
            throw new IOException($"The game's servers did not start in {Path.GetDirectoryName(own.Configuration)}: {fault}");
        if (options.Frames > 0 || options.Play is not null) GameLauncher.Servers.Wait();
    }
    if (options.Show is { } name) return new Node("Preview").Add(new TemplatePreview(name)).Show();
    if (servers is not WindowPreview) SceneFiles.Open(SceneFiles.Login);
    return true;
}

int RunInWindow()
{
    // The window needs this setting before it opens.
    if (Preferences.Has(GamePerformance.QUALITYSAVE)) world.Service<RenderScene>().Quality = SceneQuality.Of(Preferences.GetInt(GamePerformance.QUALITYSAVE));
    using var window = new Window(world, "Tinholm", Path.Combine(Engine.App.PackageFolder, "theme"), options.Size) { ShootsBetween = options.Between };
    // Screenshots must have the requested size, whatever the size of the screen.
    if (options.Shot is null && options.Size is null) window.RestoreSize();
    if (!Begin()) return 2;
    // Useless if the game ends after some frames, as for screenshots.
    if (options.Frames == 0) StartupWarmUp.Start();
    var walk = options.Play is { } file ? new InputScript(file, world, window, options.Every > 0 ? null : options.Shot) { StaysOn = options.Every > 0 && options.Frames > 0 } : null;
    var tour = servers is WindowPreview { Windows.Length: > 0 } trial && options.Shot is { } folder ? new WindowScreenshots(trial, world, window, folder) : null;
    window.DrawsAll = options.Shot is not null;
    window.Run(tour is null ? options.Frames : 0, (walk is null || options.Every > 0) && tour is null ? options.Shot : null, options.Every);
    return walk?.IsDone == false || tour?.IsComplete == false ? 1 : 0;
}

int RunHeadless()
{
    if (!Begin()) return 2;
    var walk = options.Play is { } file ? new InputScript(file, world) : null;
    for (var frame = 0; !Engine.App.IsQuitting && (options.Frames == 0 || frame < options.Frames); frame++)
    {
        world.Step();
        // Frames take no time without a window, but responses of the servers do.
        if (WebCall.IsAnyUnderWay) Thread.Sleep(1000 / Clock.FramesPerSecond);
    }
    return walk?.IsDone == false ? 1 : 0;
}
