namespace Client;

/// <summary>The language of the game: the choice at the start, held against the languages that are open, and its change.</summary>
public sealed class GameLanguageManager
{
    const float TimeLimit = 10;
    const int IsOpenFlag = 1;

    public static ELanguage DefaultLan = ELanguage.ZH_CN;

    /// <summary>Off leaves the language and the stored choice as they are.</summary>
    public static bool isOpen = true;

    public readonly string LanguageSettingKey = GameLanguageInternal.LanguageSettingKey;

    /// <summary>What the player reads as soon as it is open again.</summary>
    const string ClosedLanguageKey = "ClosedLanguageKey";

    static GameLanguageManager? m_instance;

    ELanguage m_currentLan = DefaultLan;
    ELanguage switchLan;

    public static GameLanguageManager Instance => m_instance ??= new GameLanguageManager();

    public ELanguage Lan => m_currentLan;

    public bool isArabic() => m_currentLan == ELanguage.AR;
    [ForScripts] public bool isChineseLan() => m_currentLan is ELanguage.ZH_CN or ELanguage.ZH_TW;

    /// <summary>Months and days are written as numbers.</summary>
    public bool isSpecialDateFormat() => true;

    /// <summary>A choice is stored.</summary>
    public bool isInit() => Preferences.Has(LanguageSettingKey);

    /// <summary>The choice at the start, once the table of languages is there.</summary>
    public void init()
    {
        if (GameLanguageInternal.Instance.IsForceSet)
        {
            m_currentLan = AppConfig.Language;
            return;
        }
        if (!isOpen) return;
        var chosen = isInit() ? (ELanguage)Preferences.GetInt(ClosedLanguageKey, Preferences.GetInt(LanguageSettingKey)) : DeviceLanguage.ToGame(getSystemLanguage(), getUnknownLanguage());
        setLan(new[] { chosen, ELanguage.EN }.FirstOrDefault(IsAvailable, DefaultLan));
        if (chosen != m_currentLan)
        {
            Preferences.SetInt(ClosedLanguageKey, (int)chosen);
            Preferences.Save();
        }
        GameLanguageInternal.Instance.init();
    }

    public void setLan(ELanguage lan)
    {
        Preferences.Delete(ClosedLanguageKey);
        m_currentLan = lan;
        Locale.Code = CodeOf(lan);
        Preferences.SetInt(LanguageSettingKey, (int)lan);
        Preferences.Save();
    }

    /// <summary>
    /// Stores another language and loads the launcher's texts in it. All other texts change when the game restarts, which
    /// is the caller's to do.
    /// </summary>
    public void switchLanguage(ELanguage lan, Action? onSuccess)
    {
        var isRead = lan == m_currentLan;
        // Whoever takes the one that he reads means it, too: no closed one comes back.
        setLan(lan);
        if (isRead && onSuccess is not null)
        {
            onSuccess();
            return;
        }
        resetConfig(lan, onSuccess);
        switchLan = lan;
    }

    public ELanguage GetSwitchLan() => switchLan;

    /// <summary>The code of a language in the files of data.</summary>
    internal static string CodeOf(ELanguage lan) => Instance.getLanShort(lan, true);

    /// <summary>The code of a language in file names. Data call Indonesian otherwise than the launcher's files do.</summary>
    public string getLanShort(ELanguage lan, bool isData) =>
        isData && lan == ELanguage.INA ? "id" : GameLanguageInternal.Instance.getLanShort(lan);

    public string getConfigExtPath(ELanguage lan) => FileUtils.getAppFilePath(FileUtils.getConfigExtPath(lan));

    /// <summary>Loads the launcher's texts of a language, or of the default one when those cannot be read.</summary>
    public void resetConfig(ELanguage lan, Action? onSuccess) =>
        LoadConfig(lan, onSuccess, _ => LoadConfig(DefaultLan, onSuccess, error => LoggerHelper.Error($"{getConfigExtPath(DefaultLan)}: {error}")));

    void LoadConfig(ELanguage lan, Action? onSuccess, Action<string?> onError)
    {
        var url = AppConfig.ASSET_FILE_HEAD + getConfigExtPath(lan);
        WebLoader.Instance.load(url, answer =>
        {
            ConfigFileParser.Instance.parseWithFileContent(answer.Text, getConfigExtPath(lan));
            onSuccess?.Invoke();
        }, onError, TimeLimit);
    }

    public SystemLanguage getSystemLanguage() => DeviceLanguage.Current;
    public ELanguage getUnknownLanguage() => DeviceLanguage.IsMalay ? ELanguage.MA : DefaultLan;
    public string getISO3Language() => DeviceLanguage.Iso3Code;

    [ForScripts] public bool SupportMutilLan() =>
        Setting(AppConfig.CONFIG_OF_MUTIL_LANGUAGE_OFF) != "1";

    /// <summary>Players can use the language.</summary>
    internal static bool IsAvailable(ELanguage lan) => mutil_language_setting.Instance.FindById((int)lan)?.isopen == IsOpenFlag;

    /// <summary>For tests, which start many times in one process.</summary>
    internal static void Restore() => m_instance = null;
}
