using System.Net.Sockets;
using System.Runtime.InteropServices;

namespace StandIn;

public static class StandInProcess
{
    public const string ConfigurationFile = "config.ini";

    /// <summary>The prefix of the first output line if the servers have started. A first line without this prefix is an error message.</summary>
    public const string StartedPrefix = "web=";

    /// <summary>The prefix of the first output line if there is a translated text for the error. The text's key follows.</summary>
    public const string ErrorKeyPrefix = "fault=";

    public const string LockFile = "lock";

    /// <summary>
    /// The maximum time to wait for the previous servers to end. After a crash of the game, these servers may still be saving data.
    /// </summary>
    static readonly TimeSpan shutdownTimeout = TimeSpan.FromSeconds(15);

    const string ContentFolder = "../server";

    /// <param name="folder">The folder for the saved data. Only one process can use it at a time.</param>
    /// <param name="package">The program's read-only folder. The build puts the content server's folder next to it.</param>
    /// <param name="isAttached">Whether the servers end when their input is closed, as it is when the parent process ends.</param>
    /// <param name="days">The number of days by which the servers' clock is ahead.</param>
    /// <returns>The exit code.</returns>
    public static int Run(string folder, string package, IBattleSource battles, bool isAttached, int days = 0) =>
        RunAsync(folder, Path.GetFullPath(package), battles, isAttached, days).GetAwaiter().GetResult();

    static async Task<int> RunAsync(string folder, string package, IBattleSource battles, bool isAttached, int days)
    {
        // This process has no data folder, and therefore no log file.
        LoggerHelper.ToConsole = true;
        FileStream? guard = null;
        try
        {
            var end = isAttached ? Task.WhenAny(WaitForSignal(), WaitForEndOfInput()) : WaitForSignal();
            var start = Task.Run(async () =>
            {
                Engine.PathConflicts.UnblockFolderPath(folder);
                guard = Engine.FolderLock.Acquire(folder, LockFile, shutdownTimeout);
                return (await StartInProcess(folder, package, battles, days)).Host;
            });
            // Ends the process if the servers are told to stop while they are starting. This is safe, since the saved data is complete at any moment.
            if (await Task.WhenAny(start, end) == end) return 0;
            using var folderLock = guard;
            await using var host = await start;
            await Console.Out.WriteLineAsync($"{StartedPrefix}{host.Ports.WebAddress} push=127.0.0.1:{host.Ports.Push}");
            _ = BattleWarmUp.Begin(host.Server);
            await end;
            return 0;
        }
        catch (Exception e)
        {
            await Console.Error.WriteLineAsync($"The servers cannot start in {folder}: {(e is IOException or SocketException or InvalidDataException ? e.Message : e)}");
            if (isAttached)
                await Console.Out.WriteLineAsync(ErrorKeyOf(e, folder, isLocked: guard is not null) is { } fault ? ErrorKeyPrefix + fault : e.Message.ReplaceLineEndings(" "));
            return 1;
        }
    }

    /// <summary>Returns null if there is no translated text for the error.</summary>
    /// <param name="isLocked">Whether this process has locked the folder. The previous servers have then ended, and a different program uses the files.</param>
    static string? ErrorKeyOf(Exception e, string folder, bool isLocked) => Engine.PathConflicts.HasBrokenLink(folder) ? AppConfig.VERSION_MSG_DISK_AWAY
        : e is SavedGameLostException ? AppConfig.VERSION_MSG_GAME_LOST
        : e is SecondGameException ? AppConfig.VERSION_MSG_SECOND_GAME
        : e is PathTooLongException ? AppConfig.VERSION_MSG_LONG_PATH
        : isLocked && !Engine.FolderLock.CanLockRegions(Path.Combine(folder, LockFile)) ? AppConfig.VERSION_MSG_NO_LOCKS
        : Engine.SafeFile.IsAccessDenied(e) ? AppConfig.VERSION_MSG_NO_ACCESS
        : Engine.SafeFile.IsDiskFull(e) ? AppConfig.VERSION_MSG_DISK_FULL
        : Engine.SafeFile.IsInUse(e) ? isLocked ? AppConfig.VERSION_MSG_FILE_IN_USE : AppConfig.VERSION_MSG_SERVERS_BUSY
        : null;

    /// <summary>Returns the content that belongs to the program's read-only folder.</summary>
    public static Content ContentOf(string package) => new(Path.Combine(package, ContentFolder));

    /// <summary>Starts the servers in this process and writes the configuration file for clients.</summary>
    public static async Task<(StandInHost Host, string Configuration)> StartInProcess(string folder, string package, IBattleSource battles, int days = 0)
    {
        var clock = new AdjustableClock { Ahead = TimeSpan.FromDays(days) };
        var host = await StandInHost.StartAsync(folder, ContentOf(package), battles, clock, log: Console.Error.WriteLine);
        var configuration = Path.Combine(folder, ConfigurationFile);
        var packageText = await File.ReadAllTextAsync(Path.Combine(package, ConfigurationFile));
        LaunchConfiguration.Write(configuration, packageText, host.Ports.WebAddress, host.Server.Secrets);
        return (host, configuration);
    }

    static async Task WaitForSignal()
    {
        var ended = new TaskCompletionSource();
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, End);
        await ended.Task;

        void End(PosixSignalContext context)
        {
            context.Cancel = true;
            ended.TrySetResult();
        }
    }

    static Task WaitForEndOfInput() => Task.Run(async () =>
    {
        using var input = Console.OpenStandardInput();
        var ignored = new byte[256];
        while (await input.ReadAsync(ignored) > 0) { }
    });
}
