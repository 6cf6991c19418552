using System.Net;
using Engine;

namespace Client.Tests.Assets;

public class WebTextureTests : GameFixture
{
    readonly Server server = new();

    public WebTextureTests()
    {
        WebCall.Transport = server;
        World.SetService<Graphics>(new PlainGraphics());
        Entry.Node.Add<WebLoader>();
    }

    [Fact]
    public void Web_image_is_downloaded_once_per_session()
    {
        Assert.Equal("http://game.example/a.png", Show("http://game.example/a.png")!.Name);
        Assert.NotNull(Show("http://game.example/a.png"));
        Assert.Equal(1, server.Requests);
    }

    [Fact]
    public void Oldest_web_image_is_deleted_when_there_are_too_many()
    {
        for (var i = 0; i < 11; i++) Show($"http://game.example/{i}.png");
        Assert.Equal(10, Directory.GetFiles(LoadWebTextureManager.GetLoadTexFileDirectory()).Length);
        Assert.False(File.Exists(LoadWebTextureManager.GetLoadTexFilePath("http://game.example/0.png")));
    }

    [Fact]
    public void Two_simultaneous_requests_for_one_picture_both_get_it()
    {
        var first = RequestTexture("http://game.example/a.png");
        var second = RequestTexture("http://game.example/a.png");
        Wait(() => first.Source is not null && second.Source is not null);
        Assert.NotNull(first.Source);
        Assert.NotNull(second.Source);
    }

    [Fact]
    public void Missing_pictures_and_destroyed_nodes_cause_no_error()
    {
        Assert.Null(Show("http://game.example/missing"));
        var destroyed = RequestTexture("http://game.example/a.png");
        destroyed.Node.DestroyNow();
        Wait(() => WebLoader.Instance.getRequest("http://game.example/a.png") is null);
        Assert.Null(destroyed.Source);
        Assert.Empty(Errors);
    }

    Picture? Show(string url)
    {
        var texture = RequestTexture(url);
        Wait(() => texture.Source is not null);
        return (Picture?)texture.Source;
    }

    static UITexture RequestTexture(string url)
    {
        var texture = new Node("Banner").Add<UITexture>();
        texture.Node.Add<LoadWebTexture>().SetData(url);
        return texture;
    }

    /// <summary>Waits in real time, since requests do not depend on the game's clock.</summary>
    void Wait(Func<bool> isDone)
    {
        for (var i = 0; i < 50 && !isDone(); i++)
        {
            WaitForWebCalls();
            World.Run(4);
        }
    }

    sealed class PlainGraphics : Graphics
    {
        public override Picture Decode(string name, byte[] file) => new(name, 8, 8);
    }

    sealed class Server : HttpMessageHandler
    {
        public int Requests { get; private set; }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
        {
            Requests++;
            var isThere = request.RequestUri!.AbsolutePath.EndsWith(".png");
            await Task.Delay(5, cancel);
            return new HttpResponseMessage(isThere ? HttpStatusCode.OK : HttpStatusCode.NotFound) { Content = new ByteArrayContent([1]) };
        }
    }
}
