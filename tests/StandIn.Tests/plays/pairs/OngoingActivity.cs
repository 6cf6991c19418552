using Client;

namespace StandIn.Tests;

/// <summary>An activity that takes some time, such as an errand or a fight.</summary>
/// <param name="Begin">Starts the activity as a player would.</param>
/// <param name="End">Claims the result or gives up, whichever a window offers by then.</param>
/// <param name="Hours">How long the activity takes.</param>
sealed record OngoingActivity(Func<TestWorld, Task> Begin, Func<TestWorld, Task> End, double Hours = 0)
{
    const int CentrePlot = 10010, FirstFloor = 101, LastFloor = 103, FirstChest = 11;

    public bool HasRandomRewards { get; private init; }

    /// <summary>Whether the activity takes the player out of town, into a fight or an exploration.</summary>
    public bool LeavesTown { get; private init; }

    public bool LeavesGuild { get; private init; }

    public static readonly Dictionary<string, OngoingActivity> All = new()
    {
        ["an errand"] = new(SendOnErrand, EndErrand, 12),
        ["a cancelled errand"] = new(SendOnErrand, EndErrand),
        ["a patient"] = new(
            static async home =>
            {
                home.WithRole(static role => role.Change(role.Company.Heroes[^1], static hero => hero.LostHealth = 200));
                await home.Ask(new cure_start_c2s(home.WithRole(static role => role.WorkingBuilding(BuildingDefine.BuildingType.TREATMENT)!.Id), 1, home.WithRole(static role => role.Company.Heroes[^1].Id)));
            },
            static async home =>
            {
                if (home.WithRole(static role => role.State<InfirmaryState>().Beds[0].Hero) == 0) return;
                await home.Ask(new cure_speedup_c2s(home.WithRole(static role => role.WorkingBuilding(BuildingDefine.BuildingType.TREATMENT)?.Id ?? 0), 1));
            }),
        ["a building upgrade"] = new(
            static async home =>
            {
                home.WithRole(static role => GiveUpgradeCosts(role, (int)BuildingDefine.BuildingType.MAIN_BASE, role.TownLevel + 1));
                await home.Ask(new building_upgrade_c2s(home.WithRole(static role => role.WorkingBuilding(BuildingDefine.BuildingType.MAIN_BASE)!.Id), 0));
            },
            CompleteUpgrades, 30),
        ["a new building"] = new(
            static async home =>
            {
                home.WithRole(static role => GiveUpgradeCosts(role, TestWorld.Tower, 1));
                await home.Ask(new building_construct_c2s(home.WithRole(static role => TownLand.FindFreePosition(role, role.Town, role.TypeRow(TestWorld.Tower))), TestWorld.Tower, 1, 0));
            },
            CompleteUpgrades, 30),
        ["obstacles to clear"] = new(
            static async home => await home.Ask(new building_add_remove_c2s(home.WithRole(static role =>
                role.Town.Buildings.Where(building => role.KindRow(building.Type).can_cleanup == 1).Select(static building => building.Id).Take(4).ToArray()))),
            static _ => Task.CompletedTask, 30),
        ["a robot under construction"] = new(
            static async home => await home.Ask(new robot_start_make_c2s(home.WithRole(static role => role.WorkingBuilding(BuildingDefine.BuildingType.FACTORY)!.Id), 1, 100, 100, 100)),
            static async home =>
            {
                if ((MakerType)home.WithRole(static role => role.State<Workshop>().Makers[0].Status) is MakerType.Idle or MakerType.Work) return;
                await home.Ask(new robot_check_product_options_c2s(1));
                await home.Ask(new robot_choose_product_c2s(1));
            }, 12) { HasRandomRewards = true },
        ["a field"] = new(
            static async home =>
            {
                var field = home.WithRole(static role => role.State<Farm>().Fields.Keys.First());
                await home.Ask(new farmland_root_out_c2s(field, 1));
                await home.Ask(new farmland_plant_c2s(field, home.Slot(TestWorld.Seeds)));
            },
            static async home =>
            {
                foreach (var field in home.WithRole(static role =>
                    role.State<Farm>().Fields.Where(static field => field.Value.Any(static plot => plot.Type != 0)).Select(static field => field.Key).ToArray()))
                    await home.Ask(new farmland_collect_c2s(field));
            }, 30),
        ["a barge crew"] = new(
            static async home =>
            {
                var rower = home.WithRole(static role => role.Company.Heroes[0].Id);
                // Locks the hero, since some tests dismiss all unlocked heroes during the activity.
                await home.Ask(new hero_lock_c2s(rower));
                await home.Ask(new auto_benefit_change_members_c2s([new battle_location(1, rower)]));
            },
            static async home =>
            {
                if (home.WithRole(static role => role.State<Boathouse>().UncollectedIncome.Count) > 0) await home.Ask(new auto_benefit_recv_c2s());
            }, 12),
        ["a mail with items"] = new(
            static home => Change(home, static role => role.Write(Mail.NoRoom, [new rw(ResourceTypeDefine.GOLD, 200, 0), new rw(Things.HoneyCake, 3, 0)])),
            static async home =>
            {
                foreach (var letter in home.WithRole(static role => role.State<Mailbox>().Letters.Where(static letter => letter.Items.Length > 0).Select(static letter => letter.Id).ToArray()))
                    await home.Ask(new mail_obtain_addition_c2s(letter));
            }),
        ["a watch"] = new(
            static async home =>
            {
                await home.Ask(new guild_territory_guard_c2s(CentrePlot));
                await home.Ask(new guild_territory_update_heros_c2s(CentrePlot, [home.HeroOf(TestWorld.Sigrun)]));
            },
            static async home =>
            {
                foreach (var (id, plot, state) in home.WithRole(static role => role.State<GuardDuties>().All.Select(static duty => (duty.Id, duty.Plot, duty.State)).ToArray()))
                    await home.Ask(state == (byte)GuildTerritoryDefine.GuildTerritoryRecordState.FINISH ? new guild_territory_recv_guard_rewards_c2s(id)
                        : new guild_territory_abort_guard_c2s(plot, home.Captain.RoleId));
            }, 12) { HasRandomRewards = true },
        ["a donation request in the guild"] = new(
            static async home => await home.Ask(new guild_donate_publish_c2s(1)),
            static _ => Task.CompletedTask),
        ["new amulet skills"] = new(
            static async home => await home.Ask(new amulet_reform_c2s(home.Slot(TestWorld.Amulet))),
            static async home =>
            {
                if (home.WithRole(static role => role.Bag.Items.Find(static item => item.Proto == TestWorld.Amulet)?.NewSkills.Length) > 0)
                    await home.Ask(new amulet_save_reform_c2s(home.Slot(TestWorld.Amulet)));
            }),
        ["the road"] = new(
            static async home => await home.Ask(new explore_enter_section_c2s(Road.Level(1, 1, 1), [home.HeroOf(50101), home.HeroOf(30401)])),
            static async home =>
            {
                if (home.WithRole(static role => role.Journey.Run is null)) return;
                await home.Ask(new explore_return_c2s());
                await home.Ask(new explore_quit_c2s());
            }) { LeavesTown = true },
        ["the Long Way Round"] = new(
            static async home => await home.Ask(new expedition_apply_c2s(1, home.WithRole(ExpeditionHeroes))),
            static async home =>
            {
                if (home.WithRole(static role => role.Today<ExpeditionRun>().Site) is not (not 0 and var site)) return;
                await home.Ask(new expedition_prepare_battle_c2s(site));
            }),
        ["a fight in a tower"] = CreateFight(static _ => new adventure_fight_c2s(FirstFloor)),
        ["a fight with a loan hero"] = CreateFight(static home =>
        {
            home.WithRole(static role => SampleTowers.SetProgress(role));
            home.WithRole(static role => role.State<TowerRecord>().LoanHeroes[0].Fights = 0);
            return new adventure_assist_fight_c2s(home.WithRole(static role => role.State<TowerRecord>().LoanHeroes[0].Floor));
        }),
        ["a duel"] = CreateFight(static _ => new mirror_fight_c2s(1), new mirror_rival_list_c2s()),
        ["a fight on the Long Way Round"] = CreateFight(static home => new expedition_prepare_battle_c2s(home.WithRole(static role =>
        {
            role.Game.Get<Expeditions>().SetOut(role, new expedition_apply_c2s(1, ExpeditionHeroes(role)));
            return role.Today<ExpeditionRun>().Site;
        }))),
        ["a fight against the boss at the wall"] = CreateFight(static home =>
        {
            home.WithRole(static role => role.Game.Get<ZombieBosses>().AddBoss(role));
            return new zombie_boss_fight_c2s(home.Captain.RoleId);
        }),
        ["a fight against the boss at a friend's wall"] = CreateFight(static home =>
        {
            home.WithRole(role => role.Game.Get<ZombieBosses>().AddBoss(role.Game.Role(home.Friend.RoleId)));
            return new zombie_boss_fight_c2s(home.Friend.RoleId);
        }),
        ["a raid"] = CreateFight(static home =>
        {
            home.WithRole(static role => (role.Guild!.Commons.WarTimeSlot, role.Guild.Commons.NextWarStart) = (1, role.Game.Now - 60));
            return new guild_territory_start_war_c2s();
        }),
        ["a hunt"] = CreateFight(static home =>
        {
            home.WithRole(static role => role.Guild!.StartHunt(1, role.Display()));
            return new guild_myster_attack_monster_c2s();
        }),
        ["chests of a hunt"] = new(
            static home => Change(home, static role =>
            {
                role.Guild!.StartHunt(1, role.Display());
                role.Guild.Hunt!.Hunters[role.Id] = new Hunter();
                role.Guild.AddScore(role.Guild.Hunt!, 150);
            }),
            static async home =>
            {
                if (home.WithRole(static role => role.Guild?.Hunt is not null)) await home.Ask(new guild_myster_recv_box_c2s(FirstChest));
            }, 30),
        ["a loan hero's parting gift"] = new(
            static home => Change(home, static role => SampleTowers.SetProgress(role)),
            static async home =>
            {
                if (home.WithRole(static role => role.State<TowerRecord>().LoanHeroes.Find(static helper => helper.GiftCount > 0)) is { } helper)
                    await home.Ask(new adventure_assist_finish_c2s(helper.Floor));
            }),
        ["a tower reward"] = new(
            static home => Change(home, static role => SampleTowers.SetProgress(role)),
            static async home =>
            {
                if (!home.WithRole(static role => role.State<TowerRecord>().ClaimedFloors.Contains(LastFloor)))
                    await home.Ask(new adventure_recv_box_c2s(LastFloor));
            }),
        ["wishes of heroes"] = new(
            static home => Change(home, static role =>
            {
                var hero = role.Company.Heroes.Find(static hero => hero.Proto == TestWorld.Sigrun)!.Id;
                var now = role.Game.Now;
                role.State<Wishes>().OpenWishes = [new Wish { Hero = hero, Task = (int)TASK_TYPE.HEROTASK * 100_000 + TestWorld.Sigrun, IsAccepted = true, Value = 1, Start = now - 10, Finish = now }];
            }),
            static async home =>
            {
                foreach (var hero in home.WithRole(static role => role.State<Wishes>().OpenWishes.Where(static wish => wish.Finish > 0).Select(static wish => wish.Hero).ToArray()))
                    await home.Ask(new hero_time_quest_close_c2s(hero));
            }),
        ["a reward for a defeated boss"] = new(
            static home => Change(home, static role =>
            {
                role.Game.Get<ZombieBosses>().AddBoss(role);
                role.Game.Get<ZombieBosses>().Of(role.Id)!.Health = 0;
                role.Game.Get<ZombieBosses>().RewardFighters(role.Game.Get<ZombieBosses>().Of(role.Id)!);
            }),
            static async home =>
            {
                if (home.WithRole(static role => role.State<BossHunt>().Prizes.ContainsKey(role.Id)))
                    await home.Ask(new zombie_boss_recv_rewards_c2s(home.Captain.RoleId));
            }),
        ["a gift from the friend"] = new(
            static async home => await home.Friend.Ask(new friend_send_gift_c2s(home.Captain.RoleId)),
            static async home =>
            {
                if (home.WithRole(role => role.RelationshipWith(home.Friend.RoleId, FriendType.FRIEND)?.UnopenedPresents > 0))
                    await home.Ask(new friend_recv_gift_c2s(home.Friend.RoleId));
            }),
        ["a special robot to choose"] = new(
            static home => Change(home, static role => role.State<Workshop>().SpecialRobots = [RobotBuilder.Special(role, []), RobotBuilder.Special(role, [])]),
            static async home =>
            {
                if (home.WithRole(static role => role.State<Workshop>().SpecialRobots.Count) > 0) await home.Ask(new robot_exclusive_choose_c2s(1));
            }) { HasRandomRewards = true },
        ["a speciality to choose"] = new(
            static home => Change(home, static role =>
            {
                var hero = role.Company.Heroes.Find(static hero => hero.Proto == TestWorld.Sigrun)!;
                (hero.SpecialityChoices, hero.OfferedSpecialities) = (1, [.. role.HeroRow(hero.Proto).specialids.Take(3)]);
                role.SendSpecialityChoice();
            }),
            static async home =>
            {
                foreach (var (hero, skill) in home.WithRole(static role => role.Company.Heroes.Where(static hero => hero.OfferedSpecialities.Count > 0).Select(static hero => (hero.Id, hero.OfferedSpecialities[0])).ToArray()))
                    await home.Ask(new hero_enhance_skill_levelup_c2s(hero, skill));
            }),
        ["coins of guests"] = new(
            static home => Change(home, static role => role.State<TownProfile>().UncollectedCoins = 40),
            static async home =>
            {
                if (home.WithRole(static role => role.State<TownProfile>().UncollectedCoins) > 0) await home.Ask(new building_collect_coin_c2s());
            }),
        ["a group for the Undertown"] = new(
            static async home => await home.Ask(new group_challenge_create_c2s(1, 0)),
            LeaveGroup),
        ["heroes lent to a group"] = new(
            static async home =>
            {
                await home.Ask(new group_challenge_create_c2s(1, 0));
                foreach (var hero in TestWorld.Team.Take(3)) await home.Ask(new group_challenge_devote_hero_c2s(home.HeroOf(hero)));
            },
            LeaveGroup),
        ["an application"] = new(
            static async home =>
            {
                var guild = home.WithRole(static role => role.Guild!.Id);
                await home.Ask(new guild_quit_c2s());
                await home.Friend.Ask(new guild_modify_option_c2s(new GuildEmblem(1, 1, 1, 1).ToSymbol(), GuildJoinRules.ByApplication, 1));
                await home.Ask(new guild_apply_c2s(guild));
            },
            static async home =>
            {
                if (home.WithRole(static role => role.State<GuildApplications>().Guilds.Count > 0))
                    await home.Friend.Ask(new guild_agree_apply_c2s(home.Captain.RoleId));
            }) { LeavesGuild = true },
        ["farewell"] = new(
            static async home => await home.Ask(new role_delete_c2s()),
            static async home => await home.Ask(new role_undo_delete_c2s(home.Captain.RoleId))),
    };

    static Task Change(TestWorld home, Action<Role> act)
    {
        home.WithRole(act);
        return Task.CompletedTask;
    }

    static async Task LeaveGroup(TestWorld home)
    {
        if (home.WithRole(static role => role.Game.Store.Get<GroupBook>("undertown").GroupIds.ContainsKey(role.Id)))
            await home.Ask(new group_challenge_quit_c2s());
    }

    static async Task SendOnErrand(TestWorld home) =>
        await home.Ask(new sally_go_c2s(home.WithRole(static role => role.State<ErrandBoard>().Slots.Keys.First()), [home.HeroOf(TestWorld.Sigrun)]));

    static async Task EndErrand(TestWorld home)
    {
        foreach (var (slot, isGoing) in home.WithRole(static role =>
            role.State<ErrandBoard>().Slots.Where(static each => !each.Value.IsOffered).Select(static each => (each.Key, each.Value.IsGoing)).ToArray()))
            await home.Ask(isGoing ? new sally_abort_c2s(slot) : new sally_check_result_c2s(slot));
    }

    static long[] ExpeditionHeroes(Role role) =>
        [.. role.Company.Heroes.FindAll(static hero => hero.Level >= 40).DistinctBy(static hero => hero.Proto).Take(6).Select(static hero => hero.Id)];

    static void GiveUpgradeCosts(Role role, int type, int level)
    {
        foreach (var price in role.LevelRow(type, level)!.cost_res) role.Give(price.list[0], price.list[1]);
    }

    static async Task CompleteUpgrades(TestWorld home)
    {
        foreach (var building in home.WithRole(static role => role.Town.Buildings.Where(building => building.WorkType == (byte)BuildingDefine.BuildingCountTimeType.UPGRADING && building.WorkEndTime <= role.Game.Now)
            .Select(static building => building.Id).ToArray()))
            await home.Ask(new building_acceptance_c2s(building));
    }

    /// <summary>Creates an activity that starts a fight, and reports the fight's result when the activity ends.</summary>
    static OngoingActivity CreateFight(Func<TestWorld, base_message> ask, base_message? before = null)
    {
        return new(Begin, static async home =>
        {
            if (home.Battle is { } battle && home.WithRole(static role => role.State<Battles.RoleBattles>().CurrentBattle is not null))
                await home.Ask(Fighter.Report(battle));
        }) { LeavesTown = true, HasRandomRewards = true };

        async Task Begin(TestWorld home)
        {
            if (before is not null) await home.Ask(before);
            if ((await home.Ask(ask(home))).OfType<battle_before_info_s2c>().FirstOrDefault() is not { } offer) return;
            var range = offer.heros_range.Select(static hero => hero.heroid);
            // Some modes lend the player a hero, who must be in the team.
            long[] team = [.. range.Except(home.WithRole(static role => role.Company.Heroes.Select(static hero => hero.Id).ToArray())).Take(1), .. TestWorld.Team.Select(home.HeroOf)];
            var members = team.Take(TestWorld.Team.Length).Select(static (hero, i) => new battle_location((byte)(i + 1), hero));
            home.Battle = (await home.Ask(new battle_start_c2s([.. members], 0))).OfType<battle_data_init_s2c>().FirstOrDefault();
            if (home.Battle is null) home.RefusedRequests.Add("no fight begins");
        }
    }
}
