namespace Client;

/// <summary>The language of the launcher, which runs before the game's tables are loaded.</summary>
public sealed class GameLanguageInternal
{
    public const string LanguageSettingKey = "LanguageSettingKey";

    static GameLanguageInternal? m_instance;

    ELanguage m_currentLan = ELanguage.ZH_CN;

    public static GameLanguageInternal Instance => m_instance ??= new GameLanguageInternal();

    /// <summary>Whether the launcher has set a language that replaces the player's choice.</summary>
    public bool IsForceSet { get; private set; }

    /// <summary>
    /// Whether to use the device's language if the player has not chosen a language. If false, the launcher keeps its default language.
    /// </summary>
    public bool isOpen = true;

    /// <summary>
    /// Uses the language that the player has chosen, or else the device's language. Does not store the device's language as the player's choice.
    /// </summary>
    public void init()
    {
        if (Preferences.Has(LanguageSettingKey)) m_currentLan = (ELanguage)Preferences.GetInt(LanguageSettingKey);
        else if (isOpen) m_currentLan = DeviceLanguage.ToGameLanguage(getSystemLanguage(), getUnknownLanguage());
        AppConfig.Language = m_currentLan;
        Locale.Code = LanguageCodes.InData(m_currentLan);
    }

    /// <summary>Replaces the player's choice and stores the new language.</summary>
    public void forceSetLan(ELanguage lan)
    {
        IsForceSet = true;
        if (lan != AppConfig.Language) AppConfig.Language = m_currentLan = lan;
        Locale.Code = LanguageCodes.InData(lan);
        Preferences.Store(LanguageSettingKey, (int)lan);
    }

    public string getLanShort(ELanguage lan) => LanguageCodes.Of(lan);

    public SystemLanguage getSystemLanguage() => DeviceLanguage.Current;
    public ELanguage getUnknownLanguage() => ELanguage.ZH_CN;
    public string getISO3Language() => DeviceLanguage.Iso3Code;

    /// <summary>Resets the language. For tests, which start the game many times in one process.</summary>
    internal static void Reset()
    {
        m_instance = null;
        Locale.Code = "en";
    }
}
