using static Shared.GuildTerritoryDefine;

namespace StandIn;

/// <summary>The land of guilds: plots, buildings, guard duties and plunder wars.</summary>
public sealed class Land(Game game) : IFeature, IBattleMode, IMembershipListener, IHeroDependent
{
    const int StepsPerDay = 20, MaxHeroes = 4;
    const int MarksPerRaid = 3;

    const string UnopenedChestLetter = "MAIL_WATCH";

    public void Register(Routes on)
    {
        on.Msg<guild_territory_enter_c2s>((role, _) => Show(role, role.GuildFor()));
        on.Msg<guild_territory_guard_c2s>(StandGuard);
        on.Msg<guild_territory_update_heros_c2s>(SendHeroes);
        on.Msg<guild_territory_abort_guard_c2s>(Dismiss);
        on.Msg<guild_territory_expand_c2s>((role, ask) =>
        {
            role.GuildFor(GuildLimit.GUILD_UPMANOR).OpenPlot(ask.pos, role.Name);
            role.Send(new guild_territory_expand_success_s2c(ask.pos));
        });
        on.Msg<guild_territory_reform_c2s>((role, ask) =>
        {
            var guild = GuildForBuilding(role, ask.pos, ask.ori_type, ask.ori_level);
            guild.Build(ask.pos, ask.new_type, role.Name);
            role.Send(new guild_territory_reform_success_s2c());
        });
        on.Msg<guild_territory_remove_c2s>((role, ask) =>
        {
            GuildForBuilding(role, ask.pos, ask.type, ask.level).RemoveBuilding(ask.pos, role.Name);
            role.Send(new guild_territory_remove_success_s2c());
        });
        on.Msg<guild_territory_drive_c2s>(ShortenWatch);
        on.Msg<guild_territory_recv_guard_rewards_c2s>(OpenChest);
        on.Msg<guild_territory_inspire_c2s>(Inspire);
        on.Msg<guild_territory_free_war_info_c2s>((role, _) => role.Send(role.GuildFor().WarSchedule));
        on.Msg<guild_territory_set_free_war_c2s>((role, ask) =>
        {
            role.GuildFor(GuildLimit.GUILD_UPMANOR).ChooseWarHour(ask.index);
            role.Send(new guild_territory_set_free_war_success_s2c());
        });
        on.Msg<guild_territory_enter_war_c2s>((role, _) => role.Send(WarStateMessage(role.GuildFor())));
        on.Msg<guild_territory_start_war_c2s>((role, _) => Raid(role));
    }

    public void OnLogin(Role role) => role.Send(new guild_territory_init_s2c([.. HeroesOn(role)]));

    public void NewDay(Role role)
    {
        var steps = RoleKey.KeyOfResource(ResourceTypeDefine.MOVE_POINT);
        role[steps] = Math.Max(role[steps], StepsPerDay);
    }

    public void CatchUp(Role role)
    {
        role.Guild?.CatchUp();
        MailRobbedChests(role);
        MailUnopenedChests(role, duty => game.Now >= duty.Start + GuildChecks.Setting(game, COMMON_ROLE_GUARD_TOTAL_TIME) + GuildChecks.Setting(game, COMMON_ROLE_GUARD_REWARD_TIME));
    }

    /// <summary>Ends the guard duties of a member who leaves the guild. Rewards that were already earned are sent by mail.</summary>
    public void Leave(Guild guild, long role)
    {
        foreach (var (pos, _) in guild.Commons.Plots.Where(plot => plot.Value.Watch?.Role == role).ToArray()) guild.EndWatch(pos);
        if (!BotPlayers.Is(role)) MailUnopenedChests(game.Role(role), static _ => true);
    }

    /// <summary>Ends the guard duty of heroes whom the player no longer has. The other heroes stay on duty.</summary>
    public void Miss(Role role, IReadOnlyCollection<long> heroes)
    {
        if (role.Guild is not { } guild) return;
        foreach (var (pos, plot) in guild.Commons.Plots)
        {
            if (plot.Watch is { } watch && watch.Role == role.Id && watch.Heroes.Any(hero => heroes.Contains(hero.heroid)))
                SetWatchHeroes(role, guild, pos, watch, [.. watch.Heroes.Where(hero => !heroes.Contains(hero.heroid))]);
        }
    }

    static IEnumerable<long> HeroesOn(Role role) =>
        role.Guild?.Commons.Plots.Values.Where(plot => plot.Watch?.Role == role.Id).SelectMany(static plot => plot.Watch!.Heroes).Select(static hero => hero.heroid) ?? [];

    static void Show(Role role, Guild guild) =>
        role.Send(new guild_territory_info_s2c([.. guild.Commons.Plots.Keys.Select(guild.ToWire)], [.. role.State<GuardDuties>().All.Select(static duty => duty.ToWire())]));

    static void StandGuard(Role role, guild_territory_guard_c2s ask)
    {
        var guild = role.GuildFor();
        role.Pay(ResourceTypeDefine.MOVE_POINT, guild.LandSetting(COMMON_ROLE_GUARD_COST));
        guild.StandGuard(ask.pos, role.Id);
        role.Send(new guild_territory_guard_success_s2c(ask.pos));
    }

    static Watch OwnWatch(Role role, Guild guild, int pos) =>
        guild.PlotAt(pos).Watch is { } watch && watch.Role == role.Id ? watch : throw new Refusal(Refusal.Failed);

    static void SendHeroes(Role role, guild_territory_update_heros_c2s ask)
    {
        var guild = role.GuildFor();
        var watch = OwnWatch(role, guild, ask.pos);
        Hero[] heroes = [.. ask.heroids.Select(role.Hero)];
        Refusal.If(heroes.Length > MaxHeroes || heroes.DistinctBy(static hero => hero.Proto).Count() < heroes.Length, Refusal.Failed);
        Refusal.If(HeroesOn(role).Except(watch.Heroes.Select(static hero => hero.heroid)).Intersect(ask.heroids).Any(), Refusal.HeroIsBusy);
        SetWatchHeroes(role, guild, ask.pos, watch, [.. heroes.Select(static hero => new display_hero(hero.Id, hero.Proto, hero.Level, (byte)hero.BreakThroughs))]);
        role.Send(new guild_territory_update_heros_success_s2c());
    }

    static void SetWatchHeroes(Role role, Guild guild, int pos, Watch watch, display_hero[] heroes)
    {
        if (watch.Heroes.Length > 0) role.Send(new guild_territory_delete_guard_heroids_s2c(IdsOf(watch.Heroes)));
        watch.Heroes = heroes;
        if (heroes.Length > 0) role.Send(new guild_territory_add_guard_heroids_s2c(IdsOf(heroes)));
        guild.Broadcast(new guild_territory_update_guard_heros_s2c(pos, role.Id, heroes));
    }

    static long[] IdsOf(display_hero[] heroes) => [.. heroes.Select(static hero => hero.heroid)];

    static void Dismiss(Role role, guild_territory_abort_guard_c2s ask)
    {
        var guild = role.GuildFor();
        Refusal.If(guild.PlotAt(ask.pos).Watch?.Role != ask.roleid, LandErrors.PlotHasChanged);
        Refusal.If(ask.roleid != role.Id && !guild.May(guild.Find(role.Id)!, guild.Find(ask.roleid)!, GuildLimit.GUILD_KICK_TERRITORY), GuildErrors.NoPermission);
        guild.EndWatch(ask.pos);
        if (ask.roleid != role.Id && !BotPlayers.Is(ask.roleid)) role.Game.Role(ask.roleid).Write("MAIL_RELIEVED", [], role.Name);
        role.Send(new guild_territory_abort_guard_success_s2c(ask.pos));
    }

    static void ShortenWatch(Role role, guild_territory_drive_c2s ask)
    {
        var guild = role.GuildFor();
        Refusal.If(OwnWatch(role, guild, ask.pos).IsHalved, Refusal.Failed);
        role.UseOrPay(guild.LandSetting(COMMON_DRIVE_PROTOID), guild.LandSetting(COMMON_DRIVE_COST_GOLD));
        guild.HalveWatch(ask.pos);
        role.Send(new guild_territory_drive_success_s2c(ask.pos));
    }

    static void OpenChest(Role role, guild_territory_recv_guard_rewards_c2s ask)
    {
        var duties = role.State<GuardDuties>().All;
        // If the chest no longer exists, its content may just have been sent by mail. The player is therefore told that the time is over, not that
        // the request was invalid.
        var duty = duties.Find(duty => duty.Id == ask.id) ?? throw new Refusal(Refusal.IsOver);
        Refusal.If(duty.State != (byte)GuildTerritoryRecordState.FINISH, Refusal.Failed);
        duties.Remove(duty);
        role.State<GuardDuties>().CanInspire = true;
        role.Give(duty.ChestItems);
        role.Report(PlayerAction.OpenedGuardChest);
        role.Send(new guild_territory_delete_record_s2c(duty.Id));
        role.Send(new guild_territory_recv_guard_rewards_s2c(duty.Id, duty.ChestItems));
    }

    /// <summary>
    /// If a chest was robbed, sends the remaining content by mail immediately. The chest itself stays visible for a while, but is empty.
    /// </summary>
    static void MailRobbedChests(Role role)
    {
        foreach (var duty in role.State<GuardDuties>().All.Where(static duty => duty is { State: (byte)GuildTerritoryRecordState.BEROBED, ChestItems.Length: > 0 }))
        {
            role.Write("MAIL_ROBBED", duty.ChestItems);
            duty.ChestItems = [];
        }
    }

    /// <summary>Sends the content of chests by mail if the player has not opened them in time.</summary>
    static void MailUnopenedChests(Role role, Func<GuardDuty, bool> isLate)
    {
        var duties = role.State<GuardDuties>().All;
        foreach (var duty in duties.Where(duty => duty.State != (byte)GuildTerritoryRecordState.GOING && isLate(duty)).ToArray())
        {
            duties.Remove(duty);
            role.Send(new guild_territory_delete_record_s2c(duty.Id));
            if (duty.ChestItems.Length > 0) role.Write(UnopenedChestLetter, duty.ChestItems);
        }
    }

    static void Inspire(Role role, guild_territory_inspire_c2s ask)
    {
        var (guild, duties) = (role.GuildFor(), role.State<GuardDuties>());
        // Allows only one inspiration a day, after the player has opened a chest. An inspiration raises all members' rewards and costs steps, which
        // players can buy. Without this limit, they could raise the rewards endlessly.
        Refusal.If(!Game.IsOver(duties.LastInspirationDay, role.Game.Today), Refusal.DailyLimitReached);
        Refusal.If(!duties.CanInspire, Refusal.Failed);
        (duties.CanInspire, duties.LastInspirationDay) = (false, role.Game.Today);
        role.Pay(ResourceTypeDefine.MOVE_POINT, guild.LandSetting(COMMON_INSPIRE_COST_KEY));
        guild[GuildDefine.GUILD_INSPIRE]++;
        guild.SendBonuses();
        role.Send(new guild_territory_inspire_success_s2c());
    }

    /// <summary>Returns the role's guild. Refuses if the role may not build, or if another member has changed the plot in the meantime.</summary>
    static Guild GuildForBuilding(Role role, int pos, int type, int level)
    {
        var guild = role.GuildFor(GuildLimit.GUILD_UPMANOR);
        Refusal.If((guild.PlotAt(pos).Type, guild.PlotAt(pos).Level) != (type, level), LandErrors.PlotHasChanged);
        return guild;
    }

    static base_message WarStateMessage(Guild guild)
    {
        if (guild.Commons.NextWarStart == 0 || guild.Rival() is not { } rival) return new guild_territory_no_war_s2c();
        return guild.IsAtWar
            ? new guild_territory_in_war_stage_s2c(rival.AsRival(), guild.WarStageSecondsLeft)
            : new guild_territory_prepare_stage_s2c(rival.AsRival(), 1, guild.WarStageSecondsLeft);
    }

    public bool Handles(BattleType type) => type == BattleType.GUILD_TERRITORY;

    void Raid(Role role)
    {
        var guild = role.GuildFor();
        Refusal.If(!guild.IsAtWar, LandErrors.NoWar);
        var raids = RaidsOf(role, guild);
        Refusal.If(raids.Count >= PlunderRaid.Max, LandErrors.NoFightsLeft);
        // Includes fallen heroes, since players can heal them while they choose their team.
        var team = EnemyScaling.UsualTeam(role, role.Company.Heroes.Where(hero => !role.IsExploring(hero.Id)));
        long[] heroes = [.. team.Select(static hero => hero.Id)];
        if (raids.Guards is null || !raids.Team.SequenceEqual(heroes)) (raids.Team, raids.Guards) = (heroes, CreateRaidStage(role, team, guild.Commons.NextWarStart));
        game.Get<Battles>().Offer(role, raids.Guards);
    }

    /// <summary>Returns the monsters that a player meets in a raid. Their level is chosen so that they are as strong as the team.</summary>
    internal static Stage CreateRaidStage(Role role, Combatant[] team, int war)
    {
        const int leader = 124, other = 134, ofKind = 1000;
        int[] levels = [.. LevelsOf(leader).Intersect(LevelsOf(other)).Order()];
        return At(EnemyScaling.Match(role, team, levels.Length, levels[0], At));

        IEnumerable<int> LevelsOf(int kind) =>
            role.Game.Table<creature_proto>()._table.Where(row => row.Number / ofKind == kind).Select(static row => row.Number % ofKind);

        Stage At(int index)
        {
            var (first, second) = (leader * ofKind + levels[index], other * ofKind + levels[index]);
            return new Stage { Type = (int)BattleType.GUILD_TERRITORY, Outpost = LandRows.RaidStage, Level = war, Waves = [[first, second, second], [first, first, second]] };
        }
    }

    public void Begin(Role role, Battle battle)
    {
        var guild = role.GuildFor();
        Refusal.If(!guild.IsAtWar || guild.Commons.NextWarStart != battle.Stage.Level, LandErrors.NoWar);
        Refusal.If(RaidsOf(role, guild).Count >= PlunderRaid.Max, LandErrors.NoFightsLeft);
    }

    /// <summary>
    /// Ends a raid and counts it towards the player's limit. Raids for a previous guild count as well. Otherwise, players could change guilds before
    /// each victory and earn any number of rewards. Abandoned raids do not count: the journal shows players how many raids they have left, and does
    /// not list abandoned ones.
    /// </summary>
    public BattleEnd End(Role role, Battle battle, BattleOutcome outcome)
    {
        if (role.State<Raids>() is var raids && raids.WarStart == battle.Stage.Level) raids.Count++;
        role.Guild?.RecordRaid(role.Display(), battle.Stage.Level, outcome.IsWon);
        if (!outcome.IsWon || role.Guild is null) return new BattleEnd(outcome.IsWon, []);
        role.Won(HeroCellOpenType.FAVOR_TASK_CHALLENGE, battle.TeamIds());
        return new BattleEnd(true, [new rw(ResourceTypeDefine.GUILD_SCORE, MarksPerRaid, 0)]);
    }

    static Raids RaidsOf(Role role, Guild guild)
    {
        var raids = role.State<Raids>();
        if (raids.WarStart != guild.Commons.NextWarStart)
        {
            raids.WarStart = guild.Commons.NextWarStart;
            raids.Count = 0;
            raids.Guards = null;
        }
        return raids;
    }

    /// <summary>A player's raids in one war, which is identified by its start time.</summary>
    public sealed class Raids
    {
        [JsonPropertyName("War")] public int WarStart;
        public int Count;
        /// <summary>The monsters. Saved until the team changes, since calculating their level takes dozens of simulated fights.</summary>
        public Stage? Guards;
        /// <summary>The heroes whose strength the monsters match.</summary>
        public long[] Team = [];
    }
}
