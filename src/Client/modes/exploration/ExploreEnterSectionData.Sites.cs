using static Client.ExploreDefine;

namespace Client;

// Where the team is, and where it can go.
public sealed partial class ExploreEnterSectionData
{
    public bool GetIsPassSite(int site) => p_floor_data.GetIsVisitedSite(site);
    public bool GetIsCurrentSite(int site) => site == p_cur_site;
    bool IsBehind(int site) => GetIsCurrentSite(site) || GetIsPassSite(site);

    /// <summary>The team can go there now.</summary>
    public bool GetConnectCurSitAndUnVisite(int site)
    {
        if (IsBehind(site) || ExploreFloorData.StepOf(site) < ExploreFloorData.StepOf(p_cur_site)) return false;
        return p_floor_data.Routes.Exists(route => ExploreFloorData.SitesOf(route) is var (a, b) && (a == p_cur_site && b == site || a == site && b == p_cur_site));
    }

    /// <summary>The team has come along here.</summary>
    public bool GetIsPassRoute(int route)
    {
        var (first, second) = ExploreFloorData.SitesOf(route);
        int[] gone = [.. p_floor_data.p_visited_sites.Append(p_cur_site).Distinct().OrderBy(ExploreFloorData.StepOf)];
        return gone.Zip(gone.Skip(1)).Any(step => step == (first, second) || step == (second, first));
    }

    /// <summary>The team can go along here now.</summary>
    public bool GetIsWillGoPassRoute(int route) =>
        ExploreFloorData.SitesOf(route) is var (a, b) && (GetIsCurrentSite(a) && GetConnectCurSitAndUnVisite(b) || GetIsCurrentSite(b) && GetConnectCurSitAndUnVisite(a));

    /// <summary>0 when the floor has no such site.</summary>
    public byte GetSiteType(int site) => p_floor_data.p_sites.Find(each => each.p_site == site)?.p_type ?? 0;

    public bool GetCurrentIsStart() => GetSiteType(p_cur_site) == EXPLORE_SITE_START;
    public bool GetCurrentIsBoss() => GetSiteType(p_cur_site) == EXPLORE_SITE_BOSS;
    /// <summary>Nothing on this floor comes after it.</summary>
    public bool GetCurrentIsEndSite() => GetSiteType(p_cur_site) is EXPLORE_SITE_BOSS or EXPLORE_SITE_TRANSPORT;

    /// <summary>The first step into the level has been made.</summary>
    public bool HasSetOut => GetCurrentFloorIndex() > 1 || p_floor_data.p_visited_sites.Count > 1;

    List<int> Floors => explore_section_proto.Instance.FindById(p_section)?.floors ?? [];

    /// <summary>From 1; 0 when the level has no such floor.</summary>
    public int GetCurrentFloorIndex() => Floors.IndexOf(p_floor_data.p_floor) + 1;
    public string GetCurFloorShowStr() => Text("COMMON_FENHAO_STR", GetCurrentFloorIndex(), Floors.Count);
}
