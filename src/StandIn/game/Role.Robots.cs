namespace StandIn;

// The robots that heroes wear.
public sealed partial class Role
{
    /// <summary>A robot in a slot whose wearer, if there is one, is at home; or a refusal.</summary>
    public BagItem Robot(int slot)
    {
        var robot = ItemIn(slot);
        Refusal.If(TypeOf(robot.Proto) != Client.ItemDefine.ItemType.EQUIP, Refusal.Failed);
        if (Wearer(robot) is { } wearer) HeroAtHome(wearer.Id);
        return robot;
    }

    /// <summary>Changes a robot, and with it the hero who wears it.</summary>
    public void ChangeRobot(BagItem robot, Action change)
    {
        if (Wearer(robot) is { } wearer) Change(wearer, _ => change());
        else change();
    }

    /// <summary>What the hero's robots can do in battle. One that was made for a hero does it for nobody else.</summary>
    public IEnumerable<int> GivenByRobots(Hero hero) =>
        from slot in hero.Gear
        where slot > 0
        let row = Game.Table<robot_proto>().FindById(ItemIn(slot).Proto)
        where row is { specialskill: > 0 } && (row.heroproto == 0 || row.heroproto == hero.Proto)
        select row.specialskill;

    /// <summary>Heroes and robots lie in two files, of which one may be older. Nobody wears what is not there, and what nobody wears goes into the bag.</summary>
    internal void MatchRobots()
    {
        foreach (var hero in Company.Heroes) hero.Gear = [.. hero.Gear.Select(slot => Bag.Items.Exists(item => item.Slot == slot) ? slot : 0)];
        foreach (var robot in Bag.Items.Where(robot => robot.IsWorn && Wearer(robot) is null && FreePlaces(TypeOf(robot.Proto)) > 0)) robot.Slot = FreeSlot(robot.Proto);
    }

    Hero? Wearer(BagItem robot) => robot.IsWorn ? Company.Heroes.Find(hero => hero.Gear.Contains(robot.Slot)) : null;
}
