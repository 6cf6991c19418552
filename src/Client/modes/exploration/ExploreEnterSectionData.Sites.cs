using static Client.ExploreDefine;

namespace Client;

// The team's position and possible moves.
public sealed partial class ExploreEnterSectionData
{
    public bool GetIsPassSite(int site) => p_floor_data.GetIsVisitedSite(site);
    public bool GetIsCurrentSite(int site) => site == p_cur_site;
    bool IsBehind(int site) => GetIsCurrentSite(site) || GetIsPassSite(site);

    /// <summary>Whether the team can move to the site now.</summary>
    public bool GetConnectCurSitAndUnVisite(int site)
    {
        if (IsBehind(site) || ExploreFloorData.ColumnOf(site) < ExploreFloorData.ColumnOf(p_cur_site)) return false;
        return p_floor_data.Routes.Exists(route => ExploreFloorData.SitesOf(route) is var (a, b) && (a == p_cur_site && b == site || a == site && b == p_cur_site));
    }

    /// <summary>Whether the team has taken this route.</summary>
    public bool GetIsPassRoute(int route)
    {
        var (first, second) = ExploreFloorData.SitesOf(route);
        int[] gone = [.. p_floor_data.p_visited_sites.Append(p_cur_site).Distinct().OrderBy(ExploreFloorData.ColumnOf)];
        return gone.Zip(gone.Skip(1)).Any(step => step == (first, second) || step == (second, first));
    }

    /// <summary>Whether the team can take this route now.</summary>
    public bool GetIsWillGoPassRoute(int route) =>
        ExploreFloorData.SitesOf(route) is var (a, b) && (GetIsCurrentSite(a) && GetConnectCurSitAndUnVisite(b) || GetIsCurrentSite(b) && GetConnectCurSitAndUnVisite(a));

    /// <summary>The kind of a site; 0 if it is not on this floor.</summary>
    public byte GetSiteType(int site) => p_floor_data.p_sites.Find(each => each.p_site == site)?.p_type ?? 0;

    public bool GetCurrentIsStart() => GetSiteType(p_cur_site) == EXPLORE_SITE_START;
    public bool GetCurrentIsBoss() => GetSiteType(p_cur_site) == EXPLORE_SITE_BOSS;
    /// <summary>Whether this is the last site of the floor.</summary>
    public bool GetCurrentIsEndSite() => GetSiteType(p_cur_site) is EXPLORE_SITE_BOSS or EXPLORE_SITE_TRANSPORT;

    /// <summary>Whether the team has made its first move in this level.</summary>
    public bool HasSetOut => GetCurrentFloorIndex() > 1 || p_floor_data.p_visited_sites.Count > 1;

    List<int> Floors => explore_section_proto.Instance.FindById(p_section)?.floors ?? [];

    /// <summary>The number of the current floor, from 1. 0 if the floor is not part of the level.</summary>
    public int GetCurrentFloorIndex() => Floors.IndexOf(p_floor_data.p_floor) + 1;
    public string GetCurFloorShowStr() => Text("COMMON_FENHAO_STR", GetCurrentFloorIndex(), Floors.Count);
}
