namespace StandIn;

public sealed partial class Role
{
    /// <summary>Returns the robot in a slot. Refuses other items, and robots whose hero is on an exploration.</summary>
    public BagItem Robot(int slot)
    {
        var robot = ItemAt(slot);
        Refusal.If(TypeOf(robot.Proto) != Shared.ItemDefine.ItemType.EQUIP, Refusal.Failed);
        if (Wearer(robot) is { } wearer) HeroAtHome(wearer.Id);
        return robot;
    }

    public void ChangeRobot(BagItem robot, Action change)
    {
        if (Wearer(robot) is { } wearer) Change(wearer, _ => change());
        else change();
    }

    /// <summary>Some robots only give their skill to a certain hero.</summary>
    public IEnumerable<int> SkillsFromRobots(Hero hero) =>
        from slot in hero.RobotSlots
        where slot > 0
        let row = Game.Table<robot_proto>().FindById(ItemAt(slot).Proto)
        where row is { specialskill: > 0 } && (row.heroproto == 0 || row.heroproto == hero.Proto)
        select row.specialskill;

    Hero? Wearer(BagItem robot) => robot.IsWorn ? Company.Heroes.Find(hero => hero.RobotSlots.Contains(robot.Slot)) : null;
}
