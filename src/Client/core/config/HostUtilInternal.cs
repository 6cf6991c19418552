namespace Client;

/// <summary>Replaces a host that does not answer with the next host of its group. The groups are in the configuration.</summary>
public static class HostUtilInternal
{
    static readonly Dictionary<string, string[]> hostDict = [];

    /// <summary>Reads the groups of hosts from the configuration. Each value in the section HOST lists the hosts of one group.</summary>
    public static void parserHost()
    {
        hostDict.Clear();
        foreach (var group in ConfigFileParser.Instance.getAll(AppConfig.CONFIG_OF_SECTION_HOST) ?? [])
        {
            var hosts = group.Split(',');
            foreach (var host in hosts) hostDict.TryAdd(host, hosts);
        }
    }

    /// <summary>
    /// Replaces the host of the address, and the same host in all settings, with the next host of its group. Returns the new address.
    /// </summary>
    public static string switchUrl(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || !hostDict.TryGetValue(address.Host, out var hosts)) return url;
        var next = hosts[(Array.IndexOf(hosts, address.Host) + 1) % hosts.Length];
        ConfigFileParser.Instance.replaceStr(AppConfig.CONFIG_OF_SECTION_SETTING, address.Host, next);
        return url.Replace(address.Host, next);
    }

    [ForScripts] public static string fetchUrl(string oriUrl, string curUrl) => switchUrl(curUrl);
}
