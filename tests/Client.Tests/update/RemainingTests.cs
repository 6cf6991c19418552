using Client.Tests.Assets;
using Engine;
using Pictures;

namespace Client.Tests.Update;

/// <summary>Tests for files that are not needed at the start and are downloaded while the game runs.</summary>
public class RemainingTests : AssetFixture
{
    readonly ContentServer server = new();
    readonly List<int> states = [];
    readonly List<ulong> done = [];

    public RemainingTests()
    {
        VersionManagerV2.Restore();
        WebCall.Transport = server;
        AppConfig.IS_NEED_UPDATE = true;
        GameInterface.sceneAssetMgr = Assets;
        GameLauncher.setCDNUrl(ContentServer.Address);
        Entry.Node.Add<WebLoader>();
        server.Publish("1", ("ui/first+", "first"), ("ui/later", "later"), ("ui/last", "last"));
        Updater.RemoteVersionDetail = server.List;
        Updater.LocalVersionDetail.fileInfoDict["ui/first"] = server.List.getValue("ui/first")!;
        Updater.forceFinish();
        Downloads.StateListener += states.Add;
        Downloads.ProgressListener += (now, _) => done.Add(now);
    }

    static VersionManagerV2 Updater => VersionManagerV2.Instance;
    static DownloadResManager Downloads => DownloadResManager.Instance;
    static ResLoadTipsWnd Window => (ResLoadTipsWnd)PopWindowManager.Instance.getWndByname("ResLoadTipsWnd")!;
    static string Title => Window.Node.Child("actionnode/titlenode/titleLb").Get<UILabel>()!.Text;

    [Fact]
    public void Remaining_files_download_during_the_game_and_are_then_no_longer_offered()
    {
        Assert.True(Downloads.canDownLoadRes());
        Assert.True(Downloads.startDownload());
        Assert.False(Downloads.startDownload());
        Assert.False(Downloads.canDownLoadRes());
        WaitFor(() => !Downloads.IsDownload);
        Assert.Equal([DownloadResManager.DOWNLOAD_START, DownloadResManager.DOWNLOAD_SUCCESS], states);
        Assert.Equal((0UL, (ulong)server.List.getValue("ui/later")!.size + server.List.getValue("ui/last")!.size), (done[0], done[^1]));
        Assert.Equal("later last", $"{File.ReadAllText(Saved("ui/later"))} {File.ReadAllText(Saved("ui/last"))}");
        Assert.False(Downloads.canDownLoadRes());
        VersionManagerV2.ForceDestroy();
        Assert.False(Updater.checkRemainFilesSize(out _, out _));
    }

    [Fact]
    public void Files_of_a_stopped_download_are_kept()
    {
        Downloads.startDownload();
        WaitFor(() => File.Exists(Saved("ui/later")));
        Downloads.stopDownload();
        Downloads.stopDownload();
        Assert.Equal([DownloadResManager.DOWNLOAD_START, DownloadResManager.DOWNLOAD_STOP], states);
        server.Requests.Clear();
        Downloads.startDownload();
        WaitFor(() => !Downloads.IsDownload);
        Assert.Equal($"/{server.List.getValue("ui/last")!.version}/ui/last", server.Requests.Single());
    }

    [Theory]
    [InlineData("Bottom/BtnMid", true)]
    [InlineData("closeBtn", false)]
    public void Download_window_offers_the_files_shows_progress_and_allows_a_retry(string button, bool restarts)
    {
        LoadGameTables();
        Downloads.test();
        WaitFor(() => Window is not null);
        Assert.Equal("More to download", Title);
        server.IsMissing = path => path.EndsWith("/last");
        Press("actionnode/downBtn");
        Assert.Equal("Downloading…", Title);
        WaitFor(() => DialogManager.Instance.TopDialog is not null);
        Assert.Equal("The network is not answering. Check it and try again.", DialogManager.Instance.TopDialog!.Args.info);
        Assert.Equal(11, server.Requests.Count(path => path.EndsWith("/last")));
        // After a failure, closing the message does the same as its button.
        ClickDialog("closeBtn");
        Assert.Equal("More to download", Title);
        server.IsMissing = _ => false;
        Press("actionnode/downBtn");
        WaitFor(() => DialogManager.Instance.TopDialog is not null);
        var isRestarted = false;
        JavaBridge.SetHandler("RestartApp", _ => isRestarted = true);
        ClickDialog(button);
        Assert.Equal((restarts, restarts), (isRestarted, App.IsQuitting));
    }

    [Fact]
    public void Screenshot_of_the_download_window() => PictureTest.Run(() =>
    {
        World.Enter();
        using var screen = PictureTest.Open(World);
        LoadGameTables();
        GameTemplates.Shared.Create("UI/Login/LoginBg");
        AddPictures();
        Downloads.test();
        WaitFor(() => Window is not null);
        screen.Run(20, PictureTest.FileOf("rest-offer"));
        server.IsUnresponsive = path => path.EndsWith("/last");
        Press("actionnode/downBtn");
        WaitFor(() => done.Count > 1);
        RunSeconds(5.1);
        screen.Run(1, PictureTest.FileOf("rest-loading"));
    });

    void AddPictures()
    {
        AddBundle("pictures", []);
        string[] paths = [.. StringDefine.LOADING_TEX.Select(name => PathManager.Instance.getCodeLoadMat("loading/" + name))];
        WriteFiles("pictures", [.. paths.Select(path => ("Assets/PavResources/" + path, "1334x750"))]);
        foreach (var path in paths) Register(path, "pictures");
        Directory.CreateDirectory(FileUtils.getSaveFilePath());
        File.Copy(Path.Combine(App.PackageFolder, "pictures"), Saved("pictures"));
        ReadRegistry();
    }

    void Press(string node)
    {
        World.Step();
        new Hand(World).Click(Window.Node.Child(node));
    }

    void ClickDialog(string button = "Bottom/BtnMid")
    {
        new Hand(World).Click(DialogManager.Instance.TopDialog!.Node.Child("actionnode/shownode/" + button));
        WaitFor(() => DialogManager.Instance.TopDialog is null);
    }

    void WaitFor(Func<bool> isReached)
    {
        Assert.True(SpinWait.SpinUntil(() =>
        {
            World.Step();
            return isReached();
        }, TimeSpan.FromSeconds(10)), $"timed out in state {Updater.State}: {Updater.Error} {string.Join(' ', server.Requests)} {string.Join('\n', Errors)}");
    }

    public override void Dispose()
    {
        GameLauncher.setCDNUrl("");
        JavaBridge.Reset();
        VersionManagerV2.Restore();
        base.Dispose();
    }
}
