using Client;
using static Shared.ExploreDefine;

namespace StandIn.Tests;

public sealed class ExplorationTests : RoleFixture
{
    const int First = 1001, End = 1003, Woods = 2003, Ticket = 3102;

    /// <summary>The content of the chests in the level <see cref="Woods"/>.</summary>
    static readonly int[] materials = [ResourceTypeDefine.ALPHA, ResourceTypeDefine.BETA, ResourceTypeDefine.GAMMA];

    long Materials => WithRole(static role => materials.Sum(role.Count));

    /// <summary>
    /// The server runs the client's battle code, but must not use the client's managers. Closes the client's session, so that creating one of these
    /// managers fails.
    /// </summary>
    public ExplorationTests() => Global.isSessionOpen = false;

    Run Run => WithRole(static role => role.Run);

    long[] Heroes => WithRole(static role => role.Company.Heroes.Select(static hero => hero.Id).ToArray());

    void UnlockLevel(int level) => WithRole(role =>
    {
        role[RoleKey.Level] = 30;
        role[RoleKey.Stamina] = 200;
        foreach (var hero in role.Company.Heroes) hero.Level = 60;
        var row = role.Level(level);
        role.Journey.Chapters = [new() { Chapter = row.own_chapter, Difficulty = row.difficulty, Task = 100_000 + row.own_chapter * 1000 + row.difficulty * 100 + row.index }];
        if (row.pre_task != 0) role.Journey.DoneTasks.Add(row.pre_task);
    });

    async Task<base_message[]> EnterLevel(int level)
    {
        UnlockLevel(level);
        return await Player.Ask(new explore_enter_section_c2s(level, Heroes));
    }

    /// <summary>Moves the team next to a site of the given type, and returns the site.</summary>
    int MoveNextTo(byte kind) => WithRole(role =>
    {
        var (run, plan) = (role.Run, new FloorPlan(role.Game, role.Run.Floor));
        var site = plan.Sites.First(site => site.type == kind).site;
        run.Site = plan.Sites.Select(static each => each.site).First(before => plan.Leads(new Run { Site = before }, site));
        return site;
    });

    Task<base_message[]> TouchSite(byte kind) => Player.Ask(new explore_touch_site_c2s(MoveNextTo(kind)));

    Task<battle_data_init_s2c> StartBattle() =>
        Ask<battle_data_init_s2c>(new battle_start_c2s([.. Heroes.Select(static (hero, i) => new battle_location((byte)(i + 1), hero))], 0));

    async Task<base_message[]> Fight()
    {
        var battle = await StartBattle();
        Servers.Host.Server.Run(static game => game.ShareTables());
        return await Player.Ask(Fighter.Report(battle));
    }

    /// <summary>
    /// An ordinary fight pays half of the level's essence. A fight against elite enemies pays all of it, and lets the player choose one of several
    /// finds.
    /// </summary>
    [Theory]
    [InlineData(EXPLORE_SITE_MONSTER, 15, 0)]
    [InlineData(EXPLORE_SITE_ELITE, 30, 3)]
    public async Task Fights_give_essence_and_finds(byte kind, int essence, int finds)
    {
        await EnterLevel(Woods);
        WithRole(static role => role.Run.Floor = 20022);
        await TouchSite(kind);
        var before = WithRole(static role => role.Count(ResourceTypeDefine.ESSENCE));
        var end = await Fight();
        Assert.Equal(before + essence, WithRole(static role => role.Count(ResourceTypeDefine.ESSENCE)));
        Assert.Equal(finds, end.OfType<explore_stuff_options_s2c>().SingleOrDefault()?.stuff_protoids.Length ?? 0);
    }

    /// <summary>Enemies that dodge appear only in later chapters, after the game has introduced accuracy.</summary>
    [Theory]
    [InlineData(1002, false)]
    [InlineData(11001, true)]
    public async Task Enemies_do_not_dodge_in_the_first_chapter(int level, bool areNimble)
    {
        const int nimble = 1005;
        await EnterLevel(level);
        var offer = (await TouchSite(EXPLORE_SITE_ELITE)).OfType<battle_before_info_s2c>().Single();
        Assert.Equal(areNimble, offer.defense_array.Any(static foe => foe.features.Contains(nimble)));
        var battle = await StartBattle();
        Assert.Equal(areNimble, battle.defense.SelectMany(static wave => wave.members).Any(static foe => foe.skillids.Contains(nimble)));
    }

    /// <summary>
    /// The enemies' leader has only one skill, and announces it two rounds before using it. New players should see this skill, so the team must not
    /// be able to defeat the leader before then.
    /// </summary>
    [Fact]
    public async Task Leader_of_the_first_level_attacks_before_falling()
    {
        await EnterLevel(First);
        WithRole(static role => role.Company.Heroes.ForEach(static hero => hero.Level = 1));
        await TouchSite(EXPLORE_SITE_BOSS);
        var battle = await StartBattle();
        Servers.Host.Server.Run(static game => game.ShareTables());
        var core = Fighter.Begin(battle);
        core.setIsAuto(true);
        var leader = core.getCreatureById(battle.defense[0].members[0].hero_info.objectid)!;
        while (core.p_statu != BattleCore.BattleStatu.END && leader.GetAllDamageResult().Count == 0) core.onUpdate(BattleDefine.FRAME_TIME);
        Assert.NotEmpty(leader.GetAllDamageResult());
    }

    static string MessageOrder(IEnumerable<base_message> answer, params Type[] kinds) =>
        string.Join(' ', answer.Where(message => kinds.Contains(message.GetType())).Select(static message => message.msgid));

    [Theory]
    [InlineData(4, true)]
    [InlineData(3, false)]
    public async Task Level_needs_the_previous_task_and_the_player_level(int level, bool isOpen)
    {
        UnlockLevel(Woods);
        WithRole(role => role[RoleKey.Level] = level);
        var answer = await Player.Ask(new explore_section_prepare_c2s(Woods));
        Assert.Equal(isOpen, answer.OfType<explore_section_prepare_s2c>().Any());
        Assert.Equal(!isOpen, answer.OfType<explore_error_s2c>().Any());
        WithRole(static role => (role[RoleKey.Level], role.Journey.DoneTasks) = (30, []));
        await AssertRefused<explore_error_s2c>(new explore_section_prepare_c2s(Woods));
    }

    [Fact]
    public async Task Invalid_teams_are_refused_and_stamina_is_refunded_at_the_first_site()
    {
        UnlockLevel(First);
        var heroes = Heroes;
        foreach (var team in (long[][])[[], [heroes[0], heroes[0]], [4711]]) await AssertRefused<explore_error_s2c>(new explore_enter_section_c2s(First, team));
        WithRole(role => role.Company.Heroes[0].LostHealth = 1_000_000);
        await AssertRefused<explore_error_s2c>(new explore_enter_section_c2s(First, heroes));
        WithRole(role => role.Company.Heroes[0].LostHealth = 0);
        var stamina = WithRole(static role => role[RoleKey.Stamina]);
        var entered = await Player.Ask(new explore_enter_section_c2s(First, heroes));
        Assert.Equal("818 734 738", MessageOrder(entered, typeof(explore_update_member_count_heroids_s2c), typeof(explore_is_in_explore_update_s2c), typeof(explore_enter_section_s2c)));
        Assert.Equal(stamina - 6, WithRole(static role => role[RoleKey.Stamina]));
        await AssertRefused<explore_error_s2c>(new explore_enter_section_c2s(First, heroes));
        Assert.Equal("734 753", string.Join(' ', (await Player.Ask(new explore_quit_c2s())).Where(static message => message is explore_is_in_explore_update_s2c or explore_quit_success_s2c)
            .Select(static message => message.msgid)));
        Assert.Equal(stamina - 1, WithRole(static role => role[RoleKey.Stamina]));
        await AssertRefused<explore_error_s2c>(new explore_quit_c2s());
    }

    [Fact]
    public async Task Moves_need_a_route_and_chests_open_once()
    {
        await EnterLevel(Woods);
        await AssertRefused<explore_error_s2c>(new explore_touch_site_c2s(WithRole(static role => new FloorPlan(role.Game, role.Run.Floor)).Sites[^1].site));
        WithRole(static role => role.Run.Floor = 20012);
        var step = await TouchSite(EXPLORE_SITE_COLLECT);
        Assert.Equal("740 741 761", string.Join(' ', step.Select(static message => message.msgid).Where(static id => id is >= 700 and < 800)));
        Assert.Single((await Player.Ask(new explore_return_c2s())).OfType<explore_collect_info_s2c>());
        var before = Materials;
        WithRole(static role => role.Run.Heroes = [role.Company.Heroes.Find(hero => !ExplorationRuns.Lucky(role.Game).Contains(hero.Proto))!.Id]);
        var box = await Player.Ask(new explore_collect_recv_c2s());
        Assert.Equal(40, box.OfType<explore_collect_recv_success_s2c>().Single().rewards.Single().count);
        Assert.Equal(40, box.OfType<explore_trophy_add_s2c>().Single().list.Single().item_count);
        await AssertRefused<explore_error_s2c>(new explore_collect_recv_c2s());
        Assert.Equal(before + 40, Materials);
    }

    /// <summary>Each chest of the second level contains a single item. Lucky heroes sometimes find a second one.</summary>
    [Theory]
    [InlineData(Woods, 40)]
    [InlineData(3003, 1)]
    public async Task Each_lucky_hero_adds_ten_percent_to_all_chests(int level, int usual)
    {
        const int chests = 300;
        await EnterLevel(level);
        Player.SkipsNetwork = true;
        WithRole(static role => role.Run.Heroes = [.. ExplorationRuns.Lucky(role.Game).Select(hero =>
        {
            role.Join(hero);
            return role.Company.Heroes[^1].Id;
        })]);
        var found = 0;
        for (var i = 0; i < chests; i++)
        {
            WithRole(static role => role.Run.Visit = SiteVisit.Box);
            found += (await Ask<explore_collect_recv_success_s2c>(new explore_collect_recv_c2s())).rewards.Single().count;
        }
        Assert.InRange(found / (double)(chests * usual), 1.2, 1.4);
    }

    [Fact]
    public async Task Team_cannot_move_on_while_all_heroes_have_fallen()
    {
        await EnterLevel(Woods);
        WithRole(static role => role.Run.Floor = 20012);
        var next = MoveNextTo(EXPLORE_SITE_COLLECT);
        var site = Run.Site;
        WithRole(static role => role.Company.Heroes.ForEach(hero => hero.LostHealth = HeroCondition.MaxHealth(role, hero)));
        Assert.Equal(GameValueDefine.ERROR_EXPLORE_ALL_DEAD_ID, (await Ask<explore_error_s2c>(new explore_touch_site_c2s(next))).errno);
        Assert.Equal(site, Run.Site);
        WithRole(static role => role.Company.Heroes[0].LostHealth = 0);
        Assert.Equal(next, (await Ask<explore_cur_site_update_s2c>(new explore_touch_site_c2s(next))).cur_site);
    }

    [Fact]
    public async Task Equal_trophies_are_merged()
    {
        await EnterLevel(Woods);
        WithRole(static role =>
        {
            role.Win(new rw(ResourceTypeDefine.ESSENCE, 20, 0));
            role.Win(new rw(ResourceTypeDefine.ESSENCE, 10, 0), new rw(ResourceTypeDefine.GOLD, 5, 0));
        });
        var back = (await Player.Ask(new explore_return_c2s())).OfType<explore_return_s2c>().Single();
        Assert.Equal([(1, ResourceTypeDefine.ESSENCE, 30), (2, ResourceTypeDefine.GOLD, 5)], back.trophies.Select(static trophy => ((int)trophy.index, trophy.item_protoid, trophy.item_count)));
    }

    /// <summary>Only teams with few wounds find essence at a camp. Wounded teams are better off resting there.</summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(5, 1)]
    [InlineData(15, 0)]
    public async Task Rested_team_finds_essence_at_a_camp(int hurtPercent, int prizes)
    {
        await EnterLevel(Woods);
        WithRole(role =>
        {
            role.Run.Floor = 20012;
            foreach (var hero in role.Company.Heroes) hero.LostHealth = HeroCondition.MaxHealth(role, hero) * hurtPercent / 100;
        });
        await TouchSite(EXPLORE_SITE_CAMP);
        var before = WithRole(static role => role.Count(ResourceTypeDefine.ESSENCE));
        var found = await Player.Ask(new explore_camp_search_c2s());
        var won = found.OfType<explore_trophy_add_s2c>().SelectMany(static message => message.list).ToArray();
        Assert.Equal(prizes, won.Length);
        Assert.Equal(before + won.Sum(static trophy => trophy.item_count), WithRole(static role => role.Count(ResourceTypeDefine.ESSENCE)));
        Assert.Single(found.OfType<explore_stuff_options_s2c>());
    }

    /// <summary>Newcomers have no remedies, so their first camps provide one. Otherwise, the button for remedies would do nothing.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public async Task First_camps_provide_a_bandage(bool hasPassed, int bandages)
    {
        await EnterLevel(Woods);
        WithRole(role =>
        {
            role.Run.Floor = 20012;
            role.Journey.PassCounts.Clear();
            if (hasPassed) role.Journey.PassCounts[1001] = 1;
        });
        await TouchSite(EXPLORE_SITE_CAMP);
        Assert.Equal(bandages, WithRole(static role => role.Count(Things.Bandage)));
    }

    [Fact]
    public async Task Random_find_differs_from_the_known_ones()
    {
        await EnterLevel(Woods);
        var all = WithRole(static role => role.Game.Table<explore_stuff_proto>()._table.Select(static row => row.Number).ToArray());
        WithRole(role => (role.Run.OfferedFinds, role.Run.IsSingleFind) = ([.. all[1..], 0], false));
        Assert.Equal(all[0], (await Ask<explore_addition_add_s2c>(new explore_stuff_options_choose_c2s(0))).addition.stuff_id);
    }

    [Fact]
    public async Task Only_offered_finds_can_be_taken_and_fights_use_them()
    {
        await EnterLevel(Woods);
        WithRole(static role => role.Run.Floor = 20012);
        await TouchSite(EXPLORE_SITE_CAMP);
        var offer = (await Ask<explore_stuff_options_s2c>(new explore_camp_search_c2s())).stuff_protoids;
        Assert.Equal((3, 0), (offer.Length, offer[^1]));
        await AssertRefused<explore_error_s2c>(new explore_camp_search_c2s());
        await AssertRefused<explore_error_s2c>(new explore_stuff_arm_new_c2s());
        await AssertRefused<explore_error_s2c>(new explore_stuff_options_choose_c2s(4711));
        var added = await Ask<explore_addition_add_s2c>(new explore_stuff_options_choose_c2s(offer[0]));
        Assert.Equal((offer[0], 1), (added.addition.stuff_id, added.addition.points));
        await AssertRefused<explore_error_s2c>(new explore_stuff_options_choose_c2s(offer[0]));
        WithRole(role => (role.Run.OfferedFinds, role.Run.IsSingleFind) = ([offer[0]], true));
        Assert.Equal(2, (await Ask<explore_addition_update_s2c>(new explore_stuff_arm_new_c2s())).addition.points);

        await TouchSite(EXPLORE_SITE_MONSTER);
        var battle = await Ask<battle_data_init_s2c>(new battle_start_c2s([new(1, Heroes[0])], 0));
        Assert.Equal(offer[0], battle.explore_stuffs.Single().stuff_id);
        Assert.Contains(WithRole(role => role.Game.Table<explore_stuff_proto>().Find($"{offer[0]}")!.effectIds[0]), battle.attack[0].members[0].skillids);
    }

    [Theory]
    [InlineData(Woods, 90, 30, 30)]
    [InlineData(End, 180, 72, 60)]
    public async Task First_victory_pays_most_and_unlocks_the_next_level(int level, int experience, int essence, int gold)
    {
        await EnterLevel(level);
        WithRole(role => role.Run.Floor = role.Level(role.Run.Level).floors[^1]);
        Assert.Single((await TouchSite(EXPLORE_SITE_BOSS)).OfType<battle_before_info_s2c>());
        // If the client repeats the request to move to the site, the server offers the fight again.
        Assert.IsType<battle_before_info_s2c>((await Player.Ask(new explore_touch_site_c2s(1))).Single());
        var end = await Fight();
        Assert.Equal("791 310 306 751 209", MessageOrder(end, typeof(explore_section_pass_data_add_s2c), typeof(quest_add_finish_id_s2c), typeof(quest_delete_data_s2c),
            typeof(explore_section_pass_s2c), typeof(battle_result_common_s2c)));
        Assert.Equal(1, end.OfType<explore_section_pass_s2c>().Single().is_success);
        Assert.Equal([(1, experience), (7, essence), (2, gold)], end.OfType<battle_result_common_s2c>().Single().result.rewards.Select(static reward => (reward.protoid, reward.count)));
        await AssertRefused<explore_error_s2c>(new explore_touch_site_c2s(1));
        Assert.Single((await Player.Ask(new explore_return_c2s())).OfType<explore_section_pass_s2c>());
        await Player.Ask(new explore_quit_c2s());
        Assert.Equal(level == End ? 2 : 0, end.OfType<explore_chapter_quest_add_s2c>().Count());
    }

    [Fact]
    public async Task Interrupted_fight_is_offered_again_after_a_server_restart()
    {
        await EnterLevel(Woods);
        await TouchSite(EXPLORE_SITE_MONSTER);
        WithRole(static role => role.Company.Heroes[0].LostHealth = 50);
        var (site, hurt) = (Run.Site, 50);
        await Ask<battle_data_init_s2c>(new battle_start_c2s([new(1, Heroes[0])], 0));
        await Servers.Restart();
        await Player.LogIn();
        var greeting = await Player.Enter(Player.RoleId);
        Assert.Equal((1, Heroes.Length), greeting.OfType<explore_init_s2c>().Select(static init => (init.is_in_explore, init.hero_list.Length)).Single());
        var back = await Player.Ask(new explore_return_c2s());
        Assert.Equal(site, back.OfType<explore_return_s2c>().Single().cur_site);
        Assert.Single(back.OfType<battle_before_info_s2c>());
        Assert.Equal(hurt, WithRole(static role => role.Company.Heroes[0].LostHealth));
        // The server restarts while the client shows the team window, and again during the fight.
        await Servers.Restart();
        await Ask<battle_data_init_s2c>(new battle_start_c2s([new(1, Heroes[0])], 0));
        await Servers.Restart();
        await Ask<battle_result_common_s2c>(new battle_result_c2s([], [], [], [], [], [], []));
    }

    /// <summary>An update has changed the floor during a fight. The site of the fight no longer exists, or is now a site of another type.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(EXPLORE_SITE_COLLECT)]
    public async Task Team_restarts_a_floor_that_an_update_has_changed(byte kind)
    {
        await EnterLevel(Woods);
        WithRole(static role => role.Run.Floor = 20012);
        await TouchSite(EXPLORE_SITE_MONSTER);
        var start = WithRole(role =>
        {
            var plan = new FloorPlan(role.Game, role.Run.Floor);
            role.Run.Site = Enumerable.Range(1, 7 * SITES_IN_ROW).First(site => plan.KindOf(site) == kind);
            return plan.Start;
        });
        var back = await Player.Ask(new explore_return_c2s());
        Assert.Equal((start, start), back.OfType<explore_return_s2c>().Select(static message => (message.cur_site, message.floor_data.visited_sites.Single())).Single());
        Assert.Empty(back.OfType<battle_before_info_s2c>());
        Assert.NotEmpty(await TouchSite(EXPLORE_SITE_COLLECT));
    }

    [Fact]
    public async Task Defeat_ends_the_level_unless_heroes_are_revived()
    {
        await EnterLevel(Woods);
        WithRole(static role => role.Company.Heroes.ForEach(static hero => hero.Level = 1));
        await TouchSite(EXPLORE_SITE_MONSTER);
        var fallen = Heroes[0];
        var max = WithRole(role => HeroCondition.MaxHealth(role, role.Hero(fallen)));
        WithRole(role => (role.Hero(fallen).LostHealth, role.Run.RevivalCount) = (max, 2));
        var gold = WithRole(static role => role.Count(ResourceTypeDefine.GOLD));
        var revived = await Player.Ask(new explore_hero_relive_c2s(fallen));
        Assert.Equal("777 800 776", MessageOrder(revived, typeof(explore_hero_relived_times_update_s2c), typeof(explore_hp_changed_s2c), typeof(explore_hero_relive_success_s2c)));
        Assert.Equal((gold - 30, max * 3 / 10), WithRole(role => (role.Count(ResourceTypeDefine.GOLD), max - role.Hero(fallen).LostHealth)));
        await AssertRefused<explore_error_s2c>(new explore_hero_relive_c2s(fallen));

        await Ask<battle_data_init_s2c>(new battle_start_c2s([new(1, fallen)], 0));
        var end = await Player.Ask(new battle_result_c2s([], [], [], [], [], [], []));
        Assert.Equal(0, end.OfType<explore_section_pass_s2c>().Single().is_success);
        await AssertRefused<explore_error_s2c>(new explore_hero_relive_c2s(fallen));
        await Player.Ask(new explore_quit_c2s());
        // While the player has no infirmary, a fallen hero comes home with 90% of the maximum health.
        Assert.Equal(max / 10, WithRole(role => role.Hero(fallen).LostHealth));
    }

    [Fact]
    public async Task Sweep_pays_the_full_rewards()
    {
        UnlockLevel(Woods);
        await AssertRefused<explore_error_s2c>(new explore_sweep_c2s(Woods));
        WithRole(static role =>
        {
            role.Journey.PassCounts[Woods] = 1;
            role.Give(Ticket, 3);
        });
        int[] watched = [Ticket, ResourceTypeDefine.PHYSICAL, ResourceTypeDefine.ESSENCE];
        var (before, materials) = (WithRole(role => watched.Select(role.Count).ToArray()), Materials);
        for (var times = 0; times < 3; times++)
            Assert.Equal([6, 30, 120], (await Ask<explore_sweep_success_s2c>(new explore_sweep_c2s(Woods))).rewards.Select(static reward => reward.count));
        Assert.Equal(materials + 360, Materials);
        Assert.Equal([-3, -18, 90], WithRole(role => watched.Select(role.Count).ToArray()).Zip(before, static (now, then) => now - then));
        await AssertRefused<explore_error_s2c>(new explore_sweep_c2s(Woods));
        Assert.Equal(4, WithRole(static role => role.Journey.PassCounts[Woods]));
    }

    [Fact]
    public async Task Shop_items_are_sold_once_and_events_accept_one_answer()
    {
        await EnterLevel(Woods);
        WithRole(static role => (role.Run.Visit, role.Run.Goods) = (SiteVisit.Shop, [new(4, 12, 0)]));
        await AssertRefused<explore_error_s2c>(new explore_star_mall_buy_c2s(5));
        var essence = WithRole(static role => role.Count(ResourceTypeDefine.ESSENCE));
        Assert.Equal(900, (await Ask<explore_star_mall_buy_success_s2c>(new explore_star_mall_buy_c2s(4))).rewards[0].count);
        await AssertRefused<explore_error_s2c>(new explore_star_mall_buy_c2s(4));
        Assert.Equal(essence + 900, WithRole(static role => role.Count(ResourceTypeDefine.ESSENCE)));

        WithRole(static role => (role.Run.Visit, role.Run.FavourEvent) = (SiteVisit.Favour, 1));
        foreach (byte wrong in (byte[])[0, 99]) await AssertRefused<explore_error_s2c>(new explore_intimacy_event_option_c2s(wrong));
        var answer = await Ask<explore_intimacy_event_option_success_s2c>(new explore_intimacy_event_option_c2s(1));
        Assert.Equal((11, Heroes.Length), (answer.intimacy_event_result_id, answer.change_list.Length));
        await AssertRefused<explore_error_s2c>(new explore_intimacy_event_option_c2s(1));
    }

    [Fact]
    public async Task Chapter_reward_needs_the_last_task_and_is_paid_once()
    {
        UnlockLevel(End);
        await AssertRefused<explore_error_s2c>(new explore_recv_pass_rewards_c2s(1, 1));
        WithRole(static role => role.Journey.Chapters[0].Task = 0);
        var heroes = Heroes.Length;
        await Ask<explore_recv_pass_rewards_success_s2c>(new explore_recv_pass_rewards_c2s(1, 1));
        await AssertRefused<explore_error_s2c>(new explore_recv_pass_rewards_c2s(1, 1));
        Assert.Equal(heroes + 1, Heroes.Length);
    }

    /// <summary>An update has added a chapter after the last one that the player finished.</summary>
    [Fact]
    public async Task New_chapters_unlock_for_players_who_had_finished_the_last_one()
    {
        WithRole(static role => role.Journey.Chapters = [new() { Chapter = 1, Difficulty = 1 }]);
        await Player.LogIn();
        var known = (await Player.Enter(Player.RoleId)).OfType<explore_init_s2c>().Single().unlock_c_qs;
        Assert.Equal([(1, 1, 0), (2, 1, 102101), (1, 2, 101201)], known.Select(static chapter => (chapter.chapter, (int)chapter.difficulty, chapter.cur_quest)));
    }

    [Fact]
    public async Task Dialogue_and_box_tasks_count_only_when_current()
    {
        const int talk = 103152, box = 103154;
        UnlockLevel(3001);
        Assert.Empty((await Player.Ask(new explore_dialog_c2s(30024))).OfType<explore_chapter_quest_update_s2c>());
        WithRole(static role => role.Journey.Chapters[0].Task = talk);
        Assert.Equal(103103, (await Ask<explore_chapter_quest_update_s2c>(new explore_dialog_c2s(30024))).cur_quest);
        WithRole(static role => role.Journey.Chapters[0].Task = box);
        Assert.NotEmpty((await Ask<explore_quest_recv_box_success_s2c>(new explore_quest_recv_box_c2s(1))).rewards);
        Assert.Empty((await Player.Ask(new explore_quest_recv_box_c2s(1))).OfType<explore_quest_recv_box_success_s2c>());
    }

    [Fact]
    public async Task Wounds_remain_after_a_level_until_treated()
    {
        await EnterLevel(Woods);
        WithRole(static role =>
        {
            role.Town.Buildings.Find(static building => building.Type == (int)BuildingDefine.BuildingType.TREATMENT)!.Level = 15;
            // Leaves each hero a single health point, so that all of them are wounded after the fight.
            role.Company.Heroes.ForEach(hero => hero.LostHealth = HeroCondition.MaxHealth(role, hero) - 1);
            role.Give(ResourceTypeDefine.GOLD, 1000);
        });
        await TouchSite(EXPLORE_SITE_MONSTER);
        await Fight();
        await Player.Ask(new explore_quit_c2s());
        Assert.All(WithRole(static role => role.Company.Heroes.ToArray()), static hero => Assert.True(hero.LostHealth > 0));

        await Ask<cure_all_success_s2c>(new cure_all_c2s(WithRole(static role => role.Town.Buildings.Find(static building => building.Type == (int)BuildingDefine.BuildingType.TREATMENT)!.Id)));
        Assert.All(WithRole(static role => role.Company.Heroes.ToArray()), static hero => Assert.Equal(0, hero.LostHealth));
        await Ask<explore_enter_section_s2c>(new explore_enter_section_c2s(Woods, Heroes));
        await TouchSite(EXPLORE_SITE_MONSTER);
        await Fight();
    }
}
