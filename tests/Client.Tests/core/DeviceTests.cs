using Engine;

namespace Client.Tests.Core;

public class DeviceTests : GameFixture
{
    readonly GamePerformance performance = new();

    bool Shadows => World.Service<RenderScene>().Quality.Shadows;

    public override void Dispose()
    {
        Screen.Dpi = 96;
        JavaBridge.Reset();
        base.Dispose();
    }

    [Theory]
    // Each case has the quality level, the screen's width, height and dpi, and the expected width and height of the image.
    [InlineData(2, 1920, 1080, 96, 1332, 750)]
    [InlineData(1, 1280, 721, 96, 1278, 720)]
    [InlineData(3, 2560, 1440, 400, 2560, 1440)]
    [InlineData(3, 2560, 1440, 411, 1920, 1080)]
    [InlineData(2, 1334, 750, 96, 1334, 750)]
    public void Quality_level_limits_the_resolution(int level, int width, int height, float dpi, int newWidth, int newHeight)
    {
        Screen.SetResolution(width, height);
        Screen.Dpi = dpi;
        performance.setLevel(level, false);
        Assert.Equal((newWidth, newHeight), performance.GetResolution());
    }

    [Fact]
    public void Players_quality_setting_applies_unless_the_low_level_is_forced()
    {
        performance.InitLevel();
        Assert.Equal((2, 2), (performance.GetLevel(), Preferences.GetInt(GamePerformance.QUALITYSAVE)));
        Preferences.SetInt(GamePerformance.QUALITYSAVE, 3);
        Preferences.SetInt("performancekey", 1);
        performance.InitLevel();
        Assert.Equal((1, false, true, 5), (performance.GetLevel(), Shadows, performance.IsPatricelRestrict, performance.MaxPlayerNumInWorld));
        var changes = 0;
        performance.OnPerformanceChangeCall = () => changes++;
        performance.reset();
        Assert.Equal((3, true, true, 1), (performance.GetLevel(), Shadows, performance.IsUseLUT, changes));
    }

    [Fact]
    public void Android_callbacks_are_found_by_name()
    {
        var events = new List<string>();
        new Node("any").Add<AndroidBridge>().setShareCallBack(events.Add);
        JavaBridge.SendMessage(AndroidBridge.NodeName, nameof(AndroidBridge.fb_share_callback), "1");
        JavaBridge.SendMessage(AndroidBridge.NodeName, nameof(AndroidBridge.fb_invit_callback), "nobody listens");
        Assert.Equal(["1"], events);
        Assert.Empty(Errors);
        JavaBridge.SendMessage(AndroidBridge.NodeName, "nothing", "");
        Assert.Single(Errors);
    }

    [Fact]
    public void Device_ID_comes_from_the_first_available_source()
    {
        Assert.Equal(("", UtilsGame.MD5Encrypt(SystemInfo.DeviceId)), (DeviceUtils.getAdId(), UtilsGame.getUUID()));
        JavaBridge.SetHandler("android.provider.Settings$Secure.getString", arguments => "android " + arguments[0]);
        var android = UtilsGame.MD5Encrypt("android ANDROID_ID");
        // The request for the phone's ID first fails, then returns nothing, and then returns an ID.
        Assert.Equal((false, true), (UtilsGame.generateDeviceUniqueIdentifier(true) == android, UtilsGame.generateDeviceUniqueIdentifier(false) == android));
        JavaBridge.SetHandler("android.telephony.TelephonyManager.getDeviceId", _ => null);
        Assert.Equal((true, false), (UtilsGame.generateDeviceUniqueIdentifier(true) == android, UtilsGame.generateDeviceUniqueIdentifier(false) == android));
        JavaBridge.SetHandler("android.telephony.TelephonyManager.getDeviceId", _ => "phone");
        Assert.Equal(UtilsGame.MD5Encrypt("phone"), UtilsGame.generateDeviceUniqueIdentifier(true));
    }

    [Fact]
    public void Device_upload_tries_all_hosts_until_one_responds()
    {
        ConfigFileParser.Instance.parseWithFileContent("[HOST]\ng = a.example,b.example,c.example;");
        HostUtilInternal.parserHost();
        var hosts = new List<string>();
        WebCall.Transport = new FakeWebServer(request =>
        {
            hosts.Add(request.RequestUri!.Host);
            return new HttpResponseMessage(hosts.Count < 3 ? System.Net.HttpStatusCode.BadGateway : System.Net.HttpStatusCode.OK);
        });
        Entry.Node.Add<WebLoader>();
        DeviceUtils.isUpload = false;
        DeviceUtils.sendToGm("http://b.example/up", false, "7");
        Assert.True(SpinWait.SpinUntil(() => { World.Step(); return DeviceUtils.isUpload; }, TimeSpan.FromSeconds(10)));
        Assert.Equal(["b.example", "c.example", "a.example"], hosts);
        Assert.Equal("1", Preferences.GetString("update_device_info_key7"));
        ConfigFileParser.Instance.deleteSection("HOST");
        HostUtilInternal.parserHost();
    }
}
