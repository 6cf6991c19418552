using System.Net;
using System.Net.Sockets;
using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>Push messages and responses reach the client through different connections, so either can arrive first.</summary>
public sealed class MessageOrderTests() : ClientFixture(null, static (host, prepare) => SampleLogin.Begin(AddSlowProxy(host), prepare))
{
    const int Ticket = 3101, LateMs = 300;

    static SlowProxy? proxy;

    static StandInHost AddSlowProxy(StandInHost host)
    {
        proxy = new SlowProxy(host.Ports.Push);
        host.Server.Run(game => game.Ports.Push = proxy.Port);
        return host;
    }

    [Theory]
    [InlineData(ResourceTypeDefine.GOLD, true)]
    [InlineData(ResourceTypeDefine.GOLD, false)]
    [InlineData(Ticket, true)]
    [InlineData(Ticket, false)]
    public void Late_message_does_not_overwrite_newer_values(int thing, bool areNewsSlow)
    {
        // Takes away the tickets, so that inviting a hero costs gold.
        if (thing != Ticket) Change(static role => role.Pay(Ticket, (int)role.Count(Ticket)));
        SpinUntil(() => IsOnline && HasConfirmedEverything, "no push channel");
        if (areNewsSlow) proxy!.DelayMs = LateMs;
        else WebCall.Transport = new SlowResponses(Task.CompletedTask);

        if (areNewsSlow) Change(role => role.Give(thing, 1));
        var before = CountOf(thing);
        NetWorkManager.Instance.SendMsg(new bar_draw_c2s(1, 0), isLock: true, needKey: true);
        SpinUntil(() => CountOf(thing) < before, "the server did not handle the request");
        if (!areNewsSlow) Change(role => role.Give(thing, 1));

        SpinUntil(() => HasConfirmedEverything && !NetWorkManager.Instance.IsWaiting, "some messages or responses are still pending");
        World.Run(5);
        Assert.Equal(CountOf(thing), ItemUtil.getItemNum(thing));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Pushed_update_on_a_new_connection_does_not_overtake_a_response(bool isConnected)
    {
        Change(static role => role.Pay(Ticket, (int)role.Count(Ticket)));
        SpinUntil(() => IsOnline && HasConfirmedEverything, "no push channel");
        var network = NetWorkManager.Instance;
        if (!isConnected)
        {
            network.recv_tcp_server_disconnect_s2c(new tcp_server_disconnect_s2c("a test"));
            SpinUntil(() => !IsOnline && !WebCall.HasActiveRequests, "the channel stays");
        }
        var previous = Channel;
        var isSaid = new TaskCompletionSource();
        WebCall.Transport = new SlowResponses(isSaid.Task);
        var before = CountOf(ResourceTypeDefine.GOLD);
        network.SendMsg(new bar_draw_c2s(1, 0), isLock: true, needKey: true);
        SpinUntil(() => CountOf(ResourceTypeDefine.GOLD) < before, "the server did not handle the request");

        network.NorTcpConnect("127.0.0.1", (ushort)Servers.Host.Ports.Push);
        SpinUntil(() => Channel is { } channel && channel != previous, "no new push channel");
        Change(static role => role.Give(ResourceTypeDefine.GOLD, 1));
        isSaid.SetResult();

        SpinUntil(() => HasConfirmedEverything && !network.IsWaiting, "some messages or responses are still pending");
        World.Run(5);
        Assert.Equal(CountOf(ResourceTypeDefine.GOLD), ItemUtil.getItemNum(ResourceTypeDefine.GOLD));
    }

    PushChannel? Channel => Servers.Host.Server.Run(game => game.Channels.GetValueOrDefault(RoleId));

    long CountOf(int thing) => Servers.Host.Server.Run(game => game.Role(RoleId).Count(thing));

    bool IsOnline => Servers.Host.Server.Run(game => game.Role(RoleId).IsOnline);

    /// <summary>
    /// Whether the client has confirmed all messages and responses, and no request is pending. The tests wait for this before they change the
    /// transport, since the change would abort a pending request.
    /// </summary>
    bool HasConfirmedEverything =>
        !WebCall.HasActiveRequests && Servers.Host.Server.Run(game => game.PushQueueOf(RoleId).Items.Count == 0 && !game.AnswerTo(RoleId).IsUnderWay);

    public override void Dispose()
    {
        proxy!.Dispose();
        base.Dispose();
    }

    /// <param name="start">All responses are held back until this task has finished.</param>
    sealed class SlowResponses(Task start) : DelegatingHandler(new SocketsHttpHandler())
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
        {
            var answer = await base.SendAsync(request, cancel);
            await start.WaitAsync(cancel);
            await Task.Delay(LateMs, cancel);
            return answer;
        }
    }

    /// <summary>Forwards a connection to the push channel, and can delay the server's messages.</summary>
    sealed class SlowProxy : IDisposable
    {
        readonly TcpListener gate = new(IPAddress.Loopback, 0);

        public SlowProxy(int goal)
        {
            gate.Start();
            _ = ForwardMessages(goal);
        }

        public int Port => ((IPEndPoint)gate.LocalEndpoint).Port;

        public volatile int DelayMs;

        async Task ForwardMessages(int goal)
        {
            using var client = await gate.AcceptTcpClientAsync();
            using var servers = new TcpClient("127.0.0.1", goal);
            var there = ForwardRequests(client, servers);
            var bytes = new byte[1 << 16];
            while (await servers.GetStream().ReadAsync(bytes) is > 0 and var count)
            {
                await Task.Delay(DelayMs);
                await client.GetStream().WriteAsync(bytes.AsMemory(0, count));
            }
            await there;
        }

        static async Task ForwardRequests(TcpClient client, TcpClient servers)
        {
            await client.GetStream().CopyToAsync(servers.GetStream());
            servers.Client.Shutdown(SocketShutdown.Send);
        }

        public void Dispose() => gate.Dispose();
    }
}
