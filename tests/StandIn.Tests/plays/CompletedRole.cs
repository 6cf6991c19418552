namespace StandIn.Tests;

/// <summary>
/// Gives a role everything that players can reach: the highest levels, all heroes and all buildings. The story, all explorations and all towers are
/// completed.
/// </summary>
static class CompletedRole
{
    const int MaxLevel = 99, WinsPerLevel = 300, ResourceAmount = 20_000, Stamina = 300;

    public static void Prepare(Role role)
    {
        var game = role.Game;
        role[RoleKey.Level] = game.Table<level_proto>().Last()!.Number;
        role[RoleKey.NextLevelExperience] = 0;
        Build(role);
        TrainHeroes(role);
        CompleteExploration(role);
        foreach (var floors in game.Table<instance_explore_level_proto>()._table.GroupBy(static floor => floor.own_id))
            role.State<TowerRecord>().LastPassedFloors[floors.Key] = floors.MaxBy(static floor => floor.index)!.Number;
        var story = role.State<Story>();
        story.Stage = 0;
        story.LastCompletedStage = game.Table<step_quest_proto>().Last()!.Number;
        story.Tasks = [];
        for (var resource = ResourceTypeDefine.GOLD; resource <= RoleKey.LastResource; resource++)
            if (ResourceTypeDefine.getTabType(resource) != 0)
                role[RoleKey.KeyOfResource(resource)] = resource == ResourceTypeDefine.PHYSICAL ? Stamina : ResourceAmount;
        if (role.Guild is not { } guild) return;
        var last = game.Table<guild_level_proto>().Last()!;
        (guild[GuildDefine.GUILD_LEVEL], guild[GuildDefine.GUILD_EXP]) = (last.Number, last.exp);
    }

    /// <summary>Places all buildings except defences and ornaments, for which there is not enough space.</summary>
    static void Build(Role role)
    {
        const int defence = 4, ornament = 5;
        role.UpgradeTown(MaxLevel);
        role.Town.Buildings.RemoveAll(building => role.KindRow(building.Type).can_cleanup == 1);
        foreach (var row in role.Game.Table<building_proto>()._table.Where(row => Buildings.CanBeBuilt(role, row) && row.own_type is not (defence or ornament)))
            while (Buildings.IsBelowLimit(role, row.Number)) role.Place(role.Town, row.Number, 1);
        role.UpgradeTown(MaxLevel);
    }

    static void TrainHeroes(Role role)
    {
        var game = role.Game;
        foreach (var row in game.Table<servant_hero_proto>()._table.Where(row => row.Isopen == 1 && !role.Company.Heroes.Exists(hero => hero.Proto == row.Number)))
            role.Join(row.Number);
        foreach (var hero in role.Company.Heroes)
        {
            hero.BreakThroughs = game.Table<hero_break_limit_proto>().Count;
            hero.Awakenings = game.Table<hero_weak_proto>().Count;
            hero.TrustLevel = game.Table<intimacy_level_proto>().Count;
            hero.Level = role.LevelCap(hero);
            foreach (var (speciality, max) in role.HeroRow(hero.Proto).specialids.Zip(role.HeroRow(hero.Proto).specialmaxlevel)) hero.Specialities[speciality] = max;
        }
    }

    static void CompleteExploration(Role role)
    {
        var journey = role.Journey;
        journey.Chapters.Clear();
        foreach (var chapter in role.Game.Table<explore_chapter_proto>()._table)
            foreach (var (easier, tasks) in chapter.tasks.Index())
            {
                journey.DoneTasks.AddRange(tasks.list.Except(journey.DoneTasks));
                journey.Chapters.Add(new() { Chapter = chapter.Number, Difficulty = easier + 1, IsRewarded = true });
            }
        foreach (var level in role.Game.Table<explore_section_proto>()._table) journey.PassCounts[journey.LastLevel = level.Number] = WinsPerLevel;
    }
}
