namespace Client;

/// <summary>The texts of the game by their keys, in the current language.</summary>
public sealed class LanguageManager : BaseManager<LanguageManager>
{
    /// <summary>The text of a key with the arguments in its places; empty when there is no such text.</summary>
    public string getLanStr(string? key, params object?[]? args)
    {
        var word = localization.Instance.Find(key)?.word ?? "";
        return Insert(AppConfig.Language == ELanguage.AR ? ArabicText.Shape(word) : word, args);
    }

    /// <summary>The same as it is written, for places that prepare Arabic themselves.</summary>
    public string getLanStrNoProcArabic(string? key, params object?[]? args) =>
        Insert(localization.Instance.Find(key)?.word ?? "", args);

    static string Insert(string text, object?[]? args) => text.Length == 0 || args is not { Length: > 0 } ? text : string.Format(text, args);
}
