namespace StandIn;

/// <summary>Takes the player of <see cref="SampleLogin"/> to a level and its windows, for the program's option "--open" and for tests.</summary>
public sealed class SampleRoad : IWindowSetup
{
    const int DefaultLevel = 2003, Goods = 4, DiscountSteps = 4;

    /// <summary>For each window, a function that prepares the team's run on the server, so that the window's buttons work.</summary>
    static readonly Dictionary<string, Action<Role, Run>> preparations = new()
    {
        [EXPLORE_ENTERSECTION_WND] = static (_, _) => { },
        [EXPLORE_TEAMINFO_WND] = static (role, run) => role.Change(role.Hero(run.Heroes[^1]), hero => hero.LostHealth = HeroCondition.MaxHealth(role, hero)),
        [EXPLORE_TROPHY_WND] = static (role, _) => role.Win(new rw(ResourceTypeDefine.ALPHA, 120, 0), new rw(Things.Bandage, 2, 0)),
        [EXPLORE_COLLECTINFO_WND] = static (_, run) => run.Visit = SiteVisit.Box,
        [EXPLORE_CAMPINFO_WND] = static (role, run) => (run.Visit, run.Remedies) = (SiteVisit.Camp, role.ExplorationSetting(ExploreDefine.EXPLORE_COMMON_SUPPLY_MAX_TIMES)),
        [EXPLORE_STARMALL_WND] = static (role, run) => (run.Visit, run.Goods) = (SiteVisit.Shop,
            [.. role.Game.Table<rand_mall_proto>()._table.Take(Goods).Select(static (row, i) => new explore_star_mall_goods(row.Number, row.cost_value - i % DiscountSteps, 0))]),
        [EXPLORE_FAVOR_WND] = static (_, run) => (run.Visit, run.FavourEvent) = (SiteVisit.Favour, 1),
        [EXPLORE_STUFFACTION_WND] = static (_, run) => run.OfferedFinds = [11001, 0, 11005],
        [EXPLORE_FIN_WND] = static (_, run) => run.HasEnded = run.IsWon = true,
    };

    public bool CanOpen(string window) => window == EXPLORE_PREPARE_WND || preparations.ContainsKey(window);

    /// <param name="level">A level's ID. If empty, a level of the second chapter is used.</param>
    public void Open(StandInHost host, string window, string level)
    {
        var id = level.Length > 0 ? int.Parse(level, CultureInfo.InvariantCulture) : DefaultLevel;
        if (window == EXPLORE_PREPARE_WND) ChooseTeam(host, id);
        else Begin(host, preparations[window], id, isAtGate: window == EXPLORE_ENTERSECTION_WND);
    }

    /// <summary>Opens the team selection for a level. Ends the current run first, since the servers would refuse a second one.</summary>
    static void ChooseTeam(StandInHost host, int level)
    {
        host.ChangePlayer(static role =>
        {
            role.Journey.Run = null;
            role.Send(new explore_is_in_explore_update_s2c(0));
        });
        ExploreManager.Instance.send_explore_section_prepare_c2s(level);
    }

    /// <summary>Opens the windows that a player opens with a button on the map. The others open automatically.</summary>
    public bool Advance(string window, string level)
    {
        var windows = PopWindowManager.Instance;
        if (window is EXPLORE_TEAMINFO_WND or EXPLORE_TROPHY_WND && windows.IsFullyOpen(EXPLORE_ENTERSECTION_WND) && !windows.isOpen(window))
            windows.open(window);
        return windows.IsFullyOpen(window);
    }

    /// <summary>
    /// At the first difficulty, three chapters are finished and the fourth has begun. At the second difficulty, the first chapter has begun.
    /// </summary>
    public static void SetProgress(Role role)
    {
        foreach (var row in role.Game.Table<explore_chapter_proto>()._table.Where(static row => row.index <= 4))
            SetProgress(role, row, 1, row.index == 4 ? 2 : row.tasks[0].list.Count);
        SetProgress(role, role.Game.Table<explore_chapter_proto>().Find("1")!, 2, 1);
    }

    static void SetProgress(Role role, explore_chapter_protoItem chapter, int difficulty, int done)
    {
        var tasks = chapter.tasks[difficulty - 1].list;
        role.Journey.DoneTasks.AddRange(tasks.Take(done));
        foreach (var task in tasks.Take(done).Select(id => role.Game.Table<quest_proto>().FindById(id)!).Where(static task => task.desType == (int)TaskDefine.TaskType.EXPLORE_SETION))
            role.Journey.PassCounts[role.Journey.LastLevel = task.param[0]] = 1;
        role.Journey.Chapters.Add(new() { Chapter = chapter.Number, Difficulty = difficulty, Task = tasks.ElementAtOrDefault(done), IsRewarded = done == tasks.Count });
    }

    /// <summary>Starts a run with a team, and lets the caller change the run's state.</summary>
    internal static void Begin(StandInHost host, Action<Run> sight) => Begin(host, (_, run) => sight(run), DefaultLevel, isAtGate: false);

    static void Begin(StandInHost host, Action<Role, Run> sight, int id, bool isAtGate)
    {
        host.ChangePlayer(role =>
        {
            var row = role.Level(id);
            role.Journey.Chapters = [new() { Chapter = row.own_chapter, Difficulty = row.difficulty }];
            var plan = new FloorPlan(role.Game, row.floors[0]);
            role.Journey.Run = new Run
            {
                Level = id, Floor = row.floors[0], Site = plan.Start, Visited = [plan.Start],
                Heroes = [.. role.Company.Heroes.DistinctBy(static hero => hero.Proto).Take(row.maxjoin_num).Select(static hero => hero.Id)],
            };
            // Moves the team to the second site, since the first one would begin with a dialogue.
            if (!isAtGate) role.Journey.Run.Visited.Add(role.Journey.Run.Site = plan.Sites.First(site => plan.Leads(role.Journey.Run, site.site)).site);
            role.Send(new explore_is_in_explore_update_s2c(1));
            sight(role, role.Run);
        });
        ExploreManager.Instance.send_explore_return_c2s();
    }
}
