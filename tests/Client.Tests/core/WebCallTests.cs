using System.Net;
using System.Net.Sockets;
using Engine;

namespace Client.Tests.Core;

public class WebCallTests : GameFixture
{
    HttpRequestMessage? lastRequest;
    string lastBody = "";

    internal sealed class Silence : HttpMessageHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
        {
            await Task.Delay(Timeout.Infinite, cancel);
            throw new InvalidOperationException();
        }
    }

    void Serve(HttpStatusCode status, string body) => WebCall.Transport = new FakeWebServer(request =>
    {
        lastRequest = request;
        lastBody = request.Content?.ReadAsStringAsync().Result ?? "";
        return new HttpResponseMessage(status) { Content = new StringContent(body), Headers = { { "X-Mark", "yes" } } };
    });

    static WebCall Finish(WebCall request)
    {
        request.Send();
        Assert.True(SpinWait.SpinUntil(() => request.IsDone, TimeSpan.FromSeconds(10)));
        return request;
    }

    [Fact]
    public void Responses_arrive_with_their_headers()
    {
        Serve(HttpStatusCode.OK, "héllo");
        var request = Finish(WebCall.Post("http://game.example/a", "body"u8.ToArray()).SetHeader("X-Key", "k"));
        Assert.Equal((null, 200, "héllo", 1f), (request.Error, request.Status, request.Text, request.Progress));
        Assert.Equal("yes", request.Headers["x-mark"]);
        Assert.Equal(("body", "k"), (lastBody, lastRequest!.Headers.GetValues("X-Key").Single()));
    }

    [Fact]
    public void Forms_carry_fields_and_files()
    {
        Serve(HttpStatusCode.OK, "");
        Finish(WebCall.PostForm("http://game.example/form", ("role", "7")).AddFile("log", "log.zip", "zipped"u8.ToArray()));
        Assert.Contains("name=role", lastBody);
        Assert.Contains("filename=log.zip", lastBody);
        Assert.Contains("zipped", lastBody);
    }

    [Fact]
    public void Errors_and_timeouts_give_an_error_message()
    {
        Serve(HttpStatusCode.NotFound, "page");
        var missing = Path.Combine(DataFolder, "missing");
        Assert.Equal("HTTP 404", Finish(WebCall.Get("http://game.example/b").Into(missing)).Error);
        Assert.False(File.Exists(missing));
        WebCall.Transport = new Silence();
        Assert.Contains("too long", Finish(WebCall.Get("http://game.example/c").SetTimeout(0.05)).Error);
        Assert.NotNull(Finish(WebCall.Get("no address")).Error);
        Assert.NotNull(Finish(WebCall.Post("http://game.example:port/", [])).Error);
        WebCall.Transport = new SocketsHttpHandler();
        Assert.NotNull(Finish(WebCall.Get("localhost:8080/x")).Error);
        WebCall.Transport = new FakeWebServer(_ => throw new InvalidDataException("damaged"));
        Assert.Equal("damaged", Finish(WebCall.Get("http://game.example/e")).Error);
    }

    [Fact]
    public void Silent_servers_and_endless_responses_are_aborted()
    {
        WebCall.IdleTimeout = TimeSpan.FromSeconds(0.1);
        try
        {
            WebCall.Transport = new FakeWebServer(_ => new HttpResponseMessage(HttpStatusCode.OK) { Content = new StreamContent(new Stalled("half"u8.ToArray())) });
            Assert.Contains("too long", Finish(WebCall.Get("http://game.example/silent").UseIdleTimeout()).Error);
        }
        finally
        {
            WebCall.IdleTimeout = TimeSpan.FromSeconds(60);
        }
        WebCall.Transport = new FakeWebServer(_ => new HttpResponseMessage(HttpStatusCode.OK) { Content = new StreamContent(new Endless()) });
        var flood = Finish(WebCall.Get("http://game.example/endless"));
        Assert.Contains($"more than {WebCall.MaxBytesInMemory} bytes", flood.Error);
        Assert.Empty(flood.Bytes);
        Assert.Contains("more than 1000 bytes", Finish(WebCall.Get("http://game.example/endless").SetMaxLength(1000)).Error);
    }

    sealed class Endless : MemoryStream
    {
        public override ValueTask<int> ReadAsync(Memory<byte> destination, CancellationToken cancel = default) => new(destination.Length);
    }

    [Fact]
    public void Data_received_before_the_timeout_is_kept()
    {
        WebCall.Transport = new FakeWebServer(_ => new HttpResponseMessage(HttpStatusCode.OK) { Content = new StreamContent(new Stalled("half"u8.ToArray())) });
        var request = Finish(WebCall.Get("http://game.example/slow").SetTimeout(0.2));
        Assert.Equal("half", request.Text);
        Assert.Contains("too long", request.Error);
    }

    sealed class Stalled(byte[] bytes) : MemoryStream(bytes)
    {
        public override async ValueTask<int> ReadAsync(Memory<byte> destination, CancellationToken cancel = default)
        {
            if (Position == Length) await Task.Delay(Timeout.Infinite, cancel);
            return await base.ReadAsync(destination, cancel);
        }
    }

    [Fact]
    public void Requests_sent_while_quitting_still_arrive()
    {
        var arrived = 0;
        WebCall.Transport = new Slow(() => arrived++);
        App.Quitting += () => WebCall.Post("http://game.example/exit", []).Send();
        App.Quit();
        Assert.Equal(1, arrived);
    }

    sealed class Slow(Action arrive) : HttpMessageHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
        {
            await Task.Delay(50, cancel);
            arrive();
            return new HttpResponseMessage(HttpStatusCode.OK);
        }
    }

    [Theory]
    [InlineData(HttpStatusCode.PartialContent, "first second")]
    // With the status OK, the server ignores the requested range and sends the whole file again.
    [InlineData(HttpStatusCode.OK, " second")]
    public void Interrupted_download_is_resumed(HttpStatusCode status, string expected)
    {
        var file = Path.Combine(DataFolder, "part");
        File.WriteAllText(file, "first");
        Serve(status, " second");
        Assert.Null(Finish(WebCall.Get("http://game.example/d").From(5).Into(file, append: true)).Error);
        Assert.Equal("bytes=5-", lastRequest!.Headers.Range!.ToString());
        Assert.Equal(expected, File.ReadAllText(file));
    }

    /// <summary>
    /// A script may have replaced the method that builds the address. The address must therefore be checked when the request is sent.
    /// </summary>
    [Fact]
    public void Only_the_games_services_are_contacted_and_may_redirect()
    {
        ConfigFileParser.Instance.addValue(AppConfig.CONFIG_OF_SECTION_SETTING, AppConfig.CONFIG_OF_SERVER_LIST_DOWNLOAD_ADDR, "http://ours.example/servers?v=1");
        File.WriteAllText(Path.Combine(App.PackageFolder, "config.ini"), "keys");
        Preferences.SetString("login", "secret");
        Preferences.Save();
        AllowedServices.Restrict();
        List<string> requests = [];
        WebCall.Transport = new FakeWebServer(request =>
        {
            requests.Add($"{request.RequestUri}");
            return request.RequestUri!.Query switch
            {
                "?away" => new HttpResponseMessage(HttpStatusCode.Found) { Headers = { Location = new Uri("http://10.0.0.1/router") } },
                "?on" => new HttpResponseMessage(HttpStatusCode.Found) { Headers = { Location = new Uri("/there", UriKind.Relative) } },
                _ => new HttpResponseMessage { Content = new StringContent("""{"domain":"play.example","url":"http:\/\/pictures.example\/a"}""") },
            };
        });
        string[] closed = ["http://theirs.example/", "http://ours.example/?away", "http://play.example/", "file:///" + App.PackageFolder + "/config.ini", .. Directory.GetFiles(DataFolder)
            .Select(static file => "file:///" + file)];
        Assert.All(closed, address => Assert.NotNull(Finish(WebCall.Get(address)).Error));
        Assert.Equal(["http://ours.example/?away"], requests);
        Assert.Null(Finish(WebCall.Get("http://ours.example/?on")).Error);
        Assert.Equal("http://ours.example/there", requests[^1]);

        // Once the server list has been downloaded, requests to the addresses in it are allowed. Addresses in other pages stay blocked.
        var loader = Entry.Node.Add<WebLoader>();
        loader.load("http://ours.example/page", null, null, 10);
        World.Run(5);
        Assert.NotNull(Finish(WebCall.Get("http://play.example/")).Error);
        loader.load("http://ours.example/servers?v=1&type=", null, null, 10);
        World.Run(5);
        Assert.Null(Finish(WebCall.Get("http://play.example/")).Error);
        Assert.Null(Finish(WebCall.Get("http://pictures.example/a")).Error);
        ConfigFileParser.Restore();
    }

    /// <summary>Many players use a proxy, which could not reach a server on the player's own machine.</summary>
    [Fact]
    public void Servers_on_this_machine_are_contacted_without_a_proxy()
    {
        var machines = HttpClient.DefaultProxy;
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        _ = Answer(server);
        try
        {
            // Sets a proxy that does not exist, so that any request through the proxy fails.
            HttpClient.DefaultProxy = new WebProxy("http://127.0.0.1:9");
            WebCall.Transport = null;
            Assert.Equal("here", Finish(WebCall.Get($"http://127.0.0.1:{((IPEndPoint)server.LocalEndpoint).Port}/")).Text);
            Assert.NotNull(Finish(WebCall.Get("http://game.example/")).Error);
        }
        finally
        {
            HttpClient.DefaultProxy = machines;
        }
    }

    static async Task Answer(TcpListener server)
    {
        using var client = await server.AcceptTcpClientAsync();
        await client.GetStream().ReadAtLeastAsync(new byte[1000], 1);
        await client.GetStream().WriteAsync("HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nhere"u8.ToArray());
    }

    [Fact]
    public void File_addresses_reach_only_the_games_own_folders()
    {
        File.WriteAllText(Path.Combine(App.PackageFolder, "config.ini"), "settings");
        Assert.Equal("settings", Finish(WebCall.Get("file:///" + App.PackageFolder + "/config.ini")).Text);
        Assert.NotNull(Finish(WebCall.Get("file:///" + App.PackageFolder + "/none")).Error);
        Assert.Contains("outside", Finish(WebCall.Get("file:///" + DataFolder + "/../other")).Error);
    }
}
