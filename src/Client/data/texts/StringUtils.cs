using System.Buffers.Binary;

namespace Client;

/// <summary>Helpers for texts: spaces, dates, the input of players, and lists of texts in the preferences.</summary>
public static class StringUtils
{
    public const string eventstart = HtmlUtils.eventstart;
    public const string evnetend = HtmlUtils.evnetend;
    public const string evnetparamend = HtmlUtils.evnetparamend;

    /// <summary>The type of the items in a stored list. So far, only lists of strings are stored.</summary>
    public enum ArrayType : byte
    {
        Float, Int32, Bool, String, Vector2, Vector3, Quaternion, Color,
    }

    const string HexPrefix = "0x";
    const int UnitDigits = 4;
    const int LengthSize = sizeof(int);
    const int MinHeaderLength = 4;
    const char HeaderEnd = '|';
    const char FirstArabic = '\u0600', LastArabic = '\u06FF';
    /// <summary>Converts hexadecimal UTF-16 code units to text. Either all of them have the prefix "0x", or none.</summary>
    public static string? UnicodeToString(string? text)
    {
        if (string.IsNullOrEmpty(text)) return null;
        var prefix = text.StartsWith(HexPrefix, StringComparison.OrdinalIgnoreCase) ? HexPrefix.Length : 0;
        var unit = prefix + UnitDigits;
        var letters = new char[text.Length / unit];
        for (var i = 0; i < letters.Length; i++)
            letters[i] = (char)ushort.Parse(text.AsSpan(i * unit + prefix, UnitDigits), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture);
        return new string(letters);
    }

    /// <summary>Returns spaces that are as wide as Chinese characters.</summary>
    public static string GetUnicodeSpaces(int num) => new('\u3000', num);

    [ForScripts] public static string GetASCIISpaces(int num) => new(' ', num);

    [ForScripts] public static string NonBreakingSpaceTextComponent(string text) => text.Replace(' ', '\u00A0');

    /// <summary>Joins names to a list, with the commas of the player's language.</summary>
    public static string JoinNames(IEnumerable<string> names) =>
        names.Aggregate("", static (list, name) => list.Length == 0 ? name : Text("COMMON_LIST_STR", list, name));

    public static string getMonthShortStr(int month) => GameLanguageManager.Instance.isSpecialDateFormat()
        ? $"{month}"
        : Text($"SIGN_LANGUAGE_MONTH_STR_{month}");

    public static string getDayShortStr(int day) => GameLanguageManager.Instance.isSpecialDateFormat() ? $"{day}" : day switch
    {
        1 => "1st",
        2 => "2nd",
        3 => "3rd",
        _ => $"{day}th",
    };

    /// <summary>
    /// Stores a list of texts as one text. The part before "|" contains the type and the lengths in Base64. The part after it contains all texts, one
    /// after the other.
    /// </summary>
    public static bool SetStringArray(string key, string?[] array)
    {
        if (array.Contains(null))
        {
            LoggerHelper.Error("Can't save null entries in the string array when setting " + key);
            return false;
        }
        var header = new byte[1 + array.Length * LengthSize];
        header[0] = (byte)ArrayType.String;
        for (var i = 0; i < array.Length; i++) BinaryPrimitives.WriteInt32LittleEndian(header.AsSpan(1 + i * LengthSize), array[i]!.Length);
        Preferences.SetString(key, Convert.ToBase64String(header) + HeaderEnd + string.Concat(array));
        return true;
    }

    /// <summary>Returns a stored list of texts. Empty if the list is missing or damaged.</summary>
    public static string[] GetStringArray(string key)
    {
        if (!Preferences.Has(key)) return [];
        var stored = Preferences.GetString(key);
        var divider = stored.IndexOf(HeaderEnd);
        var header = new byte[Math.Max(0, divider)];
        if (divider < MinHeaderLength || !Convert.TryFromBase64Chars(stored.AsSpan(0, divider), header, out var length)) return ReportCorruption(key);
        if (header[0] != (byte)ArrayType.String)
        {
            LoggerHelper.Error(key + " is not a string array");
            return [];
        }
        var texts = new string[(length - 1) / LengthSize];
        var from = divider + 1;
        for (var i = 0; i < texts.Length; i++)
        {
            var size = BinaryPrimitives.ReadInt32LittleEndian(header.AsSpan(1 + i * LengthSize));
            if (size < 0 || size > stored.Length - from) return ReportCorruption(key);
            texts[i] = stored.Substring(from, size);
            from += size;
        }
        return texts;
    }

    /// <summary>Stores three long texts, reads them back and logs any difference. Only developers use this.</summary>
    public static void TestSaveStringArray()
    {
        var written = Enumerable.Range(0, 3).Select(k => new string((char)('0' + k), 1000 + k) + "qqqqq").ToArray();
        SetStringArray("TTT", written);
        var read = GetStringArray("TTT");
        LoggerHelper.Debug($"TestSaveStringArray length 3 t1:{written.Length} t2:{read.Length}");
        foreach (var (k, text) in written.Index())
            if (read.ElementAtOrDefault(k) != text) LoggerHelper.Debug($"test error !!! {k}");
        LoggerHelper.Debug("test over !!! ");
    }

    static string[] ReportCorruption(string key)
    {
        LoggerHelper.Error("Corrupt preference file for " + key);
        return [];
    }

    /// <summary>Removes the vowel marks from Arabic text, because they are unreadable in small fonts. Other text stays unchanged.</summary>
    public static string getArabicSupportStr(string text) =>
        text.AsSpan().ContainsAnyInRange(FirstArabic, LastArabic) ? ArabicText.Normalize(text) : text;

    [ForScripts] public static string getSceneNameByPath(string path) => path[(path.LastIndexOf('/') + 1)..];

    public static string StripEmojiSymbols(string content) => TextRules.StripEmojiSymbols(content);
}
