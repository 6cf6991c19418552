using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Reflection;

namespace StandIn.Tests;

/// <summary>
/// Controls the second of two clients. A process can only run one client, so the second client runs in a second process of the same test program.
/// There, only <see cref="OtherCaptainTests"/> runs. Commands are static lambdas, since these exist in both processes.
/// </summary>
public sealed class OtherCaptain : IDisposable
{
    internal const string LoginVariable = "TINHOLM_SEAT", PortVariable = "TINHOLM_LINE";
    const string SuccessPrefix = "done ";

    readonly Process process;
    readonly Task<string> output;
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    TcpClient? line;
    StreamReader reader = StreamReader.Null;
    StreamWriter writer = StreamWriter.Null;

    public OtherCaptain(ClientLogin seat)
    {
        listener.Start();
        var start = new ProcessStartInfo(Environment.ProcessPath!, ["-explicit", "on", "-class", typeof(OtherCaptainTests).FullName!]) { RedirectStandardOutput = true };
        (start.Environment[LoginVariable], start.Environment[PortVariable]) = ($"{seat}", $"{((IPEndPoint)listener.LocalEndpoint).Port}");
        process = Process.Start(start)!;
        output = process.StandardOutput.ReadToEndAsync();
    }

    public void WaitForConnection(Action live)
    {
        var call = listener.AcceptTcpClientAsync();
        while (!call.IsCompleted)
        {
            Assert.False(process.HasExited, process.HasExited ? output.Result : "");
            live();
        }
        line = call.Result;
        (reader, writer) = (new StreamReader(line.GetStream()), new StreamWriter(line.GetStream()) { AutoFlush = true });
    }

    /// <summary>Runs a command in the other client, and keeps the client of this process running in the meantime.</summary>
    /// <param name="deed">A static lambda. It cannot use any data of this process except <paramref name="argument"/>.</param>
    public string Run(Func<Captain, string> deed, string argument, Action live)
    {
        writer.WriteLine($"{deed.Method.DeclaringType!.FullName} {deed.Method.Name} {argument}");
        var answer = reader.ReadLineAsync();
        while (!answer.IsCompleted) live();
        Assert.True(answer.Result is not null, "the second client has exited: " + (answer.Result is null ? output.Result : ""));
        Assert.True(answer.Result!.StartsWith(SuccessPrefix), "the second client failed: " + Uri.UnescapeDataString(answer.Result));
        return Uri.UnescapeDataString(answer.Result[SuccessPrefix.Length..]);
    }

    /// <summary>Runs the commands from the first process until the connection is closed.</summary>
    internal static void RunCommands(Captain captain, int port)
    {
        using var line = new TcpClient("127.0.0.1", port);
        using var reader = new StreamReader(line.GetStream());
        using var writer = new StreamWriter(line.GetStream()) { AutoFlush = true };
        while (true)
        {
            var order = reader.ReadLineAsync();
            while (!order.IsCompleted) captain.RunFrame();
            if (order.Result is null) return;
            writer.WriteLine(RunCommand(captain, order.Result.Split(' ')));
        }
    }

    static string RunCommand(Captain captain, string[] order)
    {
        try
        {
            var type = typeof(OtherCaptain).Assembly.GetType(order[0])!;
            var deed = type.GetMethod(order[1], BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)!;
            captain.Word = order[2];
            return SuccessPrefix + Uri.EscapeDataString((string)deed.Invoke(deed.IsStatic ? null : Activator.CreateInstance(type, nonPublic: true), [captain])!);
        }
        catch (TargetInvocationException e)
        {
            return Uri.EscapeDataString($"{e.InnerException}");
        }
    }

    /// <summary>Ends the other process by closing the connection.</summary>
    public void Disconnect()
    {
        line?.Dispose();
        if (!process.WaitForExit(TimeSpan.FromSeconds(30))) process.Kill(entireProcessTree: true);
    }

    public void Dispose()
    {
        Disconnect();
        listener.Dispose();
        process.Dispose();
    }
}

/// <summary>Controls the second client in a test with two clients. Only runs in the process that <see cref="OtherCaptain"/> starts.</summary>
public sealed class OtherCaptainTests
{
    public static bool IsSecondClient => Environment.GetEnvironmentVariable(OtherCaptain.LoginVariable) is not null;

    [Fact(Explicit = true, SkipUnless = nameof(IsSecondClient), Skip = "Only runs in the second client of a test with two clients")]
    public void Follows_commands_in_a_second_process()
    {
        using var captain = new Captain(ClientLogin.Parse(Environment.GetEnvironmentVariable(OtherCaptain.LoginVariable)!));
        OtherCaptain.RunCommands(captain, int.Parse(Environment.GetEnvironmentVariable(OtherCaptain.PortVariable)!));
    }
}
