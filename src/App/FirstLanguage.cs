using Client;
using Engine;

namespace App;

/// <summary>What the game speaks before the player has chosen a language.</summary>
static class FirstLanguage
{
    static bool IsChosen => Preferences.Has(GameLanguageInternal.LanguageSettingKey);

    /// <summary>The game takes Chinese where it does not know the device's language. Desktops mostly mean English by that.</summary>
    static ELanguage? OfDesktop => DeviceLocale.Name.Split('-')[0] == "ms" ? ELanguage.MA
        : GameLanguageInternal.Instance.getSystemLanguage() is SystemLanguage.English or SystemLanguage.Hebrew or SystemLanguage.Unknown ? ELanguage.EN : null;

    /// <param name="code">The language that the command line asks for, from now on.</param>
    public static void Choose(string? code)
    {
        if (code is not null) GameLanguageInternal.Instance.forceSetLan(Of(code));
        else if (!IsChosen && OfDesktop is { } language) Preferences.SetInt(GameLanguageInternal.LanguageSettingKey, (int)language);
        GameLanguageInternal.Instance.init();
    }

    /// <summary>Speaks it without keeping it: the folder for that is closed, or another game's.</summary>
    public static void Borrow(string? code)
    {
        GameLanguageInternal.Instance.init();
        if ((code is not null ? Of(code) : IsChosen ? null : OfDesktop) is not { } language) return;
        AppConfig.Language = language;
        Locale.Code = GameLanguageManager.Instance.getLanShort(language, true);
    }

    static ELanguage Of(string code) => Enum.GetValues<ELanguage>().First(language => GameLanguageManager.Instance.getLanShort(language, true) == code);
}
