using System.Diagnostics;
using Client;
using Client.Tests;
using Engine;

namespace StandIn.Tests;

/// <summary>A client with its own network, and servers of its own.</summary>
public abstract class ServedFixture : GameFixture
{
    /// <summary>Frames of game time.</summary>
    const int Soon = 2 * Clock.FramesPerSecond;

    readonly bool isGuest;
    int silence;

    protected ServedFixture(params (string Table, string Rows)[] ownTables) : this(Servers.Start(ownTables).Result) => isGuest = false;

    /// <summary>A client of servers that go on without it.</summary>
    protected ServedFixture(Servers servers)
    {
        (Servers, isGuest) = (servers, true);
        WebCall.Transport = new SocketsHttpHandler();
        World.Input += AwaitLateAnswers;
        LoadGameTables();
        Entry.RunScript(File.ReadAllText(Path.Combine(SourceTree.Top, "content/scripts/Logic.lua")));
    }

    /// <summary>On a busy machine answers are late, and the time for them would run out. Soon enough there is nothing to wait for.</summary>
    void AwaitLateAnswers()
    {
        silence = WebCall.IsAnyUnderWay ? silence + 1 : 0;
        if (silence > Soon) SpinWait.SpinUntil(static () => !WebCall.IsAnyUnderWay, 100);
    }

    protected Servers Servers { get; }

    /// <summary>What else there is to know when the game does not get on.</summary>
    protected virtual string State => $"masks: {string.Join(' ', LoadingManager.Instance.ActiveTypes)}; windows: {string.Join(' ', PopWindowManager.Instance.Showing)}; ";

    /// <summary>Runs the game at its own speed, since the servers do not hurry.</summary>
    /// <param name="seconds">Of game time, and of real time for what comes from threads that get no turn on a busy machine.</param>
    /// <param name="pause">Milliseconds a frame, in which pushed news may come.</param>
    protected void SpinUntil(Func<bool> isDone, string otherwise, int seconds = 20, int pause = 5)
    {
        var watch = Stopwatch.StartNew();
        for (var frame = 0; !isDone(); frame++)
        {
            if (frame >= seconds * Clock.FramesPerSecond && watch.Elapsed.TotalSeconds >= seconds) Assert.Fail($"{otherwise}; {State}{string.Join("\n", Errors.Concat(Servers.Lines))}");
            World.Step();
            SpinWait.SpinUntil(static () => !WebCall.IsAnyUnderWay, 100);
            if (pause > 0) Thread.Sleep(pause);
        }
    }

    /// <summary>A hasty finger, quicker than any answer: the servers are busy meanwhile.</summary>
    protected void TapTwice(Node place) => Servers.Host.Server.Run(_ =>
    {
        var hand = new Hand(World);
        hand.Click(place);
        hand.Click(place);
    });

    /// <summary>Waits for the servers on the game's own thread, which a test must not leave.</summary>
    protected static void Finish(Task work) => work.Wait();

    public override void Dispose()
    {
        base.Dispose();
        if (!isGuest) Servers.DisposeAsync().AsTask().Wait();
        GC.SuppressFinalize(this);
    }
}
