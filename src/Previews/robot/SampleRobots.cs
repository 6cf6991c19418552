namespace StandIn;

/// <summary>Prepares robots in production, chips in the bag, and a hero with an equipped robot.</summary>
public sealed class SampleRobots : IWindowSetup
{
    const int WornRobot = 14009, ChipCount = 24, SlotCount = 4;

    public bool CanOpen(string window) => window is BUILDLIST_WND or BUILDCONTRAL_WND or BUILDRECORD_WND or BUILDCOMPLETE_WND or ITEM_ROBOT_WND or ITEM_ROBOTRANK_WND
        or ITEN_ROBOTUPLEVEL_WND or ITEM_CIRCUIT_WND or ITEM_CIRCUITUP_WND;

    public void Prepare(Role role)
    {
        var works = role.State<Workshop>();
        if (works.MadeCount > 0) return;
        works.MadeCount = 1;
        var now = role.Game.Now;
        works.Makers = [new() { Status = (byte)MakerType.Complete, Alpha = 999, Beta = 999, Gamma = 999 },
            new() { Status = (byte)MakerType.Work, EndTime = now + 5000, Alpha = 400, Beta = 400, Gamma = 400 }];
        works.OwnRecords = [.. Enumerable.Range(1, 8)
            .Select(number => new CraftingRecord { Id = number, Robot = 14000 + number, Name = role.Name, Alpha = 100 * number, Beta = 250, Gamma = 999 - 90 * number })];
        role.Game.Store.Get<TownRecords>("robots").Latest = [.. works.OwnRecords];
        var robot = role.Bag.Items.Find(static item => item.Proto == WornRobot);
        if (robot is null) return;
        robot.Level = 12;
        foreach (var chip in role.Bag.Items.Where(item => role.TypeOf(item.Proto) == ItemDefine.ItemType.ITEM_CLASS_IC).Take(ChipCount))
            chip.Level = 1 + (int)chip.Id % 6;
        var plug = new ChipPort(3, 2);
        for (var slot = 1; slot < SlotCount; slot++)
            robot.Chips[slot] = new Chip { Proto = 13000 + robot.Circuits[slot - 1] * 100 + slot, Level = 3 * slot, Ports = [plug, plug] };
        robot.Slot = 1;
        role.Company.Heroes.Find(static hero => hero.RobotSlots[0] == 0)?.RobotSlots[0] = robot.Slot;
    }

    public void Open(StandInHost host, string window, string arguments)
    {
        var works = BuildingManager.Instance.GetCanUseAndHadFuncBuilding((int)BuildingDefine.BuildingType.FACTORY)?.p_id;
        var robots = ItemManager.Instance.getItemListByType((int)ItemDefine.ItemType.EQUIP);
        var robot = robots.Find(static each => each.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO) == WornRobot) ?? robots[0];
        object?[] list = window switch
        {
            BUILDLIST_WND => [works],
            BUILDCONTRAL_WND => [works, 3],
            BUILDCOMPLETE_WND => [robots.Take(2).ToList(), arguments == "special"],
            ITEM_ROBOT_WND => [robot, ItemManager.Instance.FindHerosinByEquip(robot, out _) ?? HeroListManager.Instance.getAllHeroData()[0], 1],
            ITEN_ROBOTUPLEVEL_WND => [robot],
            ITEM_CIRCUIT_WND => [robot, 1],
            ITEM_CIRCUITUP_WND => [ItemManager.Instance.getItemListByType((int)ItemDefine.ItemType.ITEM_CLASS_IC)[0]],
            _ => [],
        };
        PopWindowManager.Instance.open(window, list);
    }
}
