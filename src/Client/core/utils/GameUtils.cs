namespace Client;

/// <summary>Helpers for numbers, tables and texts. Other files of this class contain helpers for features.</summary>
public static partial class GameUtils
{
    const int KeysPerGroup = 100;

    /// <summary>Returns a random number from 0 to the maximum, inclusive.</summary>
    public static int getRandom(int maxnum) => getRandomInArea(Math.Min(0, maxnum), Math.Max(0, maxnum));

    /// <summary>Returns a random number between two limits, both inclusive.</summary>
    public static int getRandomInArea(int minnum, int maxnum) => (int)World.Current.Random.NextInt64(minnum, maxnum + 1L);

    /// <summary>Returns a random number from 1 to the maximum, inclusive.</summary>
    public static int getRandomCompareBattle(int maxnum) => getRandomInArea(1, maxnum);

    /// <summary>Returns a random number from the lower limit (inclusive) to the upper limit (exclusive).</summary>
    public static int getRandom(int minnum, int maxnum) => World.Current.Random.Next(minnum, maxnum);

    /// <summary>Returns the integers from 0 to randomnum - 1 in random order.</summary>
    public static List<int> getRandomList(int randomnum)
    {
        var left = Enumerable.Range(0, Math.Max(0, randomnum)).ToList();
        var order = new List<int>(left.Count);
        while (left.Count > 0)
        {
            var index = getRandomCompareBattle(left.Count) - 1;
            order.Add(left[index]);
            left.RemoveAt(index);
        }
        return order;
    }

    /// <summary>The space between a decimal number and the percent sign. Empty if the language's text already contains the space.</summary>
    static string PercentSpace => Text("COMMON_PERCENT_STR", "") is [not '%', ..] ? "" : " ";

    /// <summary>
    /// Divides maxnum by percent, and formats the result with one decimal place and the space before the percent sign. The caller adds the percent
    /// sign. If rounding is true, whole numbers have neither the decimal place nor the space.
    /// </summary>
    public static string getDecimalNum(int maxnum, int percent, bool rounding) =>
        rounding && maxnum / percent * percent == maxnum ? $"{maxnum / percent}" : ((float)maxnum / percent).ToString("F1", Locale.Numbers) + PercentSpace;

    /// <summary>Formats a number of thousandths as a percentage, with a decimal place only if needed.</summary>
    internal static string Percent(long thousandths) => Text("COMMON_PERCENT_STR", thousandths / 10f);

    /// <summary>Formats a number of thousandths as a percentage with one decimal place.</summary>
    public static string getPercentNumShow(int percent) =>
        Text("COMMON_PERCENT_STR", (percent / 10f).ToString("F1", Locale.Numbers) + PercentSpace);

    public static int getCommanValue(string commonkey) => common_data_proto.Instance.Find(commonkey)!.value[0];

    [ForScripts] public static int GetProtoKey(int key1, int key2) => key1 * KeysPerGroup + key2;

    /// <summary>Returns the value of the first attribute with this key, or 0 if there is none.</summary>
    public static object? getKOValue(IEnumerable<kvobject> data, uint key)
    {
        foreach (var attribute in data)
        {
            if (attribute.key == key) return attribute.value;
        }
        return 0;
    }

    /// <summary>
    /// Returns the name of a guild's language. 0 means that the guild is for all languages. -1 is only used in searches, and means any language.
    /// </summary>
    public static string getLanguage(int index) => index switch
    {
        0 => Text("LANGUAGE_ALL_LANGUAGE_STR"),
        -1 => Text("LANGUAGE_UNLIMIT_LANGUAGE_STR"),
        _ => mutil_language_setting.Instance.FindById(index)?.name ?? "",
    };

    /// <summary>Returns the x coordinate of a slot in a row of slots that is centred at 0.</summary>
    public static int GetContentPosition(int oncewidth, int length, int index) =>
        oncewidth * (index - length / 2) + (length % 2 == 0 ? oncewidth / 2 : 0);

    public static string getPPUrl() => GetPageUrl("getPPUrl");
    public static string getTOSUrl() => GetPageUrl("getTOSUrl");

    static string GetPageUrl(string method) => JavaBridge.TryCall(method, out var address) ? address as string ?? "" : "";

    /// <summary>Copies an object and everything that it refers to. Fields that cannot be copied keep their default values.</summary>
    public static T DeepCopy<T>(T obj) => (T)new DeepCopier().Copy(obj)!;
}
