/*
 * Sends events through a Plugin, which drops them as long as no instance has been loaded. Plain
 * events go straight from log to the plug-in. Milestones that count once per installation go
 * through log_once, where OnceEvents checks its stored keys before it lets log run. Loading needs
 * android_open to be true first and a call of android_init after that.
 */
namespace Client;

/// <summary>Reports events to the attribution service, which finds out through which advertisement a player came to the game.</summary>
public static class AppsFlyerUtils
{
    /// <summary>
    /// The text of these constants is both the event's name and part of the key under which
    /// OnceEvents remembers it. After a change of the text, installations that have already
    /// reported the event report it again.
    /// </summary>
    public const string SAW_FIRST_AVG = "saw first avg";
    public const string PASSED_GUIDE_FIGHT = "Pass guide fight";
    public const string SAW_ALL_AVG = "saw all avg";
    public const string FIRST_LAUNCH_KEY = "App First Launches";
    public const string DOWNLOAD_RES_KEY = "app_download_res";
    public const string DOWNLOAD_RES_COMPLETE_KEY = "app_download_res_complete";
    public const string UNZIP_RES_START_KEY = "app_unzip_res_start";
    public const string UNZIP_RES_COMPLETE_KEY = "app_unzip_res_complete";

    static readonly Plugin plugin = new("com.tumbrel.plugin.PluginAppsFlyer");
    /// <summary>
    /// The prefix is put before the event name to form the stored key, for example "af_log_saw all
    /// avg".
    /// </summary>
    static readonly OnceEvents onceEvents = new("af_log_");

    static AppsFlyerUtils() => android_init();

    /// <summary>
    /// Turning this on loads nothing by itself, so android_init has to follow. A failed load turns
    /// it off again.
    /// </summary>
    public static bool android_open { get => plugin.android_open; set => plugin.android_open = value; }

    public static void android_init() => plugin.getSdkInstance();
    public static object? getSdkInstance() => plugin.getSdkInstance();

    /// <summary>
    /// The Java methods of this plug-in take the activity as their first argument, before the
    /// event's own data.
    /// </summary>
    public static void log(string logevent) => plugin.Report("log", PublisherKit.Activity, logevent);
    [ForScripts] public static void log_repeate(string eventName) => log(eventName);
    public static void log_level(string newLevel) => plugin.Report("log_level", PublisherKit.Activity, newLevel);
    public static void log_purchase(string chargeId, string price, string currency) => plugin.Report("log_purchase", PublisherKit.Activity, chargeId, price, currency);

    /// <summary>Reports an event only once per installation. If the service is not available at that time, the event is never reported.</summary>
    public static void log_once(string eventName) => onceEvents.Send(eventName, () => log(eventName));

    public static void log_first_launch() => log_once(FIRST_LAUNCH_KEY);
    [ForScripts] public static void saw_first_avg() => log_once(SAW_FIRST_AVG);
    [ForScripts] public static void Passed_guide_fight() => log_once(PASSED_GUIDE_FIGHT);
    [ForScripts] public static void saw_all_avg() => log_once(SAW_ALL_AVG);
    [ForScripts] public static void log_download_bundle() => log_once(DOWNLOAD_RES_KEY);
    public static void log_download_complete() => log_once(DOWNLOAD_RES_COMPLETE_KEY);
    [ForScripts] public static void log_unzip_bundle_start() => log_once(UNZIP_RES_START_KEY);
    [ForScripts] public static void log_unzip_bundle_end() => log_once(UNZIP_RES_COMPLETE_KEY);

    /// <summary>This method is empty unless a script replaces it.</summary>
    [ForScripts] public static void log_game_start() { }
}
