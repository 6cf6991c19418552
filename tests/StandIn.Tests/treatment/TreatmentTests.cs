namespace StandIn.Tests;

/// <summary>Tests the infirmary on the server: what a cure costs, which heroes can use a bed, and that no wound is cured twice.</summary>
public sealed class TreatmentTests : RoleFixture
{
    const int Ilse = 30501, Fever = 2, FeverTea = 4002, Bandage = 4011, Hour = 3600;

    int InfirmaryId => WithRole(static role => role.Town.Buildings.Find(static building => building.Type == (int)BuildingDefine.BuildingType.TREATMENT)!.Id);

    /// <summary>Prepares an infirmary with two beds, and a hero with a fever and 400 of 1,000 health points. Returns the hero's ID.</summary>
    async Task<long> PrepareTreatment(byte fever = 1)
    {
        WithRole(role =>
        {
            role.Building(InfirmaryId).Level = 1;
            role.Give(ResourceTypeDefine.GOLD, 100);
            // Fills up the player's stamina, since responses would otherwise also contain updates of the stamina.
            role.Give(ResourceTypeDefine.PHYSICAL, 100);
        });
        return await AddWoundedHero(fever);
    }

    async Task<long> AddWoundedHero(byte fever = 1)
    {
        var id = WithRole(role =>
        {
            var hero = role.Join(Ilse);
            (hero.LostHealth, hero.Wounds[Fever]) = (600, fever);
            return hero.Id;
        });
        // Receives the messages about the new hero, so that later responses do not contain them.
        await Player.Ask(null);
        return id;
    }

    /// <summary>Sets the remaining free treatment time, and prevents the server from adding more during this hour.</summary>
    void SetFreeSeconds(int freeSeconds) =>
        WithRole(role => (role.State<InfirmaryState>().FreeTreatmentSeconds, role.State<InfirmaryState>().LastFreeHour) = (freeSeconds, role.Game.Now / Hour));

    long Gold => WithRole(static role => role.Count(ResourceTypeDefine.GOLD));

    (long Hurt, int Wounds) ConditionOf(long hero) => WithRole(role => (role.Hero(hero).LostHealth, role.Hero(hero).Wounds.Count));

    /// <summary>Returns the message IDs of a response, without messages about tasks and visitors, which can come at any time.</summary>
    static string MessageIds(base_message[] answer) =>
        string.Join(' ', answer.Where(static message => message is not (quest_update_s2c or building_add_be_liked_times_s2c or like_update_be_liked_times_s2c or building_update_to_be_collected_coin_s2c))
            .Select(static message => message.msgid));

    [Fact]
    public async Task Instant_healing_in_bed_counts_as_one_treatment()
    {
        var hero = await PrepareTreatment();
        SetFreeSeconds(freeSeconds: Hour);
        await Player.Ask(new cure_start_c2s(InfirmaryId, 1, hero));
        var done = WithRole(Belongings.ActionCounts);
        await Player.Ask(new cure_speedup_c2s(InfirmaryId, 1));
        Assert.Equal((0, 0), ConditionOf(hero));
        Assert.Equal(done, WithRole(Belongings.ActionCounts));
    }

    [Theory]
    [InlineData(0, 12)]
    [InlineData(600, 6)]
    public async Task Gold_pays_the_treatment_time_beyond_the_free_part(int inBed, int price)
    {
        var hero = await PrepareTreatment();
        var bed = (await Player.Ask(new cure_start_c2s(InfirmaryId, 1, hero))).OfType<cure_update_data_s2c>().Single().data;
        Assert.Equal((hero, 1800), (bed.heroid, bed.left_sec));
        Servers.Clock.Ahead += TimeSpan.FromSeconds(inBed);
        SetFreeSeconds(freeSeconds: 600);
        var gold = Gold;
        var answer = await Player.Ask(new cure_speedup_c2s(InfirmaryId, 1));
        Assert.Equal("1188 83 533 1177 1181", MessageIds(answer));
        Assert.Equal((gold - price, (0L, 0)), (Gold, ConditionOf(hero)));
        await AssertRefused<cure_error_s2c>(new cure_speedup_c2s(InfirmaryId, 1));
    }

    [Fact]
    public async Task Bed_is_free_when_its_time_is_over_or_the_hero_leaves()
    {
        var (hero, other) = (await PrepareTreatment(), await AddWoundedHero());
        await Player.Ask(new cure_start_c2s(InfirmaryId, 1, hero));
        await Player.Ask(new cure_start_c2s(InfirmaryId, 2, other));
        Servers.Clock.Ahead += TimeSpan.FromSeconds(600);
        Assert.Equal("533 1177 1183", MessageIds([.. (await Player.Ask(new cure_abort_c2s(InfirmaryId, 2))).Where(static message => message is not cure_update_free_seconds_s2c)]));
        // The hero was missing 600 health points. Ten minutes in bed have restored 300 of them.
        Assert.Equal((300, 1), (Math.Round(ConditionOf(other).Hurt / 10.0) * 10, ConditionOf(other).Wounds));
        Servers.Clock.Ahead += TimeSpan.FromSeconds(1198);
        Assert.Equal(0, (await Player.Ask(null)).OfType<cure_update_data_s2c>().Single().data.heroid);
        Assert.Equal((0L, 0), ConditionOf(hero));
    }

    [Fact]
    public async Task Invalid_treatments_are_refused()
    {
        var (hero, other, healthy) = (await PrepareTreatment(), await AddWoundedHero(), WithRole(static role => role.Company.Heroes[0].Id));
        var foreign = InfirmaryId + 1;
        await Player.Ask(new cure_start_c2s(InfirmaryId, 1, hero));
        cure_start_c2s[] forged = [new(InfirmaryId, 1, other), new(InfirmaryId, 2, hero), new(InfirmaryId, 2, healthy), new(InfirmaryId, 3, other), new(InfirmaryId, 0, other),
            new(foreign, 2, other), new(InfirmaryId, 2, 4711)];
        foreach (var ask in forged) await AssertRefused<cure_error_s2c>(ask);
        WithRole(role => role.Journey.Run = new Run { Heroes = [other] });
        await AssertRefused<cure_error_s2c>(new cure_start_c2s(InfirmaryId, 2, other));
        await AssertRefused<cure_error_s2c>(new cure_speedup_outer_c2s(InfirmaryId, other));
        await AssertRefused<cure_error_s2c>(new cure_abort_c2s(InfirmaryId, 2));
        // A hero in bed cannot be dismissed.
        await AssertRefused<hero_error_s2c>(new hero_decompose_c2s([hero]));
    }

    [Fact]
    public async Task Treatment_without_enough_gold_is_refused()
    {
        var (hero, other) = (await PrepareTreatment(), await AddWoundedHero());
        WithRole(static role => role.Pay(ResourceTypeDefine.GOLD, (int)role.Count(ResourceTypeDefine.GOLD) - 29));
        SetFreeSeconds(freeSeconds: 600);
        Assert.Equal(Refusal.NotEnoughGold, (await Ask<cure_error_s2c>(new cure_all_c2s(InfirmaryId))).errno);
        Assert.Equal((29L, 600, (600L, 1)), (Gold, WithRole(static role => role.State<InfirmaryState>().FreeTreatmentSeconds), ConditionOf(hero)));
        WithRole(static role => role.Give(ResourceTypeDefine.GOLD, 1));
        Assert.Equal([hero, other], (await Ask<cure_hero_list_s2c>(new cure_hero_list_c2s(InfirmaryId, [hero, other, hero]))).heroids);
        Assert.Equal((0L, (0L, 0), (0L, 0)), (Gold, ConditionOf(hero), ConditionOf(other)));
    }

    /// <summary>Heroes on errands are not on the list that the player confirms. They must neither cost anything nor count as healed.</summary>
    [Fact]
    public async Task Healing_everybody_skips_heroes_on_errands()
    {
        const int SayAh = 600203;
        var (hero, away) = (await PrepareTreatment(), await AddWoundedHero());
        WithRole(role =>
        {
            role.State<ErrandBoard>().Slots[1] = new Errand { EndTime = role.Game.Now + Hour,
                Data = new sally_data { id = 1, status = (byte)SallyDefine.SallyStatus.Going, heroids = [away], infos = [], base_rewards = [], extra_rewards = [] } };
            (role.State<Story>().Stage, role.State<Story>().Tasks) = (2, [role.NewTask(SayAh)]);
        });
        SetFreeSeconds(freeSeconds: 0);
        var gold = Gold;
        // A hero on an errand cannot take a bed either.
        await AssertRefused<cure_error_s2c>(new cure_start_c2s(InfirmaryId, 1, away));
        await Ask<cure_all_success_s2c>(new cure_all_c2s(InfirmaryId));
        Assert.Equal((gold - 18, (0L, 0), (600L, 1)), (Gold, ConditionOf(hero), ConditionOf(away)));
        // A request without heroes costs nothing, and does not count towards the task.
        WithRole(static role => role.State<Story>().Tasks = [role.NewTask(SayAh)]);
        await Player.Ask(new cure_hero_list_c2s(InfirmaryId, []));
        Assert.Equal((gold - 18, 0), (Gold, WithRole(static role => role.State<Story>().Tasks[0].Value)));
    }

    [Fact]
    public async Task Remedy_reduces_its_wound_by_one_level_and_must_be_useful()
    {
        var hero = await PrepareTreatment(fever: 2);
        WithRole(static role => role.Give([new rw(FeverTea, 1, 0), new rw(4001, 1, 0), new rw(Bandage, 3, 0)]));
        var tea = Slot(FeverTea);
        // MendersHour is not a remedy, so it must be refused, even though its use_param is a number like a remedy's.
        WithRole(static role => role.Give(Things.MendersHour, 1));
        await AssertRefused<cure_error_s2c>(new cure_replenish_c2s(hero, Slot(Things.MendersHour), 0));
        var answer = await Player.Ask(new cure_replenish_c2s(hero, tea, 0));
        Assert.Contains($"1185 533 {new delete_item_s2c().msgid}", MessageIds(answer));
        Assert.Equal((500L, 1), WithRole(role => (role.Hero(hero).LostHealth, (int)role.Hero(hero).Wounds[Fever])));
        await AssertRefused<cure_error_s2c>(new cure_replenish_c2s(hero, tea, 0));
        await AssertRefused<cure_error_s2c>(new cure_replenish_c2s(hero, Slot(Bandage), 1));
        foreach (var left in (long[])[200, 0])
        {
            await Player.Ask(new cure_replenish_c2s(hero, Slot(Bandage), 0));
            Assert.Equal(left, ConditionOf(hero).Hurt);
        }
        await AssertRefused<cure_error_s2c>(new cure_replenish_c2s(hero, Slot(Bandage), 0));
        await AssertRefused<cure_error_s2c>(new cure_replenish_c2s(hero, Slot(4001), 0));
    }

    [Fact]
    public async Task Camp_treats_only_heroes_who_are_there_and_has_a_limit()
    {
        var (hero, away) = (await PrepareTreatment(), await AddWoundedHero());
        WithRole(role =>
        {
            role.Give(Bandage, 5);
            role.Journey.Run = new Run { Heroes = [hero], Visit = SiteVisit.Camp, Remedies = 1 };
        });
        await AssertRefused<cure_error_s2c>(new cure_replenish_c2s(away, Slot(Bandage), 1));
        Assert.EndsWith("800 793", MessageIds(await Player.Ask(new cure_replenish_c2s(hero, Slot(Bandage), 1))));
        await AssertRefused<cure_error_s2c>(new cure_replenish_c2s(hero, Slot(Bandage), 1));
        Assert.Equal(4, WithRole(static role => role.Count(Bandage)));
    }

    /// <summary>If remedies worked everywhere during an exploration, a modified client could heal the team between fights.</summary>
    [Theory]
    [InlineData(SiteVisit.None, 1)]
    [InlineData(SiteVisit.Fight, 1)]
    [InlineData(SiteVisit.Camp, 0)]
    public async Task Explorers_can_use_remedies_only_at_a_camp(SiteVisit visit, byte isExplore)
    {
        var hero = await PrepareTreatment();
        WithRole(role =>
        {
            role.Give(Bandage, 1);
            role.Journey.Run = new Run { Heroes = [hero], Visit = visit, Remedies = 1 };
        });
        await AssertRefused<cure_error_s2c>(new cure_replenish_c2s(hero, Slot(Bandage), isExplore));
        Assert.Equal((1L, (600L, 1)), (WithRole(static role => role.Count(Bandage)), ConditionOf(hero)));
    }

    [Fact]
    public async Task Free_treatment_time_is_added_hourly_up_to_a_days_worth()
    {
        // Moves the clock to 01:30. Two full hours and one midnight have passed since free treatment time was last added.
        Servers.Clock.Ahead += TimeSpan.FromDays(1) + TimeSpan.FromMinutes(90) - WithRole(static role => role.Game.Date.TimeOfDay);
        WithRole(static role => (role.State<InfirmaryState>().FreeTreatmentSeconds, role.State<InfirmaryState>().LastFreeHour, role.State<InfirmaryState>().LastFreeDay) = (100, role.Game.Hour - 2, role.Game.Today - 1));
        Assert.Equal(100 + 2 * 900 + 1800, (await Ask<cure_update_free_seconds_s2c>(null!)).free_seconds);
        Servers.Clock.Ahead += TimeSpan.FromDays(3);
        Assert.Equal(23_400, (await Ask<cure_update_free_seconds_s2c>(null!)).free_seconds);
    }

    /// <summary>
    /// In India, each hour begins 30 minutes later than in UTC. Midnight is therefore in the middle of a UTC hour, and must still add the free time
    /// only once.
    /// </summary>
    [Fact]
    public async Task Midnight_adds_free_treatment_time_once_in_every_time_zone()
    {
        Servers.Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("Delhi", TimeSpan.FromHours(5.5), "Delhi", "Delhi");
        Servers.Clock.Ahead += TimeSpan.FromDays(1) - TimeSpan.FromMinutes(80) - WithRole(static role => role.Game.Date.TimeOfDay);
        await Player.Ask(null);
        WithRole(static role => role.State<InfirmaryState>().FreeTreatmentSeconds = 0);
        // Moves the clock to 00:10, and later to 00:40.
        Servers.Clock.Ahead += TimeSpan.FromMinutes(90);
        Assert.Equal(2 * 900 + 1800, (await Ask<cure_update_free_seconds_s2c>(null!)).free_seconds);
        Servers.Clock.Ahead += TimeSpan.FromMinutes(30);
        Assert.Empty((await Player.Ask(null)).OfType<cure_update_free_seconds_s2c>());
    }

    [Fact]
    public async Task New_infirmary_rooms_open_at_their_level()
    {
        await PrepareTreatment();
        WithRole(role => role.Building(InfirmaryId).Level = 4);
        var rooms = (await Player.Ask(null)).OfType<cure_add_data_s2c>().Select(static room => (int)room.data.index);
        Assert.Equal([3, 4, 5], rooms);
    }

    /// <summary>If the bed still referred to the dismissed hero, every request would fail once the cure is over.</summary>
    [Fact]
    public async Task Bed_of_a_dismissed_hero_is_free()
    {
        var hero = await PrepareTreatment();
        await Player.Ask(new cure_start_c2s(InfirmaryId, 1, hero));
        WithRole(role => role.Dismiss([role.Hero(hero)]));
        Servers.Clock.Ahead += TimeSpan.FromHours(1);
        await Ask<cure_start_s2c>(new cure_start_c2s(InfirmaryId, 1, await AddWoundedHero()));
    }

    [Fact]
    public async Task Wound_worsens_with_each_fight_up_to_the_third_level()
    {
        var hero = await PrepareTreatment();
        for (var fight = 0; fight < 3; fight++) WithRole(role => HeroCondition.Wound(role, role.Hero(hero), [Fever, 5]));
        Assert.Equal([(2, 3), (5, 3)], WithRole(role => role.Hero(hero).Wounds.Select(static wound => ((int)wound.Key, (int)wound.Value)).ToArray()));
    }

    /// <summary>If all heroes are healthy, a request to heal them must still count. Otherwise, the player could not complete the task.</summary>
    [Fact]
    public async Task Healing_task_counts_even_if_nobody_is_wounded()
    {
        const int SayAh = 600203;
        WithRole(static role => (role.State<Story>().Stage, role.State<Story>().Tasks) = (2, [role.NewTask(SayAh)]));
        await Player.Ask(new cure_all_c2s(InfirmaryId));
        Assert.Equal(1, WithRole(static role => role.State<Story>().Tasks[0].Value));
    }
}
