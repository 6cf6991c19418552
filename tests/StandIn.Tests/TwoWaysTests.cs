/*
 * Checks that the client ends with the servers' count of a thing when an answer and a piece of
 * news overtake each other. News pass through SlowRoad, a relay before the push port, and answers
 * can be held up by SlowAnswers; each case slows one of the two. The thing changes twice, by a
 * gift and by a draw at the bar, in the order that makes the delayed message the older one.
 */
using System.Net;
using System.Net.Sockets;
using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>News and answers reach the client on two ways, and either may be the slow one.</summary>
public sealed class TwoWaysTests() : ClientFixture(null, static (host, prepare) => SampleLogin.Begin(LeadAround(host), prepare))
{
    const int Ticket = 3101, LateMs = 300;

    /// <summary>
    /// Static because the function given to the base constructor cannot reach this object. Each
    /// test puts a relay of its own here and disposes it at the end.
    /// </summary>
    static SlowRoad? road;

    static StandInHost LeadAround(StandInHost host)
    {
        road = new SlowRoad(host.Ports.Push);
        // Has to happen before the login begins, so that the client is told the relay's port
        // instead of the real one.
        host.Server.Run(game => game.Ports.Push = road.Port);
        return host;
    }

    [Theory]
    [InlineData(ResourceTypeDefine.GOLD, true)]
    [InlineData(ResourceTypeDefine.GOLD, false)]
    [InlineData(Ticket, true)]
    [InlineData(Ticket, false)]
    public void The_slower_way_does_not_have_the_last_word(int thing, bool areNewsSlow)
    {
        // Without a ticket the bell costs gold.
        if (thing != Ticket) Change(static role => role.Pay(Ticket, (int)role.Count(Ticket)));
        // The delay starts after the login's news are confirmed, so it falls on the messages under
        // test.
        SpinUntil(() => IsOnline && IsQuiet, "no push channel");
        if (areNewsSlow) road!.DelayMs = LateMs;
        else WebCall.Transport = new SlowAnswers();

        // The gift's news set out first and arrive last. With 100 gold, a gift of 1 and a draw for
        // 10, the client must stay at 91 when the late news come in.
        if (areNewsSlow) Change(role => role.Give(thing, 1));
        var before = Owned(thing);
        NetWorkManager.Instance.SendMsg(new bar_draw_c2s(1, 0), isLock: true, needKey: true);
        SpinUntil(() => Owned(thing) < before, "nobody answers the bell");
        // The other way round: the servers have drawn already but their answer is still held up,
        // and the gift's news overtake it. The late answer must not wipe out the gift.
        if (!areNewsSlow) Change(role => role.Give(thing, 1));

        // Both ways have to be empty, else the comparison could come before the slower message.
        SpinUntil(() => IsQuiet && !NetWorkManager.Instance.IsWaiting, "something is still on its way");
        World.Run(5);
        Assert.Equal(Owned(thing), ItemUtil.getItemNum(thing));
    }

    long Owned(int thing) => Servers.Host.Server.Run(game => game.Role(RoleId).Count(thing));

    bool IsOnline => Servers.Host.Server.Run(game => game.Role(RoleId).IsOnline);

    /// <summary>The client has confirmed all news.</summary>
    bool IsQuiet => Servers.Host.Server.Run(game => game.NewsOf(RoleId).Items.Count == 0);

    public override void Dispose()
    {
        road!.Dispose();
        base.Dispose();
    }

    sealed class SlowAnswers() : DelegatingHandler(new SocketsHttpHandler())
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
        {
            var answer = await base.SendAsync(request, cancel);
            // Waits after the servers have answered, so the draw counts there at once and just the
            // client hears of it late.
            await Task.Delay(LateMs, cancel);
            return answer;
        }
    }

    /// <summary>Leads to the push channel.</summary>
    sealed class SlowRoad : IDisposable
    {
        /// <summary>
        /// Port 0 lets the system choose a free one, which Port can read once the listener has
        /// started.
        /// </summary>
        readonly TcpListener gate = new(IPAddress.Loopback, 0);

        public SlowRoad(int goal)
        {
            gate.Start();
            // Not awaited, since it lasts as long as the connection; the constructor returns while
            // the relay waits for the client.
            _ = Lead(goal);
        }

        public int Port => ((IPEndPoint)gate.LocalEndpoint).Port;

        /// <summary>For what comes from the servers.</summary>
        public volatile int DelayMs;

        async Task Lead(int goal)
        {
            using var client = await gate.AcceptTcpClientAsync();
            using var servers = new TcpClient("127.0.0.1", goal);
            // What the client sends is passed on without delay, its confirmations of news
            // included.
            var there = client.GetStream().CopyToAsync(servers.GetStream());
            var bytes = new byte[1 << 16];
            while (await servers.GetStream().ReadAsync(bytes) is > 0 and var count)
            {
                // The delay is read anew for each piece, so a test can change it on an open
                // connection. A piece is written before the next is read, which keeps the bytes in
                // order.
                await Task.Delay(DelayMs);
                await client.GetStream().WriteAsync(bytes.AsMemory(0, count));
            }
            await there;
        }

        public void Dispose() => gate.Dispose();
    }
}
