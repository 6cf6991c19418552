namespace Client;

/// <summary>The services that the configuration names: what scripts send goes nowhere else.</summary>
[NotForScripts]
static class OwnServices
{
    public static bool Has(string url) => HostOf(url) is { } host
        && (ConfigFileParser.Instance.getAll(AppConfig.CONFIG_OF_SECTION_SETTING) ?? []).Select(HostOf)
            .Concat((ConfigFileParser.Instance.getAll(AppConfig.CONFIG_OF_SECTION_HOST) ?? []).SelectMany(static group => group.Split(','))).Contains(host);

    static string? HostOf(string url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https" ? address.Host : null;
}
