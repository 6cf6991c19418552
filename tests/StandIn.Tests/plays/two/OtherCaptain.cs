using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Reflection;
using Engine;

namespace StandIn.Tests;

/// <summary>
/// Controls the second of two clients. A process can only run one client, so the second client runs in a second process of the same test program.
/// There, only <see cref="OtherCaptainTests"/> runs. Commands are static lambdas, since these exist in both processes.
/// </summary>
public sealed class OtherCaptain : IDisposable
{
    internal const string SeatVariable = "TINHOLM_SEAT", LineVariable = "TINHOLM_LINE";
    const string Done = "done ";

    readonly Process process;
    readonly Task<string> output;
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    TcpClient? line;
    StreamReader reader = StreamReader.Null;
    StreamWriter writer = StreamWriter.Null;

    public OtherCaptain(Seat seat)
    {
        listener.Start();
        var start = new ProcessStartInfo(Environment.ProcessPath!, ["-explicit", "on", "-class", typeof(OtherCaptainTests).FullName!]) { RedirectStandardOutput = true };
        (start.Environment[SeatVariable], start.Environment[LineVariable]) = ($"{seat}", $"{((IPEndPoint)listener.LocalEndpoint).Port}");
        process = Process.Start(start)!;
        output = process.StandardOutput.ReadToEndAsync();
    }

    public void Arrive(Action live)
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
    /// <param name="deed">A static lambda. It cannot use any data of this process except <paramref name="word"/>.</param>
    public string Do(Func<Captain, string> deed, string word, Action live)
    {
        writer.WriteLine($"{deed.Method.DeclaringType!.FullName} {deed.Method.Name} {word}");
        var answer = reader.ReadLineAsync();
        while (!answer.IsCompleted) live();
        Assert.True(answer.Result is not null, "the second client has exited: " + (answer.Result is null ? output.Result : ""));
        Assert.True(answer.Result!.StartsWith(Done), "the second client failed: " + Uri.UnescapeDataString(answer.Result));
        return Uri.UnescapeDataString(answer.Result[Done.Length..]);
    }

    /// <summary>Runs the commands from the first process until the connection is closed.</summary>
    internal static void Obey(Captain captain, int port)
    {
        using var line = new TcpClient("127.0.0.1", port);
        using var reader = new StreamReader(line.GetStream());
        using var writer = new StreamWriter(line.GetStream()) { AutoFlush = true };
        while (true)
        {
            var order = reader.ReadLineAsync();
            while (!order.IsCompleted) captain.Live();
            if (order.Result is null) return;
            writer.WriteLine(Answer(captain, order.Result.Split(' ')));
        }
    }

    static string Answer(Captain captain, string[] order)
    {
        try
        {
            var type = typeof(OtherCaptain).Assembly.GetType(order[0])!;
            var deed = type.GetMethod(order[1], BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)!;
            captain.Word = order[2];
            return Done + Uri.EscapeDataString((string)deed.Invoke(deed.IsStatic ? null : Activator.CreateInstance(type, nonPublic: true), [captain])!);
        }
        catch (TargetInvocationException e)
        {
            return Uri.EscapeDataString($"{e.InnerException}");
        }
    }

    /// <summary>Ends the other process by closing the connection.</summary>
    public void Leave()
    {
        line?.Dispose();
        if (!process.WaitForExit(TimeSpan.FromSeconds(30))) process.Kill(entireProcessTree: true);
    }

    public void Dispose()
    {
        Leave();
        listener.Dispose();
        process.Dispose();
    }
}

/// <summary>Controls the second client in a test with two clients. Only runs in the process that <see cref="OtherCaptain"/> starts.</summary>
public sealed class OtherCaptainTests
{
    public static bool IsAsked => Environment.GetEnvironmentVariable(OtherCaptain.SeatVariable) is not null;

    [Fact(Explicit = true, SkipUnless = nameof(IsAsked), Skip = "Only runs in the second client of a test with two clients")]
    public void Follows_commands_in_a_second_process()
    {
        using var captain = new Captain(Seat.Parse(Environment.GetEnvironmentVariable(OtherCaptain.SeatVariable)!));
        OtherCaptain.Obey(captain, int.Parse(Environment.GetEnvironmentVariable(OtherCaptain.LineVariable)!));
    }
}
