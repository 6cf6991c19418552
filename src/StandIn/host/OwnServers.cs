using System.Diagnostics;

namespace StandIn;

/// <summary>Servers that a client starts for itself and that end with it, however it ends.</summary>
public sealed class OwnServers : IDisposable
{
    static readonly TimeSpan startLimit = TimeSpan.FromSeconds(30);

    readonly Process process;

    OwnServers(Process process, string folder) => (this.process, Configuration) = (process, Path.Combine(folder, StandInProcess.ConfigurationFile));

    /// <summary>The file that leads to these servers.</summary>
    public string Configuration { get; }

    /// <summary>Starts this program a second time, as the servers.</summary>
    /// <param name="arguments">What makes this program the servers of the folder.</param>
    /// <exception cref="IOException">They did not come up; they have said why.</exception>
    public static OwnServers Start(string folder, params string[] arguments)
    {
        var program = Environment.ProcessPath!;
        var start = new ProcessStartInfo(program) { RedirectStandardInput = true, RedirectStandardOutput = true, UseShellExecute = false };
        if (Path.GetFileNameWithoutExtension(program) == "dotnet") start.ArgumentList.Add(Environment.GetCommandLineArgs()[0]);
        foreach (var argument in arguments) start.ArgumentList.Add(argument);
        var servers = new OwnServers(Process.Start(start)!, folder);
        var line = servers.process.StandardOutput.ReadLineAsync();
        if (line.Wait(startLimit) && line.Result is not null) return servers;
        servers.Dispose();
        throw new IOException($"The game's servers did not start. Is another game running with {folder}?");
    }

    public void Dispose()
    {
        // They end with their input.
        process.StandardInput.Close();
        process.WaitForExit(startLimit);
        process.Dispose();
    }
}
