using System.Text;
using Engine;

namespace Client.Tests.Update;

public class UpdateTests : UpdateFixture
{
    [Fact]
    public void Only_new_priority_files_are_downloaded_at_startup()
    {
        InstallContent("10", ("bundle.json+", "old"), ("ui/own", "own"));
        Server.Publish("11", ("bundle.json+", "new"), ("ui/own", "own"), ("ui/first+", "first"), ("ui/later", "later"));
        Update();
        Assert.Equal("bundle.json=new ui/first=first ui/own=own", Content);
        Assert.Equal(["/version", "/11/files.json"], Server.Requests[..2]);
        Assert.Equal(4, Server.Requests.Count);

        RestartProgram();
        Assert.Equal(["/version"], Server.Requests);

        Server.Publish("12", ("bundle.json+", "new"), ("ui/first+", "changed"), ("ui/later", "changed too"));
        RestartProgram();
        Assert.Equal("bundle.json=new ui/first=changed", Content);
        Assert.Equal(3, Server.Requests.Count);
        Assert.Equal("1.0.0.12", Manager.GetCurLocalVersionShow());
        Assert.False(Directory.Exists(StagedContent.Folder));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Bundle_that_arrives_during_the_update_is_kept()
    {
        Assert.Equal(("NO VERSION", "1.1"), (Manager.GetCurLocalVersion(), Manager.GetCurLocalVersionShow()));
        InstallContent("10", ("a", "a"));
        Server.Publish("11", [.. Enumerable.Range(0, 40).Select(i => ($"ui/{i}+", $"{i}")), ("late", "late")]);
        Start();
        WaitFor(() =>
        {
            // Reports a finished download, as the game does for bundles that are not needed at the start.
            Manager.hookFileDownloadSuccess("late");
            return Launcher.State >= LauncherState.ELoadAssembly;
        });
        Assert.NotNull(Manager.LocalVersionDetail.getValue("late"));
        Assert.NotNull(Manager.LocalVersionDetail.getValue("ui/39"));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Silent_download_is_retried()
    {
        InstallContent("10", ("bundle.json+", "old"));
        Server.Publish("11", ("bundle.json+", "new"));
        var silences = 0;
        Server.IsUnresponsive = path => path.EndsWith("/bundle.json") && silences++ == 0;
        (var usual, WebCall.IdleTimeout) = (WebCall.IdleTimeout, TimeSpan.FromSeconds(0.1));
        try
        {
            Update();
        }
        finally
        {
            WebCall.IdleTimeout = usual;
        }
        Assert.Equal(("bundle.json=new", 2), (Content, silences));
    }

    [Theory]
    [InlineData("big=2;small=11", VersionState.BIG_VERSION_UPDATE)]
    [InlineData("big=0;small=11", VersionState.WAIT_SERVER_UPDATE)]
    [InlineData("big=1.0.0;small=09", VersionState.WAIT_SERVER_UPDATE)]
    [InlineData("big = 1.0.0 ; small = 11 ; url", VersionState.UPDATE_FINISH)]
    [InlineData("1.0.0", VersionState.ERROR)]
    public void Versions_are_compared_as_texts(string server, VersionState expected)
    {
        InstallContent("10", ("a", "a"));
        Server.Publish("11", ("a", "a"));
        Server.Put("version", Encoding.UTF8.GetBytes(server));
        Start();
        WaitFor(() => Manager.State == expected);
    }

    [Fact]
    public void Server_with_older_content_is_asked_again_after_a_minute()
    {
        InstallContent("10", ("a", "a"));
        Server.Publish("09", ("a", "a"));
        Start();
        WaitFor(() => Manager.State == VersionState.WAIT_SERVER_UPDATE);
        Server.Publish("10", ("a", "a"));
        World.Run(59 * Clock.FramesPerSecond);
        Assert.Single(Server.Requests);
        World.Run(2 * Clock.FramesPerSecond);
        WaitFor(() => Launcher.State >= LauncherState.ELoadAssembly);
    }

    /// <summary>The part after the dot is a digest of everything that must fit the code.</summary>
    [Theory]
    [InlineData("10.aa", "11.bb", VersionState.WAIT_SERVER_UPDATE)]
    [InlineData("11.bb", "10.aa", VersionState.WAIT_SERVER_UPDATE)]
    [InlineData("10", "11.bb", VersionState.WAIT_SERVER_UPDATE)]
    [InlineData("10.aa", "11.aa", VersionState.UPDATE_FINISH)]
    [InlineData("11.aa", "10.aa", VersionState.UPDATE_FINISH)]
    public void Friends_servers_must_fit_the_games_code(string servers, string game, VersionState expected)
    {
        Configure("CONFIG_OF_TAKE_OLDER_CONTENT=1;");
        InstallContent(game, ("a", "a"));
        Server.Publish(servers, ("a", "a"));
        Start();
        WaitFor(() => Manager.State == expected);
    }

    [Fact]
    public void Player_can_return_from_newer_servers()
    {
        Configure("CONFIG_OF_TAKE_OLDER_CONTENT=1;");
        InstallContent("08.aa", ("a", "a"));
        Server.Publish("11.aa", ("a+", "newer"), ("b+", "b"));
        Update();
        Server.Publish("09.aa", ("a+", "ours"));
        RestartProgram();
        Assert.Equal("a=ours", Content);
        Assert.Equal("1.0.0.09.aa", Manager.GetCurLocalVersionShow());
    }

    [Fact]
    public void Included_content_is_used_if_updates_are_off()
    {
        Configure("NEED_UPDATE=0;");
        InstallContent("10", ("a", "a"), ("b", "b"));
        Update();
        Assert.Equal("a=a b=b", Content);
        InstallContent("11", ("a", "new"));
        RestartProgram();
        Assert.Equal("a=new b=b", Content);
        Assert.Empty(Server.Requests);
    }

    [Theory]
    [InlineData("/version", "No connection")]
    [InlineData("/first", "No connection")]
    [InlineData("version.txt", "Some files are missing or damaged")]
    [InlineData("a", "Some files are missing or damaged")]
    [InlineData("space", "There is not enough free space")]
    public void Every_update_error_explains_the_reason_and_can_be_retried(string fault, string message)
    {
        InstallContent("10", ("a", "a"));
        Server.Publish("11", ("a", "a"), ("first+", "first"));
        var file = Path.Combine(App.PackageFolder, fault);
        var sound = File.Exists(file) ? File.ReadAllText(file) : "";
        if (sound.Length > 0) File.Delete(file);
        if (fault == "space") JavaBridge.SetHandler("android.os.StatFs.getAvailableBlocks", _ => 0);
        Server.IsMissing = path => path.EndsWith(fault);
        Start();
        WaitFor(Launcher.isAlertShow);
        Assert.StartsWith(message, AlertText);

        if (sound.Length > 0) File.WriteAllText(file, sound);
        JavaBridge.Reset();
        Server.IsMissing = _ => false;
        Click("Bottom/BtnOK");
        WaitFor(() => Launcher.State >= LauncherState.ELoadAssembly);
        Assert.Equal("a=a first=first", Content);
    }

    [Fact]
    public void Wrong_file_is_never_installed_and_is_downloaded_again()
    {
        Server.Publish("10", ("a+", "old"));
        Update();
        Server.Publish("11", ("a+", "new"));
        var address = $"{Server.List.getValue("a")!.version}/a";
        Server.Put(address, ContentServer.Pack(("a", "forged")));
        Server.Requests.Clear();
        RestartProgram(isDone: false);
        WaitFor(Launcher.isAlertShow);
        Assert.Equal(11, Server.Requests.Count(path => path == "/" + address));
        Assert.Equal("a=old", Content);
        Server.Put(address, ContentServer.Pack(("../a", "forged"), ("a", "new"), ("b", "more")));
        Click("Bottom/BtnOK");
        WaitFor(() => Launcher.State >= LauncherState.ELoadAssembly);
        Assert.Equal("a=new", Content);
    }

    /// <summary>
    /// If isDamaged is true, the saved file list names a file that does not exist. Otherwise, the server now has a different list for the same
    /// version.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Outdated_file_list_is_downloaded_again(bool isDamaged)
    {
        Server.Publish("10", ("a+", "a"));
        var previous = $"/{Server.List.getValue("a")!.version}/a";
        Server.IsMissing = path => path == previous;
        Start();
        WaitFor(Launcher.isAlertShow);
        var saved = FileUtils.getSaveFilePath() + VersionManagerV2.m_RemoteVersionDetailName;
        if (isDamaged) File.WriteAllText(saved, File.ReadAllText(saved).Replace("\"a\"", "\"b\""));
        else Server.Publish("10", ("a+", "other"));
        Server.IsMissing = path => path == previous && !isDamaged;
        RestartProgram();
        Assert.Equal(isDamaged ? "a=a" : "a=other", Content);
    }

    /// <summary>A version's file list is missing. While the client tries to download it, the server publishes the next version.</summary>
    [Fact]
    public void Missing_file_list_is_replaced_by_that_of_the_next_version()
    {
        Server.Publish("10", ("a+", "former"));
        Server.IsMissing = path => path == "/10/files.json";
        Start();
        WaitFor(() => Server.Requests.Contains("/10/files.json"));
        Server.Publish("11", ("a+", "next"));
        WaitFor(() => Launcher.State >= LauncherState.ELoadAssembly);
        Assert.Equal("a=next", Content);
    }

    [Theory]
    [InlineData("link")]
    [InlineData("file")]
    [InlineData("folder in place of the file list")]
    [InlineData("folder in place of a file")]
    public void Obstacles_in_the_content_folder_are_replaced(string obstacle)
    {
        Server.Publish("10", ("ui/a+", "a"), ("ui/b+", "b"));
        Update();
        var (ui, elsewhere) = (FileUtils.getSaveFilePath() + "ui", App.DataFolder + "/elsewhere");
        switch (obstacle)
        {
            case "link":
                Directory.Move(ui, elsewhere);
                Directory.CreateSymbolicLink(ui, elsewhere);
                break;
            case "file":
                Directory.Delete(ui, recursive: true);
                File.WriteAllText(ui, "");
                break;
            case "folder in place of the file list":
                File.Delete(FileUtils.getSaveFilePath() + "files.json");
                Directory.CreateDirectory(FileUtils.getSaveFilePath() + "files.json/deep");
                break;
            default:
                File.Delete(ui + "/a");
                Directory.CreateDirectory(ui + "/a/deep");
                break;
        }
        Server.Publish("11", ("ui/a+", "new"), ("ui/b+", "b"));
        RestartProgram();
        Assert.Equal("ui/a=new ui/b=b", Content);
        if (obstacle == "link") Assert.Equal("a", File.ReadAllText(elsewhere + "/a"));
        RestartProgram();
        Assert.Equal(["/version"], Server.Requests);
    }

    /// <summary>The damaged file has the same length but one wrong character, or is a broken link.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void File_damaged_after_the_update_is_downloaded_again(bool isLink)
    {
        Server.Publish("10", ("ui/a+", "whole"), ("ui/b+", "b"));
        Update();
        var file = FileUtils.getSaveFilePath() + "ui/a";
        File.Delete(file);
        if (isLink) File.CreateSymbolicLink(file, "/nowhere/at/all");
        else File.WriteAllText(file, "whple");
        RestartProgram();
        Assert.Equal("ui/a=whole ui/b=b", Content);
        RestartProgram();
        Assert.Equal(["/version"], Server.Requests);
    }

    [Fact]
    public void Downloaded_files_are_not_downloaded_again()
    {
        Server.Publish("10", ("a+", "a"), ("b+", "b"));
        Server.IsMissing = path => path.EndsWith("/b");
        Start();
        WaitFor(Launcher.isAlertShow);
        Assert.Equal("", Content);
        Server.IsMissing = _ => false;
        RestartProgram();
        Assert.Equal("a=a b=b", Content);
        Assert.DoesNotContain(Server.Requests, path => path.EndsWith("/a"));
    }

    [Fact]
    public void Interrupted_file_download_is_resumed()
    {
        Server.Publish("10", ("a+", new string('a', 300)));
        var path = $"/{Server.List.getValue("a")!.version}/a";
        Server.CutOffLengths[path] = new Queue<int>([50, 20]);
        Update();
        Assert.Equal([path, path + " from 50", path + " from 70"], Server.Requests.Where(request => request.StartsWith(path)));
        Assert.Equal("a=" + new string('a', 300), Content);
    }

    [Theory]
    [InlineData("code.dll", true, true)]
    [InlineData("bundle.json", true, false)]
    [InlineData("bundle.json", false, true)]
    [InlineData("ui/a", false, false)]
    public void New_code_or_a_new_registry_requires_a_restart(string file, bool isFirstRun, bool needsRestart)
    {
        Server.Publish("10", ("a+", "a"));
        Update();
        if (isFirstRun) VersionManagerV2.Restore();
        Server.Publish("11", (file + "+", "new"));
        Launcher.Node.Add<VersionUpBehaviour>().onUpdateComplete = () => { };
        WaitFor(() => Manager.State == (needsRestart ? VersionState.RESTART_APP : VersionState.UPDATE_FINISH) && Content.Contains("new"));
    }

    [Fact]
    public void Some_editions_ask_before_downloading()
    {
        Configure("CONFIG_OF_PLATFORM_NAME=Brindle;");
        Server.Publish("10", ("a+", "a"));
        Start();
        WaitFor(Launcher.isAlertShow);
        Assert.Equal("New content is ready.\nDownload size:0.00MB", AlertText);
        Click("Bottom/BtnCancel");
        WaitFor(Launcher.isAlertShow);
        Assert.Equal("Leave the game?", AlertText);
        Click("Bottom/BtnCancel");
        WaitFor(Launcher.isAlertShow);
        Click("Bottom/BtnOK");
        WaitFor(() => Launcher.State >= LauncherState.ELoadAssembly);
        Assert.Equal("a=a", Content);
    }
}
