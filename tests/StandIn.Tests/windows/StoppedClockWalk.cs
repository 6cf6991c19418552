using System.Collections;
using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>Opens all windows while every clock is stopped and nothing is random, so that the windows look the same in each run.</summary>
public abstract class StoppedClockWalk : WindowWalk
{
    static readonly DateTimeOffset now = Servers.Noon.AddMinutes(10);

    /// <summary>
    /// Methods that return the time or random results, each with a replacement that always returns the same. The last one shows invitations, which would
    /// cover the buttons of some windows.
    /// </summary>
    static readonly (Type Owner, string Method, PatchBody Body)[] changingMethods =
    [
        (typeof(TimeUtils), nameof(TimeUtils.GetTime), static (_, _) => (int)now.ToUnixTimeSeconds()), (typeof(Countdown), "get_Now", static (_, _) => 0.0),
        (typeof(PlayCountdown), "get_Now", static (_, _) => 0.0),
        (typeof(ServerDataTimeManager), "get_RealTime", static (_, _) => 0.0), (typeof(GuildEntry), "RandomCode", static (_, _) => "ABC"),
        (typeof(GuildChooseIconWnd), "ChooseRandom", static (_, _) => null), (typeof(MiniGameManager), "RandomRow", static (_, arguments) => ((IEnumerable)arguments[0]!).Cast<object>().First()),
        (typeof(SmallTipsManager), nameof(SmallTipsManager.DirectOpenSmallTips), static (_, _) => null),
    ];

    /// <summary>Also accepts clicks that follow quickly after a change on the screen. The game ignores them for a certain time, not number of frames.</summary>
    protected StoppedClockWalk() : base(StartServers(), StopClocks, PreparePlayer) => World.Ui.Touch.IsMistaken = null;

    static Servers StartServers()
    {
        var servers = Servers.Start().Result;
        servers.Clock.Stop();
        servers.Clock.Ahead += now - servers.Clock.GetUtcNow();
        return servers;
    }

    static void StopClocks()
    {
        foreach (var (owner, method, body) in changingMethods)
            foreach (var slot in MethodSlots.Of(owner, method)) slot.Fill(body);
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
        foreach (var (owner, method, _) in changingMethods)
            foreach (var slot in MethodSlots.Of(owner, method)) slot.Fill(null);
        Servers.DisposeAsync().AsTask().Wait();
        GC.SuppressFinalize(this);
    }
}
