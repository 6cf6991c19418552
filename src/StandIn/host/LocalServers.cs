using System.ComponentModel;
using System.Diagnostics;

namespace StandIn;

/// <summary>
/// Runs the servers in a separate process. If this process crashes, it is restarted. If the client ends or crashes, this process ends.
/// </summary>
public sealed class LocalServers : IDisposable
{
    static readonly TimeSpan startTimeout = TimeSpan.FromSeconds(30), endTimeout = TimeSpan.FromSeconds(10), retryInterval = TimeSpan.FromSeconds(3);

    readonly string program;
    readonly string folder;
    readonly string[] arguments;
    readonly Lock gate = new();
    Process process;
    Task<string?> firstLine;
    readonly TaskCompletionSource ended = new();

    LocalServers(string program, string folder, string[] arguments)
    {
        this.program = program;
        this.folder = folder;
        this.arguments = arguments;
        Configuration = Path.Combine(folder, StandInProcess.ConfigurationFile);
        (process, firstLine) = Launch();
    }

    public string Configuration { get; }

    /// <summary>The reason why the last restart failed. Null if the last restart succeeded, or if there was no restart.</summary>
    public string? Error { get; private set; }

    /// <summary>Starts this program a second time, as the servers. Call <see cref="Await"/> to wait until they are ready.</summary>
    /// <param name="arguments">The command-line options with which the program runs as the servers instead of the client.</param>
    public static LocalServers Start(string folder, params string[] arguments) => StartProgram(Environment.ProcessPath!, folder, arguments);

    internal static LocalServers StartProgram(string program, string folder, params string[] arguments) => new(program, folder, arguments);

    /// <summary>Waits until the servers have started.</summary>
    /// <returns>The reason why they have not started, or null if they have.</returns>
    public string? Await()
    {
        lock (gate) return WaitForStart(out var fault) ? null : fault;
    }

    /// <summary>
    /// Waits for the servers again, and restarts them if they have failed. Returns the same as <see cref="Await"/>. Servers that are only slow are
    /// not restarted, since the new start would be just as slow.
    /// </summary>
    public string? TryAgain()
    {
        lock (gate)
        {
            if (ended.Task.IsCompleted || !firstLine.IsCompleted || HaveStarted) return Await();
            process.StandardInput.Close();
            return Restart() ?? Await();
        }
    }

    public void Dispose()
    {
        ended.TrySetResult();
        // Waits until other threads have released the lock. They do so soon, since the end has been signalled. This thread must not hold the lock
        // while the process ends. .NET raises the exit event inside a lock of its own, and the event's handler takes this lock, so both threads could
        // wait for each other forever.
        lock (gate) { }
        // Closes the input, which makes the servers end, even during their start. If they hang, killing them is safe, since everything important has
        // been saved.
        process.StandardInput.Close();
        if (!process.WaitForExit(endTimeout)) process.Kill();
        process.Dispose();
    }

    bool HaveStarted =>
        firstLine is { IsCompletedSuccessfully: true, Result: { } line } && line.StartsWith(StandInProcess.StartedPrefix, StringComparison.Ordinal);

    (Process Process, Task<string?> FirstLine) Launch()
    {
        var start = new ProcessStartInfo(program) { RedirectStandardInput = true, RedirectStandardOutput = true, UseShellExecute = false };
        if (Path.GetFileNameWithoutExtension(program) == "dotnet") start.ArgumentList.Add(Environment.GetCommandLineArgs()[0]);
        foreach (var argument in arguments) start.ArgumentList.Add(argument);
        var started = Process.Start(start)!;
        return (started, started.StandardOutput.ReadLineAsync());
    }

    /// <summary>Starts a new process for the servers.</summary>
    /// <returns>The reason why the system cannot start the process, such as too little memory; null if it has started.</returns>
    string? Restart()
    {
        try
        {
            var (next, line) = Launch();
            process.Dispose();
            (process, firstLine) = (next, line);
            return null;
        }
        catch (Win32Exception e)
        {
            return e.Message;
        }
    }

    /// <summary>
    /// Waits for the first line of the servers' output, and returns whether they have started. If they have, they are restarted after any later
    /// crash.
    /// </summary>
    /// <param name="fault">The error message if they have not started.</param>
    bool WaitForStart(out string fault)
    {
        fault = Task.WaitAny([firstLine, ended.Task], startTimeout) == 0 ? TextOf(firstLine.Result) : ProgramTexts.Of(AppConfig.VERSION_MSG_SERVERS_SILENT);
        if (ended.Task.IsCompleted || !HaveStarted) return false;
        process.Exited += (_, _) => RestartAfterCrash();
        process.EnableRaisingEvents = true;
        return true;
    }

    string TextOf(string? line) => line is null ? ProgramTexts.Of(AppConfig.VERSION_MSG_SERVERS_ENDED)
        : line.StartsWith(StandInProcess.ErrorKeyPrefix, StringComparison.Ordinal) ? ProgramTexts.Of(line[StandInProcess.ErrorKeyPrefix.Length..], folder) : line;

    /// <summary>After a crash, tries to restart the servers until they run. The client only has to repeat its last request.</summary>
    void RestartAfterCrash()
    {
        do
        {
            lock (gate)
            {
                if (ended.Task.IsCompleted) return;
                Error = Restart() ?? (WaitForStart(out var fault) ? null : fault);
                if (Error is null) return;
                process.StandardInput.Close();
            }
        } while (!ended.Task.Wait(retryInterval));
    }
}
