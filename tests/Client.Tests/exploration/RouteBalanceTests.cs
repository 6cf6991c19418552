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
            Way[] ways = [.. RoutesOf(floor).Select(static route => route.Aggregate(default(Way), static (way, site) => way.Past(site.Kind)))];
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
    public void Successive_ordinary_fights_have_different_enemies()
    {
        LoadGameTables();
        Assert.All(explore_section_floor_scheme_proto.Instance._table, static floor => Assert.All(RoutesOf(floor), route =>
        {
            string[] fights = [.. route.Where(static site => site.Kind == EXPLORE_SITE_MONSTER).Select(site => EnemiesAt(floor.Number / 10, site.Id))];
            Assert.DoesNotContain(fights.Zip(fights.Skip(1)), static pair => pair.First == pair.Second);
        }));

        static string EnemiesAt(int level, int site) =>
            string.Join(' ', battle_outpost_proto.Instance.FindById(SiteEnemies.StageOf(level, site, EXPLORE_SITE_MONSTER))!.monter_pre.Select(static monster => monster.list[0]).Order());
    }

    static IEnumerable<(int Id, int Kind)[]> RoutesOf(explore_section_floor_scheme_protoItem floor)
    {
        var kinds = floor.map.Split(',').Select(static site => site.Split(':')).ToDictionary(static site => int.Parse(site[0]), static site => int.Parse(site[1]));
        return From(kinds.First(static site => site.Value == EXPLORE_SITE_START).Key, []);

        IEnumerable<(int, int)[]> From(int site, (int, int)[] before)
        {
            (int, int)[] route = [.. before, (site, kinds[site])];
            int[] next = [.. floor.lines.Select(ExploreFloorData.SitesOf).Where(line => line.First == site).Select(static line => line.Second)];
            return next.Length == 0 ? [route] : next.SelectMany(each => From(each, route));
        }
    }
}
