using Client;

namespace StandIn.Tests;

public sealed class ExpeditionServerTests : RoleFixture
{
    static readonly int[] heroTypes = [30501, 40101, 50101, 40301, 50201, 30101];

    /// <summary>
    /// The server runs the client's battle code, but must not use the client's managers. Closes the client's session, so that creating one of these
    /// managers fails.
    /// </summary>
    public ExpeditionServerTests() => Global.isSessionOpen = false;

    async Task<long[]> StartExpedition(int level = 92)
    {
        var team = WithRole(role =>
        {
            role[RoleKey.Level] = 30;
            return heroTypes.Select(kind =>
            {
                var hero = role.Company.Heroes.Find(own => own.Proto == kind) ?? role.Join(kind);
                hero.Level = level;
                return hero.Id;
            }).ToArray();
        });
        await Player.Ask(null);
        return team;
    }

    ExpeditionRun Expedition => WithRole(static role => role.Today<ExpeditionRun>());

    long MarkCount => WithRole(static role => role.Count(ResourceTypeDefine.EXPEDITION_SCORE));

    /// <summary>Plays the next battle with the first four available heroes. Returns the result, but does not send it to the server.</summary>
    async Task<battle_result_c2s> PlayBattle()
    {
        var offer = await Ask<battle_before_info_s2c>(new expedition_prepare_battle_c2s(Expedition.Site));
        var battle = await Ask<battle_data_init_s2c>(new battle_start_c2s([.. offer.heros_range.Take(4).Select(static (hero, i) => new battle_location((byte)(i + 1), hero.heroid))], 0));
        Servers.Host.Server.Run(static game => game.ShareTables());
        return Fighter.Report(battle);
    }

    async Task<base_message[]> Fight() => await Player.Ask(await PlayBattle());

    [Fact]
    public async Task Strong_team_completes_a_route_once_a_day()
    {
        var team = await StartExpedition();
        var begun = await Player.Ask(new expedition_apply_c2s(1, team));
        Assert.Equal([2361u, 2355u], begun.Where(static message => message is expedition_update_cur_site_s2c or expedition_apply_success_s2c).Select(static message => message.msgid));
        Assert.Equal(8, begun.OfType<expedition_apply_success_s2c>().Single().site_list.Length);
        await AssertRefused<expedition_error_s2c>(new expedition_apply_c2s(1, team));
        await AssertRefused<expedition_error_s2c>(new expedition_final_site_recv_c2s(Expedition.Site));
        await AssertRefused<expedition_error_s2c>(new expedition_prepare_battle_c2s(Expedition.Site + 1));
        for (var fight = 1; fight <= 3; fight++) await Won();

        var fire = Expedition.Site;
        await AssertRefused<expedition_error_s2c>(new expedition_prepare_battle_c2s(fire));
        await Ask<expedition_reward_site_recv_success_s2c>(new expedition_reward_site_recv_c2s(fire));
        await AssertRefused<expedition_error_s2c>(new expedition_reward_site_recv_c2s(fire));
        await AssertRefused<expedition_error_s2c>(new expedition_reward_site_relive_c2s(fire, team[0]));

        for (var fight = 1; fight <= 3; fight++) await Won();
        var chest = Expedition.Site;
        var end = await Player.Ask(new expedition_final_site_recv_c2s(chest));
        Assert.Equal((0, 2), (end.OfType<expedition_update_cur_site_s2c>().Single().cur_site, WithRole(static role => role.State<ExpeditionRecord>().MaxDifficulty)));
        Assert.InRange(MarkCount, 55, 75);
        await AssertRefused<expedition_error_s2c>(new expedition_final_site_recv_c2s(chest));
        await AssertRefused<expedition_error_s2c>(new expedition_apply_c2s(2, team));

        async Task Won()
        {
            var site = Expedition.Site;
            var answer = await Fight();
            var result = answer.OfType<battle_result_common_s2c>().Single().result;
            Assert.Equal(1, result.result);
            var heroes = Expedition.Team.ToDictionary(static traveller => traveller.Hero.Id, static traveller => traveller.Hero);
            Assert.All(result.hero_infos_after_battle, shown =>
                Assert.Equal((heroes[shown.heroid].Health(), heroes[shown.heroid].Attributes[AttrKeyDefine.ATTR_HPMAX]), (shown.left_hp, shown.hp_max)));
            Assert.Equal(site + 1, answer.OfType<expedition_update_cur_site_s2c>().Single().cur_site);
        }
    }

    [Fact]
    public async Task Enemies_stay_wounded_and_the_run_ends_with_the_last_hero()
    {
        var team = await StartExpedition(1);
        WithRole(static role => role.State<ExpeditionRecord>().MaxDifficulty = 5);
        await Player.Ask(new expedition_apply_c2s(5, team[..5]));
        var first = await Fight();
        Assert.Equal(4, first.OfType<expedition_update_heros_s2c>().Single().heros.Length);
        Assert.InRange(first.OfType<expedition_update_site_data_s2c>().Single().data.hp_permillage, 1, 999);
        Assert.Empty(first.OfType<expedition_lose_s2c>());
        expedition_lose_s2c? lost = null;
        for (var fight = 0; fight < 5 && lost is null; fight++) lost = (await Fight()).OfType<expedition_lose_s2c>().SingleOrDefault();
        Assert.NotNull(lost);
        Assert.Contains(lost.monster_list, static monster => monster.left_hp > 0);
        Assert.Equal(MarkCount, lost.score);
        await AssertRefused<expedition_error_s2c>(new expedition_prepare_battle_c2s(Expedition.Site));
        // Wounds from the expedition do not carry over to the heroes in the town.
        Assert.True(WithRole(role => role.Company.Heroes.TrueForAll(static hero => hero.LostHealth == 0)));
    }

    /// <summary>
    /// Even a lost fight pays immediately for the enemies that were defeated. A payment at the end of the expedition could be lost, since unfinished
    /// expeditions are discarded at midnight.
    /// </summary>
    [Fact]
    public async Task Lost_fight_pays_once_for_the_heroes_who_were_defeated()
    {
        var team = await StartExpedition(1);
        WithRole(static role => role.State<ExpeditionRecord>().MaxDifficulty = 5);
        await Player.Ask(new expedition_apply_c2s(5, team[..5]));
        WithRole(static role =>
        {
            var first = Stage.WavesOf(role.Game, BattleType.EXPEDITION, role.Today<ExpeditionRun>().Site)[0];
            foreach (var (index, kind) in first.Index()) role.Today<ExpeditionRun>().LostHealth[Stage.IdOf(0, index)] = role.Game.Table<creature_proto>().FindById(kind)!.hpmax - 1;
        });
        Assert.Empty((await Fight()).OfType<expedition_lose_s2c>());
        Assert.InRange(MarkCount, 1, 6);
        Assert.Equal((await Fight()).OfType<expedition_lose_s2c>().Single().score, MarkCount);
    }

    [Fact]
    public async Task Result_of_a_lost_expedition_shows_the_marks_of_all_its_sites()
    {
        var team = await StartExpedition(1);
        WithRole(static role => role.State<ExpeditionRecord>().MaxDifficulty = 5);
        await Player.Ask(new expedition_apply_c2s(5, team[..1]));
        WithRole(static role => role.Today<ExpeditionRun>().Site += 3);
        await Ask<expedition_reward_site_recv_success_s2c>(new expedition_reward_site_recv_c2s(Expedition.Site));
        Assert.NotEqual(0, MarkCount);
        Assert.Equal(MarkCount, (await Fight()).OfType<expedition_lose_s2c>().Single().score);
    }

    [Fact]
    public async Task Expedition_fight_that_ends_the_next_day_pays_nothing()
    {
        var team = await StartExpedition();
        await Player.Ask(new expedition_apply_c2s(1, team));
        var report = await PlayBattle();
        Servers.Clock.Ahead += TimeSpan.FromHours(13);
        var end = await Player.Ask(report);
        Assert.Single(end.OfType<expedition_day_changed_s2c>());
        Assert.Empty(end.OfType<expedition_update_cur_site_s2c>());
        Assert.Equal((6L, 0), (MarkCount, Expedition.Difficulty));
        await Ask<expedition_apply_success_s2c>(new expedition_apply_c2s(1, team));
    }

    /// <summary>
    /// The player wins the last fight, but does not open the chest at the next site before midnight. If isLate is true, even the result of the fight
    /// arrives after midnight.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Last_chest_and_next_route_survive_midnight(bool isLate)
    {
        var team = await StartExpedition();
        await Player.Ask(new expedition_apply_c2s(1, team));
        var prize = WithRole(static role => Expeditions.ChestAt(role.Game, (role.Today<ExpeditionRun>().Site += ExpeditionRows.SiteCount - 2) + 1)[^1]);
        var before = WithRole(role => role.Count(prize.protoid));
        var report = await PlayBattle();
        if (!isLate) Assert.Equal(2, (await Player.Ask(report)).OfType<expedition_update_max_difficulty_s2c>().Single().max_difficulty);
        Servers.Clock.Ahead += TimeSpan.FromHours(13);
        await Player.Ask(isLate ? report : null);
        for (var day = 0; day < 2; day++)
        {
            if (WithRole(static role => role.State<Mailbox>().Letters.Exists(static letter => letter.Items.Length > 0)))
                await Player.Ask(new mail_obtain_all_c2s(Letter.FromTown));
            Assert.Equal((before + prize.count, 2), WithRole(role => (role.Count(prize.protoid), role.State<ExpeditionRecord>().MaxDifficulty)));
            Servers.Clock.Ahead += TimeSpan.FromDays(1);
            await Player.Ask(null);
        }
    }

    [Fact]
    public async Task Unclaimed_marks_at_a_camp_are_sent_by_mail()
    {
        await Player.Ask(new expedition_apply_c2s(1, await StartExpedition()));
        var marks = WithRole(static role => role.Game.Table<expedition_site_proto>().FindById(role.Today<ExpeditionRun>().Site += 3)!.rewards);
        Servers.Clock.Ahead += TimeSpan.FromDays(9);
        await Player.Ask(null);
        await Player.Ask(new mail_obtain_all_c2s(Letter.FromTown));
        Assert.Equal((10L, 10), (MarkCount, marks));
    }

    [Fact]
    public async Task Prepared_battle_of_yesterday_cannot_be_started()
    {
        var team = await StartExpedition();
        await Player.Ask(new expedition_apply_c2s(1, team));
        await Fight();
        await Ask<battle_before_info_s2c>(new expedition_prepare_battle_c2s(Expedition.Site));
        Servers.Clock.Ahead += TimeSpan.FromHours(13);
        await Ask<expedition_apply_success_s2c>(new expedition_apply_c2s(1, team));
        await AssertRefused<battle_error_s2c>(new battle_start_c2s([new battle_location(1, team[0])], 0));
    }

    [Fact]
    public async Task One_vote_per_day_counts_and_the_winners_are_lucky_next_week()
    {
        await StartExpedition();
        var votes = await Ask<expedition_vote_info_s2c>(new expedition_query_vote_c2s());
        Assert.Equal(3, votes.last_data.list.Length);
        var known = votes.voting.list.Select(static vote => vote.protoid).First(heroTypes.Contains);
        var before = votes.voting.list.First(vote => vote.protoid == known).votes;
        Assert.Equal(before + 1, (await Ask<expedition_vote_success_s2c>(new expedition_vote_c2s(known))).new_votes);
        await AssertRefused<expedition_error_s2c>(new expedition_vote_c2s(known));
        await AssertRefused<expedition_error_s2c>(new expedition_vote_c2s(votes.last_data.list[0].protoid));
        WithRole(role => role.Game.Store.Get<Ballots>("expedition-votes").Votes[role.Game.Week][known] = 1000);
        Servers.Clock.Ahead += TimeSpan.FromDays(7);
        Assert.Equal(known, WithRole(static role => role.Game.Get<LuckyVote>().Lucky())[0]);

        // Old votes are not kept for ever.
        Servers.Clock.Ahead += TimeSpan.FromDays(70);
        await Ask<expedition_vote_info_s2c>(new expedition_query_vote_c2s());
        Assert.Equal((0, true), WithRole(static role => role.Game.Store.Get<Ballots>("expedition-votes") is var kept ? (kept.Votes.Count, kept.Results.Keys.First() >= role.Game.Week - 6) : default));
    }

    [Fact]
    public async Task Expedition_goods_are_limited_until_they_are_restocked()
    {
        await StartExpedition();
        WithRole(static role => role.Give(ResourceTypeDefine.EXPEDITION_SCORE, 1000));
        Assert.Equal(2, (await Ask<expedition_mall_add_bought_s2c>(new expedition_mall_buy_c2s(1, 2))).data.count);
        await AssertRefused<expedition_error_s2c>(new expedition_mall_buy_c2s(1, 2));
        await AssertRefused<expedition_error_s2c>(new expedition_mall_buy_c2s(1, -1));
        await AssertRefused<expedition_error_s2c>(new expedition_mall_buy_c2s(7, 1));
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        Assert.Contains(1, (await Player.Ask(null)).OfType<expedition_mall_clear_s2c>().Single().ids);
        await Ask<expedition_mall_buy_success_s2c>(new expedition_mall_buy_c2s(1, 3));
    }

    [Fact]
    public async Task Weekly_reset_is_sent_after_the_computer_slept_over_Monday()
    {
        await StartExpedition();
        var weekly = WithRole(static role => role.Game.Table<expedition_mall_proto>()._table.First(static row => row.limittype == 2 && row.difficulty <= 1));
        WithRole(role => role.Give(ResourceTypeDefine.EXPEDITION_SCORE, weekly.pricecount));
        await Ask<expedition_mall_add_bought_s2c>(new expedition_mall_buy_c2s(weekly.Number, 1));
        Servers.Clock.Ahead += TimeSpan.FromDays(9 - WithRole(static role => role.Game.Weekday));
        var messages = await Player.Ask(null);
        Assert.Contains(weekly.Number, messages.OfType<expedition_mall_clear_s2c>().Single().ids);
        Assert.Equal(WithRole(static role => role.Game.Get<LuckyVote>().Lucky()), messages.OfType<expedition_update_lucky_heros_s2c>().Single().lucky_hero_protoids);
        WithRole(role => role.Give(ResourceTypeDefine.EXPEDITION_SCORE, weekly.pricecount));
        await Ask<expedition_mall_add_bought_s2c>(new expedition_mall_buy_c2s(weekly.Number, 1));
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        Assert.DoesNotContain(weekly.Number, (await Player.Ask(null)).OfType<expedition_mall_clear_s2c>().Single().ids);
    }
}
