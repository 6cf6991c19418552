using static Client.ExploreDefine;

namespace Client;

/// <summary>A place of a floor.</summary>
public sealed class ExploreSiteVo(explore_site site)
{
    public int p_site { get; } = site.site;
    /// <summary>One of EXPLORE_SITE_*: the row of explore_site_proto.</summary>
    public byte p_type { get; } = site.type;
}

/// <summary>The floor on which the team is.</summary>
public sealed class ExploreFloorData
{
    public int p_floor { get; private set; }
    public int p_env { get; private set; }
    public int p_scheme { get; private set; }
    public List<ExploreSiteVo> p_sites { get; private set; } = [];
    public List<int> p_visited_sites { get; private set; } = [];

    public ExploreFloorData(explore_floor floor) => UpdateFloorData(floor);

    /// <summary>How far a site lies along the way, from 0. Nobody turns back.</summary>
    public static int StepOf(int site) => (site - 1) % SITES_IN_ROW;

    /// <summary>The row in which a site lies, from 0 above.</summary>
    public static int LaneOf(int site) => (site - 1) / SITES_IN_ROW;

    public static (int First, int Second) SitesOf(int route) => (route / EXPLORE_LINE_TO_SITE_RULE, route % EXPLORE_LINE_TO_SITE_RULE);

    /// <summary>The ways between the sites.</summary>
    public List<int> Routes => explore_section_floor_scheme_proto.Instance.FindById(p_scheme)?.lines ?? [];

    public void UpdateFloorData(explore_floor floor)
    {
        (p_floor, p_env, p_scheme) = (floor.floor, floor.env, floor.scheme);
        p_sites = [.. floor.sites.Select(static site => new ExploreSiteVo(site))];
        p_visited_sites = [.. floor.visited_sites];
    }

    public void AddVisitedSite(int site) => p_visited_sites.Add(site);
    public bool GetIsVisitedSite(int site) => p_visited_sites.Contains(site);
}
