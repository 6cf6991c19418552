namespace StandIn;

/// <summary>Builds robots. More materials give more stars, and the proportions of the materials decide the attributes.</summary>
static class RobotBuilder
{
    const int AttributeCount = 3, MaxStars = 5;

    /// <summary>
    /// The chances of each number of stars, with few and with many materials. There are only two robots with three stars, so these must not be too
    /// likely: otherwise, most machines would offer the same two robots.
    /// </summary>
    static readonly (int Value, int Weight)[] plain = [(1, 1), (2, 1), (3, 1)], rich = [(3, 50), (4, 45), (5, 5)];

    /// <summary>
    /// The attributes from the first material are useful for attack, those from the second for defence, and those from the third for speed.
    /// </summary>
    static readonly int[][] attributesByMaterial = [[1, 6, 4], [2, 3, 7], [5, 8, 3]];

    public static List<BagItem> Two(Role role, Maker maker)
    {
        var first = Build(role, maker, 0);
        return [first, Build(role, maker, first.Proto)];
    }

    /// <summary>Builds a robot with the highest number of stars.</summary>
    /// <param name="seen">The robot types that are already on offer, which are excluded.</param>
    public static BagItem Special(Role role, IEnumerable<int> seen) => Create(role, Pick(role, MaxStars, [.. seen]), [1, 1, 1]);

    static BagItem Build(Role role, Maker maker, int other)
    {
        var units = maker.Alpha + maker.Beta + maker.Gamma;
        var isRich = GameRandom.Next(BuildRules.MinMaterialSum, BuildRules.MaxMaterialSum) < units;
        var stars = HeroDraw.PickWeighted(isRich ? rich : plain);
        return Create(role, Pick(role, stars, [other]), [maker.Alpha, maker.Beta, maker.Gamma]);
    }

    static int Pick(Role role, int stars, int[] except)
    {
        int[] kinds = [.. role.Game.Table<robot_proto>()._table.Select(static row => row.Number).Where(robot => role.Row(robot)?.starlevel == stars)];
        int[] others = [.. kinds.Except(except)];
        return Game.Any(others.Length > 0 ? others : kinds);
    }

    static BagItem Create(Role role, int proto, int[] materials)
    {
        var robot = new BagItem { Proto = proto, Count = 1 };
        ItemRandomizer.AddRandomProperties(role, robot);
        robot.Effects.Clear();
        while (robot.Effects.Count < AttributeCount)
        {
            var temper = attributesByMaterial[HeroDraw.PickWeighted([.. materials.Index()])];
            robot.Effects[temper[GameRandom.Next(temper.Length)]] = 1;
        }
        var colour = robot.Circuits[0];
        int[] chips = [.. role.Game.Table<robot_ic_proto>()._table.Where(row => row.color == colour).Select(static row => row.Number)];
        robot.Chips[1] = new Chip { Proto = Game.Any(chips), Level = 1, Ports = Chip.DrawPorts(role.Game) };
        return robot;
    }
}
