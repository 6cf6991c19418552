using static Shared.ZombieDefine;

namespace StandIn;

/// <summary>
/// The bosses that attack the towns of players and simulated players. Players can help each other against these bosses, and get rewards.
/// </summary>
public sealed class ZombieBosses(Game game) : IFeature
{
    const int IdsPerKind = 1000, MinBossLevel = 5, ListedBotBosses = 6, HelpCallInterval = 3;
    // The part that a player has in a fight
    const byte Finder = 1, Helper = 2;
    // The tag of a boss in the list, which shows the player's relation to its finder or a request for help
    const byte Stranger = 0, GuildMate = 1, Friend = 2, HelpRequest = 3;
    /// <summary>The chat message that calls other players to the boss, a row of broadcast_proto.</summary>
    const int HelpMessage = 91;
    const string UnclaimedPrizeLetter = "MAIL_WATCH_PRIZE", BossLeftLetter = "MAIL_WATCH_LEFT", BossLeftWithHelpersLetter = "MAIL_WATCH_HELPED";

    /// <summary>The times after which the simulated helpers arrive, in seconds.</summary>
    static readonly int[] helperDelays = [20, 240, 900];

    SortedDictionary<long, WallBoss> Bosses => game.Store.Get<Walls>("walls").Bosses;

    public int Order => 70;

    public void Register(Routes on)
    {
        on.Msg<zombie_boss_query_info_c2s>((role, _) =>
        {
            if (Of(role.Id) is { } own) Show(role, own);
            else role.Send(new zombie_boss_query_boss_fail_s2c());
        });
        on.Msg<zombie_boss_query_friend_boss_c2s>((role, ask) => Show(role, Of(ask.id) ?? throw new Refusal(Refusal.TooEarly)));
        on.Msg<zombie_boss_close_panel_c2s>((role, ask) => Of(ask.id)?.Viewers.Remove(role.Id));
        on.Msg<zombie_boss_query_friend_list_c2s>((role, _) => List(role));
        on.Msg<zombie_boss_refresh_friend_list_c2s>((role, _) => List(role));
        on.Msg<zombie_boss_recv_rewards_c2s>((role, ask) => Claim(role, ask.id));
        on.Msg<zombie_boss_open_help_c2s>((role, _) =>
        {
            CallHelp(role);
            role.Send(new zombie_boss_open_help_success_s2c());
        });
        on.Msg<zombie_boss_seek_help_c2s>((role, _) =>
        {
            CallHelp(role);
            role.Send(new zombie_boss_seek_help_success_s2c());
        });
    }

    public void OnLogin(Role role)
    {
        var (hunt, day) = (role.State<BossHunt>(), role.Today<BossDay>());
        foreach (var boss in Bosses.Values) boss.Viewers.Remove(role.Id);
        role.Send(new zombie_boss_init_s2c((byte)day.Fights, PrizeTag(hunt, role, isOwn: true), PrizeTag(hunt, role, isOwn: false), HelpTag(role),
            Of(role.Id)?.ToWire() ?? new zombie_boss(), [.. hunt.LastTeam]));
    }

    public void NewDay(Role role)
    {
        role.Send(new zombie_boss_update_fight_times_s2c(0));
        role.Send(new zombie_boss_update_friend_help_tag_s2c(HelpTag(role)));
    }

    public void CatchUp(Role role)
    {
        foreach (var (id, prize) in role.State<BossHunt>().Prizes.Where(prize => prize.Value.MailTime <= game.Now).ToArray())
        {
            role.MailRewards(new(UnclaimedPrizeLetter, prize.Items));
            RemovePrize(role, id);
        }
        if (Bosses.GetValueOrDefault(role.Id) is not { } own) return;
        while (own is { IsKilled: false, ArrivingBots.Count: > 0 } && own.ArrivingBots.First() is var (time, bot) && time <= game.Now)
        {
            own.ArrivingBots.Remove(time);
            new BossFights(game).Help(role, own, bot);
        }
        if (EndOf(own) > game.Now) return;
        if (!own.IsKilled) AnnounceDeparture(role, own);
        RemoveBoss(role);
    }

    /// <summary>
    /// Informs the player by mail that the boss has left, since the player may have called for help and then left the game. The mail names the
    /// helpers.
    /// </summary>
    void AnnounceDeparture(Role role, WallBoss boss)
    {
        string[] helpers = [.. boss.Fighters.Where(fighter => fighter.Role != role.Id).Select(fighter => game.Role(fighter.Role).Display().rolename)];
        if (helpers.Length == 0) role.Write(BossLeftLetter, []);
        else role.Write(BossLeftWithHelpersLetter, [], string.Join(", ", helpers));
    }

    public void RemoveRole(Role role)
    {
        Bosses.Remove(role.Id);
        foreach (var boss in Bosses.Values) boss.Viewers.Remove(role.Id);
    }

    internal WallBoss? Of(long finder)
    {
        if (BotPlayers.ExistsIn(game, finder)) return BossOfBot(finder);
        return Bosses.GetValueOrDefault(finder) is { } boss && EndOf(boss) > game.Now ? boss : null;
    }

    int LifetimeSeconds => Math.Max(1, game.Table<zombie_common_proto>().Find(COMMON_BOSS_DURATION_TIME)?.value ?? 0);

    internal int EndOf(WallBoss boss) => boss.AppearanceTime + LifetimeSeconds;

    /// <summary>
    /// Adds a boss to the role's own wall after a siege. The boss should be so strong that a good team needs two fights to kill it. Up to level 40,
    /// it has the level of the best hero. Above that, its level rises only half as fast as the hero's, since monsters get stronger faster than heroes
    /// there.
    /// </summary>
    internal void AddBoss(Role role)
    {
        const int heavy = 40, part = 2;
        var best = role.Company.Heroes.Select(static hero => hero.Level).DefaultIfEmpty(1).Max();
        var boss = Make(role.Id, best - Math.Max(0, best - heavy) / part, game.Now);
        boss.Fighters.Add(new WallFighter { Role = role.Id });
        role.Send(new zombie_boss_update_self_boss_s2c(boss.ToWire()));
    }

    WallBoss Make(long finder, int level, int time)
    {
        var rows = game.Table<zombie_boss_proto>();
        var row = Math.Clamp(level, MinBossLevel, rows._table.Max(static row => row.level));
        var health = rows.FindById(row)!.max_hp;
        return Bosses[finder] = new WallBoss { Finder = finder, Row = row, AppearanceTime = time, Health = health, MaxHealth = health };
    }

    /// <summary>Returns the boss of a simulated player. Each simulated player always has a boss, and has already damaged it.</summary>
    WallBoss BossOfBot(long bot)
    {
        const int apart = 7919;
        var since = (int)((game.Now + bot * apart) % LifetimeSeconds);
        var came = game.Now - since;
        if (Bosses.GetValueOrDefault(bot) is { } known && known.AppearanceTime == came) return known;
        var boss = Make(bot, BotPlayers.FirstLevelOf(bot), came);
        boss.Health = boss.MaxHealth * new Random((int)bot + came).Next(400, 900) / Units.PerMille;
        boss.Fighters.Add(new WallFighter { Role = bot, Fights = 2, Damage = boss.MaxHealth - boss.Health });
        return boss;
    }

    void Show(Role role, WallBoss boss)
    {
        // A player can only watch one boss at a time.
        foreach (var other in Bosses.Values) other.Viewers.Remove(role.Id);
        boss.Viewers.Add(role.Id);
        // Players who left a battle without finishing it are still marked as fighting. Removes this mark.
        if (boss.Fighters.Find(fighter => fighter.Role == role.Id) is { IsFighting: true } own)
        {
            own.IsFighting = false;
            foreach (var other in boss.Viewers.Where(other => other != role.Id))
                game.Role(other).Send(new zombie_boss_update_member_combat_tag_s2c(role.Id, 0));
        }
        zombie_boss_member[] fighters = [.. boss.Fighters.OrderByDescending(static fighter => fighter.Damage).Select(fighter => ToWire(boss, fighter))];
        role.Send(new zombie_boss_info_s2c(boss.ToWire(), fighters, (byte)(role.State<BossHunt>().Prizes.ContainsKey(boss.Finder) ? 1 : 0), (byte)(boss.IsHelpRequested ? 1 : 0)));
    }

    internal zombie_boss_member ToWire(WallBoss boss, WallFighter fighter) => new(game.Role(fighter.Role).Display(), fighter.Role == boss.Finder ? Finder : Helper,
        (byte)Math.Min(fighter.Fights, byte.MaxValue), fighter.Damage, (byte)(fighter.IsFighting ? 1 : 0));

    /// <summary>Lists the bosses of friends and guild members first, then those of the simulated players whose first level is nearest.</summary>
    void List(Role role)
    {
        role.Needs(FunctionOpenDefine.FUNC_ZOMBIE);
        role.Today<BossDay>().HasSeenHelpCalls = true;
        role.Send(new zombie_boss_update_friend_help_tag_s2c(0));
        var (level, prizes) = (role[RoleKey.Level], role.State<BossHunt>().Prizes);
        var near = role.Companions.Select(other => Of(other.Id)).OfType<WallBoss>().Where(boss => !boss.IsKilled || prizes.ContainsKey(boss.Finder));
        var bosses = BotPlayers.All(game).OrderBy(id => Math.Abs(BotPlayers.FirstLevelOf(id) - level)).Take(ListedBotBosses).Select(BossOfBot);
        role.Send(new zombie_boss_friend_list_s2c([.. near.OrderByDescending(static boss => boss.IsHelpRequested).Concat(bosses)
            .Select(boss => new zombie_friend_boss(boss.Finder, boss.Row, boss.AppearanceTime, game.Role(boss.Finder).Display().rolename,
                TagOf(role, boss), boss.Health, (byte)(prizes.ContainsKey(boss.Finder) ? 1 : 0)))]));
    }

    static byte TagOf(Role role, WallBoss boss)
    {
        if (BotPlayers.Is(boss.Finder) ? boss.Finder % HelpCallInterval == 0 : boss is { IsHelpRequested: true, IsKilled: false }) return HelpRequest;
        if (role.Guild?.Find(boss.Finder) is not null) return GuildMate;
        return role.RelationshipWith(boss.Finder, FriendType.FRIEND) is null ? Stranger : Friend;
    }

    void CallHelp(Role role)
    {
        var boss = Of(role.Id) ?? throw new Refusal(Refusal.TooEarly);
        Refusal.If(boss.IsKilled || boss.IsHelpRequested, Refusal.Failed);
        boss.IsHelpRequested = true;
        long[] ready = [.. BotPlayers.All(game)];
        GameRandom.Shuffle(ready);
        foreach (var (delay, bot) in helperDelays.Zip(ready)) boss.ArrivingBots[game.Now + delay] = bot;
        foreach (var other in role.Companions.Where(static other => other.Has(FunctionOpenDefine.FUNC_ZOMBIE))) RequestHelp(other, role);
        role.Send(new zombie_boss_update_helped_tag_s2c(1));
    }

    /// <summary>Calls another player for help, with a badge and a chat message.</summary>
    static void RequestHelp(Role other, Role finder)
    {
        other.Today<BossDay>().HasSeenHelpCalls = false;
        other.Send(new zombie_boss_update_friend_help_tag_s2c(1));
        other.Send(new system_broadcast_s2c(HelpMessage, [new rkv((int)BroadCastDefine.BroadCastType.ZOMBIEBOSS, [kvobject.Of(BroadCastDefine.SYSTEM_BROAD_TYPE_KEY_DEFAULT_INT64, finder.Id)])],
            finder.Display()));
    }

    /// <summary>Rewards the player who found the boss, and all others who have damaged it.</summary>
    internal void RewardFighters(WallBoss boss)
    {
        var row = game.Table<zombie_boss_proto>().FindById(boss.Row)!;
        foreach (var fighter in boss.Fighters.Where(fighter => (fighter.Damage > 0 || fighter.Role == boss.Finder) && !BotPlayers.ExistsIn(game, fighter.Role)))
        {
            var (role, isOwn) = (game.Role(fighter.Role), fighter.Role == boss.Finder);
            var hunt = role.State<BossHunt>();
            // If there are unclaimed rewards for an earlier boss that the same player found, sends them by mail. Only the rewards for one boss per
            // finder can be saved.
            if (hunt.Prizes.Remove(boss.Finder, out var older)) role.Write(UnclaimedPrizeLetter, older.Items);
            hunt.Prizes[boss.Finder] = new BossPrize { MailTime = EndOf(boss), Items = RewardLists.All(isOwn ? row.finder_rewards : row.aid_rewards) };
            SendPrizeTag(role, isOwn);
            if (fighter.Damage > 0) role.Report(PlayerAction.KilledWallBoss);
        }
    }

    void Claim(Role role, long boss)
    {
        // If the rewards no longer exist, they may just have been sent by mail. The player is therefore told that the time is over, not that the
        // request was invalid.
        var prize = role.State<BossHunt>().Prizes.GetValueOrDefault(boss) ?? throw new Refusal(Refusal.IsOver);
        role.Give(prize.Items);
        RemovePrize(role, boss);
        if (boss == role.Id) RemoveBoss(role);
        role.Send(new zombie_boss_recv_rewards_success_s2c(boss, prize.Items));
    }

    static void RemovePrize(Role role, long boss)
    {
        role.State<BossHunt>().Prizes.Remove(boss);
        SendPrizeTag(role, boss == role.Id);
    }

    static void SendPrizeTag(Role role, bool isOwn)
    {
        var tag = PrizeTag(role.State<BossHunt>(), role, isOwn);
        role.Send(isOwn ? new zombie_boss_update_self_rewards_tag_s2c(tag) : new zombie_boss_update_friend_rewards_tag_s2c(tag));
    }

    static byte PrizeTag(BossHunt hunt, Role role, bool isOwn) => (byte)(hunt.Prizes.Keys.Any(boss => boss == role.Id == isOwn) ? 1 : 0);

    static byte HelpTag(Role role) => (byte)(role.Has(FunctionOpenDefine.FUNC_ZOMBIE) && !role.Today<BossDay>().HasSeenHelpCalls ? 1 : 0);

    void RemoveBoss(Role role)
    {
        Bosses.Remove(role.Id);
        role.Send(new zombie_boss_update_self_boss_s2c(new zombie_boss()));
        Siege.EndBossStage(role);
    }

    /// <summary>The boss's row in creature_proto.</summary>
    internal static int MonsterOf(WallBoss boss) => WatchRows.BossKind * IdsPerKind + boss.Row;
}
