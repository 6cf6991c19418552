namespace Client;

/// <summary>Creates the <see cref="PlatformBase"/> object for the edition of the game that is set in the configuration.</summary>
public sealed class PlatformManager
{
    static PlatformManager? m_instance;

    public static PlatformManager Instance => m_instance ??= new PlatformManager();

    public PlatformBase CurPlatform { get; private set; } = null!;

    public static string EditionName =>
        Setting(AppConfig.CONFIG_OF_PLATFORM_NAME);

    public void initPF(Node node) => CurPlatform = EditionName switch
    {
        "GPTest" => PlatformGPTest.addToScene(node),
        "GooglePlay" => PlatformGP.addToScene(node),
        "Orrin" => PlatformOrrin.addToScene(node),
        "Brindle" => PlatformBrindle.addToScene(node),
        "Marl" => PlatformMarl.addToScene(node),
        "Test" or "" => PlatformTest.addToScene(node),
        _ => CreateFallback(node),
    };

    static PlatformTest CreateFallback(Node node)
    {
        LoggerHelper.Error($"{AppConfig.CONFIG_OF_PLATFORM_NAME} names the unknown edition \"{EditionName}\", so the Test edition starts", false);
        return PlatformTest.addToScene(node);
    }

    /// <summary>Does nothing by itself. Scripts can replace this method.</summary>
    public void initCS() { }

    /// <summary>Opens the customer service page.</summary>
    public void showCS() => CurPlatform.showCS();

    public void showAccountInfo() => CurPlatform.showAccoutInfo();

    [ForScripts] public bool isOldDevice() => false;
}
