using static Shared.ExploreDefine;

namespace Client.Tests.Exploration;

/// <summary>Tests that no route through a floor is better than all others in every respect.</summary>
public sealed class RouteBalanceTests : GameFixture
{
    /// <summary>The number of fights, chests and camps on a route. An elite enemy counts as two fights.</summary>
    readonly record struct Way(int Fights, int Chests, int Camps)
    {
        public Way Past(int kind) => kind switch
        {
            EXPLORE_SITE_MONSTER => this with { Fights = Fights + 1 },
            EXPLORE_SITE_ELITE => this with { Fights = Fights + 2 },
            EXPLORE_SITE_COLLECT => this with { Chests = Chests + 1 },
            EXPLORE_SITE_CAMP => this with { Camps = Camps + 1 },
            _ => this,
        };
    }

    [Fact]
    public void Route_with_fewest_fights_and_most_chests_has_no_camp()
    {
        LoadGameTables();
        Assert.All(explore_section_floor_scheme_proto.Instance._table, static floor =>
        {
            Way[] ways = [.. RoutesOf(floor)];
            Assert.True(ways.Length > 1, $"floor {floor.id} has only one route");
            var best = new Way(ways.Min(static way => way.Fights), ways.Max(static way => way.Chests), ways.Max(static way => way.Camps));
            Assert.False(ways.Contains(best), $"one route of floor {floor.id} has the fewest fights, the most chests and the most camps");
        });
    }

    [Fact]
    public void All_floors_differ()
    {
        LoadGameTables();
        var floors = explore_section_floor_scheme_proto.Instance._table;
        Assert.Empty(floors.GroupBy(static floor => string.Join(',', floor.map.Split(',').Order())).Where(static alike => alike.Count() > 1)
            .Select(static alike => string.Join(" = ", alike.Select(static floor => floor.id))));
    }

    [Fact]
    public void Ordinary_fights_of_the_first_level_have_different_enemies()
    {
        const int level = 1001;
        LoadGameTables();
        string[] fights = [.. explore_section_floor_scheme_proto.Instance.FindById(10 * level + 1)!.map.Split(',').Select(static site => site.Split(':'))
            .Where(static site => int.Parse(site[1]) == EXPLORE_SITE_MONSTER).Select(site => EnemiesAt(int.Parse(site[0])))];
        Assert.Equal(2, fights.Distinct().Count());

        string EnemiesAt(int site) =>
            string.Join(' ', battle_outpost_proto.Instance.FindById(SiteEnemies.StageOf(level, site, EXPLORE_SITE_MONSTER))!.monter_pre.Select(static monster => monster.list[0]).Order());
    }

    static IEnumerable<Way> RoutesOf(explore_section_floor_scheme_protoItem floor)
    {
        var kinds = floor.map.Split(',').Select(static site => site.Split(':')).ToDictionary(static site => int.Parse(site[0]), static site => int.Parse(site[1]));
        return From(kinds.First(static site => site.Value == EXPLORE_SITE_START).Key, default);

        IEnumerable<Way> From(int site, Way way)
        {
            int[] next = [.. floor.lines.Select(ExploreFloorData.SitesOf).Where(line => line.First == site).Select(static line => line.Second)];
            return next.Length == 0 ? [way.Past(kinds[site])] : next.SelectMany(each => From(each, way.Past(kinds[site])));
        }
    }
}
