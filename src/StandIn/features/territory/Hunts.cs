namespace StandIn;

/// <summary>
/// The Storm Hunt: guild members fight the same monster. They fight with copies of their heroes, so the heroes themselves are not wounded.
/// </summary>
public sealed class Hunts(Game game) : IFeature, IBattleMode, IMembershipListener
{
    public void Register(Routes on)
    {
        on.Msg<guild_myster_quest_enter_c2s>((role, _) => Enter(role, role.GuildFor()));
        on.Msg<guild_myster_close_panel_c2s>(static (_, _) => { });
        on.Msg<guild_myster_choose_c2s>((role, ask) =>
        {
            var guild = role.GuildFor(GuildLimit.GUILD_MYSTER_SINGUP);
            guild.StartHunt(ask.levelId, role.Display());
            Enter(role, guild);
        });
        on.Msg<guild_myster_attack_boss_c2s>((role, _) => Attack(role, static row => row.boss_outpostIds[0]));
        on.Msg<guild_myster_attack_monster_c2s>((role, _) => Attack(role, static row => row.monster_outpostIds[0]));
        on.Msg<guild_myster_recv_box_c2s>(OpenBox);
    }

    public void OnLogin(Role role)
    {
        role.Send(role.Guild?.HuntCounts() ?? new guild_myster_init_s2c());
        if (role.Guild is { Hunt: not null } guild) role.Send(new guild_update_info_s2c([kvobject.Of(GuildDefine.HUNT_END, guild[GuildDefine.HUNT_END])]));
    }

    public void NewDay(Role role)
    {
        if (role.Guild?.HuntCounts() is not { } now) return;
        role.Send(new guild_myster_update_today_open_times_s2c(now.today_open_times));
        role.Send(new guild_myster_update_guild_weak_open_times_s2c(now.weak_open_times));
    }

    public void Leave(Guild guild, long role) => guild.SendChests(role);

    static void Enter(Role role, Guild guild) => role.Send(guild.Hunt is { } hunt ? guild.Enter(hunt, role.Id) : new guild_myster_choose_open_s2c());

    public bool Handles(BattleType type) => type == BattleType.GUILD_MYSTRAY;
    public IEnumerable<Combatant> Team(Role role, Stage stage) => Combatant.CopiesOf(role, role);

    void Attack(Role role, Func<guild_mystery_level_protoItem, int> choose)
    {
        var guild = role.GuildFor();
        var hunt = guild.Hunt ?? throw new Refusal(LandErrors.HuntIsOver);
        CheckFights(guild, hunt, role);
        var outpost = choose(guild.HuntLevelRow(hunt.Level));
        game.Get<Battles>().Offer(role, new Stage
        {
            Type = (int)BattleType.GUILD_MYSTRAY, Outpost = outpost, Level = hunt.Start, Waves = Stage.WavesOf(game.Table<battle_outpost_proto>().FindById(outpost)!),
        });
    }

    void CheckFights(Guild guild, Hunt hunt, Role role)
    {
        var hunter = hunt.Hunters.GetValueOrDefault(role.Id);
        Refusal.If(hunter?.Fights >= game.Table<guild_mystery_com_proto>().Find(GuildMysterDefine.COMMON_INIT_CHALLENGE_TIMES_KEY)!.value, LandErrors.NoFightsLeft);
        Refusal.If(role.Today<HuntingDay>() is { Guild: > 0 } today && today.Guild != guild.Id, LandErrors.HuntsForOtherGuild);
        Refusal.If(hunter is null && hunt.Hunters.Count >= guild.Level.mystery_join_limit, LandErrors.HuntIsFull);
    }

    public void Begin(Role role, Battle battle)
    {
        var guild = role.GuildFor();
        var hunt = HuntOf(guild, battle) ?? throw new Refusal(LandErrors.HuntIsOver);
        CheckFights(guild, hunt, role);
        if (!hunt.Hunters.TryGetValue(role.Id, out var hunter)) hunt.Hunters[role.Id] = hunter = new Hunter();
        hunter.Fights++;
        role.Today<HuntingDay>().Guild = guild.Id;
        guild.Broadcast(new guild_myster_update_member_join_count_s2c((ushort)hunt.Hunters.Count));
        role.Send(new guild_myster_update_challenge_times_s2c(hunter.Fights));
    }

    /// <summary>Ends a fight. A victory only brings points if the hunt in which the fight began is still in progress.</summary>
    public BattleEnd End(Role role, Battle battle, BattleOutcome outcome)
    {
        if (!outcome.IsWon || role.Guild is not { } guild) return new BattleEnd(outcome.IsWon, []);
        role.Won(HeroCellOpenType.FAVOR_TASK_CHALLENGE, battle.TeamIds());
        if (HuntOf(guild, battle) is not { } hunt || hunt.Hunters.GetValueOrDefault(role.Id) is not { } hunter) return new BattleEnd(true, []);
        var points = guild.HuntLevelRow(hunt.Level).boss_outpostIds.Contains(battle.Stage.Outpost) ? GuildMysterDefine.BossPoints : GuildMysterDefine.FollowerPoints;
        hunter.Score += points;
        guild.AddScore(hunt, points);
        role.Send(new guild_myster_update_self_score_s2c(hunter.Score));
        return new BattleEnd(true, []);
    }

    /// <summary>
    /// The guild for which the role hunts today. Saved, since players could otherwise change guilds to get more fights on the same day.
    /// </summary>
    public sealed class HuntingDay
    {
        public long Guild;
    }

    static Hunt? HuntOf(Guild guild, Battle battle) => guild.Hunt is { } hunt && hunt.Start == battle.Stage.Level ? hunt : null;

    void OpenBox(Role role, guild_myster_recv_box_c2s ask)
    {
        var guild = role.GuildFor();
        var hunt = guild.Hunt ?? throw new Refusal(LandErrors.HuntIsOver);
        var row = game.Table<guild_mystery_box_proto>().GetOrRefuse(ask.boxid);
        Refusal.If(row.own_levelId != hunt.Level || hunt.Score < row.progress, Refusal.TooEarly);
        var hunter = hunt.Hunters.GetValueOrDefault(role.Id) ?? throw new Refusal(LandErrors.OnlyHunters);
        Refusal.If(hunter.OpenedBoxes.Contains(ask.boxid), Refusal.Failed);
        hunter.OpenedBoxes.Add(ask.boxid);
        var rewards = role.Award(row.rewards);
        role.Send(new guild_myster_add_recv_box_s2c(ask.boxid));
        role.Send(new guild_myster_box_recv_suc_s2c(rewards));
    }
}
