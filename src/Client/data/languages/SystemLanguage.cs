/*
 * Works out the device's language and maps it to an ELanguage for GameLanguageManager, whose init
 * asks for it only when no choice is stored. Current tries the locale name first and, if that
 * gives Unknown, the three-letter code from Java. ToGameLanguage converts the result and returns
 * the caller's fallback for a language without a case of its own. The caller picks that fallback
 * with IsMalay, because SystemLanguage has no member for Malay.
 */
namespace Client;

public enum SystemLanguage
{
    Unknown, Arabic, Chinese, ChineseSimplified, ChineseTraditional, Dutch, English, French, German, Hebrew, Indonesian,
    Italian, Japanese, Korean, Polish, Portuguese, Russian, Spanish, Thai, Turkish, Vietnamese,
}

/// <summary>Reads the device's language, and converts it to a language of the game.</summary>
static class DeviceLanguage
{
    /// <summary>The three-letter codes of Indonesian and Hebrew. Phones report these two languages only by their codes.</summary>
    const string IndonesianCode = "ind", HebrewCode = "heb";

    /// <summary>
    /// ISO 639-2 gives Malay two codes, so either one has to count.
    /// </summary>
    static readonly string[] malayCodes = ["may", "msa"];

    public static SystemLanguage Current
    {
        get
        {
            var language = ReportedLanguage;
            // A recognised locale name ends the search, so Java is asked only when no case of
            // ReportedLanguage matches.
            if (language != SystemLanguage.Unknown) return language;
            var code = Iso3Code;
            // Without an answer from Java the code is empty and matches neither prefix, so the
            // result stays Unknown.
            return code.StartsWith(IndonesianCode, StringComparison.Ordinal) ? SystemLanguage.Indonesian
                : code.StartsWith(HebrewCode, StringComparison.Ordinal) ? SystemLanguage.Hebrew
                : SystemLanguage.Unknown;
        }
    }

    /// <summary>The three-letter code of the phone's language. Empty on other devices.</summary>
    public static string Iso3Code =>
        JavaBridge.TryCall("java.util.Locale.getISO3Language", out var code) ? code as string ?? "" : "";

    /// <summary>
    /// For the name ms-MY with the code msa, Current is Unknown; only this test still tells Malay
    /// from other unknown languages.
    /// </summary>
    public static bool IsMalay => malayCodes.Any(code => Iso3Code.StartsWith(code, StringComparison.Ordinal));

    /// <summary>
    /// Plain zh must come after the cases that check the second part, or it would take their names
    /// too. Only that second part decides: zh-Hant-HK gives ChineseTraditional, zh-Hans-HK gives
    /// ChineseSimplified, and zh alone gives Chinese. The match is case-sensitive and needs hyphens
    /// between the parts.
    /// </summary>
    static SystemLanguage ReportedLanguage => DeviceLocale.Name.Split('-') switch
    {
        ["ar", ..] => SystemLanguage.Arabic,
        ["zh", "TW" or "HK" or "MO" or "Hant", ..] => SystemLanguage.ChineseTraditional,
        ["zh", "CN" or "SG" or "Hans", ..] => SystemLanguage.ChineseSimplified,
        ["zh", ..] => SystemLanguage.Chinese,
        ["nl", ..] => SystemLanguage.Dutch,
        ["en", ..] => SystemLanguage.English,
        ["fr", ..] => SystemLanguage.French,
        ["de", ..] => SystemLanguage.German,
        ["he", ..] => SystemLanguage.Hebrew,
        ["id", ..] => SystemLanguage.Indonesian,
        ["it", ..] => SystemLanguage.Italian,
        ["ja", ..] => SystemLanguage.Japanese,
        ["ko", ..] => SystemLanguage.Korean,
        ["pl", ..] => SystemLanguage.Polish,
        ["pt", ..] => SystemLanguage.Portuguese,
        ["ru", ..] => SystemLanguage.Russian,
        ["es", ..] => SystemLanguage.Spanish,
        ["th", ..] => SystemLanguage.Thai,
        ["tr", ..] => SystemLanguage.Turkish,
        ["vi", ..] => SystemLanguage.Vietnamese,
        _ => SystemLanguage.Unknown,
    };

    /// <summary>
    /// Converts the device's language to a language of the game. If the game does not have the device's language, returns the second argument.
    /// </summary>
    public static ELanguage ToGameLanguage(SystemLanguage language, ELanguage otherwise) => language switch
    {
        SystemLanguage.Arabic => ELanguage.AR,
        SystemLanguage.Korean => ELanguage.KO,
        SystemLanguage.Japanese => ELanguage.JA,
        SystemLanguage.French => ELanguage.FR,
        SystemLanguage.Russian => ELanguage.RU,
        SystemLanguage.German => ELanguage.DE,
        SystemLanguage.Turkish => ELanguage.TR,
        SystemLanguage.Spanish => ELanguage.ES,
        SystemLanguage.Portuguese => ELanguage.PT,
        SystemLanguage.Chinese or SystemLanguage.ChineseSimplified => ELanguage.ZH_CN,
        SystemLanguage.ChineseTraditional => ELanguage.ZH_TW,
        SystemLanguage.Indonesian => ELanguage.INA,
        SystemLanguage.Vietnamese => ELanguage.VN,
        SystemLanguage.Thai => ELanguage.TH,
        SystemLanguage.Italian => ELanguage.IT,
        SystemLanguage.Dutch => ELanguage.DU,
        SystemLanguage.Polish => ELanguage.PO,
        _ => otherwise,
    };
}
