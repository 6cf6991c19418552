using Client;

namespace StandIn.Tests;

/// <summary>
/// Tests what the server provides for the battles of all modes: copies of heroes, enemies that several players can damage, borrowed heroes and
/// automatic fights.
/// </summary>
public sealed class ModeBattleTests : RoleFixture
{
    const int Shambler = 101_001, StrongEnemy = 101_060;

    readonly TestBattleMode mode = new();

    /// <summary>
    /// The server runs the client's battle code, but must not use the client's managers. Closes the client's session, so that creating one of these
    /// managers fails.
    /// </summary>
    public ModeBattleTests() => Global.isSessionOpen = false;

    /// <summary>The damage that this test's game mode has recorded for copies of heroes and for enemies, by fighter ID.</summary>
    public sealed class Memory
    {
        public SortedDictionary<long, long> Hurt = [];
    }

    Memory SavedMemory => Servers.Host.Server.Run(static game => game.Store.Get<Memory>("trial"));

    void RegisterMode() => Servers.Host.Server.Run(game =>
    {
        game.ShareTables();
        game.Features.Insert(0, mode);
    });

    void OfferBattle(Player player, Func<Game, Stage> stage) =>
        Servers.Host.Server.Run(game => game.Get<Battles>().Offer(game.Role(player.RoleId), stage(game)));

    battle_location[] TeamOf(Player player, int count = 3) =>
        Servers.Host.Server.Run(game => game.Role(player.RoleId).Company.Heroes.Take(count).Select(static (hero, i) => new battle_location((byte)(i + 1), hero.Id)).ToArray());

    static async Task<battle_data_init_s2c> StartBattle(Player player, battle_location[] team) =>
        (await player.Ask(new battle_start_c2s(team, 0))).OfType<battle_data_init_s2c>().Single();

    static async Task<battle_result> SendReport(Player player, battle_result_c2s report) =>
        (await player.Ask(report)).OfType<battle_result_common_s2c>().Single().result;

    static readonly battle_result_c2s emptyReport = new([], [], [], [], [], [], []);

    [Fact]
    public async Task Defeated_copy_stays_defeated_and_the_original_hero_is_unharmed()
    {
        mode.GetTeam = static (role, _) => Combatant.CopiesOf(role, role).Select(copy =>
        {
            copy.LostHealth = role.Game.Store.Get<Memory>("trial").Hurt.GetValueOrDefault(copy.Id);
            return copy;
        });
        mode.OnEnded = static (role, battle, outcome) =>
        {
            foreach (var copy in battle.Team) role.Game.Store.Get<Memory>("trial").Hurt[copy.Id] = copy.LostHealth + outcome.Damage[copy.Id];
        };
        RegisterMode();
        var team = TeamOf(Player);
        WithRole(static role => role.Company.Heroes[0].LostHealth = 7);
        OfferBattle(Player, static _ => new Stage { Type = (int)BattleType.EXPEDITION, Waves = [[StrongEnemy, StrongEnemy]] });
        var battle = await StartBattle(Player, team);
        Assert.Equal(2, (await SendReport(Player, Fighter.Report(battle))).result);
        Assert.Equal([7, 0, 0], WithRole(static role => role.Company.Heroes.Select(static hero => hero.LostHealth).ToArray()));
        Assert.All(WithRole(static role => role.Company.Heroes.ToArray()), static hero => Assert.Empty(hero.Wounds));

        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        OfferBattle(Player, static _ => new Stage { Type = (int)BattleType.EXPEDITION, Waves = [[Shambler]] });
        await AssertRefused<battle_error_s2c>(new battle_start_c2s(team, 0));
    }

    [Fact]
    public async Task Damage_by_two_players_to_one_enemy_survives_a_server_restart()
    {
        var boss = Stage.IdOf(0, 0);
        mode.OnEnded = (role, _, outcome) =>
        {
            var hurt = role.Game.Store.Get<Memory>("trial").Hurt;
            hurt[boss] = hurt.GetValueOrDefault(boss) + outcome.Damage[boss];
        };
        RegisterMode();
        var other = await Player.CreateInGame(Servers, "Other");
        Player[] players = [Player, other];
        List<battle_result_c2s> reports = [];
        var taken = 0L;
        foreach (var player in players)
        {
            OfferBattle(player, static game => new Stage { Type = (int)BattleType.ZOMBIEBOSS, Waves = [[StrongEnemy]], LostHealth = { [Stage.IdOf(0, 0)] = 100 } });
            var battle = await StartBattle(player, TeamOf(player));
            var (max, report) = (HealthOf(battle.defense[0].members[0]), Fighter.Report(battle, out var outcome));
            Assert.InRange(outcome.Damage[boss], 1, max);
            Assert.Equal(max, outcome.Left[boss] + outcome.Damage[boss]);
            taken += outcome.Damage[boss];
            reports.Add(report);
        }
        await Servers.Restart();
        RegisterMode();
        foreach (var (player, report) in players.Zip(reports))
        {
            await player.LogIn();
            await player.Enter(player.RoleId);
            await SendReport(player, report);
            Assert.Single((await player.Ask(report)).OfType<battle_error_s2c>());
        }
        Assert.Equal(taken, SavedMemory.Hurt[boss]);
    }

    static long HealthOf(hero_bdata member) => Convert.ToInt64(member.hero_info.attrs.Single(static number => number.key == AttrKeyDefine.ATTR_HP).value);

    [Fact]
    public void Simulated_fights_do_not_change_the_random_state_and_can_be_replayed()
    {
        RegisterMode();
        Servers.Host.Server.Run(game =>
        {
            var (field, role) = (new BattleSimulator(game), game.Role(Player.RoleId));
            Combatant[] team = [.. Combatant.CopiesOf(role, game.Role(BotPlayers.IdOf(3))).Take(3)];
            var stage = new Stage { Type = (int)BattleType.TESTBATTLE, Waves = [[Shambler, 104_001], [107_001]] };
            BattleRandom.seed(1, 2, 3);
            BattleRandom.uniform();
            var dice = BattleRandom.State;
            var outcome = field.Fight(stage, team);
            Assert.Equal(dice, BattleRandom.State);
            Assert.All(team, copy => Assert.Equal(role.Id, copy.Owner()));

            var seen = BattleRecord.Of(outcome).ToWire();
            var data = new BattleData();
            data.initBattle(seen.instance_protoid, seen.attack, seen.defense, seen.random_key, seen.s_extra_args);
            data.addSkillCommandSeqs(seen.commands, seen.teamskillIndexs, seen.extra_args);
            Assert.Equal(outcome.checksum, BattleRun.Replay(data, BattleType.TESTBATTLE).checksum);
        });
    }

    [Fact]
    public async Task Invalid_teams_cannot_start_a_fight()
    {
        mode.Rewards = [new(ResourceTypeDefine.GOLD, 10, 0)];
        mode.Price = 1;
        RegisterMode();
        var (gold, stamina) = WithRole(static role => (role.Count(ResourceTypeDefine.GOLD), role[RoleKey.Stamina]));
        await AssertRefused<battle_error_s2c>(emptyReport);
        var team = TeamOf(Player);
        await AssertRefused<battle_error_s2c>(new battle_start_c2s(team, 0));
        mode.GetTeam = static (role, _) => Combatant.OwnHeroes(role).Skip(1);
        OfferBattle(Player, static _ => new Stage { Type = (int)BattleType.FLEXIBLE, Waves = [[Shambler]] });
        await AssertRefused<battle_error_s2c>(new battle_start_c2s(team, 0));
        await AssertRefused<battle_error_s2c>(new battle_start_c2s([new(1, team[1].heroid), new(2, team[1].heroid)], 0));
        mode.IsClosed = true;
        await AssertRefused<battle_error_s2c>(new battle_start_c2s([new(1, team[1].heroid)], 0));
        await AssertRefused<battle_error_s2c>(emptyReport);
        Assert.Equal((gold, stamina), WithRole(static role => (role.Count(ResourceTypeDefine.GOLD), role[RoleKey.Stamina])));
    }

    /// <summary>
    /// Each type of battle. The Booleans say whether the mode uses copies of the player's heroes, and whether the enemies are another player's
    /// heroes.
    /// </summary>
    [Theory]
    [InlineData(BattleType.ZOMBIE_TIDE, false, false)]
    [InlineData(BattleType.INSTANCE_EXPLORE, false, false)]
    [InlineData(BattleType.MIRROR, true, true)]
    [InlineData(BattleType.TEST_MIRROR, true, true)]
    [InlineData(BattleType.ADVENTURE_ASSIST, false, false)]
    [InlineData(BattleType.GROUP_CHALLENGE, true, false)]
    [InlineData(BattleType.GUILD_TERRITORY, false, true)]
    [InlineData(BattleType.EXPEDITION, true, true)]
    [InlineData(BattleType.ZOMBIEBOSS, false, false)]
    [InlineData(BattleType.FLEXIBLE, false, false)]
    [InlineData(BattleType.LIMIT_ADVENTURE, false, false)]
    [InlineData(BattleType.GUILD_MYSTRAY, true, false)]
    public async Task Server_repeats_every_type_of_battle_with_the_same_outcome(BattleType type, bool areCopies, bool hasRivals)
    {
        ulong checksum = 0;
        mode.GetTeam = (role, _) => areCopies ? Combatant.CopiesOf(role, role) : type == BattleType.ADVENTURE_ASSIST ? Combatant.OwnHeroes(role).Select(static (hero, i) => i == 2 ? hero.Lent(0) : hero)
            : Combatant.OwnHeroes(role);
        mode.OnEnded = (_, _, outcome) => checksum = outcome.checksum;
        RegisterMode();
        var other = await Player.CreateInGame(Servers, "Other");
        OfferBattle(Player, game => new Stage
        {
            Type = (int)type, Waves = hasRivals ? [] : [[Shambler], [104_001]], Rival = hasRivals ? other.RoleId : 0,
            Rivals = hasRivals ? [.. Combatant.CopiesOf(game.Role(other.RoleId), game.Role(Player.RoleId)).Take(3)] : [],
        });
        var team = TeamOf(Player);
        if (type == BattleType.ADVENTURE_ASSIST) team[2].heroid = 900_001;
        var battle = await StartBattle(Player, team);
        Assert.Equal(hasRivals ? other.RoleId : 0, battle.defense[0].roleid);
        var result = await SendReport(Player, Fighter.Report(battle, out var outcome));
        Assert.Equal((outcome.checksum, outcome.IsWon ? 1 : 2), (checksum, result.result));
    }
}
