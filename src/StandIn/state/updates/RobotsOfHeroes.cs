namespace StandIn;

/// <summary>
/// Repairs the links between heroes and robots. Earlier versions saved the two in separate files, and replaced a damaged file with an older copy. A
/// hero whose robot is missing would prevent the login.
/// </summary>
sealed class RobotsOfHeroes : IRoleUpdate
{
    public void Apply(Role role)
    {
        var (heroes, items) = (role.Company.Heroes, role.Bag.Items);
        foreach (var hero in heroes) hero.RobotSlots = [.. hero.RobotSlots.Select(slot => items.Exists(item => item.Slot == slot) ? slot : 0)];
        foreach (var robot in items.Where(item => item.IsWorn && !heroes.Exists(hero => hero.RobotSlots.Contains(item.Slot))))
            if (role.HasRoomFor([new rw(robot.Proto, 1, 0)])) robot.Slot = role.FindFreeSlot(robot.Proto);
    }
}
