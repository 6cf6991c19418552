using System.Globalization;
using System.Text.Json;
using static Client.ExploreDefine;

namespace Client;

/// <summary>The floors of the road: each has the row of its own number in explore_section_floor_scheme_proto.</summary>
sealed class FloorRows
{
    static readonly Dictionary<char, int> kinds = new()
    {
        ['s'] = EXPLORE_SITE_START, ['w'] = EXPLORE_SITE_TRANSPORT, ['c'] = EXPLORE_SITE_COLLECT, ['m'] = EXPLORE_SITE_MONSTER,
        ['e'] = EXPLORE_SITE_ELITE, ['b'] = EXPLORE_SITE_BOSS, ['t'] = EXPLORE_SITE_CAMP, ['r'] = EXPLORE_SITE_RAND,
    };

    readonly RuledRows rows;
    readonly Dictionary<int, object> layouts;

    public FloorRows(RuledRows rows, JsonElement file)
    {
        this.rows = rows;
        layouts = file.EnumerateObject().ToDictionary(floor => int.Parse(floor.Name, CultureInfo.InvariantCulture), floor => Read(floor.Value));
    }

    /// <param name="drawn">The level whose floors look like these, unless they have a drawing of their own.</param>
    public int[] Add(int level, int drawn, int count)
    {
        int[] floors = [.. Enumerable.Range(1, count).Select(number => level * 10 + number)];
        foreach (var floor in floors) rows.Add("explore_section_floor_scheme_proto", floor, layouts.TryGetValue(floor, out var own) ? own : layouts[floor - 10 * (level - drawn)]);
        return floors;
    }

    static object Read(JsonElement ways)
    {
        var sites = new OrderedDictionary<int, int>();
        var lines = new List<int>();
        foreach (var way in ways.EnumerateArray())
        {
            var before = 0;
            foreach (var word in way.GetString()!.Split(' '))
            {
                var site = int.Parse(word.TrimEnd([.. kinds.Keys]), CultureInfo.InvariantCulture);
                if (kinds.TryGetValue(word[^1], out var kind)) sites.Add(site, kind);
                if (!sites.ContainsKey(site)) throw new InvalidDataException($"site {site} does not say what is there");
                if (before > 0) lines.Add(before * EXPLORE_LINE_TO_SITE_RULE + site);
                before = site;
            }
        }
        return new { lines, map = string.Join(',', sites.Select(site => $"{site.Key}:{site.Value}")) };
    }
}
