using System.Globalization;

namespace StandIn;

/// <summary>A floor as its row draws it: what is where, and which ways lead on.</summary>
sealed class FloorPlan
{
    readonly explore_section_floor_scheme_protoItem row;
    readonly Dictionary<int, byte> sites;

    public FloorPlan(Game game, int floor)
    {
        row = game.Table<explore_section_floor_scheme_proto>().FindById(floor) ?? throw new InvalidDataException($"explore_section_floor_scheme_proto has no row {floor}");
        sites = row.map.Split(',').Select(static site => site.Split(':')).ToDictionary(static site => Number(site[0]), static site => (byte)Number(site[1]));
        Start = sites.First(static site => site.Value == ExploreDefine.EXPLORE_SITE_START).Key;
    }

    public int Start { get; }
    public explore_site[] Sites => [.. sites.Select(static site => new explore_site(site.Key, site.Value))];
    public byte KindOf(int site) => sites.GetValueOrDefault(site);

    /// <summary>False once the floor has been drawn anew below a team: nothing is where it stood, nobody whom it fought, or no way on.</summary>
    public bool Holds(Run run) =>
        KindOf(run.Site) is not (0 or ExploreDefine.EXPLORE_SITE_TRANSPORT) && run.Visited.TrueForAll(sites.ContainsKey)
        && (run.Visit != SiteVisit.Fight || SiteEnemies.StageOf(run.Level, run.Site, KindOf(run.Site)) != 0);

    /// <summary>A way leads there from where the team stands. Nobody turns back.</summary>
    public bool Leads(Run run, int site) =>
        site != run.Site && !run.Visited.Contains(site) && ExploreFloorData.ColumnOf(site) >= ExploreFloorData.ColumnOf(run.Site)
        && row.lines.Exists(route => ExploreFloorData.SitesOf(route) is var ends && (ends == (run.Site, site) || ends == (site, run.Site)));

    static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
