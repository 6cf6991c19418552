using static Shared.ExploreDefine;

namespace Shared;

public sealed class ExploreSiteVo(explore_site site)
{
    public int p_site { get; } = site.site;
    /// <summary>The type of the site: an EXPLORE_SITE_* constant, which is also the ID of a row in explore_site_proto.</summary>
    public byte p_type { get; } = site.type;
}

/// <summary>The current floor of the level: its sites and routes.</summary>
public sealed class ExploreFloorData
{
    public int p_floor { get; private set; }
    public int p_env { get; private set; }
    public int p_scheme { get; private set; }
    public List<ExploreSiteVo> p_sites { get; private set; } = [];
    public List<int> p_visited_sites { get; private set; } = [];

    public ExploreFloorData(explore_floor floor) => UpdateFloorData(floor);

    /// <summary>The column of a site, where 0 is the start. Teams only move to higher columns.</summary>
    public static int ColumnOf(int site) => (site - 1) % SITES_IN_ROW;

    /// <summary>The row of a site, where 0 is at the top.</summary>
    public static int RowOf(int site) => (site - 1) / SITES_IN_ROW;

    public static (int First, int Second) SitesOf(int route) => (route / EXPLORE_LINE_TO_SITE_RULE, route % EXPLORE_LINE_TO_SITE_RULE);

    public List<int> Routes => explore_section_floor_scheme_proto.Instance.FindById(p_scheme)?.lines ?? [];

    public void UpdateFloorData(explore_floor floor)
    {
        p_floor = floor.floor;
        p_env = floor.env;
        p_scheme = floor.scheme;
        p_sites = [.. floor.sites.Select(static site => new ExploreSiteVo(site))];
        p_visited_sites = [.. floor.visited_sites];
    }

    public void AddVisitedSite(int site) => p_visited_sites.Add(site);
    public bool GetIsVisitedSite(int site) => p_visited_sites.Contains(site);
}
