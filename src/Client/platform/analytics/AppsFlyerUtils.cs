namespace Client;

/// <summary>Reports to the attribution service, which phones alone have.</summary>
public static class AppsFlyerUtils
{
    static bool isLaunchSent;

    public static void log_first_launch()
    {
        if (isLaunchSent) return;
        isLaunchSent = true;
        JavaBridge.TryCall("appsflyer.logEvent", out _, "first_launch");
    }
}
