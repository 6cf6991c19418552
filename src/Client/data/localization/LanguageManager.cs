namespace Client;

/// <summary>The game's texts by key, in the current language.</summary>
public sealed partial class LanguageManager : BaseManager<LanguageManager>
{
    /// <summary>Whether all tables are loaded, including the texts.</summary>
    public static bool AreTextsReady => Global.gameProtoMgr?.isInitComplete() == true && Global.languageMgr is not null;

    /// <summary>Returns the text of a key with the arguments inserted. Empty if there is no such text.</summary>
    public string getLanStr(string? key, params object?[]? args)
    {
        var word = Word(key);
        return Insert(GameLanguageManager.Instance.isArabic() ? ArabicText.Shape(word) : word, args);
    }

    /// <summary>Returns the text without the changes for Arabic. For places outside the game that display Arabic in their own way.</summary>
    public string getLanStrNoProcArabic(string? key, params object?[]? args) => Insert(Word(key), args);

    [ForScripts] public bool isEngVer() => false;

    static string Word(string? key) => localization.Instance.Find(key)?.word ?? "";

    /// <summary>Inserts the arguments into a text. Returns the text unchanged if its placeholders do not match them.</summary>
    static string Insert(string text, object?[]? args)
    {
        if (text.Length == 0 || args is not { Length: > 0 }) return text;
        try
        {
            return string.Format(AmountFormat.Instance, text, args);
        }
        catch (FormatException)
        {
            LoggerHelper.Error($"\"{text}\" does not match its {args.Length} arguments");
            return text;
        }
    }
}
