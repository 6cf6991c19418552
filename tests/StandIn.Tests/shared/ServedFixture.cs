using System.Diagnostics;
using Client;
using Client.Tests;
using Engine;

namespace StandIn.Tests;

public abstract class ServedFixture : GameFixture
{
    const int MaxPendingFrames = 2 * Clock.FramesPerSecond;

    readonly bool hasSharedServers;
    int pendingFrames;

    protected ServedFixture(params (string Table, string Rows)[] ownTables) : this(Servers.Start(ownTables).Result) => hasSharedServers = false;

    /// <summary>Uses servers that keep running after the client has ended.</summary>
    protected ServedFixture(Servers servers)
    {
        (Servers, hasSharedServers) = (servers, true);
        WebCall.Transport = new SocketsHttpHandler();
        World.Input += WaitForLateResponses;
        LoadGameTables();
        Entry.RunScript(File.ReadAllText(Path.Combine(SourceTree.Top, "content/scripts/Logic.lua")));
    }

    /// <summary>
    /// Pauses the game while a request takes long. On a busy machine, game time would otherwise pass too fast for the servers, and the request would
    /// time out.
    /// </summary>
    void WaitForLateResponses()
    {
        pendingFrames = WebCall.HasActiveRequests ? pendingFrames + 1 : 0;
        if (pendingFrames > MaxPendingFrames) SpinWait.SpinUntil(static () => !WebCall.HasActiveRequests, 100);
    }

    protected Servers Servers { get; }

    /// <summary>Details for the error message when the game gets stuck.</summary>
    protected virtual string State =>
        $"masks: {string.Join(' ', LoadingManager.Instance.ActiveTypes)}; windows: {string.Join(' ', PopWindowManager.Instance.OpenWindowNames)}; ";

    /// <summary>Runs the game until the condition is met. Runs at a realistic speed, since the servers need real time.</summary>
    /// <param name="seconds">The timeout, which must have passed in game time and in real time, since other threads may be slow on a busy machine.</param>
    /// <param name="pause">The time to wait after each frame, in milliseconds, so that push messages can arrive.</param>
    protected void SpinUntil(Func<bool> isDone, string otherwise, int seconds = 20, int pause = 5)
    {
        var watch = Stopwatch.StartNew();
        for (var frame = 0; !isDone(); frame++)
        {
            if (frame >= seconds * Clock.FramesPerSecond && watch.Elapsed.TotalSeconds >= seconds)
                Assert.Fail($"{otherwise}; {State}{string.Join("\n", Errors.Concat(Servers.Lines))}");
            World.Step();
            SpinWait.SpinUntil(static () => !WebCall.HasActiveRequests, 100);
            if (pause > 0) Thread.Sleep(pause);
        }
    }

    /// <summary>Clicks twice while the servers are busy, so that no response can arrive in between.</summary>
    protected void TapTwice(Node node) => Servers.Host.Server.Run(_ =>
    {
        var hand = new Hand(World);
        hand.Click(node);
        hand.Click(node);
    });

    /// <summary>Waits for the servers without await, since a test must stay on the game's thread.</summary>
    protected static void Finish(Task work) => work.Wait();

    public override void Dispose()
    {
        base.Dispose();
        if (!hasSharedServers) Servers.DisposeAsync().AsTask().Wait();
        GC.SuppressFinalize(this);
    }
}
