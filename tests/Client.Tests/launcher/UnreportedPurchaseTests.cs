using Engine;

namespace Client.Tests.Launcher;

/// <summary>Tests purchases that were paid in an earlier run of the program, but not yet reported to the server.</summary>
public sealed class UnreportedPurchaseTests : LauncherFixture
{
    /// <summary>Some SDKs report earlier purchases before the game has loaded its tables and created its managers.</summary>
    [Theory]
    [InlineData("Marl", "com.marl.lib.GameMiscSingleton.order")]
    [InlineData("Brindle", "com.brindle.lib.GameMiscSingleton.paid")]
    [InlineData("Orrin", "com.uvet.lib.GameMiscSingleton.paid")]
    public void Unreported_purchase_is_sent_to_the_servers_at_startup(string edition, string kept)
    {
        const string order = "tinholm.pack.3/n1/1,3,7/proof";
        CopyContent();
        Configure($"CONFIG_OF_PLATFORM_NAME={edition};", $"CONFIG_OF_CHARGE_SERVER={WebAddress}pay;", $"CONFIG_OF_SERVER_LIST_DOWNLOAD_ADDR={WebAddress}servers?v=1;");
        if (edition == "Marl") Preferences.SetString(kept, order);
        else StringUtils.SetStringArray(kept, [order]);
        Answer = static address => address.StartsWith(WebAddress + "pay", StringComparison.Ordinal) ? """{ "result": "ok", "contents": "tinholm.pack.3" }""" : ServerListJson;
        Start();
        RunUntil(() => Requests.Exists(static address => address.Contains(Uri.EscapeDataString(order))) && !Preferences.GetString(kept).Contains(order));
        RunUntil(static () => IsLoginOpen);
    }

    public override void Dispose()
    {
        ConfigFileParser.Restore();
        GameLauncher.platformName = "";
        // Restores the default platform, since the platform outlives the test and other tests expect the default one.
        PlatformManager.Instance.initPF(new Node(AndroidBridge.NodeName));
        base.Dispose();
        GC.SuppressFinalize(this);
    }
}
