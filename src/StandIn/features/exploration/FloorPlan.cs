namespace StandIn;

/// <summary>The map of a floor: its sites and the ways between them.</summary>
sealed class FloorPlan
{
    readonly explore_section_floor_scheme_protoItem row;
    readonly Dictionary<int, byte> sites;

    public FloorPlan(Game game, int floor)
    {
        row = game.Table<explore_section_floor_scheme_proto>().GetRequired(floor);
        sites = row.map.Split(',').Select(static site => site.Split(':')).ToDictionary(static site => Number(site[0]), static site => (byte)Number(site[1]));
        Start = sites.First(static site => site.Value == ExploreDefine.EXPLORE_SITE_START).Key;
    }

    public int Start { get; }
    public explore_site[] Sites => [.. sites.Select(static site => new explore_site(site.Key, site.Value))];
    public byte KindOf(int site) => sites.GetValueOrDefault(site);

    /// <summary>Whether a run can continue on this floor. An update may have removed visited sites or the current enemy.</summary>
    public bool Holds(Run run) =>
        KindOf(run.Site) is not (0 or ExploreDefine.EXPLORE_SITE_TRANSPORT) && run.Visited.TrueForAll(sites.ContainsKey)
        && (run.Visit != SiteVisit.Fight || SiteEnemies.StageOf(run.Level, run.Site, KindOf(run.Site)) != 0);

    /// <summary>Whether the team can go from its current site to another one. Teams cannot go back.</summary>
    public bool Leads(Run run, int site) =>
        site != run.Site && !run.Visited.Contains(site) && ExploreFloorData.ColumnOf(site) >= ExploreFloorData.ColumnOf(run.Site)
        && row.lines.Exists(route => ExploreFloorData.SitesOf(route) is var ends && (ends == (run.Site, site) || ends == (site, run.Site)));

    static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
