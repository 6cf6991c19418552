using System.Text.Json;
using System.Text.Json.Nodes;

namespace Client;

public sealed class ServerListData
{
    readonly List<ServerZoneVO> defaultServers;

    ServerListData(List<ServerListVo> areas)
    {
        m_serverList = areas;
        var zones = areas.SelectMany(area => area.getZoneVoArr()).ToArray();
        // Finds the newest server, which has the highest number. If several servers have this number, uses the last of them.
        m_newServer = zones.Where(zone => zone.index >= 0).Aggregate((ServerZoneVO?)null, (best, zone) => best is null || zone.index >= best.index ? zone : best);
        defaultServers = [.. zones.Where(zone => zone.serverState == ServerStateDefine.SERVER_STATE_HOT)];
    }

    /// <summary>The empty list that is used until the first response arrives.</summary>
    public static ServerListData None => new([]);

    public List<ServerListVo> m_serverList { get; }

    public ServerZoneVO? m_newServer { get; }

    /// <summary>
    /// Returns a random recommended server, so that new players are spread over all recommended servers. If there are none, returns the newest
    /// server.
    /// </summary>
    public ServerZoneVO? getDefaultServer() => defaultServers.Count > 0 ? defaultServers[Random.Shared.Next(defaultServers.Count)] : m_newServer;

    public ServerZoneVO? Find(Predicate<ServerZoneVO> fits) =>
        m_serverList.SelectMany(area => area.getZoneVoArr()).FirstOrDefault(zone => fits(zone));

    [ForScripts] public ServerZoneVO? getZoneVoByServerId(string serverId) => Find(zone => zone.serverID == serverId);

    /// <exception cref="FormatException">The text is not a valid list of servers.</exception>
    public static ServerListData Parse(string text)
    {
        try
        {
            var areas = JsonNode.Parse(text)?["server"] as JsonArray ?? throw new FormatException("\"server\" is missing");
            var list = new ServerListData([.. areas.Select(area => ReadArea(area!))]);
            return list.m_newServer is null ? throw new FormatException("the list contains no servers") : list;
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or ArgumentException or OverflowException or NullReferenceException)
        {
            throw new FormatException(e.Message, e);
        }
    }

    static ServerListVo ReadArea(JsonNode from)
    {
        var area = new ServerListVo { groupName = Text(from, "groupname"), groupID = Number(from, "index"), index = Number(from, "index") };
        foreach (var server in from["serverlist"] as JsonArray ?? throw new FormatException("\"serverlist\" is missing")) area.addZoneVo(ReadServer(server!));
        return area;
    }

    static ServerZoneVO ReadServer(JsonNode from)
    {
        var zone = new ServerZoneVO
        {
            serverPlatform = Text(from, "platform"),
            serverID = Text(from, "server"),
            serverName = Text(from, "servername"),
            uniqueServerid = Text(from, "uniqueserverid"),
            serverState = checked((uint)Number(from, "state")),
            maintained_str = Text(from, "maintained_str"),
            serverPort = ValidatePort(Text(from, "game_port")),
            index = Number(from, "uniqueserverid"),
        };
        foreach (var domain in (string?[])[Text(from, "domain"), from["domain2"]?.ToString(), from["domain3"]?.ToString()])
            zone.addDomain(ValidateHost(domain));
        return zone;
    }

    static string Text(JsonNode from, string key) => from[key]?.ToString() ?? throw new FormatException($"\"{key}\" is missing");

    static int Number(JsonNode from, string key) =>
        int.TryParse(Text(from, key), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number
            : throw new FormatException($"\"{key}\" is no number");

    // Checks ports and hosts, since they become part of the addresses that the game requests
    static string ValidatePort(string text) => ushort.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var port) && port > 0 ? text
        : throw new FormatException("\"game_port\" is no port");

    static string? ValidateHost(string? text) =>
        string.IsNullOrEmpty(text) || Uri.CheckHostName(text) != UriHostNameType.Unknown ? text : throw new FormatException("\"domain\" is no host");
}
