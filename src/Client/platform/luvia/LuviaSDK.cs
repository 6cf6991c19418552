namespace Client;

/// <summary>The publisher's kit of the Google Play edition.</summary>
public static class LuviaSDK
{
    public const string EditionName = "GooglePlay";

    /// <summary>Sets the kit up before the login. Editions without it are ready at once.</summary>
    public static void tryPreInit(Action<bool> listener)
    {
        if (PlatformManager.EditionName == EditionName && !JavaBridge.TryCall("luvia.preInit", out _)) listener(false);
        else listener(true);
    }
}

/// <summary>Events for the publisher, each sent once an installation.</summary>
public static class LuviaSDKLog
{
    const string KeyHead = "luviasdk_log_";

    static readonly HashSet<string> sent = [];

    public static void LogOnce(string eventName)
    {
        if (PlatformManager.EditionName != LuviaSDK.EditionName || !sent.Add(eventName) || Preferences.Has(KeyHead + eventName)) return;
        Preferences.SetString(KeyHead + eventName, "1");
        Preferences.Save();
        JavaBridge.TryCall("luvia.logEvent", out _, eventName);
    }
}
