using System.Text.Json;
using static Shared.ExploreDefine;

namespace Shared;

/// <summary>Generates the floors. The layout of a floor is the row with the same ID in explore_section_floor_scheme_proto.</summary>
sealed class FloorRows
{
    static readonly Dictionary<char, int> kinds = new()
    {
        ['s'] = EXPLORE_SITE_START, ['w'] = EXPLORE_SITE_TRANSPORT, ['c'] = EXPLORE_SITE_COLLECT, ['m'] = EXPLORE_SITE_MONSTER,
        ['e'] = EXPLORE_SITE_ELITE, ['b'] = EXPLORE_SITE_BOSS, ['t'] = EXPLORE_SITE_CAMP, ['r'] = EXPLORE_SITE_RAND,
    };

    readonly GeneratedRows rows;
    readonly Dictionary<int, Layout> layouts;

    public FloorRows(GeneratedRows rows, JsonElement file)
    {
        this.rows = rows;
        layouts = file.EnumerateObject().ToDictionary(floor => int.Parse(floor.Name, CultureInfo.InvariantCulture), floor => Read(floor.Value));
    }

    /// <param name="drawn">The level whose layouts are used for floors without a layout of their own. For higher difficulties, these layouts are
    /// mirrored or reversed.</param>
    public int[] Add(int level, int drawn, int count, int difficulty)
    {
        int[] floors = [.. Enumerable.Range(1, count).Select(number => level * 10 + number)];
        foreach (var floor in floors)
            rows.Add("explore_section_floor_scheme_proto", floor, (layouts.TryGetValue(floor, out var layout) ? layout : layouts[floor - 10 * (level - drawn)].Turned(difficulty)).Row);
        return floors;
    }

    static Layout Read(JsonElement ways)
    {
        var sites = new OrderedDictionary<int, int>();
        var lines = new List<(int From, int To)>();
        foreach (var path in ways.EnumerateArray())
        {
            var before = 0;
            foreach (var word in path.GetString()!.Split(' '))
            {
                var site = int.Parse(word.TrimEnd([.. kinds.Keys]), CultureInfo.InvariantCulture);
                if (kinds.TryGetValue(word[^1], out var kind)) sites.Add(site, kind);
                if (!sites.ContainsKey(site)) throw new InvalidDataException($"site {site} has no type");
                if (before > 0) lines.Add((before, site));
                before = site;
            }
        }
        return new([.. sites.Select(static site => (site.Key, site.Value))], [.. lines]);
    }

    sealed record Layout((int Site, int Kind)[] Sites, (int From, int To)[] Lines)
    {
        const int Lanes = 7;

        public object Row => new { lines = Lines.Select(static line => line.From * EXPLORE_LINE_TO_SITE_RULE + line.To),
            map = string.Join(',', Sites.Select(static site => $"{site.Site}:{site.Kind}")) };

        /// <summary>
        /// Returns the floor's layout for a difficulty. The first difficulty uses it unchanged, the second one mirrors it vertically, and the third
        /// one swaps its start and end.
        /// </summary>
        public Layout Turned(int difficulty) => difficulty switch
        {
            2 => new([.. Sites.Select(static site => (MirrorVertically(site.Site), site.Kind))], [.. Lines.Select(static line => (MirrorVertically(line.From), MirrorVertically(line.To)))]),
            3 => new([.. Sites.Reverse().Select(site => (MirrorHorizontally(site.Site), site.Site == Sites[0].Site ? End : site.Kind == End ? EXPLORE_SITE_START : site.Kind))],
                [.. Lines.Reverse().Select(static line => (MirrorHorizontally(line.To), MirrorHorizontally(line.From)))]),
            _ => this,
        };

        int End => Sites.First(static site => site.Kind is EXPLORE_SITE_TRANSPORT or EXPLORE_SITE_BOSS).Kind;

        static int MirrorVertically(int site) => SiteAt(Lanes - 1 - ExploreFloorData.RowOf(site), ExploreFloorData.ColumnOf(site));

        static int MirrorHorizontally(int site) => SiteAt(ExploreFloorData.RowOf(site), SITES_IN_ROW - 1 - ExploreFloorData.ColumnOf(site));

        static int SiteAt(int lane, int step) => lane * SITES_IN_ROW + step + 1;
    }
}
