namespace Client;

/// <summary>Sends events to the publisher of the Google Play edition. Does nothing in other editions.</summary>
public static class LuviaSDKLog
{
    const string KeyHead = "luviasdk_log_";

    static readonly OnceEvents once = new(KeyHead);

    static bool IsUsed => PlatformManager.EditionName == LuviaSDK.EditionName;

    /// <summary>Sends an event once per installation.</summary>
    public static void LogOnce(string eventName)
    {
        if (IsUsed) once.Send(eventName, () => customEvent(eventName));
    }

    [ForScripts] public static void LogRepeate(string eventName) => customEvent(eventName);

    public static void customEvent(string eventName) => Send(eventName);
    public static void customEvent(string eventName, int num) => Send(eventName, num);
    public static void customEvent(string eventName, string label, int acc) => Send(eventName, label, acc);
    public static void customEvent(string eventName, string label, string json) => Send(eventName, label, json);

    static void Send(params object[] arguments)
    {
        if (IsUsed) LuviaSDK.customEvent(arguments);
    }
}
