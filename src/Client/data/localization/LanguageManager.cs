namespace Client;

/// <summary>The texts of the game by their keys, in the current language.</summary>
public sealed partial class LanguageManager : BaseManager<LanguageManager>
{
    /// <summary>All tables are loaded, and with them the texts.</summary>
    public static bool AreTextsReady => Global.gameProtoMgr?.isInitComplete() == true && Global.languageMgr is not null;

    /// <summary>The text of a key with the arguments in its places; empty when there is no such text.</summary>
    public string getLanStr(string? key, params object?[]? args)
    {
        var word = Word(key);
        return Insert(GameLanguageManager.Instance.isArabic() ? ArabicText.Shape(word) : word, args);
    }

    /// <summary>The same as it is written, for places outside the game that show Arabic in their own way.</summary>
    public string getLanStrNoProcArabic(string? key, params object?[]? args) => Insert(Word(key), args);

    [ForScripts] public bool isEngVer() => false;

    static string Word(string? key) => localization.Instance.Find(key)?.word ?? "";

    /// <summary>A text whose places do not fit the arguments is shown as it stands.</summary>
    static string Insert(string text, object?[]? args)
    {
        if (text.Length == 0 || args is not { Length: > 0 }) return text;
        try
        {
            return string.Format(AmountFormat.Instance, text, args);
        }
        catch (FormatException)
        {
            LoggerHelper.Error($"\"{text}\" has places for other arguments than these {args.Length}");
            return text;
        }
    }
}
