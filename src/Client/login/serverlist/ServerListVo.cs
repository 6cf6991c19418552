namespace Client;

/// <summary>A server area with its servers.</summary>
public sealed class ServerListVo : GridVO
{
    public string groupName = "";

    /// <summary>Areas with higher IDs are newer.</summary>
    public int groupID = 1;

    readonly List<ServerZoneVO> zoneVoList = [];

    public void addZoneVo(ServerZoneVO vo) => zoneVoList.Add(vo);

    /// <summary>Returns the servers, newest first.</summary>
    public ServerZoneVO[] getZoneVoArr() => [.. zoneVoList.OrderByDescending(zone => zone.index)];
}
