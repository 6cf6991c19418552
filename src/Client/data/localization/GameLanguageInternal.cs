namespace Client;

/// <summary>The launcher's view of the language, before any table is loaded.</summary>
public sealed class GameLanguageInternal
{
    public static GameLanguageInternal Instance { get; } = new();

    /// <summary>The code of a language in file names. Unknown ones read English.</summary>
    public string getLanShort(ELanguage lan) => lan switch
    {
        ELanguage.ZH_CN => "zh",
        ELanguage.ZH_TW => "tw",
        ELanguage.INA => "in",
        _ when Enum.IsDefined(lan) => lan.ToString().ToLowerInvariant(),
        _ => "en",
    };
}
