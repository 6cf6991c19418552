using System.Net;
using System.Net.Sockets;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.Extensions.DependencyInjection;

namespace StandIn;

/// <summary>Runs all servers on this machine. They use two ports that other machines cannot reach.</summary>
public sealed class StandInHost : IAsyncDisposable
{
    /// <summary>Log files are the largest requests.</summary>
    const int MaxRequestBytes = 16 * 1024 * 1024;

    readonly WebApplication web;

    StandInHost(WebApplication web, GameServer server, Ports ports)
    {
        this.web = web;
        Server = server;
        Ports = ports;
    }

    public GameServer Server { get; }
    public Ports Ports { get; }

    /// <summary>Starts the servers. They use the same ports as last time if possible, so that clients find them again.</summary>
    /// <param name="folder">The folder for everything that the servers save.</param>
    /// <param name="survivesPowerCuts">See <see cref="Store"/>.</param>
    /// <param name="known">See <see cref="GameData"/>.</param>
    public static async Task<StandInHost> StartAsync(string folder, Content content, IBattleSource battles, TimeProvider? clock = null, Action<string>? log = null,
        bool survivesPowerCuts = true, GameData? known = null)
    {
        var store = new Store(Path.Combine(folder, "state"), survivesPowerCuts, log);
        try
        {
            var ports = store.Get<Ports>(Ports.Name);
            var server = new GameServer(store, new GameData(content, folder, known), battles, clock ?? TimeProvider.System, log ?? (_ => { }));
            StandInHost? host = null;
            if (ports.AreValid && (host = await TryStart(server, ports)) is null)
                log?.Invoke($"THE PORTS HAVE CHANGED, since another program uses {ports.Web} or {ports.Push}. Players on other computers need the new {StandInProcess.ConfigurationFile}.");
            host ??= await Start(server, new Ports());
            server.Run(game => game.Store.Get<Ports>(Ports.Name).Take(host.Ports));
            return host;
        }
        catch
        {
            store.Dispose();
            throw;
        }
    }

    public async ValueTask DisposeAsync()
    {
        // Stops immediately, since open push channels would delay a normal stop. Everything important has already been saved.
        using var now = new CancellationTokenSource(TimeSpan.Zero);
        await web.StopAsync(now.Token);
        Server.End();
        await web.DisposeAsync();
    }

    /// <summary>Starts the servers on two ports. Returns null if a port is in use or reserved by the system.</summary>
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
        // Uses an empty builder with a fixed path. Other builders read settings from the current folder and watch all files below it, which takes
        // minutes if this folder is the root of a disk. The path is fixed because even the empty builder would otherwise use the current folder,
        // which may no longer exist.
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions { ContentRootPath = AppContext.BaseDirectory });
        builder.Services.AddRoutingCore().AddSingleton(server).AddSingleton<PushServer>();
        builder.WebHost.UseKestrelCore().ConfigureKestrel(options =>
        {
            options.AddServerHeader = false;
            options.Limits.MaxRequestBodySize = MaxRequestBytes;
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

    /// <summary>Whether both ports are valid. Ports that were read from a file may not be.</summary>
    [JsonPropertyName("AreSound")] public bool AreValid => Web is > 0 and <= IPEndPoint.MaxPort && Push is > 0 and <= IPEndPoint.MaxPort;

    public string WebAddress => $"http://127.0.0.1:{Web}";

    public void Take(Ports other) => (Web, Push) = (other.Web, other.Push);
}
