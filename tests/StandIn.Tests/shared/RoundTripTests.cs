using Client;

namespace StandIn.Tests;

/// <summary>
/// Repeats actions that undo each other. The player must not get richer from this, and must not complete any tasks, since tasks pay rewards.
/// </summary>
public sealed class RoundTripTests : RoleFixture
{
    const int Repetitions = 8, Level = 40, ResourceAmount = 20_000, CentrePlot = 10010;
    const int Amulet = 12001, Robot = 14001, FirstChip = 13001, IdsPerColour = 100, Seeds = 5001;

    /// <summary>
    /// For each test case, the requests that change something and undo the change. Each request is only created right before it is sent, since it
    /// depends on the role's current state.
    /// </summary>
    static readonly Dictionary<string, Func<Role, base_message>[]> roundTrips = new()
    {
        ["an amulet"] =
        [
            static role => new amulet_levelup_c2s(SlotOf(role, Amulet)),
            static role => new amulet_levelup_c2s(SlotOf(role, Amulet)),
            static role => new amulet_reset_c2s(SlotOf(role, Amulet)),
        ],
        ["a chip"] =
        [
            static role => new robot_remove_ic_c2s(SlotOf(role, Robot), 1),
            static role => new robot_inlay_ic_c2s(SlotOf(role, Robot), 1, SlotOf(role, ChipFor(role))),
        ],
        ["a robot"] =
        [
            static role => new item_equip_c2s(SlotOf(role, Robot), Last(role).Id, 1),
            static role => new item_equip_c2s(SlotOf(role, Robot), Last(role).Id, 1),
        ],
        ["a bed"] =
        [
            static role => new cure_start_c2s(role.WorkingBuilding(BuildingDefine.BuildingType.TREATMENT)!.Id, 1, Last(role).Id),
            static role => new cure_abort_c2s(role.WorkingBuilding(BuildingDefine.BuildingType.TREATMENT)!.Id, 1),
        ],
        ["an errand"] =
        [
            static role => new sally_go_c2s(role.State<ErrandBoard>().Slots.Keys.First(), [Last(role).Id]),
            static role => new sally_abort_c2s(role.State<ErrandBoard>().Slots.Keys.First()),
        ],
        ["the road"] =
        [
            static role => new explore_enter_section_c2s(Road.Level(1, 1, 1), [Last(role).Id]),
            static _ => new explore_quit_c2s(),
        ],
        ["a field"] =
        [
            static role => new farmland_root_out_c2s(role.State<Farm>().Fields.Keys.First(), 1),
            static role => new farmland_plant_c2s(role.State<Farm>().Fields.Keys.First(), SlotOf(role, Seeds)),
        ],
        ["obstacles to clear"] =
        [
            static role => new building_add_remove_c2s([.. Rubble(role).Take(4)]),
            static role => new building_remove_c2s(role.Town.RemovalQueue[^1], 1),
        ],
        ["a watch"] =
        [
            static _ => new guild_territory_guard_c2s(CentrePlot),
            static role => new guild_territory_abort_guard_c2s(CentrePlot, role.Id),
        ],
    };

    public static TheoryData<string> RoundTrips => [.. roundTrips.Keys];

    [Theory]
    [MemberData(nameof(RoundTrips))]
    public async Task Reversible_actions_bring_no_profit(string trip)
    {
        WithRole(static role => PrepareRole(role));
        await Player.Ask(null);
        var before = WithRole(Belongings.CountValuables);
        var (once, done) = (before, WithRole(Belongings.ActionCounts));
        for (var turn = 0; turn < Repetitions; turn++)
        {
            foreach (var request in roundTrips[trip])
            {
                var message = WithRole(request);
                // Checks that the server accepts the request, since a refused one would prove nothing.
                Assert.DoesNotContain(await Player.Ask(message), static answer => answer.GetType().Name.EndsWith("_error_s2c", StringComparison.Ordinal));
            }
            if (turn == 0) (once, done) = (WithRole(Belongings.CountValuables), WithRole(Belongings.ActionCounts));
        }
        var after = WithRole(Belongings.CountValuables);
        Assert.Equal([], after.Where(now => now.Value > before.GetValueOrDefault(now.Key)).Select(now => $"{now.Key}: {before.GetValueOrDefault(now.Key)}, {now.Value}"));
        if (after.SequenceEqual(once)) Assert.Equal(done, WithRole(Belongings.ActionCounts));
    }

    static void PrepareRole(Role role)
    {
        role[RoleKey.Level] = Level;
        role.UpgradeTown(10);
        foreach (var level in (int[])[1, 2, 3]) role.Journey.PassCounts[Road.Level(1, 1, level)] = 1;
        foreach (var resource in (int[])[ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL, ResourceTypeDefine.ELECTOR, ResourceTypeDefine.DROP_TYPE_BATTERY, ResourceTypeDefine.MOVE_POINT])
            role.Give(resource, ResourceAmount);
        foreach (var thing in (int[])[Amulet, Robot, Seeds]) role.Give(thing, thing == Seeds ? Repetitions : 1);
        var robot = role.ItemAt(SlotOf(role, Robot));
        robot.Chips[1] = new Chip { Proto = FirstChip + IdsPerColour * robot.Circuits[0], Level = 3, Ports = Chip.DrawPorts(role.Game) };
        role.Change(role.Join(40101), static hero => hero.LostHealth = 20);
        Guild.Create(role.Game, role.Id, "Testers", "TST", 0, GuildJoinRules.Closed, 1);
    }

    /// <summary>Rubble that is not in the queue for clearing yet.</summary>
    static IEnumerable<int> Rubble(Role role) =>
        role.Town.Buildings.Where(building => role.KindRow(building.Type).can_cleanup == 1 && building.WorkType == 0).Select(static building => building.Id).Except(role.Town.RemovalQueue);

    static int SlotOf(Role role, int thing) => role.Bag.Items.Find(item => item.Proto == thing)!.Slot;
    static int ChipFor(Role role) => FirstChip + IdsPerColour * role.ItemAt(SlotOf(role, Robot)).Circuits[0];
    static Hero Last(Role role) => role.Company.Heroes[^1];
}
