using Engine;

namespace Client.Tests.Core;

public class WebLoaderTests : GameFixture
{
    readonly List<string?> results = [];
    readonly WebLoader loader;

    public WebLoaderTests() => loader = Entry.Node.Add<WebLoader>();

    void Load(string url, float seconds = 10) => loader.load(url, call => results.Add(call.Text), error => results.Add("error " + error), seconds);

    [Fact]
    public void Response_is_available_only_during_its_callback()
    {
        File.WriteAllText(Path.Combine(App.PackageFolder, "a.txt"), "text");
        var url = "file:///" + App.PackageFolder + "/a.txt";
        loader.load(url, _ => results.Add(loader.getRequest(url)!.Text), null, 10);
        Assert.Equal(["text"], results);
        Assert.Null(loader.getRequest(url));
    }

    [Fact]
    public void Response_that_has_already_arrived_counts_despite_the_timeout()
    {
        File.WriteAllText(Path.Combine(App.PackageFolder, "a.txt"), "text");
        Load("file:///" + App.PackageFolder + "/a.txt", 0);
        Assert.Equal(["text"], results);
    }

    /// <summary>Texts such as server lists and notices are kept in memory as a whole, so an endless response could fill the memory.</summary>
    [Fact]
    public void Text_downloads_have_a_size_limit()
    {
        foreach (var size in (int[])[1 << 20, (1 << 20) + 1])
        {
            WebCall.Transport = new FakeWebServer(_ => new HttpResponseMessage { Content = new StringContent(new string('a', size)) });
            loader.loadText("http://game.example/", call => results.Add($"{call.Bytes.Length}"), error => results.Add(error), 10);
            WaitForWebCalls();
            World.Run(5);
        }
        Assert.Equal([$"{1 << 20}", $"the response has more than {1 << 20} bytes"], results);
    }

    [Fact]
    public void Silent_request_times_out_in_game_time()
    {
        WebCall.Transport = new WebCallTests.Silence();
        Load("http://game.example/", 0.5f);
        Global.schedulerMgr.pauseGame();
        RunSeconds(2);
        Assert.Empty(results);
        Global.schedulerMgr.resumeGame();
        RunSeconds(1);
        Assert.Equal(["error "], results);
        Assert.Null(loader.getRequest("http://game.example/"));
    }

    /// <summary>The query contains the account and a signature, which must not be in the log.</summary>
    [Fact]
    public void Address_that_does_not_answer_is_logged_without_its_query()
    {
        WebCall.Transport = new WebCallTests.Silence();
        Load("http://game.example/login?account=Wren", 0.5f);
        RunSeconds(1);
        var log = WrittenLog.Of(DataFolder);
        Assert.Contains("http://game.example/login: no answer in time", log);
        Assert.DoesNotContain("Wren", log);
    }
}
