using static Shared.AttrKeyDefine;

namespace Client.Tests.Heroes;

/// <summary>Sample data for the pages about a single hero.</summary>
static class Pages
{
    const int Rowan = 50101, Sigrun = 40301, Juniper = 40101;

    public const int FirstRobotSlot = 7, SecondRobotSlot = 12;

    public static readonly kvobject[] OtherPlayersRobot =
    [
        Attr(ATTR_PROTOID, 14010), Attr(ATTR_LEVEL, (short)24), Attr(ATTR_HPMAX, 1240L), Attr(ATTR_ATTACK, 420), Attr(ATTR_DEFENSE, 85), Attr(ATTR_FIGHTFORCE, 1258L),
    ];

    static readonly Ternary<int>[] palette = [.. Enumerable.Range(0, 12).Select(i => new Ternary<int> { first = i * 833, second = 7000, third = 8500 })];

    /// <summary>Gives the player three heroes. The first one has all breakthroughs and two robots.</summary>
    public static List<BaseData> AddHeroes()
    {
        Robot(1, 14010, FirstRobotSlot);
        Robot(2, 14012, SecondRobotSlot);
        return Heroes.SetOwned(
            Of(1, Rowan, 84, 6, 2, (ATTR_SELF_EQUIP_SLOT_1, FirstRobotSlot), (ATTR_SELF_EQUIP_SLOT_2, SecondRobotSlot)),
            Of(2, Sigrun, 35, 2, 1, (ATTR_SELF_EQUIP_SLOT_1, 0), (ATTR_SELF_EQUIP_SLOT_2, 0)),
            Of(3, Juniper, 1, 0, 0, (ATTR_SELF_EQUIP_SLOT_1, 0), (ATTR_SELF_EQUIP_SLOT_2, 0)));
    }

    public static hero_assess_content[] Comments(int count) =>
    [
        .. Enumerable.Range(1, count).Select(i => new hero_assess_content(i,
            new display_role { roleid = 100 + i, rolename = $"Captain {i}", rolelevel = 30, icon = 17001 + i, frame = int.Parse(frame_proto.Instance._table[i % 3].id) },
            i % 3 == 0 ? "He ran through the door, the wall behind it, and the wall behind that. We found him at the baker's, who had given him a job."
                : "First through every door.", 1_700_000_000 + i * 86_400, i * 250, (byte)(i % 2))),
    ];

    static ho Of(long id, int proto, int level, int breaks, int awakenings, params (int, object)[] more) => Heroes.Of(id, proto, level, breaks, awakenings, 18420, 18420,
    [
        .. more, (ATTR_SELF_UPEXP, 9800), (ATTR_DODGE, 180), (ATTR_HIT, 420), (ATTR_CRITICAL, 260), (ATTR_DECRITICAL, 515),
        (ATTR_SELF_TINTS_RANGE, palette), (ATTR_SELF_TINTS, Enumerable.Range(0, 6).Select(_ => new Ternary<int> { first = -1 }).ToArray()),
    ]);

    static void Robot(long id, int proto, int slot)
    {
        var robot = Items.ItemManagerTests.Item(id, proto, 1, slot);
        robot.level = 24;
        robot.extra_effects = [new ik(1, 12), new ik(2, 8), new ik(3, 20)];
        robot.ic_list = [.. Enumerable.Range(1, 4).Select(chipSlot => new ic { index = (byte)chipSlot, color = (byte)(chipSlot % 3 + 1), ports = [] })];
        ItemManager.Instance.recv_add_item_s2c(new add_item_s2c(robot));
    }

    static kvobject Attr(int key, object value) => new() { key = (uint)key, value = value };
}
