using static Shared.ZombieDefine;

namespace StandIn;

/// <summary>Fights against the bosses at players' walls. Several players can fight a boss at the same time, and their damage adds up.</summary>
public sealed class BossFights(Game game) : IFeature, IBattleMode
{
    /// <summary>The battle scene for fights of the Night Watch: the ID of a row in instance_proto.</summary>
    const int SceneId = 6;
    const int HelperForceDivisor = 2;
    static readonly long boss = Stage.IdOf(0, 0);

    ZombieBosses Bosses => game.Get<ZombieBosses>();

    public void Register(Routes on) => on.Msg<zombie_boss_fight_c2s>((role, ask) =>
    {
        var wall = AvailableBoss(role, ask.id);
        var hunt = role.State<BossHunt>();
        (hunt.WallOwner, hunt.BossAppearanceTime) = (wall.Finder, wall.AppearanceTime);
        role.Send(new zombie_boss_update_battle_array_s2c([.. ProposedTeam(role)]));
        game.Get<Battles>().Offer(role, StageOf(wall));
    });

    /// <summary>
    /// Returns the last team, or an empty list if much stronger heroes are free now. The client then proposes the strongest heroes. The last team can be
    /// weak, because the best heroes were exploring at the time.
    /// </summary>
    static List<long> ProposedTeam(Role role)
    {
        const int minShare = 80;
        var last = role.State<BossHunt>().LastTeam;
        var free = role.Company.Heroes.Where(role.CanFight).ToDictionary(static hero => hero.Id, hero => StrengthOf(role, hero));
        return last.Sum(hero => free.GetValueOrDefault(hero)) * 100 < free.Values.OrderDescending().Take(last.Count).Sum() * minShare ? [] : last;
    }

    static long StrengthOf(Role role, Hero hero)
    {
        var max = HeroCondition.MaxHealth(role, hero);
        return DefaultTeam.StrengthOf(HeroAttributes.ForceOf(role, hero), max - hero.LostHealth, max);
    }

    public bool Handles(BattleType type) => type == BattleType.ZOMBIEBOSS;

    public void Begin(Role role, Battle battle)
    {
        var (hunt, day) = (role.State<BossHunt>(), role.Today<BossDay>());
        var wall = AvailableBoss(role, hunt.WallOwner);
        Refusal.If(wall.AppearanceTime != hunt.BossAppearanceTime, Refusal.TooEarly);
        day.Fights++;
        hunt.LastTeam = [.. battle.TeamIds()];
        role.Send(new zombie_boss_update_fight_times_s2c((byte)day.Fights));
        role.Send(new zombie_boss_update_battle_array_s2c([.. hunt.LastTeam]));
        var fighter = Join(wall, role.Id);
        (fighter.Fights, fighter.IsFighting) = (fighter.Fights + 1, true);
        NotifyOnlookers(wall, role.Id, new zombie_boss_update_member_combat_tag_s2c(role.Id, 1));
    }

    /// <summary>Ends a fight. The client shows a success if any hero survives, but tasks only count it if the boss is killed.</summary>
    public BattleEnd End(Role role, Battle battle, BattleOutcome outcome)
    {
        var stands = battle.Team.Any(hero => outcome.Left.GetValueOrDefault(hero.Id) > 0);
        var hunt = role.State<BossHunt>();
        var wall = Bosses.Of(hunt.WallOwner) is { } there && there.AppearanceTime == hunt.BossAppearanceTime ? there : null;
        if (wall is null or { IsKilled: true }) RefundAttempt(role);
        if (wall is null) return new BattleEnd(stands, [], Counts: false);
        var power = ApplyDamage(wall, role.Id, outcome.Damage.GetValueOrDefault(boss));
        if (wall.IsKilled) role.Won(HeroCellOpenType.FAVOR_TASK_CHALLENGE, battle.TeamIds());
        return new BattleEnd(stands, power > 0 ? [new(ResourceTypeDefine.ELECTOR, power, 0)] : [], Counts: wall.IsKilled);
    }

    /// <summary>Refunds the attempt. Called if the boss was killed by another player or has left during the fight.</summary>
    static void RefundAttempt(Role role)
    {
        var day = role.Today<BossDay>();
        if (day.Fights > 0) role.Send(new zombie_boss_update_fight_times_s2c((byte)--day.Fights));
    }

    /// <summary>Lets a simulated player fight once, with half of the role's strength.</summary>
    internal void Help(Role role, WallBoss wall, long bot)
    {
        var force = BotPlayers.Force(Combatant.OwnHeroes(role).OrderByDescending(static hero => hero.Attributes[AttrKeyDefine.ATTR_FIGHTFORCE]).Take(4)) / HelperForceDivisor;
        var outcome = new BattleSimulator(game).Fight(StageOf(wall), BotPlayers.Team(game.Role(bot), wall.AppearanceTime, force));
        Join(wall, bot).Fights++;
        ApplyDamage(wall, bot, outcome.Damage.GetValueOrDefault(boss));
    }

    /// <summary>
    /// Describes the battle against a boss. The boss starts with the health left after earlier fights. The lost health is at least 0, since an update
    /// may have lowered the boss's maximum health.
    /// </summary>
    Stage StageOf(WallBoss wall) => new()
    {
        Type = (int)BattleType.ZOMBIEBOSS, InstanceId = SceneId, Outpost = WatchRows.StageOfBoss(wall.Row), Waves = [[ZombieBosses.MonsterOf(wall)]],
        Health = WatchRows.BossHealthFactor * Units.PerMille,
        LostHealth = { [boss] = Math.Max(0, game.Table<zombie_boss_proto>().FindById(wall.Row)!.max_hp - wall.Health) },
    };

    /// <summary>Returns a boss that the role can fight today. Refuses the bosses of strangers.</summary>
    WallBoss AvailableBoss(Role role, long id)
    {
        role.Needs(FunctionOpenDefine.FUNC_ZOMBIE);
        var wall = Bosses.Of(id) ?? throw new Refusal(Refusal.TooEarly);
        Refusal.If(id != role.Id && !BotPlayers.Is(id) && !role.Companions.Any(other => other.Id == id), Refusal.TooEarly);
        Refusal.If(wall.IsKilled, Refusal.TooEarly);
        Refusal.If(role.Today<BossDay>().Fights >= role.SiegeSetting(COMMON_BOSS_CHALLENGE_MAXTIMES), Refusal.DailyLimitReached);
        return wall;
    }

    WallFighter Join(WallBoss wall, long role)
    {
        if (wall.Fighters.Find(fighter => fighter.Role == role) is { } known) return known;
        var fighter = new WallFighter { Role = role };
        wall.Fighters.Add(fighter);
        NotifyOnlookers(wall, role, new zombie_boss_add_member_s2c(Bosses.ToWire(wall, fighter)));
        return fighter;
    }

    /// <returns>The Power that the player earns.</returns>
    int ApplyDamage(WallBoss wall, long role, long damage)
    {
        var fighter = Join(wall, role);
        var (wasKilled, taken) = (wall.IsKilled, Math.Min(damage, wall.Health));
        wall.Health -= taken;
        (fighter.Damage, fighter.IsFighting) = (fighter.Damage + taken, false);
        if (!BotPlayers.ExistsIn(game, wall.Finder)) game.Role(wall.Finder).Send(new zombie_boss_update_self_boss_s2c(wall.ToWire()));
        NotifyOnlookers(wall, role, new zombie_boss_member_hurt_boss_s2c(wall.Health, role, taken, (byte)fighter.Fights, fighter.Damage, 0));
        var power = PowerFor(wall, fighter, taken);
        fighter.Power += power;
        if (wall.IsKilled && !wasKilled) Bosses.RewardFighters(wall);
        return power;
    }

    int PowerFor(WallBoss wall, WallFighter fighter, long taken)
    {
        var role = game.Role(fighter.Role);
        var (steps, factor) = (taken * Units.PerMille / wall.MaxHealth / Math.Max(1, role.SiegeSetting(COMMON_BOSS_REWARD_HP_REDUCE_BASE)),
            fighter.Role == wall.Finder ? Units.PerMille : role.SiegeSetting(COMMON_BOSS_AID_REWARD_PERCENT));
        // Limits the total reward for one boss. Helpers get a percentage of the finder's reward, and the same percentage applies to their limit.
        return (int)Math.Clamp(steps * role.SiegeSetting(COMMON_BOSS_REWARD_BASE) * factor / Units.PerMille, 0,
            Math.Max(0, (long)role.SiegeSetting(COMMON_BOSS_REWARD_MAX) * factor / Units.PerMille - fighter.Power));
    }

    /// <summary>Sends a message to all players who are watching the boss, except the one who is fighting.</summary>
    void NotifyOnlookers(WallBoss wall, long fighter, base_message message)
    {
        foreach (var onlooker in wall.Viewers.Where(onlooker => onlooker != fighter)) game.Role(onlooker).Send(message);
    }
}
