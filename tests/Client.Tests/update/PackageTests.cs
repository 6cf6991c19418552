namespace Client.Tests.Update;

/// <summary>Tests for downloading all content of a version as one archive.</summary>
public class PackageTests : UpdateFixture
{
    public PackageTests()
    {
        Configure("CONFIG_OF_NEED_PART_DOWNLOAD=1;");
        InstallContent("10", ("a+", "a"));
        (string, string)[] content = [("a+", "a"), ("b", "b"), ("c", "c")];
        Server.Publish("10", content);
        Server.PublishPackage("10", content);
    }

    string PackagePath => FileUtils.getSaveFilePath() + "Tmp/10_part.tmp";

    [Fact]
    public void Package_is_downloaded_once()
    {
        FileUtils.saveFile(FileUtils.getSaveFilePath() + "Tmp/09_part.tmp", "old");
        Update();
        Assert.Equal("a=a b=b c=c", Content);
        Assert.Equal(["/version", "/10/files.json", "/10_part.zip", "/10_part.zip"], Server.Requests);
        Server.Publish("11", ("a", "a"), ("d", "d"));
        RestartProgram();
        Assert.Equal("a=a d=d", Content);
        Assert.Equal(3, Server.Requests.Count);
    }

    [Fact]
    public void Interrupted_package_download_is_resumed()
    {
        var whole = Server.Get("/10_part.zip")!;
        FileUtils.saveFile(PackagePath, whole[..100]);
        Update();
        Assert.Contains("/10_part.zip from 100", Server.Requests);
        Assert.Equal("a=a b=b c=c", Content);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Damaged_package_is_downloaded_again(bool isWhole)
    {
        var whole = Server.Get("/10_part.zip")!;
        if (isWhole) Server.Put("10_part.zip", ContentServer.Pack(("b", "forged"), ("files.json", System.Text.Encoding.UTF8.GetString(Server.List.Write()))));
        else FileUtils.saveFile(PackagePath, new byte[whole.Length]);
        Start();
        WaitFor(Launcher.isAlertShow);
        Assert.StartsWith("No connection", AlertText);
        Assert.Equal("a=a", Content);
        Server.Put("10_part.zip", whole);
        Click("Bottom/BtnOK");
        WaitFor(() => Launcher.State >= LauncherState.ELoadAssembly);
        Assert.Equal("a=a b=b c=c", Content);
    }

    [Fact]
    public void Missing_package_is_reported()
    {
        Server.IsMissing = path => path.EndsWith("_part.zip");
        Start();
        WaitFor(Launcher.isAlertShow);
        Assert.Equal((VersionState.ERROR, VersionError.NETWORK_ERROR), (Manager.State, Manager.Error));
    }
}
