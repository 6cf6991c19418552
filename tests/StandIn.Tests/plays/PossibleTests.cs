using static Shared.BuildingDefine;

namespace StandIn.Tests;

/// <summary>
/// Some table rows have requirements that depend on a different feature, such as a task that requires a building of a certain level. Checks that
/// players can always meet these requirements.
/// </summary>
public sealed class PossibleTests : RoleFixture
{
    const int Lamphouse = (int)BuildingType.MAIN_BASE, Yard = (int)BuildingType.TRAINING;

    static int Effect(Role role, int type, int level, BuildingEffectType effect) =>
        role.LevelRow(type, level)?.effects.Find(each => each.list[0] == (int)effect)?.list[1] ?? 0;

    static int[] Levels(Role role, int type) => [.. Enumerable.Range(1, 99).TakeWhile(level => role.LevelRow(type, level) is not null)];

    /// <summary>The highest level of a building at a given level of the Lamphouse.</summary>
    static int MaxLevelOf(Role role, int type, int lamphouse) =>
        type == Lamphouse ? lamphouse : Levels(role, type).LastOrDefault(level => role.LevelRow(type, level)!.need_level <= lamphouse);

    static int[] BuildingTypes(Role role) => [.. role.Game.Table<building_proto>()._table.Select(static row => row.Number)];

    /// <summary>How many buildings of a type the town can have at a given level of the Lamphouse.</summary>
    static int MaxBuildings(Role role, int type, int lamphouse)
    {
        if (role.TypeRow(type).own_type != (int)BuildingMainOwnType.RES)
            return role.Game.Table<building_num_proto>()._table.Count(row => row.id.StartsWith($"{type}_", StringComparison.Ordinal) && row.need_level <= lamphouse);
        var giver = GetEffectBuildingDependBuildingType(type);
        return Effect(role, giver, MaxLevelOf(role, giver, lamphouse), (BuildingEffectType)GetEffectBuildingMaxFormBuildingType(type));
    }

    static int StorageLimit(Role role, int resource, int lamphouse)
    {
        var effect = (BuildingEffectType)GetEffectLimitTypeFormResType(resource);
        return BuildingTypes(role).Sum(type => Effect(role, type, MaxLevelOf(role, type, lamphouse), effect) is > 0 and var holds ? holds * MaxBuildings(role, type, lamphouse) : 0);
    }

    [Fact]
    public void Every_price_fits_into_the_towns_storage() => WithRole(static role =>
    {
        var last = Levels(role, Lamphouse)[^1];
        var prices =
            from type in BuildingTypes(role)
            from level in Levels(role, type)
            let row = role.LevelRow(type, level)!
            from price in row.cost_res
            select (What: $"{type} at level {level}", Lamphouse: Math.Max(1, row.need_level), Resource: price.list[0], Price: price.list[1]);
        var more =
            from type in BuildingTypes(role)
            from number in Enumerable.Range(1, MaxBuildings(role, type, last))
            from price in role.Game.Table<resource_building_construct_consume_proto>().Find($"{type}_{number}")?.res_cost ?? []
            select (What: $"{type}, number {number}", Lamphouse: Enumerable.Range(1, last).First(level => MaxBuildings(role, type, level) >= number), Resource: price.list[0], Price: price.list[1]);
        var goods = role.Game.Table<guild_mall_proto>()._table.Select(row => (What: $"guild's goods {row.id}", Lamphouse: last, Resource: row.pricetype, Price: row.pricecount));
        Assert.DoesNotContain(prices.Concat(more).Concat(goods).Where(static each => each.Resource is ResourceTypeDefine.ELECTOR or ResourceTypeDefine.ESSENCE),
            each => each.Price > StorageLimit(role, each.Resource, each.Lamphouse));
    });

    [Fact]
    public void Every_state_task_can_be_completed() => WithRole(static role =>
        Assert.Empty(role.Game.Table<quest_proto>()._table.Where(Role.AsksForValue).Where(row => row.maxval > Max(role, row)).Select(static row => row.id)));

    static int Max(Role role, quest_protoItem row)
    {
        const int last = 99;
        var (game, of) = (role.Game, row.param.FirstOrDefault());
        return (PlayerAction)row.desType switch
        {
            PlayerAction.BuildingLevel => Levels(role, of).Length,
            PlayerAction.Buildings => MaxBuildings(role, of, Levels(role, Lamphouse)[^1]),
            PlayerAction.HeroLevel => Effect(role, Yard, Levels(role, Yard)[^1], BuildingEffectType.TRAIN_MAXLEVEL),
            PlayerAction.HeroesAtLevel => of <= Effect(role, Yard, Levels(role, Yard)[^1], BuildingEffectType.TRAIN_MAXLEVEL) ? last : 0,
            PlayerAction.PassedLevel => game.Table<explore_section_proto>().FindById(of) is null ? 0 : last,
            PlayerAction.LevelsPassed => game.Table<explore_section_proto>()._table.Count(level => level.difficulty == of),
            PlayerAction.HeroesCollected => game.Table<servant_hero_proto>()._table.Count(hero => hero.Isopen == 1 && hero.star >= of),
            PlayerAction.HeroBreakThroughs => of <= game.Table<hero_break_limit_proto>().Count ? last : 0,
            PlayerAction.HeroAwakenings => of <= game.Table<hero_weak_proto>().Count ? last : 0,
            PlayerAction.HeroTrustLevels => of <= game.Table<intimacy_level_proto>().Count ? last : 0,
            PlayerAction.AmuletLevel => game.Table<amulet_grade_proto>().Last()!.level,
            PlayerAction.PlayerLevel => game.Table<level_proto>().Count,
            _ => int.MaxValue,
        };
    }

    /// <summary>
    /// The Lamphouse's level limits the levels of all buildings, and the Training Yard's level limits the levels of the heroes. No stage may need a
    /// level that only becomes possible in a later stage.
    /// </summary>
    [Fact]
    public void No_stage_of_the_story_needs_a_later_one() => WithRole(static role =>
    {
        var (lamphouse, wrong) = (1, new List<string>());
        foreach (var stage in role.Game.Table<step_quest_proto>()._table.OrderBy(static stage => stage.Number))
        {
            quest_protoItem[] tasks = [.. stage.tasklist.Select(role.Task)];
            lamphouse = tasks.Where(static task => task.desType == (int)PlayerAction.BuildingLevel && task.param[0] == Lamphouse).Select(static task => task.maxval).Append(lamphouse).Max();
            var trained = Effect(role, Yard, MaxLevelOf(role, Yard, lamphouse), BuildingEffectType.TRAIN_MAXLEVEL);
            wrong.AddRange(tasks.Where(task => (PlayerAction)task.desType switch
            {
                PlayerAction.BuildingLevel => task.maxval > MaxLevelOf(role, task.param[0], lamphouse),
                PlayerAction.Buildings => task.maxval > MaxBuildings(role, task.param[0], lamphouse),
                PlayerAction.HeroLevel => task.maxval > trained,
                PlayerAction.HeroesAtLevel => task.param[0] > trained,
                PlayerAction.HeroBreakThroughs => role.Game.Table<hero_break_limit_proto>().FindById(task.param[0])!.maxlevel > trained,
                _ => false,
            }).Select(static task => task.id));
        }
        Assert.Empty(wrong);
    });
}
