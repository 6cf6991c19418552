using Client;
using Engine;

namespace App;

/// <summary>Sets the game's language before the player has chosen one.</summary>
static class FirstLanguage
{
    static bool IsChosen => Preferences.Has(GameLanguageInternal.LanguageSettingKey);

    /// <summary>
    /// The default language on desktops: Malay on Malay devices, and English if the device's language is English or not supported. In these cases,
    /// the game would otherwise choose Chinese. In all other cases, this is null, and the game uses the device's language.
    /// </summary>
    static ELanguage? DesktopDefault => DeviceLocale.Name.Split('-')[0] == "ms" ? ELanguage.MA
        : GameLanguageInternal.Instance.getSystemLanguage() is SystemLanguage.English or SystemLanguage.Hebrew or SystemLanguage.Unknown ? ELanguage.EN : null;

    /// <param name="code">The language from the command line, which is saved as the player's choice. Null if there is none.</param>
    public static void Choose(string? code)
    {
        if (code is not null) GameLanguageInternal.Instance.forceSetLan(Of(code));
        else if (!IsChosen && DesktopDefault is { } language) Preferences.SetInt(GameLanguageInternal.LanguageSettingKey, (int)language);
        GameLanguageInternal.Instance.init();
    }

    /// <summary>
    /// Sets the language without saving it. Used for error messages if the data folder is not accessible or another game is using it.
    /// </summary>
    public static void UseTemporarily(string? code)
    {
        Preferences.Load();
        GameLanguageInternal.Instance.init();
        if ((code is not null ? Of(code) : IsChosen ? null : DesktopDefault) is not { } language) return;
        AppConfig.Language = language;
        Locale.Code = GameLanguageManager.Instance.getLanShort(language, true);
    }

    static ELanguage Of(string code) => Enum.GetValues<ELanguage>().First(language => GameLanguageManager.Instance.getLanShort(language, true) == code);
}
