using Client;

namespace StandIn.Tests;

public sealed class TowerTests : ModeFixture
{
    const int Ticket = 3101;

    [Fact]
    public async Task Floors_unlock_one_by_one_and_pay_their_first_reward_once()
    {
        Begin();
        await AssertRefused<adventure_error_s2c>(new adventure_fight_c2s(102));
        await AssertRefused<adventure_error_s2c>(new adventure_recv_box_c2s(101));
        var answer = await Win(new adventure_fight_c2s(101));
        Assert.True(IsWon(answer));
        Assert.Equal((1, 101), (One<adventure_progress_update_s2c>(answer).id, One<adventure_progress_update_s2c>(answer).last_adventure_id));
        Assert.Equal(Heroes.Select(static member => member.heroid), One<adventure_update_battle_array_s2c>(answer).battle_array.heroids);
        Assert.Equal(594, Count(ResourceTypeDefine.PHYSICAL));
        var prize = Assert.Single((await Ask<adventure_recv_box_success_s2c>(new adventure_recv_box_c2s(101))).rewards);
        Assert.Equal(2, Count(prize.protoid));
        await AssertRefused<adventure_error_s2c>(new adventure_recv_box_c2s(101));
        Assert.Empty((await Win(new adventure_fight_c2s(101))).OfType<adventure_progress_update_s2c>());
        await Win(new adventure_fight_c2s(102));
        await AssertRefused<adventure_error_s2c>(new adventure_fight_c2s(104));
    }

    [Fact]
    public async Task Tower_that_closes_before_the_fight_costs_nothing()
    {
        Begin(EventCalendar.Kiln);
        await Player.Ask(new adventure_fight_c2s(201));
        var (team, stamina) = (Heroes, Count(ResourceTypeDefine.PHYSICAL));
        Servers.Clock.Ahead += TimeSpan.FromSeconds(WithRole(static role => EventCalendar.Kiln.At(role.Game).Left));
        var answer = await Player.Ask(new battle_start_c2s(team, 0));
        Assert.Single(answer.OfType<battle_error_s2c>());
        Assert.Contains(answer.OfType<adventure_entrance_update_s2c>(), static update => update.entrance[0] is { id: 2, is_open: 0 });
        Assert.True(Count(ResourceTypeDefine.PHYSICAL) >= stamina);
    }

    /// <summary>
    /// A slightly wounded hero is sent to the infirmary during a fight. The fight must not wound this hero any further, since the infirmary would
    /// heal the new wounds together with the old one.
    /// </summary>
    [Fact]
    public async Task Hero_put_to_bed_during_a_fight_is_not_wounded_by_it()
    {
        const int scratch = 200;
        Begin();
        var hero = Heroes[0].heroid;
        var infirmary = WithRole(role =>
        {
            role.UpgradeTown(3);
            role.Hero(hero).LostHealth = scratch;
            return role.WorkingBuilding(BuildingDefine.BuildingType.TREATMENT)!.Id;
        });
        await Player.Ask(new adventure_fight_c2s(101));
        var fight = await Ask<battle_data_init_s2c>(new battle_start_c2s(Heroes, 0));
        await Ask<cure_start_s2c>(new cure_start_c2s(infirmary, 1, hero));
        await AssertRefused<battle_error_s2c>(Fighter.Report(fight));
        Assert.Equal(scratch, WithRole(role => role.Hero(hero).LostHealth));
    }

    /// <summary>
    /// The hero's maximum health can become lower during a fight, for example if a robot is taken away. The damage taken in the fight must stay the
    /// same nevertheless.
    /// </summary>
    [Fact]
    public async Task Lower_maximum_health_during_a_fight_does_not_heal()
    {
        const int scratch = 200, level = 30;
        Begin();
        var hero = Heroes[3].heroid;
        WithRole(role => role.Hero(hero).LostHealth = scratch);
        await Player.Ask(new adventure_fight_c2s(101));
        var fight = await Ask<battle_data_init_s2c>(new battle_start_c2s(Heroes, 0));
        var report = Fighter.Report(fight, out var outcome);
        var hurt = WithRole(role => HeroCondition.MaxHealth(role, role.Hero(hero))) - outcome.Left[hero];
        WithRole(role => role.Hero(hero).Level = level);
        await Player.Ask(report);
        Assert.Equal((true, hurt), (hurt > 0, WithRole(role => role.Hero(hero).LostHealth)));
    }

    [Fact]
    public async Task Helper_fights_three_times_and_leaves_the_reward_of_the_best_fight()
    {
        Begin();
        var helper = WithRole(static role =>
        {
            role.State<TowerRecord>().LastPassedFloors[1] = 101;
            role.Game.Get<Towers>().SendHelper(role, Towers.FloorRow(role, 101));
            return role.State<TowerRecord>().LoanHeroes[0];
        });
        Assert.Equal(3, WithRole(role => helper.GoalIds.Select(hope => role.Game.Table<quest_proto>().FindById(hope)!.desType).Distinct().Count()));
        await AssertRefused<adventure_error_s2c>(new adventure_assist_finish_c2s(101));
        // The helper's goals are random. Replaces them with goals that the team can reach in this fight.
        WithRole(role => role.State<TowerRecord>().LoanHeroes[0].GoalIds = [900003, 900005, 900002]);
        battle_location[] team = [new(1, helper.Hero), .. Heroes.Take(3).Select(static (hero, i) => new battle_location((byte)(i + 2), hero.heroid))];
        Assert.Single((await Player.Ask(new adventure_assist_fight_c2s(101))).OfType<battle_before_info_s2c>());
        // The server refuses a team without the helper.
        await AssertRefused<battle_error_s2c>(new battle_start_c2s(Heroes, 0));
        for (var fight = 1; fight <= 3 && WithRole(static role => role.State<TowerRecord>().LoanHeroes[0].GiftCount) < 4; fight++)
            Assert.Equal(fight, One<adventure_assist_update_fight_times_s2c>(await Win(new adventure_assist_fight_c2s(101), team)).fight_times);
        await AssertRefused<adventure_error_s2c>(new adventure_assist_fight_c2s(101));
        var gift = WithRole(static role => role.State<TowerRecord>().LoanHeroes[0].GiftCount);
        Assert.InRange(gift, 1, 4);
        Assert.Equal(gift, Assert.Single((await Ask<adventure_assist_finish_s2c>(new adventure_assist_finish_c2s(101))).rewards).count);
        await AssertRefused<adventure_error_s2c>(new adventure_assist_give_up_c2s(101));
    }

    [Theory]
    [InlineData(101)]
    [InlineData(115)]
    [InlineData(220)]
    [InlineData(320)]
    public async Task Replay_of_a_listed_victory_is_won(int floor)
    {
        Begin();
        var history = await Ask<adventure_lineup_s2c>(new adventure_query_lineup_c2s(floor));
        Assert.True(history.early.Length > 0 && history.recent.Length > 0);
        var win = history.recent[0];
        var battle = (await Ask<adventure_video_s2c>(new adventure_look_video_c2s(win.id, win.recordid))).data;
        Assert.Equal(win.heros.Select(static hero => hero.heroid), battle.attack[0].members.Select(static member => member.hero_info.objectid));
        var data = new BattleData();
        data.initBattle(battle.instance_protoid, battle.attack, battle.defense, battle.random_key, battle.s_extra_args);
        data.addSkillCommandSeqs(battle.commands, battle.teamskillIndexs, battle.extra_args);
        Assert.True(BattleRun.Replay(data, BattleType.INSTANCE_EXPLORE).IsWon);
        await AssertRefused<adventure_error_s2c>(new adventure_look_video_c2s(floor, 59_000));
    }

    /// <summary>The team learns a skill between two waves. In a level with a single wave, it could learn none.</summary>
    [Fact]
    public void Each_level_of_the_limited_tower_has_several_waves()
    {
        var waves = WithRole(static role => role.Game.Table<limit_explore_level_proto>()._table
            .ConvertAll(level => Stage.WavesOf(role.Game, BattleType.LIMIT_ADVENTURE, level.Number).Length));
        Assert.InRange(waves.Min(), 2, int.MaxValue);
    }

    [Fact]
    public async Task Limited_tower_sells_some_attempts_and_sends_unclaimed_rewards()
    {
        await AssertRefused<limit_adventure_error_s2c>(new limit_adventure_fight_c2s(101));
        Begin(EventCalendar.LimitedTower);
        WithRole(static role => role.Give(ResourceTypeDefine.GOLD, 1000));
        var start = await Player.Ask(new limit_adventure_fight_c2s(101));
        Assert.Equal(1, One<limit_adventure_start_s2c>(start).entranceid);
        Assert.Single(start.OfType<limit_adventure_error_s2c>());
        WithRole(static role => role.Journey.PassCounts[1003] = 1);
        for (var fight = 1; fight <= 3; fight++)
            Assert.Equal(6 * fight, One<limit_adventure_update_score_s2c>(await Win(new limit_adventure_fight_c2s(101))).score);
        await AssertRefused<limit_adventure_error_s2c>(new limit_adventure_fight_c2s(101));
        await AssertRefused<limit_adventure_error_s2c>(new limit_adventure_fight_c2s(102));
        var gold = Count(ResourceTypeDefine.GOLD);
        for (var bought = 1; bought <= 5; bought++)
            Assert.Equal(bought, (await Ask<limit_adventure_bought_times_update_s2c>(new limit_adventure_bought_times_c2s())).bought_times);
        Assert.Equal(gold - 400, Count(ResourceTypeDefine.GOLD));
        await AssertRefused<limit_adventure_error_s2c>(new limit_adventure_bought_times_c2s());
        await Ask<limit_scloe_recved_suc_s2c>(new limit_scloe_recv_c2s(1));
        await AssertRefused<limit_adventure_error_s2c>(new limit_scloe_recv_c2s(1));
        await AssertRefused<limit_adventure_error_s2c>(new limit_scloe_recv_c2s(5));

        // If a fight ends after the event is over, it brings no points. Unclaimed rewards arrive by mail.
        await Player.Ask(new limit_adventure_fight_c2s(101));
        var battle = await Ask<battle_data_init_s2c>(new battle_start_c2s(Heroes, 0));
        Servers.Clock.Ahead += TimeSpan.FromSeconds(WithRole(static role => EventCalendar.LimitedTower.At(role.Game).Left));
        var end = await Player.Ask(Fighter.Report(battle));
        Assert.Equal((0, 0), (One<limit_adventure_end_s2c>(end).entranceid, One<limit_adventure_end_s2c>(end).score));
        Assert.True(IsWon(end));
        Assert.Empty(end.OfType<limit_adventure_update_score_s2c>());
        Assert.Contains(WithRole(static role => role.State<Mailbox>().Letters.Single(static letter => letter.Text == "MAIL_TRIAL").Items), static thing => thing.protoid == Ticket);
        await AssertRefused<limit_adventure_error_s2c>(new limit_adventure_fight_c2s(101));
    }
}
