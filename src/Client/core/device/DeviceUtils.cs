namespace Client;

/// <summary>The device's identifiers and their upload. Only scripts use this.</summary>
public static class DeviceUtils
{
    public const string UpdateDeviceInfoKey = "update_device_info_key";

    const float TimeLimit = 10;
    const float RetryWait = 0.1f;

    public static bool isUpload;

    [ForScripts] public static string getIDFA() => "";
    [ForScripts] public static string getAndroidId() => CallJava("get_android_id");
    public static string getAdId() => CallJava("get_ad_id");
    [ForScripts] public static string getSerial() => CallJava("get_serial");

    public static string host() =>
        Setting(AppConfig.CONFIG_OF_UPLOAD_DEVICE_URL);

    /// <summary>
    /// Sends the device's data, which the URL already contains. If the request fails, tries the next host, until a request succeeds.
    /// </summary>
    public static void sendToGm(string url, bool retry, string uid)
    {
        if (!AllowedServices.Has(url)) return;
        var address = retry ? HostUtilInternal.switchUrl(url) : url;
        WebLoader.Instance.loadText(address, _ =>
        {
            isUpload = true;
            Preferences.Store(UpdateDeviceInfoKey + uid, "1");
        },
        // Tries again after a delay. Without the delay, requests that fail immediately would cause an endless recursion.
        _ => WebLoader.Instance.DelayCall(RetryWait, () => sendToGm(address, true, uid)), TimeLimit);
    }

    static string CallJava(string method) => JavaBridge.TryCall(method, out var answer) ? answer as string ?? "" : "";
}
