using Client;

namespace StandIn.Tests;

public sealed class ArenaTests : RoleFixture
{
    const int Level = 20, MaxRounds = 20;

    /// <summary>
    /// The server runs the client's battle code, but must not use the client's managers. Closes the client's session, so that creating one of these
    /// managers fails.
    /// </summary>
    public ArenaTests() => Global.isSessionOpen = false;

    Player AddHeroes(Player player)
    {
        Servers.Host.Server.Run(game =>
        {
            game.ShareTables();
            var role = game.Role(player.RoleId);
            role[RoleKey.Level] = Level;
            role.Give(ResourceTypeDefine.GOLD, 1000);
            foreach (var hero in (int[])[20101, 20201]) role.Join(hero);
        });
        return player;
    }

    static T SingleOf<T>(base_message[] answer) where T : base_message => Assert.Single(answer.OfType<T>());

    static async Task<mirror_rival_list_s2c> List(Player player) => SingleOf<mirror_rival_list_s2c>(await player.Ask(new mirror_rival_list_c2s()));

    /// <summary>Fights the offered duel automatically, against rivals so weak or so strong that the result is certain.</summary>
    async Task<base_message[]> Fight(Player player, bool wins)
    {
        var heroes = Servers.Host.Server.Run(game =>
        {
            var role = game.Role(player.RoleId);
            foreach (var hero in role.State<Battles.RoleBattles>().OfferedStage!.Rivals)
                (hero.Attributes[AttrKeyDefine.ATTR_HPMAX], hero.Attributes[AttrKeyDefine.ATTR_ATTACK]) = wins ? (1, 1) : (1_000_000, 1_000_000);
            return role.Company.Heroes.DistinctBy(static hero => hero.Proto).Take(4).Select(static hero => hero.Id).ToArray();
        });
        var begun = await player.Ask(new battle_start_c2s([.. heroes.Select(static (hero, i) => new battle_location((byte)(i + 1), hero))], 0));
        Assert.Contains(begun, static message => message is battle_data_init_s2c);
        return await player.Ask(Fighter.Report(SingleOf<battle_data_init_s2c>(begun)));
    }

    /// <summary>
    /// If both teams heal themselves, a duel could take very long, since each round takes up to a minute. The number of rounds is therefore limited.
    /// If the attacking team has not won by the end of the last round, the attacking team loses.
    /// </summary>
    [Theory]
    [InlineData(new[] { 50401, 20501, 20101, 30501 }, new[] { 30401, 20201, 40201, 20101 })]
    [InlineData(new[] { 30301, 41201, 20501, 40601 }, new[] { 30801, 40501, 30701, 50401 })]
    public void Duels_between_healing_teams_end(int[] own, int[] others) => Servers.Host.Server.Run(game =>
    {
        game.ShareTables();
        for (var luck = 1; luck <= 5; luck++)
        {
            GameRandom.SetSeed(luck);
            var stage = new Stage { Type = (int)BattleType.MIRROR, Rival = BotPlayers.IdOf(4), Rivals = TeamOf(BotPlayers.IdOf(4), others), Skills = [Arena.DamageGrowthSkill] };
            Assert.InRange(new BattleSimulator(game).Fight(stage, TeamOf(BotPlayers.IdOf(3), own)).rounds, 1, MaxRounds);
        }

        Combatant[] TeamOf(long owner, int[] kinds) =>
            [.. kinds.Select((kind, i) => Combatant.CopyOf(game.Role(owner), new Hero { Id = Combatant.IdOfCopy(owner, i + 1), Proto = kind, Level = 60, BreakThroughs = 3 }))];
    });

    /// <summary>
    /// Two tables contain how fast damage grows during a duel. The window uses one of them, and the battle uses the other, so both must have the same
    /// values.
    /// </summary>
    [Fact]
    public void Damage_growth_matches_the_displayed_values() => Servers.Host.Server.Run(static game =>
    {
        var growth = game.Table<effect_proto>().FindById(game.Table<passive_skill_proto>().FindById(Arena.DamageGrowthSkill)!.effectid)!;
        var (first, step) = (Common(MirrorDefine.COMMON_DAMAGE_CHANGE_ROUND_KEY), Common(MirrorDefine.COMMON_DAMAGE_CHANGE_ADD_KEY));
        Assert.Equal((SpellEffectDefine.SPELL_EFFECT_DAMAGECHANGE_BY_WAVEROUND, first - 1, step), (growth.type_1, growth.args_1[0], growth.args_1[^1]));

        int Common(string key) => game.Table<mirror_common_proto>().Find(key)!.value;
    });

    [Fact]
    public async Task Friend_of_similar_level_appears_in_the_arena_before_the_first_duel()
    {
        var (player, other) = (AddHeroes(Player), AddHeroes(await Player.CreateInGame(Servers, "Friend")));
        Assert.DoesNotContain((await List(player)).list, rival => rival.role.roleid == other.RoleId);
        WithRole(role =>
        {
            role.AddRelationship(other.RoleId, FriendType.FRIEND);
            role.Game.Role(other.RoleId).AddRelationship(role.Id, FriendType.FRIEND);
        });
        var list = (await List(player)).list;
        Assert.Equal(9, list.DistinctBy(static rival => rival.index).Count());
        var friend = list.Single(rival => rival.role.roleid == other.RoleId);
        Assert.NotEmpty(friend.heros);
        Assert.Contains((await List(other)).list, rival => rival.role.roleid == player.RoleId);

        // If the player has paid gold to replace a rival, this rival does not return before the list is renewed.
        await player.Ask(new mirror_refresh_rival_c2s(friend.index));
        Assert.DoesNotContain((await List(player)).list, rival => rival.role.roleid == other.RoleId);
    }

    [Fact]
    public async Task Nine_rivals_are_sorted_by_strength_and_stay_until_their_time_is_over()
    {
        var player = AddHeroes(Player);
        var first = await List(player);
        Assert.Equal((9, 1, 9), (first.list.Length, first.type, first.list.DistinctBy(static rival => rival.role.roleid).Count()));
        Assert.Equal(first.list.OrderBy(static rival => rival.fightforce), first.list);
        Assert.InRange((double)first.list[^1].fightforce / first.list[0].fightforce, 1.4, 1.9);

        Servers.Clock.Ahead += TimeSpan.FromSeconds(first.left_sec - 10);
        var same = await List(player);
        Assert.Equal(3, same.type);
        Assert.Equal(first.list.Select(static rival => rival.role.roleid), same.list.Select(static rival => rival.role.roleid));
        Servers.Clock.Ahead += TimeSpan.FromSeconds(8);
        var next = await List(player);
        Assert.Equal((1, true), (next.type, next.left_sec > 3));
    }

    [Fact]
    public async Task Deleted_rival_is_replaced()
    {
        var (player, other) = (AddHeroes(Player), await Player.CreateInGame(Servers, "Ottokar"));
        await List(player);
        Servers.Host.Server.Run(game =>
        {
            game.Role(player.RoleId).State<ArenaProgress>().Rivals[4].Role = other.RoleId;
            foreach (var feature in game.Features) feature.RemoveRole(game.Role(other.RoleId));
        });
        var list = (await List(player)).list;
        Assert.Equal(9, list.Select(static rival => rival.role.roleid).Except([other.RoleId]).Count());
    }

    [Fact]
    public async Task Last_victory_of_a_grade_promotes_and_no_rival_is_beaten_twice()
    {
        var player = AddHeroes(Player);
        await List(player);
        Servers.Host.Server.Run(game => game.Role(player.RoleId).State<ArenaProgress>().GradeWins = 4);
        SingleOf<battle_before_info_s2c>(await player.Ask(new mirror_fight_c2s(1)));
        var end = await Fight(player, wins: true);
        Assert.Equal([ResourceTypeDefine.HONOR], SingleOf<battle_result_common_s2c>(end).result.rewards.Select(static reward => reward.protoid));
        Assert.Empty(end.OfType<mirror_box_rewards_s2c>());
        Assert.Equal(1, (await List(player)).list[0].tag);
        Assert.Equal(Refusal.Failed, SingleOf<mirror_error_s2c>(await player.Ask(new mirror_fight_c2s(1))).errno);
        Assert.Equal(Refusal.Failed, SingleOf<mirror_error_s2c>(await player.Ask(new mirror_refresh_rival_c2s(1))).errno);

        SingleOf<battle_before_info_s2c>(await player.Ask(new mirror_fight_c2s(2)));
        end = await Fight(player, wins: true);
        Assert.Equal(["mirror_update_grade_s2c", "mirror_box_rewards_s2c", "battle_result_common_s2c"],
            end.Select(static message => message.GetType().Name).Where(static name => name is nameof(mirror_update_grade_s2c) or nameof(mirror_box_rewards_s2c) or nameof(battle_result_common_s2c)));
        Assert.Equal((1, 6), (SingleOf<mirror_box_rewards_s2c>(end).grade, SingleOf<mirror_box_rewards_s2c>(end).index));
        Assert.Equal("2 3", $"{(await List(player)).type} {(await List(player)).type}");
    }

    [Theory]
    [InlineData(79, 80, true)]
    [InlineData(80, 1, false)]
    [InlineData(24, 25, true)]
    [InlineData(104, 25, true)]
    public async Task Chests_of_the_highest_league_come_again(int before, int after, bool hasChest)
    {
        var player = AddHeroes(Player);
        Servers.Host.Server.Run(game => (game.Role(player.RoleId).State<ArenaProgress>().Grade, game.Role(player.RoleId).State<ArenaProgress>().GradeWins) = (8, before));
        await List(player);
        SingleOf<battle_before_info_s2c>(await player.Ask(new mirror_fight_c2s(1)));
        var end = await Fight(player, wins: true);
        Assert.Equal(((ushort)after, hasChest), ((await List(player)).beaten_count, end.OfType<mirror_box_rewards_s2c>().Any()));
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(0, false)]
    public async Task Gold_exchanges_a_rival_only_while_attempts_are_left(int left, bool comes)
    {
        var player = AddHeroes(Player);
        await List(player);
        long Gold() => Servers.Host.Server.Run(game => game.Role(player.RoleId)[RoleKey.Gold]);
        Servers.Host.Server.Run(game =>
        {
            game.Role(player.RoleId).State<ArenaProgress>().FightsLeft = left;
            game.Role(player.RoleId).Give(ResourceTypeDefine.GOLD, 50);
        });
        var gold = Gold();
        var messages = await player.Ask(new mirror_refresh_rival_c2s(1));
        Assert.Equal((comes, !comes, comes), (messages.OfType<mirror_rival_refresh_s2c>().Any(), messages.OfType<mirror_error_s2c>().Any(), Gold() < gold));
    }

    [Fact]
    public async Task Defeat_costs_an_attempt_and_counts_as_a_victory_of_the_defender()
    {
        var (player, other) = (AddHeroes(Player), AddHeroes(await Player.CreateInGame(Servers, "Ottokar")));
        // Starting a duel stores the second player's team, so that others can meet it in the arena.
        await List(other);
        SingleOf<battle_before_info_s2c>(await other.Ask(new mirror_fight_c2s(1)));
        await Fight(other, wins: true);
        var ranks = SingleOf<rank_infos_s2c>(await player.Ask(new rank_infos_c2s((byte)RankDefine.RankType.MIRROR)));
        Assert.Equal((1, 0, 0), (ranks.type, ranks.self_index, ranks.self_value));
        var list = await List(player);
        var position = Assert.Single(list.list, rival => rival.role.roleid == other.RoleId).index;

        var left = Servers.Host.Server.Run(game => game.Role(player.RoleId).State<ArenaProgress>().FightsLeft);
        SingleOf<battle_before_info_s2c>(await player.Ask(new mirror_fight_c2s(position)));
        var hurt = Servers.Host.Server.Run(game => game.Role(player.RoleId).Company.Heroes.Sum(static hero => hero.LostHealth));
        var end = SingleOf<battle_result_common_s2c>(await Fight(player, wins: false));
        Assert.Equal((2, 5), (end.result.result, end.result.rewards[0].count));
        Assert.Equal((left - 1, hurt), Servers.Host.Server.Run(game => (game.Role(player.RoleId).State<ArenaProgress>().FightsLeft, game.Role(player.RoleId).Company.Heroes.Sum(static hero => hero.LostHealth))));
        Assert.Equal(1, (await List(player)).list[position - 1].acc_defense_win_times);

        SingleOf<battle_before_info_s2c>(await player.Ask(new mirror_test_fight_c2s(other.RoleId)));
        Assert.Empty(SingleOf<battle_result_common_s2c>(await Fight(player, wins: true)).result.rewards);
        SingleOf<mirror_error_s2c>(await player.Ask(new mirror_test_fight_c2s(player.RoleId)));
    }

    [Theory]
    [InlineData(0, 3, "8")]
    [InlineData(1, 3, "3 shop")]
    [InlineData(6, 3, "10 shop")]
    [InlineData(0, 12, "12")]
    public async Task Arena_attempts_are_added_nightly_but_Sundays_restock_the_shop(int nights, int left, string after)
    {
        var player = AddHeroes(Player);
        // Moves the clock to a Friday. If nights is 1, moves the clock to a Sunday instead, since the shop is restocked on Mondays.
        var toFriday = (7 + 4 - (Servers.Host.Server.Run(static game => game.Today) + 3) % 7) % 7;
        Servers.Clock.Ahead += TimeSpan.FromDays(toFriday + (nights == 1 ? 2 : 0));
        await player.Ask(null);
        Servers.Host.Server.Run(game => game.Role(player.RoleId).State<ArenaProgress>().FightsLeft = left);
        Servers.Clock.Ahead += TimeSpan.FromDays(Math.Max(1, nights));
        var messages = await player.Ask(null);
        Assert.Equal(after, Servers.Host.Server.Run(game => game.Role(player.RoleId).State<ArenaProgress>().FightsLeft) + (messages.Any(static message => message is mirror_mall_clear_bought_s2c) ? " shop" : ""));
        Assert.Contains(messages, static message => message is mirror_update_refresh_times_s2c);
    }

    [Fact]
    public async Task Arena_shop_needs_a_grade_and_has_weekly_limits()
    {
        var player = AddHeroes(Player);
        Servers.Host.Server.Run(game => game.Role(player.RoleId).Give(ResourceTypeDefine.HONOR, 1000));
        Assert.Contains(await player.Ask(new mirror_mall_buy_c2s(1, 1)), static message => message is mirror_mall_add_bought_s2c);
        Assert.Contains(await player.Ask(new mirror_mall_buy_c2s(1, 1)), static message => message is mirror_mall_update_bought_s2c);
        Assert.Equal(Refusal.SoldOut, SingleOf<mirror_error_s2c>(await player.Ask(new mirror_mall_buy_c2s(1, 1))).errno);
        Assert.Equal(Refusal.TooEarly, SingleOf<mirror_error_s2c>(await player.Ask(new mirror_mall_buy_c2s(5, 1))).errno);
        Assert.Equal(700, Servers.Host.Server.Run(game => game.Role(player.RoleId).Count(ResourceTypeDefine.HONOR)));
    }
}
