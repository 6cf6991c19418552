using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Extensions.Logging;
using StandIn;

namespace Bench;

/// <summary>
/// Measures how fast the server answers signed requests for new messages. Sends one request at a time and waits for its answer, as the game does.
/// </summary>
[Comparison("answer 100 requests over the web", "a bare echo of the same web server", aim: 1.5)]
public class ServerBench
{
    const int Requests = 100;
    const string Session = "session";

    static readonly HttpClient client = new();

    readonly string folder = Directory.CreateTempSubdirectory("servers").FullName;
    StandInHost host = null!;
    WebApplication echo = null!;
    uint sn;

    [GlobalSetup]
    public async Task Start()
    {
        await File.WriteAllTextAsync(Path.Combine(folder, "version.txt"), "version=1.0.0;content=1");
        host = await StandInHost.StartAsync(folder, new Content(folder), new Client.BattleSource());
        host.Server.Run(game =>
        {
            var account = game.Store.Get<Account>(Account.DocumentOf("player"));
            (account.Uid, account.Session) = ("player", Session);
        });
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.WebHost.ConfigureKestrel(options => options.Listen(IPAddress.Loopback, 0));
        echo = builder.Build();
        echo.MapPost("/", context => context.Request.Body.CopyToAsync(context.Response.Body));
        await echo.StartAsync();
    }

    [GlobalCleanup]
    public async Task Stop()
    {
        await host.DisposeAsync();
        await echo.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    [Benchmark]
    public Task Ours() => Post(host.Ports.WebAddress + "/web_cmd");

    [Benchmark(Baseline = true)]
    public Task Peer() => Post(echo.Urls.First());

    async Task Post(string address)
    {
        for (var i = 0; i < Requests; i++)
        {
            var batch = new HttpMsgWriter().Writer([new user_request_info_c2s("player", "1#0#0", Secrets.Digest($"1#0#0#{Session}"), ++sn)])!;
            using var answer = await client.PostAsync(address, new ByteArrayContent(batch));
            answer.EnsureSuccessStatusCode();
            await answer.Content.ReadAsByteArrayAsync();
        }
    }
}
