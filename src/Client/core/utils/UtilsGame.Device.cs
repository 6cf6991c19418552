using System.Net;
using System.Net.Sockets;

namespace Client;

public static partial class UtilsGame
{
    const string MacAddressFile = "/sys/class/net/wlan0/address";
    const string UnknownMacAddress = "00000000000000000000000000000000";

    /// <summary>The web page for ratings in the app store, used if the configuration names none.</summary>
    public static string DefaultReviewUrl { get; set; } = "https://store.example/review";

    public static string UUID = "";
    public static string lastMarketReqUrl = "";

    /// <summary>
    /// The hashes of invalid device identifiers, such as "unknown". Many devices share them, so they cannot identify a single device.
    /// </summary>
    public static readonly List<string> blackList =
        [.. new[] { "", "0", "unknown", "null", "000000000000000", "00000000", "9774d56d682e549c", "02:00:00:00:00:00" }.Select(MD5Encrypt)];

    public static string DeviceId() => SystemInfo.DeviceId;

    /// <summary>
    /// Returns a hash that identifies the phone. The hash is made from the IMEI, the Android ID or the network address, whichever is available first.
    /// </summary>
    /// <param name="oldBehavior">Whether to return the identifier that earlier versions of the game used.</param>
    public static string generateDeviceUniqueIdentifier(bool oldBehavior)
    {
        var id = CallForText("android.telephony.TelephonyManager.getDeviceId");
        // Falls back to the Android ID. With oldBehavior, only does so if the phone has returned an empty IMEI. Without oldBehavior, only does so if
        // the request for the IMEI has failed.
        if (string.IsNullOrEmpty(id) && oldBehavior == (id is not null))
            id = CallForText("android.provider.Settings$Secure.getString", "ANDROID_ID");
        return MD5Encrypt(string.IsNullOrEmpty(id) ? MacAddress() : id);
    }

    /// <summary>
    /// Calls a method of the phone's operating system that returns a text. The result is empty if the method returned no text, and null if the call
    /// has failed.
    /// </summary>
    static string? CallForText(string method, params object?[] arguments) =>
        JavaBridge.TryCall(method, out var answer, arguments) ? answer as string ?? "" : null;

    static string MacAddress()
    {
        try
        {
#pragma warning disable RS0030 // This file of the system is outside the game's folders.
            return SafeFile.Run(static () => File.ReadLines(MacAddressFile).FirstOrDefault()) ?? UnknownMacAddress;
#pragma warning restore RS0030
        }
        catch (IOException)
        {
            return UnknownMacAddress;
        }
    }

    public static string getUUID() => CallForText("getUUID") is { } id ? MD5Encrypt(id) : "";

    [ForScripts] public static void openFacebookFunsUrl()
    {
        var url = Setting(AppConfig.CONFIG_OF_FACEBOOK_LINK_URL);
        if (CallForText("OpenFacebookIntent", url, Setting(AppConfig.CONFIG_OF_FACEBOOK_LINK_ID)) is null) Browser.Open(url);
    }

    [ForScripts] public static bool isMycardSupport() => Setting(AppConfig.CONFIG_OF_SUPPORT_MYCARD) == "1";

    [ForScripts] public static bool isBluePaySupport() => Setting(AppConfig.CONFIG_OF_SUPPORT_BLUEPAY) == "1";

    /// <summary>Returns the first IPv4 address of a host. Null if there is none, or if the lookup fails.</summary>
    public static string? GetIPAddressString(string hostName)
    {
        try
        {
            return GetIPAddress(hostName)?.ToString();
        }
        catch (Exception e) when (e is IOException or SocketException or ArgumentException)
        {
            LoggerHelper.Error($"dns host:{hostName} error:{e.Message}");
            return null;
        }
    }

    /// <summary>Returns the first IPv4 address of a host, or null if there is none. Only looks up the game's own services.</summary>
    public static IPAddress? GetIPAddress(string hostName) => NetworkAccess.IsAllowed(hostName)
        ? Array.Find(Dns.GetHostAddresses(hostName), static address => address.AddressFamily == AddressFamily.InterNetwork)
        : throw new IOException($"{hostName} is not a service of the game");

    [NotForScripts]
    public static void openMarket(string url) => Browser.Open(url);

    public static void writeReview()
    {
        var url = Setting(AppConfig.CONFIG_OF_IOS_REVIEW_URL);
        Browser.Open(url.Length > 0 ? url : DefaultReviewUrl);
    }
}
