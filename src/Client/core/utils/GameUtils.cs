namespace Client;

/// <summary>Small operations of the game itself. This file: numbers, tables and texts.</summary>
public static partial class GameUtils
{
    const int KeysPerGroup = 100;

    /// <summary>0 to the number itself.</summary>
    public static int getRandom(int maxnum) => getRandomInArea(Math.Min(0, maxnum), Math.Max(0, maxnum));

    /// <summary>Both ends included.</summary>
    public static int getRandomInArea(int minnum, int maxnum) => (int)World.Current.Random.NextInt64(minnum, maxnum + 1L);

    /// <summary>1 to the number itself.</summary>
    public static int getRandomCompareBattle(int maxnum) => getRandomInArea(1, maxnum);

    /// <summary>The upper end is left out.</summary>
    public static int getRandom(int minnum, int maxnum) => World.Current.Random.Next(minnum, maxnum);

    /// <summary>The numbers from 0 up to below the given one, in random order.</summary>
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

    /// <summary>Behind a decimal, unless the language has a blank of its own before the sign.</summary>
    static string BeforePercent => Text("COMMON_PERCENT_STR", "") is [not '%', ..] ? "" : " ";

    /// <summary>A quotient with one decimal; without one when it is whole and rounding is asked for.</summary>
    public static string getDecimalNum(int maxnum, int percent, bool rounding) =>
        rounding && maxnum / percent * percent == maxnum ? $"{maxnum / percent}" : ((float)maxnum / percent).ToString("F1", Locale.Numbers) + BeforePercent;

    /// <summary>Thousandths as a percentage, with a decimal only where there is one.</summary>
    internal static string Percent(long thousandths) => Text("COMMON_PERCENT_STR", thousandths / 10f);

    /// <summary>A per-mille value as a percentage.</summary>
    public static string getPercentNumShow(int percent) =>
        Text("COMMON_PERCENT_STR", (percent / 10f).ToString("F1", Locale.Numbers) + BeforePercent);

    /// <summary>The first value of a row of the common data.</summary>
    public static int getCommanValue(string commonkey) => common_data_proto.Instance.Find(commonkey)!.value[0];

    [ForScripts] public static int GetProtoKey(int key1, int key2) => key1 * KeysPerGroup + key2;

    /// <summary>The value of the first attribute of a key; 0 when there is none.</summary>
    public static object? getKOValue(IEnumerable<kvobject> data, uint key)
    {
        foreach (var attribute in data)
        {
            if (attribute.key == key) return attribute.value;
        }
        return 0;
    }

    /// <summary>The name of a language: 0 stands for all, -1 for no limit.</summary>
    public static string getLanguage(int index) => index switch
    {
        0 => Text("LANGUAGE_ALL_LANGUAGE_STR"),
        -1 => Text("LANGUAGE_UNLIMIT_LANGUAGE_STR"),
        _ => mutil_language_setting.Instance.FindById(index)?.name ?? "",
    };

    /// <summary>The place of a slot in a row of slots around the middle.</summary>
    public static int GetContentPosition(int oncewidth, int length, int index) =>
        oncewidth * (index - length / 2) + (length % 2 == 0 ? oncewidth / 2 : 0);

    public static string getPPUrl() => Page("getPPUrl");
    public static string getTOSUrl() => Page("getTOSUrl");

    static string Page(string method) => JavaBridge.TryCall(method, out var address) ? address as string ?? "" : "";

    /// <summary>Copies an object with everything that it holds. A field that cannot be copied keeps its default.</summary>
    public static T DeepCopy<T>(T obj) => (T)new DeepCopier().Copy(obj)!;
}
