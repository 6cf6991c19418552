using System.ComponentModel;
using System.Diagnostics;

namespace StandIn;

/// <summary>Servers that a client starts for itself. They end with it, however it ends, and come back when they alone do.</summary>
public sealed class LocalServers : IDisposable
{
    static readonly TimeSpan startLimit = TimeSpan.FromSeconds(30), endLimit = TimeSpan.FromSeconds(10), pause = TimeSpan.FromSeconds(3);

    readonly string program;
    readonly string folder;
    readonly string[] arguments;
    readonly Lock gate = new();
    Process process;
    Task<string?> firstLine;
    readonly TaskCompletionSource over = new();

    LocalServers(string program, string folder, string[] arguments)
    {
        (this.program, this.folder, this.arguments) = (program, folder, arguments);
        Configuration = Path.Combine(folder, StandInProcess.ConfigurationFile);
        (process, firstLine) = Launch();
    }

    /// <summary>The file that leads to these servers.</summary>
    public string Configuration { get; }

    /// <summary>Why they do not come back after an end; none while they run or nobody knows yet.</summary>
    public string? Fault { get; private set; }

    /// <summary>Starts this program a second time, as the servers. They take a moment to come up.</summary>
    /// <param name="arguments">What makes this program the servers of the folder.</param>
    public static LocalServers Start(string folder, params string[] arguments) => StartOf(Environment.ProcessPath!, folder, arguments);

    internal static LocalServers StartOf(string program, string folder, params string[] arguments) => new(program, folder, arguments);

    /// <returns>Why they do not come up, or none when they have.</returns>
    public string? Await()
    {
        lock (gate) return IsUp(out var fault) ? null : fault;
    }

    /// <summary>The same once more, after a failure. Those that are only slow go on: from the beginning they would be as slow again.</summary>
    public string? TryAgain()
    {
        lock (gate)
        {
            if (over.Task.IsCompleted || !firstLine.IsCompleted || HaveComeUp) return Await();
            process.StandardInput.Close();
            return Restart() ?? Await();
        }
    }

    public void Dispose()
    {
        over.TrySetResult();
        // Whoever waits for them gives up now. Its end may be told meanwhile, which holds the process and takes the gate: nobody may hold them the other way round.
        lock (gate) { }
        // They end with their input, be it while they start. Those that hang must not stay behind, and have stored all that counts.
        process.StandardInput.Close();
        if (!process.WaitForExit(endLimit)) process.Kill();
        process.Dispose();
    }

    bool HaveComeUp => firstLine is { IsCompletedSuccessfully: true, Result: { } line } && line.StartsWith(StandInProcess.FirstWord, StringComparison.Ordinal);

    (Process Process, Task<string?> FirstLine) Launch()
    {
        var start = new ProcessStartInfo(program) { RedirectStandardInput = true, RedirectStandardOutput = true, UseShellExecute = false };
        if (Path.GetFileNameWithoutExtension(program) == "dotnet") start.ArgumentList.Add(Environment.GetCommandLineArgs()[0]);
        foreach (var argument in arguments) start.ArgumentList.Add(argument);
        var started = Process.Start(start)!;
        return (started, started.StandardOutput.ReadLineAsync());
    }

    /// <returns>Why the system does not let them begin, as while it has no memory for them; none when they have.</returns>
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

    /// <summary>Waits for their first line. From then on they are watched.</summary>
    /// <param name="fault">What it says instead of where they are.</param>
    bool IsUp(out string fault)
    {
        fault = Task.WaitAny([firstLine, over.Task], startLimit) == 0 ? TextOf(firstLine.Result) : ProgramTexts.Of(AppConfig.VERSION_MSG_SERVERS_SILENT);
        if (over.Task.IsCompleted || !HaveComeUp) return false;
        process.Exited += (_, _) => Revive();
        process.EnableRaisingEvents = true;
        return true;
    }

    string TextOf(string? line) => line is null ? ProgramTexts.Of(AppConfig.VERSION_MSG_SERVERS_ENDED)
        : line.StartsWith(StandInProcess.FaultWord, StringComparison.Ordinal) ? ProgramTexts.Of(line[StandInProcess.FaultWord.Length..], folder) : line;

    /// <summary>They find their ports and all they knew again; the client repeats what it had asked. What keeps them from starting may pass.</summary>
    void Revive()
    {
        do
        {
            lock (gate)
            {
                if (over.Task.IsCompleted) return;
                Fault = Restart() ?? (IsUp(out var fault) ? null : fault);
                if (Fault is null) return;
                process.StandardInput.Close();
            }
        } while (!over.Task.Wait(pause));
    }
}
