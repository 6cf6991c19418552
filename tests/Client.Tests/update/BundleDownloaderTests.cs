using Engine;

namespace Client.Tests.Update;

public class BundleDownloaderTests : UpdateFixture
{
    const string Url = ContentServer.Address + "/large";

    static string folder => App.DataFolder + "/large/";

    public BundleDownloaderTests()
    {
        Server.Put("large", "0123456789"u8.ToArray());
        Configure("NEED_UPDATE=0;", "[HOST]");
        Update();
    }

    string LoadText => Screen.Child("par/parBg/LoadingTextLable").Get<UILabel>()!.Text;

    [Theory]
    [InlineData("", "/large")]
    [InlineData("01234", "/large from 5")]
    public void Download_without_a_manager_resumes_the_existing_file(string earlier, string request)
    {
        if (earlier.Length > 0) FileUtils.saveFile(folder + "file.dltemp", earlier);
        BundleDownloader.Init(Url, folder, "file", 10, true);
        Run();
        Assert.Equal("0123456789", File.ReadAllText(folder + "file"));
        Assert.Equal([request], Server.Requests);
        Assert.Equal("Download complete", LoadText);
    }

    [Fact]
    public void Failed_download_can_be_retried()
    {
        Server.IsMissing = _ => true;
        BundleDownloader.Init(Url, folder, "file", 10, true);
        WaitFor(() =>
        {
            BundleDownloader.DownLoadLoop();
            return Launcher.isAlertShow();
        });
        Server.IsMissing = _ => false;
        Click("Bottom/BtnOK");
        Run();
        Assert.True(File.Exists(folder + "file"));
    }

    [Fact]
    public void Download_text_follows_the_devices_download_manager()
    {
        var status = "2";
        JavaBridge.SetHandler("StartDownLoad", _ => 1);
        JavaBridge.SetHandler("GetDownLoadStatus", _ => status);
        BundleDownloader.Init(Url, folder, "file", 10, true);
        foreach (var (next, text) in new[]
        {
            ("2", "Waiting for the network…"), ("3@1", "Waiting for the network…"), ("3@1024@2048", "Downloading:1.00M/2.00M"),
            ("1@1024@2048", "Paused:1.00M/2.00M"), ("1", "Paused"), ("4", "Download complete"),
        })
        {
            status = next;
            for (var frame = 0; frame < 35; frame++)
            {
                BundleDownloader.DownLoadLoop();
                World.Step();
            }
            Assert.Equal(text, LoadText);
        }
        Assert.True(BundleDownloader.isComplete());
        JavaBridge.Reset();
    }

    void Run() => WaitFor(() =>
    {
        BundleDownloader.DownLoadLoop();
        return BundleDownloader.isComplete();
    });
}
