/*
 * Sends named events with one optional text parameter through a Plugin, which drops them while no
 * instance is loaded. The named methods all end in log, which turns them into a single Java call.
 * As android_init does nothing while android_open is false, the switch has to be set before it is
 * called.
 */
namespace Client;

public static class FireBaseUtils
{
    public const string JOIN_GUILD = "join_guild";
    public const string LEVEL_UP = "level_up";
    public const string SELECT_SEX = "select_sex";
    public const string TUTORIAL_COMPLETE = "tutorial_complete";
    public const string MAGE_ADVANCE = "mage_advance";
    public const string DRAW_10 = "draw_10";

    static readonly Plugin plugin = new("com.calde.plugin.PluginFirebase");

    static FireBaseUtils() => android_init();

    public static bool android_open { get => plugin.android_open; set => plugin.android_open = value; }

    public static void android_init() => plugin.getSdkInstance();
    public static object? getSdkInstance() => plugin.getSdkInstance();

    /// <summary>
    /// An event without a parameter still passes an empty text, so the Java method receives two
    /// arguments in either case.
    /// </summary>
    public static void log(string logevent, string logparam = "") => plugin.Report("log", logevent, logparam);

    public static void join_guild() => log(JOIN_GUILD);
    public static void level_up(int level) => log(LEVEL_UP, $"{level}");
    public static void select_sex(int sex) => log(SELECT_SEX, $"{sex}");
    public static void tutorial_complete() => log(TUTORIAL_COMPLETE);
    public static void mage_advance(int level) => log(MAGE_ADVANCE, $"{level}");
    public static void draw_10() => log(DRAW_10);
}
