/*
 * Hands Localization its loader and start language when the manager is constructed. Localization
 * calls loadFunction on the first read of its dictionary and keeps the result, so
 * LocalizationBytes must be filled before that read. initLanguageSetting empties the bytes, so it
 * has to run before they are filled.
 */
namespace Client;

// Connects the interface toolkit's own texts (Localization) with the game.
public sealed partial class LanguageManager
{
    public const string LocalizationFile = "localization.txt";
    public const string CHINESE_SIMPLE = "ChineseSimple";
    public const string ENGLISH = "English";

    public static byte[] LocalizationBytes = [];
    public static bool isEnglistVersion;

    public LanguageManager()
    {
        Localization.loadFunction = loadFunction;
        initLanguageSetting(CHINESE_SIMPLE);
    }

    public byte[] loadFunction(string path) => LocalizationBytes;

    public void initLanguageSetting(string language)
    {
        Localization.language = language;
        isEnglistVersion = language.EndsWith(ENGLISH, StringComparison.Ordinal);
        LocalizationBytes = [];
    }

    /// <summary>For developers: logs the differences between the toolkit's texts and the table.</summary>
    public void test()
    {
        foreach (var (key, columns) in Localization.dictionary)
        {
            // The columns leave out the key: a line k,a,b gives a and b, and b is compared with
            // the table's word. A line k,a has one column and is logged as lacking the second.
            if (localization.Instance.Find(key) is not { } row) LoggerHelper.Debug(key + " not find in table");
            else if (columns.Length < 2) LoggerHelper.Debug(key + " en not find");
            else if (columns[1] != row.word) LoggerHelper.Debug($"{key} not match txt:{columns[1]} table:{row.word}");
        }
    }
}
