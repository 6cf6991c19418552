using System.Net;
using System.Net.Sockets;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.Extensions.DependencyInjection;

namespace StandIn;

/// <summary>
/// Takes the place of the game server, its push channel, its web services and the content server: one host with two
/// ports that only this machine reaches.
/// </summary>
public sealed class StandInHost : IAsyncDisposable
{
    /// <summary>Log files are the largest that clients send.</summary>
    const int LargestRequest = 16 * 1024 * 1024;

    readonly WebApplication web;

    StandInHost(WebApplication web, GameServer server, Ports ports) => (this.web, Server, Ports) = (web, server, ports);

    public GameServer Server { get; }
    public Ports Ports { get; }

    /// <summary>Starts the servers on the ports of the last time when these are free, so that clients find them again.</summary>
    /// <param name="folder">Where everything is kept that the servers know.</param>
    /// <param name="survivesPowerCuts">See <see cref="Store"/>.</param>
    /// <param name="known">See <see cref="GameData"/>.</param>
    public static async Task<StandInHost> StartAsync(string folder, Content content, TimeProvider? clock = null, Action<string>? log = null, bool survivesPowerCuts = true, GameData? known = null)
    {
        var store = new Store(Path.Combine(folder, "state"), survivesPowerCuts);
        var ports = store.GetSpare<Ports>(Ports.Name);
        var server = new GameServer(store, new GameData(content, folder, known), clock ?? TimeProvider.System, log ?? (_ => { }));
        StandInHost? host = null;
        if (ports.AreSound) host = await TryStart(server, ports);
        host ??= await Start(server, new Ports());
        server.Run(game => game.Store.GetSpare<Ports>(Ports.Name).Take(host.Ports));
        return host;
    }

    public async ValueTask DisposeAsync()
    {
        // Open push channels would hold up a gentle end, and all that matters has been stored.
        using var now = new CancellationTokenSource(TimeSpan.Zero);
        await web.StopAsync(now.Token);
        Server.End();
        await web.DisposeAsync();
    }

    /// <summary>None when somebody else has taken a port since, or the system keeps it for itself.</summary>
    static async Task<StandInHost?> TryStart(GameServer server, Ports ports)
    {
        try
        {
            return await Start(server, ports);
        }
        catch (Exception e) when (e is IOException or SocketException)
        {
            return null;
        }
    }

    static async Task<StandInHost> Start(GameServer server, Ports ports)
    {
        ListenOptions? webPort = null, pushPort = null;
        // The other builders take settings from the folder in which the game was started, and watch all that lies below it: for minutes, when that is a full disk.
        // This one would look for that folder, which may be gone.
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions { ContentRootPath = AppContext.BaseDirectory });
        builder.Services.AddRoutingCore().AddSingleton(server).AddSingleton<PushServer>();
        builder.WebHost.UseKestrelCore().ConfigureKestrel(options =>
        {
            options.AddServerHeader = false;
            options.Limits.MaxRequestBodySize = LargestRequest;
            options.Listen(IPAddress.Loopback, ports.Web, port => webPort = port);
            options.Listen(IPAddress.Loopback, ports.Push, port => (pushPort = port).UseConnectionHandler<PushServer>());
        });
        var web = builder.Build();
        WebServer.Map(web, server);
        try
        {
            await web.StartAsync();
        }
        catch
        {
            await web.DisposeAsync();
            throw;
        }
        return new StandInHost(web, server, new Ports { Web = webPort!.IPEndPoint!.Port, Push = pushPort!.IPEndPoint!.Port });
    }
}

public sealed class Ports
{
    public const string Name = "ports";

    public int Web;
    public int Push;

    /// <summary>There were others before, and they can be such.</summary>
    public bool AreSound => Web is > 0 and <= IPEndPoint.MaxPort && Push is > 0 and <= IPEndPoint.MaxPort;

    public string WebAddress => $"http://127.0.0.1:{Web}";

    public void Take(Ports other) => (Web, Push) = (other.Web, other.Push);
}
