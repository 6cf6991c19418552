using System.IO.Compression;
using System.Net;
using Engine;

namespace Client.Tests.Assets;

public class BundleTests : AssetFixture
{
    const string Path = "GameData/a.txt";

    readonly Server server = new();
    readonly List<object?> loaded = [];
    readonly VersionFile entry = new() { size = 2048, spaceSize = 10 };

    public BundleTests()
    {
        VersionManagerV2.ForceDestroy();
        AddBundle("a.bundle", ["c.bundle", "b.bundle"], Path);
        AddBundle("b.bundle", ["c.bundle"]);
        AddBundle("c.bundle", []);
        ReadRegistry();
        WebCall.Transport = server;
    }

    ResourceManager.BundleInfo Bundle => Registry.Bundles["a.bundle"];

    [Fact]
    public void Bundle_dependencies_are_listed_once()
    {
        var needed = new List<ResourceManager.BundleInfo>();
        Registry.getBundleByResName(Path, needed);
        Assert.Equal(["a.bundle", "c.bundle", "b.bundle"], needed.Select(bundle => bundle.bundleName));
    }

    [Fact]
    public void Damaged_bundle_is_downloaded_again()
    {
        Directory.CreateDirectory(FileUtils.getSaveFilePath());
        File.WriteAllText(Saved("a.bundle"), "no bundle");
        ResourceManager.Restore();
        ReadRegistry();
        Assert.Equal(ResourceManager.ResStatu.READY, Bundle.Statu);
        Load();
        World.Run(10);
        Assert.Equal(Path, ((TextAsset)loaded[0]!).Text);
        Assert.Equal(File.ReadAllBytes(System.IO.Path.Combine(App.PackageFolder, "a.bundle")), File.ReadAllBytes(Saved("a.bundle")));
    }

    [Fact]
    public void Damaged_bundle_headers_always_give_the_same_error()
    {
        var whole = File.ReadAllBytes(System.IO.Path.Combine(App.PackageFolder, "a.bundle"));
        var random = new Random(1);
        var file = DataFolder + "/damaged";
        for (var i = 0; i < 500; i++)
        {
            var bytes = whole.ToArray();
            for (var change = 0; change < 3; change++) bytes[random.Next(12, bytes.Length)] = (byte)random.Next(256);
            File.WriteAllBytes(file, bytes);
            try
            {
                AssetBundle.Open(file).Dispose();
            }
            catch (InvalidDataException)
            {
                // Damaged files must not cause any other exception, since callers only catch InvalidDataException.
            }
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Bundles_are_downloaded_packed_or_unpacked(bool isPacked)
    {
        Publish(isPacked);
        Load();
        WaitFor(() => loaded.Count > 0);
        Assert.Equal(Path, ((TextAsset)loaded[0]!).Text);
        Assert.Equal($"/{entry.version}/a.bundle", server.LastPath);
        Assert.Equal(isPacked, VersionManagerV2.Instance.LocalVersionDetail.getValue("a.bundle") == entry);
    }

    [Fact]
    public void Wrong_file_is_not_saved_and_is_requested_again_later()
    {
        Publish(isPacked: true);
        // Stops the game's clock, as in a paused battle. Downloads must continue.
        World.Clock.TimeScale = 0;
        var sound = server.Answer;
        server.Answer = Pack("something else"u8.ToArray());
        Load();
        WaitFor(() => Manager.getLoadStatu() != 0 && Bundle.Statu == ResourceManager.ResStatu.ERROR);
        Assert.Equal(ResourceManager.ERRNO_WEB_ERROR, Bundle.Errno);
        Assert.False(File.Exists(Saved("a.bundle")));
        server.Answer = sound;
        RunSeconds(4);
        Assert.Equal(1, server.Requests);
        RunSeconds(1.5);
        WaitFor(() => loaded.Count > 0);
        Assert.Equal(2, server.Requests);
    }

    [Fact]
    public void Valid_file_that_is_not_a_bundle_is_requested_again_later()
    {
        Publish(isPacked: false);
        server.Answer = "no bundle"u8.ToArray();
        entry.version = FileUtils.Digest(new MemoryStream(server.Answer));
        Load();
        WaitFor(() => Bundle.Statu == ResourceManager.ResStatu.ERROR);
        RunSeconds(4);
        Assert.Equal(1, server.Requests);
        Assert.False(File.Exists(Saved("a.bundle")));

        // After the third failure, the game asks the player whether to try again. It must not send any further request before the answer.
        var host = new AskingHost();
        GameInterface.netHost = host;
        for (var frame = 0; frame < 3000 && host.GoOn is null; frame++)
        {
            World.Step();
            WaitForWebCalls();
        }
        Assert.Equal(3, server.Requests);
        RunSeconds(20);
        Assert.Equal(3, server.Requests);
        host.GoOn!();
        RunSeconds(6);
        Assert.Equal(4, server.Requests);
    }

    /// <summary>
    /// The server has received new content since the game was started, and no longer has the old files. The game only finds the new files after a
    /// restart.
    /// </summary>
    [Fact]
    public void Missing_server_file_asks_the_player_to_restart()
    {
        Publish(isPacked: true);
        server.Status = HttpStatusCode.NotFound;
        var host = new AskingHost();
        GameInterface.netHost = host;
        Load();
        for (var frame = 0; frame < 3000 && host.GoOn is null; frame++)
        {
            World.Step();
            WaitForWebCalls();
        }
        Assert.NotNull(host.GoOn);
        Assert.Equal(3, server.Requests);
    }

    sealed class AskingHost : INetHost
    {
        public Action? GoOn;

        public string Account => "";
        public long Role => 0;
        public string? RelayAddress => null;
        public bool IsChangingScene => false;

        public bool AskToReconnect(Action goOn, Action leave, string? reason)
        {
            GoOn = goOn;
            return true;
        }

        public void SetScreenBlocked(bool isHeld) { }
        public void EndPushWait() { }
        public void HideReconnectQuestion() { }
        public void FindServer(string address, Action done) { }
        public void ReturnToLogin() { }
    }

    [Fact]
    public void Nothing_is_downloaded_until_there_is_free_space()
    {
        JavaBridge.SetHandler("android.os.StatFs.getAvailableBlocks", _ => 0);
        Load();
        World.Run(3);
        Assert.Equal(ResourceManager.ERRNO_WRITE_ERROR, Manager.getLoadStatu());
        JavaBridge.Reset();
        RunSeconds(6 * 3);
        Assert.Single(loaded);
    }

    /// <summary>The folder may be on a USB stick or a network drive that is unavailable for a while.</summary>
    [Fact]
    public void Download_continues_once_the_disk_is_back()
    {
        var folder = FileUtils.getSaveFilePath().TrimEnd('/');
        File.WriteAllText(folder, "no folder can be made here");
        Load();
        World.Run(3);
        File.Delete(folder);
        RunSeconds(6 * 3);
        Assert.Equal(Path, ((TextAsset)loaded.Single()!).Text);
    }

    [Fact]
    public void Download_continues_when_a_restart_stops_the_coroutines()
    {
        Publish(isPacked: true);
        Load();
        World.Run(5);
        Entry.StopAllRoutines();
        WaitFor(() => loaded.Count > 0);
        Assert.Equal(1, server.Requests);
    }

    [Fact]
    public void Download_waits_for_the_list_of_files()
    {
        AppConfig.IS_NEED_UPDATE = true;
        Load();
        World.Run(30);
        Assert.Equal(0, server.Requests);
        Publish(isPacked: true);
        WaitFor(() => loaded.Count > 0);
        Assert.Equal((1, $"/{entry.version}/a.bundle"), (server.Requests, server.LastPath));
    }

    [Theory]
    [InlineData("""{"bundle":[{"f":"../a","d":[]}],"resource":[{"p":"x","b":"../a"}]}""")]
    [InlineData("""{"bundle":[],"resource":[{"p":"x","b":"missing"}]}""")]
    public void Invalid_registry_entries_are_skipped(string registry)
    {
        Registry.initMetaOfResourceJson(registry);
        Assert.False(Registry.checkBundleExistByResName("x"));
        Assert.NotEmpty(Errors);
    }

    public override void Dispose()
    {
        VersionManagerV2.ForceDestroy();
        GameStart.setCDNUrl("");
        JavaBridge.Reset();
        base.Dispose();
    }

    void Load() => Manager.getResource(Path, loaded.Add);

    /// <summary>Makes the content server offer a newer version of a.bundle than the program has.</summary>
    void Publish(bool isPacked)
    {
        var bytes = File.ReadAllBytes(System.IO.Path.Combine(App.PackageFolder, "a.bundle"));
        server.Answer = isPacked ? Pack(bytes) : bytes;
        entry.version = FileUtils.Digest(new MemoryStream(bytes));
        var remote = new FileJsonParser();
        remote.fileInfoDict["a.bundle"] = entry;
        // Gives the bundles b and c the same version on the server as in the program, so that they are not downloaded.
        var inner = new FileJsonParser();
        foreach (var name in new[] { "b.bundle", "c.bundle" })
        {
            var digest = FileUtils.Digest(new MemoryStream(File.ReadAllBytes(System.IO.Path.Combine(App.PackageFolder, name))));
            remote.fileInfoDict[name] = inner.fileInfoDict[name] = new VersionFile { version = digest };
        }
        (VersionManagerV2.Instance.RemoteVersionDetail, VersionManagerV2.Instance.InnerVersionDetail) = (remote, inner);
        GameStart.setCDNUrl("http://content.example");
        AppConfig.IS_NEED_UPDATE = true;
    }

    static byte[] Pack(byte[] bytes)
    {
        var memory = new MemoryStream();
        using (var archive = new ZipArchive(memory, ZipArchiveMode.Create))
        {
            using var packed = archive.CreateEntry("a.bundle").Open();
            packed.Write(bytes);
        }
        return memory.ToArray();
    }

    /// <summary>Waits in real time, since requests do not depend on the game's clock.</summary>
    void WaitFor(Func<bool> isDone)
    {
        for (var i = 0; i < 200 && !isDone(); i++)
        {
            WaitForWebCalls();
            World.Run(1);
        }
        Assert.True(isDone());
    }

    sealed class Server : HttpMessageHandler
    {
        public byte[] Answer { get; set; } = [];
        public HttpStatusCode Status { get; set; } = HttpStatusCode.OK;
        public int Requests { get; private set; }
        public string LastPath { get; private set; } = "";

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
        {
            Requests++;
            LastPath = request.RequestUri!.AbsolutePath;
            await Task.Delay(10, cancel);
            return new HttpResponseMessage(Status) { Content = new ByteArrayContent(Answer) };
        }
    }
}
