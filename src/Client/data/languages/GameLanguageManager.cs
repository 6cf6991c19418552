namespace Client;

/// <summary>Chooses one of the available languages when the game starts, and changes the language when the player selects a different one.</summary>
public sealed class GameLanguageManager
{
    const float TimeLimit = 10;
    const int IsOpenFlag = 1;

    public static ELanguage DefaultLan = ELanguage.ZH_CN;

    /// <summary>Whether <see cref="init"/> chooses a language. If false, the language and the player's stored choice stay as they are.</summary>
    public static bool isOpen = true;

    public readonly string LanguageSettingKey = GameLanguageInternal.LanguageSettingKey;

    /// <summary>
    /// The preference that stores the player's chosen language while this language is unavailable. The game uses the language again as soon as it
    /// becomes available.
    /// </summary>
    const string ClosedLanguageKey = "ClosedLanguageKey";

    static GameLanguageManager? m_instance;

    ELanguage m_currentLan = DefaultLan;
    ELanguage switchLan;

    public static GameLanguageManager Instance => m_instance ??= new GameLanguageManager();

    public ELanguage Lan => m_currentLan;

    public bool isArabic() => m_currentLan == ELanguage.AR;
    [ForScripts] public bool isChineseLan() => m_currentLan is ELanguage.ZH_CN or ELanguage.ZH_TW;

    /// <summary>Whether months and days are written as numbers.</summary>
    public bool isSpecialDateFormat() => true;

    public bool isInit() => Preferences.Has(LanguageSettingKey);

    /// <summary>Chooses the language at the start, after the table of languages is loaded.</summary>
    public void init()
    {
        if (GameLanguageInternal.Instance.IsForceSet)
        {
            m_currentLan = AppConfig.Language;
            return;
        }
        if (!isOpen) return;
        var chosen = isInit() ? (ELanguage)Preferences.GetInt(ClosedLanguageKey, Preferences.GetInt(LanguageSettingKey)) : DeviceLanguage.ToGameLanguage(getSystemLanguage(), getUnknownLanguage());
        setLan(new[] { chosen, ELanguage.EN }.FirstOrDefault(IsAvailable, DefaultLan));
        if (chosen != m_currentLan) Preferences.Store(ClosedLanguageKey, (int)chosen);
        GameLanguageInternal.Instance.init();
    }

    public void setLan(ELanguage lan)
    {
        Preferences.Delete(ClosedLanguageKey);
        m_currentLan = lan;
        Locale.Code = LanguageCodes.InData(lan);
        Preferences.Store(LanguageSettingKey, (int)lan);
    }

    /// <summary>
    /// Stores a new language and loads the launcher's texts in this language. All other texts only change after a restart, which the caller must
    /// start.
    /// </summary>
    public void switchLanguage(ELanguage lan, Action? onSuccess)
    {
        var isRead = lan == m_currentLan;
        // Stores the language even if it is already the current one. This replaces an earlier choice of a language that is unavailable now.
        // Otherwise, the game would switch to that language as soon as it becomes available.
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

    /// <summary>Returns the code of a language for file names. Data files use a different code for Indonesian than the launcher's files.</summary>
    public string getLanShort(ELanguage lan, bool isData) =>
        isData ? LanguageCodes.InData(lan) : LanguageCodes.Of(lan);

    public string getConfigExtPath(ELanguage lan) => FileUtils.getAppFilePath(FileUtils.getConfigExtPath(lan));

    /// <summary>Loads the launcher's texts in a language, or in the default language if that fails.</summary>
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

    internal static bool IsAvailable(ELanguage lan) => mutil_language_setting.Instance.FindById((int)lan)?.isopen == IsOpenFlag;

    internal static void Reset() => m_instance = null;
}
