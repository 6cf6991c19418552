using Client;

namespace StandIn.Tests;

/// <summary>Tests the dangerous enemy group that appears in the town after each day's first exploration, from the second day on.</summary>
public sealed class TideTests : RoleFixture
{
    const int HoursPerDay = 24;

    async Task PrepareFirstDay()
    {
        Global.isSessionOpen = false;
        WithRole(static role =>
        {
            role.Game.ShareTables();
            Lessons.SkipAll(role);
            role[RoleKey.Level] = 20;
            foreach (var proto in (int[])[50101, 50201, 40101, 40201]) role.Join(proto).Level = 20;
        });
        await Player.Ask(null);
    }

    async Task AdvanceDay()
    {
        Servers.Clock.Ahead += TimeSpan.FromHours(HoursPerDay);
        await Player.Ask(null);
    }

    async Task<base_message[]> FinishExploration()
    {
        WithRole(static role => role.Report(PlayerAction.FinishedExploration));
        return await Player.Ask(null);
    }

    GloomGroup[] DangerousGroups => WithRole(static role => role.State<TownThreats>().Groups.Where(group => EnemyScaling.Is(role.Game, group.Row)).ToArray());

    [Fact]
    public async Task First_exploration_of_a_day_brings_the_gloom_and_later_ones_increase_it()
    {
        await PrepareFirstDay();
        Assert.Empty((await FinishExploration()).OfType<zombie_tide_coming_s2c>());
        await AdvanceDay();
        Assert.Equal(4, (await FinishExploration()).OfType<zombie_tide_coming_s2c>().Single().remains.Length);
        Assert.Single(DangerousGroups);
        Assert.Empty((await FinishExploration()).OfType<zombie_tide_coming_s2c>());

        foreach (var id in WithRole(static role => role.State<TownThreats>().Groups.ConvertAll(static group => group.Id)))
            await Player.Ask(new zombie_tide_drive_c2s(id));
        Assert.Equal((1, 25), (await FinishExploration()).OfType<zombie_tide_danger_update_s2c>().Select(static one => ((int)one.danger.stage, one.danger.danger_value)).Single());
    }

    /// <summary>When the player arrives in the town, the camera shows the area around the Lamphouse.</summary>
    [Fact]
    public async Task Dangerous_group_stands_near_the_Lamphouse()
    {
        const int days = 6, radius = 6;
        await PrepareFirstDay();
        for (var day = 0; day < days; day++)
        {
            await AdvanceDay();
            await FinishExploration();
            var (group, lamphouse) = (DangerousGroups.Single().Tile, WithRole(static role => role.Town.Buildings.Find(static building => building.Type == (int)BuildingDefine.BuildingType.MAIN_BASE)!.Tile));
            Assert.InRange(group / TownLand.Row - lamphouse / TownLand.Row, -radius, radius);
            Assert.InRange(group % TownLand.Row - lamphouse % TownLand.Row, -radius, radius);
            foreach (var id in WithRole(static role => role.State<TownThreats>().Groups.ConvertAll(static group => group.Id)))
                await Player.Ask(new zombie_tide_drive_c2s(id));
        }
    }

    /// <param name="fought">The number of days since the last fight with the dangerous group. Null if there was none.</param>
    /// <param name="comes">Whether another enemy group joins the dangerous group.</param>
    [Theory]
    [InlineData(null, false, false)]
    [InlineData(0, false, false)]
    [InlineData(0, true, false)]
    [InlineData(1, false, true)]
    [InlineData(1, true, true)]
    public async Task Dangerous_group_stays_and_is_joined_by_another_once_it_was_fought(int? fought, bool isBeaten, bool comes)
    {
        await PrepareFirstDay();
        await AdvanceDay();
        await FinishExploration();
        await AdvanceDay();
        var old = DangerousGroups.Single();
        var (all, row) = WithRole(role =>
        {
            (old.IsBeaten, old.LastFightDay) = (isBeaten, fought is { } days ? role.Game.Today - days : 0);
            if (fought is not null) old.LostHealth[Stage.IdOf(0, 0)] = 100;
            foreach (var hero in role.Company.Heroes) hero.Level += 15;
            return (role.State<TownThreats>().Groups.ToArray(), old.Row);
        });

        var messages = await FinishExploration();
        Assert.Equal(comes ? [all.Length + 1] : [], messages.OfType<zombie_tide_coming_s2c>().Select(static one => one.zombie_count));
        var others = WithRole(role => role.State<TownThreats>().Groups.Except(all).ToArray());
        Assert.Equal(comes ? 1 : 0, others.Length);
        Assert.All(others, other => Assert.True(other.LostHealth.Count == 0 && other.Row / 1000 != old.Row / 1000 && all.All(group => group.Id != other.Id && group.Tile != other.Tile)));
        // A group that the player has not fought grows with the player's team, so that it stays equally dangerous.
        Assert.Equal(fought is null, old.Row > row);
        Assert.Equal(fought is null ? [old.Row] : [], messages.OfType<zombie_tide_remains_update_s2c>().Select(static one => one.data.groupid));
    }

    /// <summary>
    /// Players can start a fight against a group of enemies, and win the fight after this group has left the town. The victory must not defeat one of
    /// the groups that have arrived since.
    /// </summary>
    [Fact]
    public async Task Fight_with_a_group_that_has_left_does_not_defeat_another()
    {
        await PrepareFirstDay();
        await AdvanceDay();
        await FinishExploration();
        var groups = WithRole(static role => role.State<TownThreats>().Groups.ToArray());
        var weak = groups.First(group => DangerousGroups.All(danger => danger.Id != group.Id));
        var heroes = (await Ask<battle_before_info_s2c>(new zombie_tide_attack_c2s(weak.Id))).heros_range.DistinctBy(static hero => hero.hero.protoid).Take(4);
        var battle = await Ask<battle_data_init_s2c>(new battle_start_c2s([.. heroes.Select(static (hero, i) => new battle_location((byte)(i + 1), hero.heroid))], 0));
        foreach (var group in groups) await Player.Ask(new zombie_tide_drive_c2s(group.Id));
        await AdvanceDay();
        await FinishExploration();
        await Player.Ask(Fighter.Report(battle));
        Assert.All(WithRole(static role => role.State<TownThreats>().Groups.ToArray()), group => Assert.True(!group.IsBeaten && group.LostHealth.Count == 0 && groups.All(old => old.Id != group.Id)));
    }

    [Fact]
    public async Task Only_one_item_of_a_dangerous_groups_luggage_can_be_taken()
    {
        await PrepareFirstDay();
        await AdvanceDay();
        await FinishExploration();
        var group = DangerousGroups.Single();
        WithRole(_ => group.IsBeaten = true);
        var luggage = (await Player.Ask(new zombie_tide_clean_corpse_c2s(group.Id))).OfType<zombie_tide_clean_corpse_success_s2c>().Single().rewards.Single();
        var (slot, essence) = WithRole(role => (role.Bag.Items.Single(item => item.Proto == luggage.protoid).Slot, role.Count(ResourceTypeDefine.ESSENCE)));
        var won = (await Player.Ask(new item_custom_box_choose_c2s(slot, 1))).OfType<item_custom_box_result_s2c>().Single().rewards.Single();
        Assert.Equal((ResourceTypeDefine.ESSENCE, essence + won.count), (won.protoid, WithRole(static role => role.Count(ResourceTypeDefine.ESSENCE))));
        // The reward contains at least the essence that a hero of level 20 needs for the next level.
        Assert.True(won.count >= WithRole(static role => role.Game.Table<level_proto>().FindById(20)!.hero_exp));
        await AssertRefused<item_error_s2c>(new item_custom_box_choose_c2s(slot, 2));
    }
}
