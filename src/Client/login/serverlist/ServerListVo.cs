namespace Client;

/// <summary>The servers of an area.</summary>
public sealed class ServerListVo : GridVO
{
    public string groupName = "";

    /// <summary>Areas with higher ids are newer.</summary>
    public int groupID = 1;

    readonly List<ServerZoneVO> zoneVoList = [];

    public void addZoneVo(ServerZoneVO vo) => zoneVoList.Add(vo);

    /// <summary>The newest first.</summary>
    public ServerZoneVO[] getZoneVoArr() => [.. zoneVoList.OrderByDescending(zone => zone.index)];
}
