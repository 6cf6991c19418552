namespace Shared;

public static class LanguageCodes
{
    /// <summary>Returns the code of a language for file names. Unknown languages use the English code.</summary>
    public static string Of(ELanguage lan) => lan switch
    {
        ELanguage.ZH_CN => "zh",
        ELanguage.ZH_TW => "tw",
        ELanguage.INA => "in",
        _ when Enum.IsDefined(lan) => lan.ToString().ToLowerInvariant(),
        _ => "en",
    };

    /// <summary>Returns the code for data files, which differs from the one above for Indonesian.</summary>
    public static string InData(ELanguage lan) => lan == ELanguage.INA ? "id" : Of(lan);
}
