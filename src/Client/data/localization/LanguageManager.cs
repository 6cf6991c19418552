namespace Client;

public sealed partial class LanguageManager : BaseManager<LanguageManager>
{
    public const string LocalizationFile = "localization.txt";
    public const string CHINESE_SIMPLE = "ChineseSimple";
    public const string ENGLISH = "English";

    public static byte[] LocalizationBytes = [];
    public static bool isEnglistVersion;

    /// <summary>Whether all tables are loaded, including the texts.</summary>
    public static bool AreTextsReady => Global.gameProtoMgr?.isInitComplete() == true && Global.languageMgr is not null;

    public LanguageManager()
    {
        Localization.loadFunction = loadFunction;
        initLanguageSetting(CHINESE_SIMPLE);
    }

    /// <summary>Returns the text of a key with the arguments inserted. Empty if there is no such text.</summary>
    public string getLanStr(string? key, params object?[]? args)
    {
        var text = TextOf(key);
        return Insert(GameLanguageManager.Instance.isArabic() ? ArabicText.Normalize(text) : text, args);
    }

    /// <summary>
    /// Returns the text of a key without the changes for Arabic. Used for texts that are displayed outside the game, where Arabic is handled
    /// differently.
    /// </summary>
    public string getLanStrNoProcArabic(string? key, params object?[]? args) => Insert(TextOf(key), args);

    [ForScripts] public bool isEngVer() => false;

    /// <summary>Returns the interface toolkit's own texts, for <see cref="Localization"/>.</summary>
    public byte[] loadFunction(string path) => LocalizationBytes;

    public void initLanguageSetting(string language)
    {
        Localization.language = language;
        isEnglistVersion = language.EndsWith(ENGLISH, StringComparison.Ordinal);
        LocalizationBytes = [];
    }

    /// <summary>Logs the keys whose texts differ between the interface toolkit and the game's table. Only developers use this.</summary>
    public void test()
    {
        foreach (var (key, columns) in Localization.dictionary)
        {
            if (localization.Instance.Find(key) is not { } row) LoggerHelper.Debug(key + " not find in table");
            else if (columns.Length < 2) LoggerHelper.Debug(key + " en not find");
            else if (columns[1] != row.word) LoggerHelper.Debug($"{key} not match txt:{columns[1]} table:{row.word}");
        }
    }

    static string TextOf(string? key) => localization.Instance.Find(key)?.word ?? "";

    /// <summary>Inserts the arguments into a text. Returns the text unchanged if its placeholders do not match the arguments.</summary>
    static string Insert(string text, object?[]? args)
    {
        if (text.Length == 0 || args is not { Length: > 0 }) return text;
        try
        {
            return string.Format(AmountFormat.Instance, text, args);
        }
        catch (FormatException)
        {
            LoggerHelper.Error($"the placeholders of \"{text}\" do not match its {args.Length} arguments");
            return text;
        }
    }
}
