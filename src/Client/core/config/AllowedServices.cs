using System.Text.RegularExpressions;

namespace Client;

/// <summary>
/// Limits the hosts to which the game may connect. It allows the hosts in the configuration, the default services below, and the hosts that certain
/// services name in their responses.
/// </summary>
[NotForScripts]
static partial class AllowedServices
{
    // The addresses of services, used if the configuration does not contain others.
    public const string Gate = "https://gate.tinholm.example", Log = "https://log.tinholm.example:9004/api/channel/upload/log";
    public const string Push = "https://push.example/push", Translation = "https://translate.example/translate/";

    /// <summary>
    /// The settings that contain the addresses of certain services. The responses of these services can name more hosts, such as game servers, relays
    /// and hosts for content or images.
    /// </summary>
    static readonly string[] hostListSettings =
    [
        AppConfig.CONFIG_OF_SERVER_LIST_DOWNLOAD_ADDR, AppConfig.CONFIG_OF_CHECK_SERVER_GATE, AppConfig.CONFIG_OF_GET_CDN_URL,
        AppConfig.CONFIG_OF_ANNOUNCEMENT_REQUEST_URL,
    ];

    /// <summary>Matches the host after "//" in an address, and the domains of a server list.</summary>
    [GeneratedRegex("""(?://|"domain\d?"\s*:\s*")([\w.-]+)""")]
    private static partial Regex HostPattern();

    public static void Restrict()
    {
        NetworkAccess.Restrict(IsConfigured, FileUtils.getConfigPath());
        foreach (var address in new[] { Gate, Log, Push, Translation }) NetworkAccess.Allow(new Uri(address).Host);
    }

    public static bool Has(string url) => HostOf(url) is { } host && IsConfigured(host);

    /// <summary>
    /// Allows all hosts that a response names, but only if the response comes from one of the services in <see cref="hostListSettings"/>.
    /// </summary>
    public static void AllowHostsIn(WebCall answer)
    {
        if (!hostListSettings.Any(setting => Address(setting) is { Length: > 0 } address && answer.Url.StartsWith(address, StringComparison.Ordinal))) return;
        foreach (Match host in HostPattern().Matches(answer.Text.Replace("\\/", "/"))) NetworkAccess.Allow(host.Groups[1].Value);
    }

    /// <summary>
    /// The address of the list of gates, which are relays to the game servers. If this address is not configured, the address in
    /// <see cref="AppConfig.CONFIG_OF_GET_CDN_URL"/> is used with a different file name. Null if neither address is configured.
    /// </summary>
    public static string? GateList => Address(AppConfig.CONFIG_OF_CHECK_SERVER_GATE);

    static string? Address(string setting)
    {
        var value = ConfigFileParser.Instance.getValue(AppConfig.CONFIG_OF_SECTION_SETTING, setting);
        if (value.Length > 0 || setting != AppConfig.CONFIG_OF_CHECK_SERVER_GATE) return value;
        var content = ConfigFileParser.Instance.getValue(AppConfig.CONFIG_OF_SECTION_SETTING, AppConfig.CONFIG_OF_GET_CDN_URL);
        var end = content.LastIndexOf('/');
        return end < 0 ? null : content[..end] + "/getgatev2";
    }

    static bool IsConfigured(string host) => (ConfigFileParser.Instance.getAll(AppConfig.CONFIG_OF_SECTION_SETTING) ?? []).Select(HostOf)
        .Concat((ConfigFileParser.Instance.getAll(AppConfig.CONFIG_OF_SECTION_HOST) ?? []).SelectMany(static group => group.Split(',')))
        .Contains(host, StringComparer.OrdinalIgnoreCase);

    static string? HostOf(string url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https" ? address.Host : null;
}
