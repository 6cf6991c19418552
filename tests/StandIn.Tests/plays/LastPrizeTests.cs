using System.Globalization;

namespace StandIn.Tests;

/// <summary>
/// Plays each mode from its start to its last reward. The first response to each request is lost, and the servers restart now and then. No reward may
/// be lost or paid twice.
/// </summary>
public sealed class LastPrizeTests : ModeFixture
{
    const int Stamina = 600, Hour = 3600, MaxTries = 10;

    /// <summary>Heroes who are strong enough for the top floors of the towers: Sir Aldous, Rowan, Vesper and Ottilie.</summary>
    static readonly int[] bestTeam = [50201, 50101, 50301, 50401];

    /// <summary>Opens a mode for a player with very strong heroes.</summary>
    async Task Open(Season? season = null)
    {
        Begin(season);
        WithRole(static role =>
        {
            foreach (var hero in role.Company.Heroes.TakeLast(Team.Length)) (hero.Level, hero.BreakThroughs, hero.Awakenings) = (100, 6, 4);
            foreach (var level in role.Game.Table<explore_section_proto>()._table) role.Journey.PassCounts[level.Number] = 1;
        });
        await Player.Ask(null);
    }

    string Belongings() => WithRole(static role => string.Join(' ', Enumerable.Range(1, ResourceTypeDefine.LIMIT_SCORE_SCORE).Select(thing => role.Count(thing))
        .Concat(role.Bag.Items.Select(static item => (long)item.Count))));

    /// <summary>Sends a request twice, as a client does when a response is lost. If isNight is true, the servers restart in between.</summary>
    async Task<base_message[]> AskTwice(base_message request, bool isNight = false)
    {
        var first = await Player.Ask(request);
        var after = Belongings();
        if (isNight)
        {
            await Servers.Restart();
            Servers.Host.Server.Run(static game => game.ShareTables());
        }
        var second = await Player.Post(Player.LastBatch);
        Assert.Equal(first.Select(static message => message.msgid), second.Select(static message => message.msgid));
        Assert.Equal(after, Belongings());
        return second;
    }

    async Task WinBattle(base_message request, bool isNight, IEnumerable<battle_location>? team = null)
    {
        // Tries several times, since the strongest enemies sometimes win.
        for (var tries = 1; ; tries++)
        {
            WithRole(static role =>
            {
                role[RoleKey.Stamina] = Stamina;
                foreach (var hero in role.Company.Heroes) HeroCondition.Recover(role, hero);
                // Also heals all heroes of the expedition. Otherwise, the four heroes who fight would not survive the last route.
                foreach (var traveller in role.Today<ExpeditionRun>().Team) traveller.Hero.LostHealth = 0;
            });
            var offer = One<battle_before_info_s2c>(await AskTwice(request));
            var battle = One<battle_data_init_s2c>(await AskTwice(new battle_start_c2s([.. team ?? Heroes], 0), isNight));
            if (IsWon(await AskTwice(Fighter.Report(battle), isNight))) return;
            Assert.True(tries < MaxTries, $"outpost {offer.outpost_id}");
        }
    }

    async Task ClaimPrize<TSuccess, TError>(base_message request)
    {
        Assert.Single((await AskTwice(request)).OfType<TSuccess>());
        await AssertRefused<TError>(request);
    }

    static int[] ParseIds(IEnumerable<string> rows) => [.. rows.Select(static row => int.Parse(row, CultureInfo.InvariantCulture))];

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public async Task Every_floor_of_a_tower_can_be_won(int tower)
    {
        await Open(tower switch { 2 => EventCalendar.Kiln, 3 => EventCalendar.BellTower, _ => null });
        WithRole(static role =>
        {
            foreach (var hero in bestTeam.Select(proto => role.Join(proto)))
            {
                hero.Level = 100;
                hero.BreakThroughs = 6;
                hero.Awakenings = 4;
                hero.TrustLevel = 5;
                foreach (var speciality in role.HeroRow(hero.Proto).specialids) hero.Specialities[speciality] = 5;
            }
        });
        var floors = WithRole(role => ParseIds(role.Game.Table<instance_explore_level_proto>()._table.Where(floor => floor.own_id == tower).OrderBy(static floor => floor.index)
            .Select(static floor => floor.id)));
        foreach (var floor in floors)
        {
            await WinBattle(new adventure_fight_c2s(floor), isNight: floor == floors[^1]);
            await ClaimPrize<adventure_recv_box_success_s2c, adventure_error_s2c>(new adventure_recv_box_c2s(floor));
        }
        Assert.Equal(floors[^1], WithRole(role => role.State<TowerRecord>().LastPassedFloors[tower]));
    }

    [Fact]
    public async Task Limited_tower_pays_its_last_reward_and_mails_none_afterwards()
    {
        await Open(EventCalendar.LimitedTower);
        WithRole(static role => role.Give(ResourceTypeDefine.GOLD, 400));
        var gold = Count(ResourceTypeDefine.GOLD);
        var floors = WithRole(static role => ParseIds(role.Game.Table<limit_explore_level_proto>()._table.Select(static floor => floor.id)));
        foreach (var (i, floor) in floors.Index())
        {
            if (i >= 3) Assert.Single((await AskTwice(new limit_adventure_bought_times_c2s())).OfType<limit_adventure_bought_times_suc_s2c>());
            await WinBattle(new limit_adventure_fight_c2s(floor), isNight: i == 4);
            if (i % 3 == 0) Servers.Clock.Ahead += TimeSpan.FromDays(1);
        }
        Assert.Equal(gold - 400, Count(ResourceTypeDefine.GOLD));
        foreach (var prize in WithRole(static role => ParseIds(role.Game.Table<limit_explore_reward_proto>()._table.Select(static row => row.id))))
            await ClaimPrize<limit_scloe_recved_suc_s2c, limit_adventure_error_s2c>(new limit_scloe_recv_c2s((ushort)prize));
        await End(EventCalendar.LimitedTower, "MAIL_TRIAL");
    }

    [Fact]
    public async Task Event_dungeon_pays_for_each_site_story_and_target()
    {
        await Open(EventCalendar.EventDungeon);
        var sites = WithRole(static role => ParseIds(role.Game.Table<flexible_ins_site_proto>()._table.Select(static site => site.id)));
        foreach (var (i, site) in sites.Concat(Enumerable.Repeat(sites[2], 14)).Index())
        {
            await WinBattle(new flexible_ins_fight_c2s(site), isNight: i == 5);
            if (WithRole(static role => role.During<NightMarket.MarketRecord>(EventCalendar.EventDungeon).NextStory) is not 0 and var story)
            {
                Assert.Single((await AskTwice(new flexible_ins_event_finish_c2s(story))).OfType<flexible_ins_event_finish_s2c>());
                await ClaimPrize<flexible_ins_recv_event_success_s2c, flexible_ins_error_s2c>(new flexible_ins_recv_event_c2s(story));
            }
            if (i % 5 == 0) Servers.Clock.Ahead += TimeSpan.FromDays(1);
        }
        Assert.Equal(0, WithRole(static role => role.During<NightMarket.MarketRecord>(EventCalendar.EventDungeon).Site));
        foreach (var target in WithRole(static role => ParseIds(role.Game.Table<flexible_ins_target_proto>()._table.Select(static row => row.id))))
            await ClaimPrize<flexible_ins_recv_target_success_s2c, flexible_ins_error_s2c>(new flexible_ins_recv_target_c2s(target));
        // Gives the player as many points as daily play would bring by the end of the event.
        WithRole(static role => role.Give(ResourceTypeDefine.FLEXIBLE_POINT, 594 - (int)role.Count(ResourceTypeDefine.FLEXIBLE_POINT)));
        await AssertRefused<flexible_ins_error_s2c>(new flexible_ins_recv_award_c2s(6));
        await WinBattle(new flexible_ins_fight_c2s(sites[^1]), isNight: false);
        foreach (var award in WithRole(static role => ParseIds(role.Game.Table<flexible_ins_award_proto>()._table.Select(static row => row.id))))
            await ClaimPrize<flexible_ins_recv_award_success_s2c, flexible_ins_error_s2c>(new flexible_ins_recv_award_c2s(award));
        // Removes the leftover tokens, which would otherwise be exchanged for essence and sent by mail.
        WithRole(static role => role.During<NightMarket.MarketRecord>(EventCalendar.EventDungeon).Tokens = 0);
        await End(EventCalendar.EventDungeon, "MAIL_MARKET");
    }

    /// <summary>Ends the event, and checks that the player gets no mail with unclaimed rewards.</summary>
    async Task End(Season season, string letter)
    {
        Servers.Clock.Ahead += TimeSpan.FromSeconds(WithRole(role => season.At(role.Game).Left));
        await Player.Ask(null);
        Assert.DoesNotContain(WithRole(static role => role.State<Mailbox>().Letters.ToArray()), one => one.Text == letter);
    }

    [Fact]
    public async Task Five_expedition_routes_can_be_completed_in_five_days()
    {
        await Open();
        for (byte route = 1; route <= 5; route++)
        {
            var team = Heroes.Select(static member => member.heroid).ToArray();
            Assert.Single((await AskTwice(new expedition_apply_c2s(route, team))).OfType<expedition_apply_success_s2c>());
            while (WithRole(static role => role.Today<ExpeditionRun>().Site) is not 0 and var site) await CompleteSite(site, isNight: site % 100 == route);
            Assert.Equal(Math.Min(5, route + 1), WithRole(static role => role.State<ExpeditionRecord>().MaxDifficulty));
            await AssertRefused<expedition_error_s2c>(new expedition_apply_c2s(route, team));
            Servers.Clock.Ahead += TimeSpan.FromDays(1);
        }
    }

    async Task CompleteSite(int site, bool isNight)
    {
        switch ((ExpeditionDefine.SITE_TYPE)WithRole(role => role.Game.Table<expedition_site_proto>().FindById(site)!.type))
        {
            case ExpeditionDefine.SITE_TYPE.REWARD: await ClaimPrize<expedition_reward_site_recv_success_s2c, expedition_error_s2c>(new expedition_reward_site_recv_c2s(site)); break;
            case ExpeditionDefine.SITE_TYPE.FIANLE_SITE: await ClaimPrize<expedition_final_site_recv_s2c, expedition_error_s2c>(new expedition_final_site_recv_c2s(site)); break;
            default: await WinBattle(new expedition_prepare_battle_c2s(site), isNight); break;
        }
    }

    [Fact]
    public async Task Errands_at_every_place_are_paid_even_after_midnight()
    {
        await Open();
        foreach (var slot in WithRole(static role => role.State<ErrandBoard>().Slots.Keys.ToArray()))
        {
            Assert.Single((await AskTwice(new sally_go_c2s(slot, [Heroes[0].heroid]), isNight: slot == 2)).OfType<sally_go_s2c>());
            WithRole(role => role.State<ErrandBoard>().Slots[slot].SuccessChance = 2000);
            Servers.Clock.Ahead += TimeSpan.FromSeconds(Math.Max(13 * Hour, WithRole(role => role.State<ErrandBoard>().Slots[slot].EndTime - role.Game.Now)));
            await Player.Ask(null);
            Assert.Equal(2, One<sally_result_s2c>(await AskTwice(new sally_check_result_c2s(slot))).rewards.Length);
            await AssertRefused<sally_error_s2c>(new sally_check_result_c2s(slot));
        }
    }
}
