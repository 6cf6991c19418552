using System.Collections;

namespace Client;

public sealed partial class GameLauncher
{
    const float TimeoutSeconds = 10;
    /// <summary>
    /// The pause before an address is requested again, in seconds. Without it, requests that fail immediately would be repeated many times per
    /// second.
    /// </summary>
    const float RetryWait = 0.1f;
    const int MaxAddressRequests = 6;

    // The button texts to use if the installation's text files are missing.
    const string TryAgain = "Try again", Quit = "Quit";

    WebLoader loader = null!;

    void LoadConfiguration()
    {
        m_curState = LauncherState.EWaitCfgParser;
        loader = Node.GetOrAdd<WebLoader>();
        if (Servers is { } start && !(start.IsCompleted && start.Result is null))
        {
            AwaitServers();
            return;
        }
        addLoadPercent(StepPercent);
        // In debug mode, loads the debug configuration. If it does not exist, loads the normal one. Scripts can switch on debug mode in any
        // installation, even in one without a debug configuration.
        if (DebugUtil.isDebug()) LoadSettings(AppConfig.DEBUG_CONGIF_OF_FILE_PATH, _ => LoadSettings(AppConfig.CONGIF_OF_FILE_PATH, ShowInstallationError));
        else LoadSettings(AppConfig.CONGIF_OF_FILE_PATH, ShowInstallationError);
    }

    void LoadSettings(string file, Action<string> failed) => Load(file, AppConfig.CONFIG_OF_SECTION_SETTING, () =>
    {
        ApplyLanguage();
        LoadTexts(AppConfig.Language, _ => LoadTexts(ELanguage.EN, ShowInstallationError));
    }, failed);

    void LoadTexts(ELanguage language, Action<string> failed) =>
        Load(FileUtils.getConfigExtPath(language), AppConfig.CONFIG_OF_SECTION_MESSAGE, CfgFileParserComplete, failed);

    /// <summary>
    /// The task that starts the program's local servers. Its result is null if they are running, or else the reason why they cannot start.
    /// </summary>
    public static Task<string?>? Servers { get; set; }

    /// <summary>Restarts the local servers. Returns null if they are running, or else the reason why they cannot start.</summary>
    public static Func<string?>? StartServers { get; set; }

    /// <summary>Returns the reason why the local servers have stopped and cannot be restarted. Null if there is no such problem.</summary>
    public static Func<string?>? GetServerError { get; set; }

    /// <summary>The folder that contains all player data, if the local servers store it. There is no other copy of this data.</summary>
    public static string? DataLocation { get; set; }

    /// <summary>Loads the texts for the loading screen, and then waits for the local servers, which provide the configuration.</summary>
    void AwaitServers()
    {
        Load(FileUtils.getConfigExtPath(AppConfig.Language), AppConfig.CONFIG_OF_SECTION_MESSAGE, Wait,
            _ => Load(FileUtils.getConfigExtPath(ELanguage.EN), AppConfig.CONFIG_OF_SECTION_MESSAGE, Wait, ShowInstallationError));

        void Wait() => StartCoroutine(WaitForServers());
    }

    IEnumerator WaitForServers()
    {
        setLoadText(Message(AppConfig.VERSION_MSG_SERVERS_START));
        while (!Servers!.IsCompleted) yield return null;
        setLoadText("");
        if (Servers.Result is { } fault) ShowServerError(fault);
        else m_curState = LauncherState.ECfgFileParser;
    }

    internal static string ServerErrorText(string serversFault) =>
        string.Format(Message(AppConfig.VERSION_MSG_SERVERS_FAIL).Replace("\\n", "\n"), serversFault);

    void ShowServerError(string fault) => showAlert(ServerErrorText(fault),
        Message(AppConfig.VERSION_MSG_OK_BUTTON), Message(AppConfig.VERSION_MSG_QUIT_BUTTON), () =>
        {
            Servers = Task.Run(StartServers!);
            StartCoroutine(WaitForServers());
        }, App.Quit);

    static string PathOf(string file) => file == AppConfig.CONGIF_OF_FILE_PATH ? FileUtils.getConfigPath() : FileUtils.getAppFilePath(file);

    /// <summary>Reads a file and adds its content to the configuration. If the given section is missing, the file counts as damaged.</summary>
    void Load(string file, string section, Action done, Action<string> failed)
    {
        var address = AppConfig.ASSET_FILE_HEAD + PathOf(file);
        loader.load(address, answer =>
        {
            ConfigFileParser.Instance.parseWithFileContent(answer.Text, file);
            if (ConfigFileParser.Instance.getAll(section) is null)
            {
                failed(file);
                return;
            }
            addLoadPercent(StepPercent);
            done();
        }, _ => failed(file), TimeoutSeconds);
    }

    internal static string QuitButton => Button(AppConfig.VERSION_MSG_QUIT_BUTTON, Quit);

    static string Button(string key, string otherwise) => ProgramTexts.Find(key) is { Length: > 0 } text ? text : otherwise;

    void ShowInstallationError(string file)
    {
        LoggerHelper.Error($"{file} cannot be read; the game needs it to start");
        showAlert(ProgramTexts.Of(AppConfig.VERSION_MSG_DAMAGED, file), Button(AppConfig.VERSION_MSG_OK_BUTTON, TryAgain), QuitButton, () => m_curState = LauncherState.ECfgFileParser, App.Quit);
    }

    void CfgFileParserComplete()
    {
        HostUtilInternal.parserHost();
        AllowedServices.Restrict();
        ApplyLanguage();
        checkiOSReview("");
        platformName = Setting(AppConfig.CONFIG_OF_PLATFORM_NAME);
        ShowBuild();
    }

    /// <summary>Sets the language if the player cannot choose it. This is the case in builds that are made for a single country.</summary>
    static void ApplyLanguage()
    {
        if (Setting(AppConfig.CONFIG_OF_MUTIL_LANGUAGE_OFF) != "1") return;
        var language = Setting(AppConfig.CONFIG_OF_DEFAULT_LANGUAGE);
        if (int.TryParse(language, out var number)) ForceLanguage((ELanguage)number);
        else if (language.Length > 0) LoggerHelper.Error($"{AppConfig.CONFIG_OF_DEFAULT_LANGUAGE} is not a number: {language}");
        else if (Setting(AppConfig.CONFIG_OF_PLATFORM_NAME) == "Orrin") ForceLanguage(OrrinLanguage);
    }

    /// <summary>
    /// Sets the language regardless of the player's choice. Only Chinese versions keep a choice: the one between traditional and simplified
    /// characters.
    /// </summary>
    static void ForceLanguage(ELanguage language)
    {
        var stored = (ELanguage)Preferences.GetInt(GameLanguageInternal.LanguageSettingKey);
        GameLanguageInternal.Instance.forceSetLan(IsChinese(language) && IsChinese(stored) ? stored : language);

        static bool IsChinese(ELanguage language) => language is ELanguage.ZH_CN or ELanguage.ZH_TW;
    }

    static ELanguage OrrinLanguage =>
        GameLanguageInternal.Instance.getSystemLanguage() == SystemLanguage.ChineseSimplified ? ELanguage.ZH_CN : ELanguage.ZH_TW;

    /// <summary>Asks a web service whether an app store is reviewing this version. The launcher only continues after a response.</summary>
    void checkiOSReview(string lastReviewUrl)
    {
        m_curState = LauncherState.EWaitReviewCheck;
        var service = Setting(AppConfig.CONFIG_OF_REVIEW_FLAG_URL);
        if (service.Length == 0)
        {
            GetCDNUrl("", 0);
            return;
        }
        var address = lastReviewUrl.Length == 0 ? service : HostUtilInternal.switchUrl(lastReviewUrl);
        var request = $"{address}?type=android&build={App.Version}";
        loader.loadText(request, answer =>
        {
            isIOSReview = answer.Text == "yes";
            LoggerHelper.Info("checkR===========>" + answer.Text);
            GetCDNUrl("", 0);
        }, _ => DelayCall(RetryWait, () => checkiOSReview(address)), TimeoutSeconds);
    }

    /// <summary>Requests the address of the content server. Uses the default address if several hosts do not answer.</summary>
    void GetCDNUrl(string lastUrl, int loop)
    {
        AppConfig.CdnUrl = Setting(AppConfig.CONFIG_OF_DEFAULT_CDN_URL);
        var address = lastUrl.Length == 0 ? Setting(AppConfig.CONFIG_OF_GET_CDN_URL) : HostUtilInternal.switchUrl(lastUrl);
        if (address.Length == 0 || loop >= MaxAddressRequests)
        {
            m_curState = LauncherState.ESdkInit;
            return;
        }
        loader.loadText(address, answer =>
        {
            if (answer.Text.StartsWith("http", StringComparison.Ordinal)) AppConfig.CdnUrl = answer.Text + Setting(AppConfig.CONFIG_OF_DEFAULT_CDN_PATH);
            m_curState = LauncherState.ESdkInit;
        }, _ => DelayCall(RetryWait, () => GetCDNUrl(address, loop + 1)), TimeoutSeconds);
    }
}
