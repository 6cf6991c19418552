using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Reflection;
using Engine;

namespace StandIn.Tests;

/// <summary>
/// The second of two clients. A client fills its process, so this one has a process of its own: these tests once more, of
/// which only <see cref="OtherCaptainTests"/> runs. It does what it is told by static lambdas, which both processes know.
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

    /// <summary>Waits until the other one is in town.</summary>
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

    /// <summary>Has the other one do something, and lives on meanwhile.</summary>
    /// <param name="deed">A static lambda: nothing of this process can come along, but for a word.</param>
    public string Do(Func<Captain, string> deed, string word, Action live)
    {
        writer.WriteLine($"{deed.Method.DeclaringType!.FullName} {deed.Method.Name} {word}");
        var answer = reader.ReadLineAsync();
        while (!answer.IsCompleted) live();
        Assert.True(answer.Result is not null, "the other one is gone: " + (answer.Result is null ? output.Result : ""));
        Assert.True(answer.Result!.StartsWith(Done), "the other one: " + Uri.UnescapeDataString(answer.Result));
        return Uri.UnescapeDataString(answer.Result[Done.Length..]);
    }

    /// <summary>The other side of the line.</summary>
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

    /// <summary>The process ends with the line.</summary>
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

/// <summary>Runs in the second process alone.</summary>
public sealed class OtherCaptainTests
{
    public static bool IsAsked => Environment.GetEnvironmentVariable(OtherCaptain.SeatVariable) is not null;

    [Fact(Explicit = true, SkipUnless = nameof(IsAsked), Skip = "Another test starts it as the second client")]
    public void Plays_what_it_is_told()
    {
        using var captain = new Captain(Seat.Parse(Environment.GetEnvironmentVariable(OtherCaptain.SeatVariable)!));
        OtherCaptain.Obey(captain, int.Parse(Environment.GetEnvironmentVariable(OtherCaptain.LineVariable)!));
    }
}
