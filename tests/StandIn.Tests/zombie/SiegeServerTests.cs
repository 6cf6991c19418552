using Client;
using static Shared.ZombieDefine;

namespace StandIn.Tests;

public sealed class SiegeServerTests : RoleFixture
{
    const int Generator = 801, Wall = 401;

    TownBuilding Find(int type) => WithRole(role => role.Town.Buildings.Find(building => building.Type == type)!);

    async Task<base_message[]> AskAfter(int seconds)
    {
        Servers.Clock.Ahead += TimeSpan.FromSeconds(seconds);
        return await Player.Ask(null);
    }

    /// <summary>Unlocks sieges, and waits until the alarm starts.</summary>
    async Task<base_message[]> StartAlarm()
    {
        WithRole(Lessons.SkipAll);
        UnlockFeature(FunctionOpenDefine.FUNC_ZOMBIE);
        return await AskAfter(301);
    }

    /// <summary>Starts the attack, with the player on guard.</summary>
    async Task<base_message[]> StartAttack()
    {
        if (WithRole(static role => role.State<NightWatch>().Stage) == ZombieStage.NULL) await StartAlarm();
        var messages = await AskAfter(301);
        Assert.Equal((byte)ZombieStage.PREPARE, messages.OfType<zombie_update_stage_s2c>().Single().stage);
        return await Player.Ask(new zombie_tide_enter_resist_c2s());
    }

    /// <summary>Advances the clock in steps of two seconds, as if the player were watching, and returns all messages.</summary>
    async Task<base_message[]> AdvanceClock(int seconds)
    {
        List<base_message> messages = [];
        for (var i = 0; i < seconds; i += 2) messages.AddRange(await AskAfter(2));
        return [.. messages];
    }

    [Fact]
    public async Task Turret_shoots_at_the_first_zombie_in_range_and_then_jams()
    {
        const int turret = 403;
        await StartAttack();
        WithRole(static role =>
        {
            var at = role.Place(role.Town, turret, 1).Tile;
            role.State<NightWatch>().Zombies = [.. ((int[])[3, 2, 30]).Select((far, i) => new Zombie { Id = 900 + i, Kind = 1, Tile = at + far * TownLand.Row })];
        });
        Assert.Single((await AskAfter(2)).OfType<zombie_fire_in_the_hole_s2c>());
        await AskAfter(2);
        Assert.Equal([900], WithRole(static role => role.State<NightWatch>().Zombies.Where(static zombie => zombie.IsExhausted).Select(static zombie => zombie.Id).ToArray()));
    }

    [Fact]
    public async Task Zombies_attack_the_generator_and_one_click_sends_a_group_home()
    {
        Assert.Empty((await AskAfter(301)).OfType<zombie_tide_alert_start_s2c>());
        var alarm = await StartAlarm();
        Assert.Equal([typeof(zombie_refresh_alert_points_s2c), typeof(zombie_update_stage_s2c), typeof(zombie_tide_alert_start_s2c)],
            alarm.Select(static message => message.GetType()).Where(static type => type.Name.StartsWith("zombie")).Take(3));
        Assert.IsType<zombie_tide_enter_resist_s2c>((await StartAttack())[^1]);
        var messages = await AdvanceClock(60);
        var generator = Find(Generator);
        Assert.All(messages.OfType<zombie_action_s2c>().SelectMany(static one => one.actions)
            .Where(static one => one.data.status == (byte)Status.ATTACK), action => Assert.Equal(generator.Id, action.data.status_arg));
        Assert.Equal(generator.Endurance, messages.OfType<building_update_endurance_s2c>().Last().endurance);
        await AssertRefused<building_error_s2c>(new building_repair_c2s(generator.Id, 1));

        // Three zombies are close together, and the fourth is further away.
        WithRole(static role =>
        {
            var night = role.State<NightWatch>();
            night.Zombies = [.. new[] { 70070, 70071, 71070, 75070 }.Select(static (at, i) => new Zombie { Id = 900 + i, Kind = 1, Tile = at })];
            night.ZombiesRemoved = 0;
        });
        var power = WithRole(static role => role.Count(ResourceTypeDefine.ELECTOR));
        var answer = await Player.Ask(new zombie_click_kill_c2s(900));
        var killed = answer.OfType<zombie_click_kill_success_s2c>().Single();
        Assert.Equal([900, 901, 902], killed.ids);
        Assert.True(Array.FindIndex(answer, static one => one is zombie_click_kill_success_s2c) < Array.FindIndex(answer, static one => one is zombie_delete_s2c));
        Assert.Equal(power + killed.rewards.Single().count, WithRole(static role => role.Count(ResourceTypeDefine.ELECTOR)));
        // A second click on the defeated zombie has no effect and pays nothing.
        Assert.Empty((await Player.Ask(new zombie_click_kill_c2s(900))).OfType<zombie_click_kill_success_s2c>());
        Assert.Equal(power + killed.rewards.Single().count, WithRole(static role => role.Count(ResourceTypeDefine.ELECTOR)));
    }

    /// <summary>Clicks once per second, on any zombie that attacks or is exhausted.</summary>
    [Fact]
    public async Task Steady_clicks_end_the_siege_in_two_minutes_with_a_quarter_of_the_power()
    {
        await StartAttack();
        var seconds = 0;
        for (; WithRole(static role => role.IsBesieged); seconds++)
        {
            await AskAfter(1);
            var aim = WithRole(static role => role.State<NightWatch>().Zombies.Find(static zombie => zombie.IsExhausted || zombie.Status == Status.ATTACK));
            if (aim is not null) await Player.Ask(aim.IsExhausted ? new zombie_clean_weak_c2s(aim.Id) : new zombie_click_kill_c2s(aim.Id));
        }
        Assert.InRange(seconds, 80, 130);
        var (won, store) = WithRole(static role => (role.State<NightWatch>().RewardCounts[ResourceTypeDefine.ELECTOR], role.TownEffect(BuildingDefine.GetEffectLimitTypeFormResType(ResourceTypeDefine.ELECTOR))));
        Assert.InRange(won, store / 5, store / 4);
        Assert.DoesNotContain(WithRole(static role => role.Town.Buildings.ToArray()), static building => building.Fault == 1);
    }

    [Fact]
    public async Task Exhausted_zombies_leave_limited_materials_each_night()
    {
        await StartAttack();
        WithRole(static role => role.State<NightWatch>().Zombies = [.. Enumerable.Range(900, 17).Select(static id => new Zombie { Id = id, Kind = 1, Tile = 70070, Status = Status.WAKE })]);
        // The zombie is already exhausted, but the client may still show it as attacking. The click has no effect, and the player gets no error.
        Assert.DoesNotContain(await Player.Ask(new zombie_click_kill_c2s(900)), static answer => answer is zombie_error_s2c or zombie_click_kill_success_s2c);
        for (var id = 900; id < 917; id++) await Player.Ask(new zombie_clean_weak_c2s(id));
        Assert.Equal((15, 5), WithRole(static role => (role.Count(ResourceTypeDefine.ITEM_PROTO_ID_STONE), role.Count(ResourceTypeDefine.ITEM_PROTO_ID_STEEL))));
    }

    [Fact]
    public async Task Unguarded_town_keeps_half_its_durability_and_is_repaired_in_the_morning()
    {
        WithRole(role => role.Place(role.Town, Wall, 1));
        var max = Find(Generator).Endurance;
        await StartAlarm();
        await AskAfter(301);
        await AskAfter(122);
        var messages = await AdvanceClock(300);
        Assert.InRange(Find(Generator).Endurance, max / 2, max - 1);
        Assert.Equal(0, Find(Generator).Fault);
        Assert.NotEmpty(messages.OfType<zombie_add_s2c>());

        // The player misses the rest of the night, and gets its result in one response.
        var end = await AskAfter(1000);
        Assert.Single(end.OfType<zombie_reinit_s2c>());
        Assert.Empty(end.OfType<zombie_action_s2c>());
        var order = end.Select(static one => one.GetType()).ToList();
        Assert.True(order.IndexOf(typeof(zombie_boss_update_self_boss_s2c)) < order.IndexOf(typeof(zombie_tide_finish_s2c)));
        Assert.Equal(WithRole(role => role.EffectOf(role.Town.Buildings.Find(building => building.Type == Wall)!, 2)), Find(Wall).Endurance);
        Assert.Empty((await AskAfter(301)).OfType<zombie_tide_alert_start_s2c>());
    }

    [Fact]
    public async Task Town_is_no_worse_off_if_the_guard_closes_the_game()
    {
        await StartAttack();
        await AdvanceClock(20);
        await AskAfter(3600 * 8);
        Assert.All(WithRole(static role => role.Town.Buildings.Where(building => role.DamageOf(building) > 0).Select(building => (building.Fault, role.DamageOf(building), building.Endurance)).ToArray()),
            static building => Assert.True(building is { Fault: 0 } && building.Item2 <= building.Endurance + 1, $"{building}"));
        Assert.Equal(0L, WithRole(static role => role.State<AchievementProgress>().ActionCounts.GetValueOrDefault(PlayerAction.DefendedTown)));
    }

    [Fact]
    public async Task Destroyed_generator_produces_nothing_until_it_is_repaired()
    {
        await StartAttack();
        WithRole(static role => role.Town.Buildings.Find(static building => building.Type == Generator)!.Endurance = 3);
        var messages = await AdvanceClock(80);
        var generator = Find(Generator);
        Assert.Equal((0, 1), (generator.Endurance, generator.Fault));
        Assert.Contains(messages.OfType<building_update_fault_s2c>(), one => one.building_id == generator.Id && one.is_fault == 1);
        await AskAfter(3600 * 6);
        Assert.Equal(0, Find(Generator).Stock);
        WithRole(static role =>
        {
            role.Give(ResourceTypeDefine.ELECTOR, 10_000);
            foreach (var item in (int[])[ResourceTypeDefine.ITEM_PROTO_ID_STONE, ResourceTypeDefine.ITEM_PROTO_ID_STEEL]) role.Give(item, 50);
        });
        await Player.Ask(new building_repair_c2s(generator.Id, 1));
        await AskAfter(60);
        Assert.Equal((0, 0), (Find(Generator).Fault, Find(Generator).Stock));
        await AskAfter(3600);
        Assert.True(Find(Generator).Stock > 0);
    }

    /// <summary>Describes everything in the town except damage and the stocks of its buildings.</summary>
    string DescribeTown() => WithRole(static role => string.Join('\n', [
        .. role.Town.Buildings.Select(static each => $"{each.Id} {each.Type} {each.Tile} {each.Direction} {each.Level} {each.WorkType} {each.WorkEndTime} {string.Join(',', each.Guards)}"),
        .. role.State<Farm>().Fields.SelectMany(static field => field.Value).Select(static plot => $"{plot.Type} {plot.StartTime}"),
        .. role.State<Workshop>().Makers.Select(static maker => $"{maker.EndTime} {maker.Alpha}"), .. role.Company.Heroes.Select(static hero => $"{hero.Id} {hero.Level} {hero.LostHealth}"),
    ]));

    [Fact]
    public async Task Town_keeps_its_resources_after_being_destroyed_and_repaired()
    {
        const int lamphouse = 101, works = 104, amount = 100;
        WithRole(static role =>
        {
            foreach (var thing in (int[])[ResourceTypeDefine.ELECTOR, ResourceTypeDefine.ALPHA, ResourceTypeDefine.BETA, ResourceTypeDefine.GAMMA])
                role.Give(thing, 50_000);
            foreach (var thing in (int[])[ResourceTypeDefine.ITEM_PROTO_ID_STONE, ResourceTypeDefine.ITEM_PROTO_ID_STEEL]) role.Give(thing, 500);
            role.Town.Buildings.Find(static building => building.Type == works)!.Level = 1;
        });
        await AskAfter(3600);
        await Ask<building_upgrade_s2c>(new building_upgrade_c2s(Find(lamphouse).Id, 0));
        await Ask<robot_start_make_s2c>(new robot_start_make_c2s(Find(works).Id, 1, amount, amount, amount));
        await StartAttack();
        var (before, stock) = (DescribeTown(), Find(Generator).Stock);
        Assert.True(stock > 0);
        WithRole(static role => role.Town.Buildings.ForEach(static building => building.Endurance = Math.Min(building.Endurance, 2)));
        await AdvanceClock(400);
        var broken = WithRole(static role => role.Town.Buildings.Where(static building => building.Fault == 1).Select(static building => building.Id).ToArray());
        Assert.Contains(Find(Generator).Id, broken);
        await AskAfter(1000);
        Assert.Equal(stock, Find(Generator).Stock);

        foreach (var id in broken) await Ask<building_repair_s2c>(new building_repair_c2s(id, 1));
        Assert.Equal(before, DescribeTown());
        await AskAfter(3600);
        Assert.True(Find(Generator).Stock > stock);
    }
}
