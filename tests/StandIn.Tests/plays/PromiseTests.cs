using System.Globalization;
using System.Text.RegularExpressions;

namespace StandIn.Tests;

/// <summary>
/// Checks on a real server that items, packs and buildings do what their texts and windows promise. Each test covers all table rows, so new ones are
/// included automatically.
/// </summary>
public sealed partial class PromiseTests : RoleFixture
{
    const int ItemCount = 20, Plot = 10010, Generator = 801, FieldBuilding = 901, PassedLevel = 1003, Amulet = 12001, Minute = 60, Hour = 3600, LongDuration = 1_000_000, StorageCapacity = 20_000, HighLevel = 60;

    /// <summary>Items that players cannot get. Only the code uses them, by their IDs.</summary>
    static readonly int[] unavailableItems = [51, 300006, 300007, 300008];

    [Fact]
    public async Task Items_match_their_descriptions()
    {
        await Prepare();
        var prices = WithRole(static role => PricesOf(role.Game));
        var rows = WithRole(static role => role.Game.Table<item_proto>()._table.Where(static row => row.type is (int)ItemDefine.ItemType.COST or (int)ItemDefine.ItemType.CHOOSEBOX)
            .Select(static row => row.Number).ToArray());
        List<string> broken = [];
        foreach (var item in rows.Except(unavailableItems).Where(item => !prices.Contains(item)))
        {
            if (await TryUse(item) is not { } changes) broken.Add($"{NameOf(item)} ({item}) cannot be used");
            else if (changes.Count == 0) broken.Add($"{NameOf(item)} ({item}) does nothing");
            else if (NumbersOf(item).Where(number => !changes.Contains(number) && !changes.Contains(number * Minute) && !changes.Contains(number * Hour)).ToArray() is [_, ..] missing)
                broken.Add($"{NameOf(item)} ({item}) promises {string.Join(", ", missing)}, but gives {string.Join(", ", changes)}");
        }
        Assert.True(broken.Count == 0, string.Join('\n', broken));
    }

    /// <summary>Tries everything that a player can do with an item, until one of the requests consumes it.</summary>
    /// <returns>The amounts by which countable values have changed. Null if the item cannot be used.</returns>
    async Task<HashSet<long>?> TryUse(int item)
    {
        WithRole(role => PrepareTown(role, item));
        foreach (var request in RequestsFor(item))
        {
            var before = WithRole(Count);
            await Player.Ask(request);
            if (WithRole(role => role.Count(item)) >= ItemCount) continue;
            var after = WithRole(Count);
            return [.. before.Keys.Union(after.Keys).Where(key => key != item).Select(key => Math.Abs(after.GetValueOrDefault(key) - before.GetValueOrDefault(key)))
                .Where(static change => change > 0)];
        }
        return null;
    }

    base_message[] RequestsFor(int item)
    {
        var (slot, hero) = (Slot(item), WithRole(static role => role.Company.Heroes[0].Id));
        return
        [
            new item_custom_box_choose_c2s(slot, 1),
            new use_item_c2s(slot, 0),
            new cure_replenish_c2s(hero, slot, 0),
            new intimacy_send_gift_c2s(WithRole(role => role.Company.Heroes.Find(each => role.HeroRow(each.Proto).favorgift.Exists(gift => gift.list[0] == item)) ?? role.Company.Heroes[0]).Id, slot),
            new farmland_plant_c2s(WithRole(static role => role.Town.Buildings.Find(static building => building.Type == FieldBuilding)!.Id), slot),
            new building_speedup_by_item_c2s(WithRole(static role => role.Town.Buildings.Find(static building => building.Type == Generator)!.Id), slot, 1),
            new robot_make_speedup_by_item_c2s(1, slot, 1),
            new bar_draw_c2s(1, 0), new explore_sweep_c2s(PassedLevel), new guild_territory_drive_c2s(Plot), new hero_tint_change_range_c2s(hero), new hero_reset_trait_c2s(hero),
            new amulet_reform_c2s(Slot(Amulet)),
            new modify_name_gender_c2s($"Cap {item}"),
            .. WithRole(static role => role.Company.Heroes.DistinctBy(hero => role.HeroRow(hero.Proto).star).Select(static hero => hero.Id).ToArray())
                .Select(static each => new hero_enhance_weak_c2s(each, [], 1)),
        ];
    }

    /// <summary>Prepares a town in which every item can be used: a hero is wounded, one building is being upgraded, and others are broken.</summary>
    static void PrepareTown(Role role, int item)
    {
        role.Bag.Items.Clear();
        role.Give(item, ItemCount);
        role.Give(Amulet, 1);
        role[RoleKey.Stamina] = 100;
        role.State<GiftsToday>().GiftCounts.Clear();
        role.State<RoleRecord>().HasChangedName = true;
        var hero = role.Company.Heroes[0];
        (hero.Level, hero.LostHealth) = (HighLevel, 0);
        hero.LostHealth = HeroCondition.MaxHealth(role, hero);
        hero.Wounds = new(Enumerable.Range(1, 6).ToDictionary(static wound => (byte)wound, static _ => (byte)3));
        hero.Specialities = new() { [role.HeroRow(hero.Proto).specialids[0]] = 1 };
        foreach (var plots in role.State<Farm>().Fields.Values) Array.ForEach(plots, static plot => plot.Type = 0);
        foreach (var building in role.Town.Buildings.Where(static building => building.Type == Generator)) building.Endurance = 0;
        var growing = role.Town.Buildings.Find(static building => building.Type == Generator)!;
        growing.WorkType = 1;
        growing.WorkDuration = LongDuration;
        growing.WorkEndTime = role.Game.Now + LongDuration;
        var maker = role.State<Workshop>().Makers[0];
        (maker.Status, maker.EndTime) = ((byte)MakerType.Work, role.Game.Now + LongDuration);
        var watch = role.Guild!.PlotAt(Plot).Watch!;
        (watch.IsHalved, watch.Start) = (false, role.Game.Now);
    }

    async Task Prepare()
    {
        Player.SkipsNetwork = true;
        WithRole(static role =>
        {
            role[RoleKey.Level] = HighLevel;
            role[RoleKey.Gold] = 10_000_000;
            role.Company.SlotPurchases = 200;
            role.Journey.PassCounts[PassedLevel] = 1;
            foreach (var row in role.Game.Table<servant_hero_proto>()._table.OrderByDescending(static row => row.star))
                (role.Company.Heroes.Find(hero => hero.Proto == row.Number) ?? role.Join(row.Number)).TrustLevel = 5;
            role.Town.Buildings.RemoveAll(building => role.TypeRow(building.Type).own_type == (int)BuildingDefine.BuildingMainOwnType.OBSTACLE);
            for (var i = 0; i < StorageCapacity / 1000; i++) role.Place(role.Town, Generator, 1);
            role.UpgradeTown(15);
            Guild.Create(role.Game, role.Id, "Testers", "TST", 0, GuildJoinRules.Closed, 1);
            role[RoleKey.KeyOfResource(ResourceTypeDefine.MOVE_POINT)] = 1000;
        });
        await Player.Ask(new guild_territory_guard_c2s(Plot));
    }

    static Dictionary<long, long> Count(Role role)
    {
        const int health = -1, wounds = -2, work = -3, robots = -4, damage = -5, heroes = -6, specialities = -7, watch = -8, fields = -9, awakenings = -10,
            trust = -11, colours = -12, skills = -13, name = -14, nights = -15;
        var all = role.Bag.Items.GroupBy(static item => (long)item.Proto).ToDictionary(static same => same.Key, static same => same.Sum(static item => (long)item.Count));
        foreach (var resource in ResourcesOf(role)) all[resource] = role.Count(resource);
        all[health] = role.Company.Heroes.Sum(static hero => (long)hero.LostHealth);
        all[wounds] = role.Company.Heroes.Sum(static hero => hero.Wounds.Values.Sum(static wound => (long)wound));
        all[work] = role.Town.Buildings.Sum(static building => (long)building.WorkEndTime);
        all[robots] = role.State<Workshop>().Makers.Sum(static maker => (long)maker.EndTime);
        all[damage] = role.Town.Buildings.Sum(building => (long)role.DamageOf(building));
        all[heroes] = role.Company.Heroes.Count;
        all[specialities] = role.Company.Heroes.Sum(static hero => hero.Specialities.Count);
        all[watch] = role.Guild!.PlotAt(Plot).Watch?.Start ?? 0;
        all[fields] = role.State<Farm>().Fields.Values.Sum(static plots => plots.Count(static plot => plot.Type > 0));
        all[awakenings] = role.Company.Heroes.Sum(static hero => hero.Awakenings);
        all[trust] = role.Company.Heroes.Sum(static hero => (long)hero.Trust);
        all[colours] = role.Company.Heroes.Sum(static hero => (long)string.Join(",", hero.OfferedColours.SelectMany(static colour => colour)).GetHashCode(StringComparison.Ordinal));
        all[skills] = role.Bag.Items.Sum(static item => item.NewSkills.Sum(static skill => (long)skill));
        all[nights] = role.State<NightCard.Nights>().EndDay;
        all[name] = role.Name.GetHashCode(StringComparison.Ordinal);
        return all;
    }

    /// <summary>
    /// Items and resources that players pay for heroes' upgrades and trust, for buildings and for repairs. These items need no further use, so the
    /// test of item descriptions leaves them out.
    /// </summary>
    static HashSet<int> PricesOf(Game game) =>
    [
        .. game.Table<servant_hero_proto>()._table.SelectMany(static row => row.break_prop.Concat(row.favorbreakitems)).SelectMany(static price => price.list.Chunk(2))
            .Select(static price => price[0]),
        .. game.Table<building_level_proto>()._table.SelectMany(static row => row.cost_res).Select(static price => price.list[0]),
        .. ((string[])[BuildingDefine.BUILDING_REPAIR_COST_1_KEY, BuildingDefine.BUILDING_REPAIR_COST_2_KEY, BuildingDefine.BUILDING_REPAIR_COST_3_KEY])
            .Select(key => game.Table<building_common_proto>().Find(key)!.value),
    ];

    string NameOf(int item) => WithRole(role => role.Game.Text(role.Row(item)!.name, ""));

    long[] NumbersOf(int item) => [.. Number().Matches(WithRole(role => role.Game.Text(role.Row(item)!.des, "")))
        .Select(static number => long.Parse(number.Value, NumberStyles.AllowThousands, CultureInfo.InvariantCulture))];

    [GeneratedRegex(@"\d[\d,]*")]
    private static partial Regex Number();

    [Fact]
    public void Packs_bring_the_shown_items_and_count_as_purchases()
    {
        WithRole(static role =>
        {
            role[RoleKey.Level] = 100;
            role.Company.SlotPurchases = 200;
        });
        List<string> broken = [];
        foreach (var product in WithRole(static role => role.Products.Select(static row => row.chargeid).ToArray()))
        {
            var (shown, came, counts) = WithRole(role =>
            {
                role.State<FirstPurchase.FirstPresent>().State = ChargeDefine.FirstChargeState.NOFIRSTCHARGE;
                var before = Belongings(role);
                role.Deliver(role.Product(product)!);
                return (ShownRewards(role, product), Difference(before, Belongings(role)), role.State<FirstPurchase.FirstPresent>().State == ChargeDefine.FirstChargeState.HAVEFIRSTCHARGE);
            });
            // Nothing is shown for products that are no items, such as the pass. Other tests cover them.
            if (shown.Length > 0 && came != shown) broken.Add($"product {product} shows {shown}, but gives {came}");
            if (!counts) broken.Add($"product {product} does not count as a purchase");
        }
        Assert.True(broken.Count == 0, string.Join('\n', broken));
    }

    static string ShownRewards(Role role, int product)
    {
        var key = Role.KeyOfProduct(product);
        var things = role.Game.Table<group_purchase_proto>().Find(key) is { } group ? group.rewards.Zip(group.rewards_count)
            : role.Game.Table<trigger_gift_proto>().Find(key) is { } gift ? gift.rewards.Zip(gift.rewards_count)
            : role.Game.Table<time_restrict_gift_proto>().Find(key) is { } week ? week.rewards.Select(static reward => (reward.list[0], reward.list[1])) : [];
        if (role.Product(product) is { } pack && pack.getgoldnum + pack.givegoldnum is > 0 and var gold)
            things = things.Append((ResourceTypeDefine.GOLD, gold));
        return string.Join(", ", things.OrderBy(static thing => thing.Item1).Select(static thing => $"{thing.Item2} of {thing.Item1}"));
    }

    /// <summary>All resources except 26 ("Finds"), which only represents the items that the Barge's crew finds.</summary>
    static IEnumerable<int> ResourcesOf(Role role) =>
        role.Game.Table<res_type_proto>()._table.Select(static row => row.Number).Where(static resource => resource < 26);

    static Dictionary<int, long> Belongings(Role role) =>
        ResourcesOf(role).Concat(role.Bag.Items.Select(static item => item.Proto)).Distinct().ToDictionary(static thing => thing, role.Count);

    static string Difference(Dictionary<int, long> before, Dictionary<int, long> after) =>
        string.Join(", ", after.Select(each => (each.Key, By: each.Value - before.GetValueOrDefault(each.Key))).Where(static each => each.By != 0).OrderBy(static each => each.Key)
            .Select(static each => $"{each.By} of {each.Key}"));

    [Fact]
    public void Every_building_level_brings_an_improvement() => WithRole(static role =>
    {
        List<string> broken = [];
        foreach (var type in role.Game.Table<building_proto>()._table.Where(static row => row.isopen == 1))
        {
            for (var level = 2; role.LevelRow(type.Number, level) is { } next; level++)
            {
                var previous = role.LevelRow(type.Number, level - 1)!.effects.ToDictionary(static effect => effect.list[0], static effect => effect.list[1]);
                if (!next.effects.Exists(effect => effect.list[1] > previous.GetValueOrDefault(effect.list[0])))
                    broken.Add($"{role.Game.Text(type.namekey, "")} {level}");
            }
        }
        Assert.True(broken.Count == 0, string.Join('\n', broken));
    });
}
