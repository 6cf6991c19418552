using Client;

namespace StandIn.Tests;

/// <summary>Opens all windows while every clock is stopped, so that the times in the windows are the same in each run.</summary>
public abstract class StoppedClockWalk : WindowWalk
{
    static readonly DateTimeOffset now = Servers.Noon.AddMinutes(10);

    /// <summary>The methods from which windows get the time, each with the fixed value that it returns in this test.</summary>
    static readonly (Type Owner, string Method, object Value)[] clockMethods =
    [
        (typeof(TimeUtils), nameof(TimeUtils.GetTime), (int)now.ToUnixTimeSeconds()), (typeof(Countdown), "get_Now", 0.0), (typeof(ServerDataTimeManager), "get_RealTime", 0f),
    ];

    protected StoppedClockWalk() : base(StartServers(), StopClocks, PreparePlayer) { }

    static Servers StartServers()
    {
        var servers = Servers.Start().Result;
        servers.Clock.Stop();
        servers.Clock.Ahead += now - servers.Clock.GetUtcNow();
        return servers;
    }

    static void StopClocks()
    {
        foreach (var (owner, method, value) in clockMethods)
            foreach (var slot in MethodSlots.Of(owner, method)) slot.Fill((_, _) => value);
        Client.Tests.Windows.Interface.Build();
    }

    /// <summary>Prepares the player, with a fixed invitation code instead of a random one.</summary>
    static void PreparePlayer(Role role)
    {
        EveryButtonTests.PrepareExperiencedPlayer(role);
        role.State<Invitations.OwnCode>().Code = "TINHOLM";
    }

    public override void Dispose()
    {
        base.Dispose();
        foreach (var (owner, method, _) in clockMethods)
            foreach (var slot in MethodSlots.Of(owner, method)) slot.Fill(null);
        Servers.DisposeAsync().AsTask().Wait();
        GC.SuppressFinalize(this);
    }
}
