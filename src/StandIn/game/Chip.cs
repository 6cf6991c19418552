namespace StandIn;

/// <summary>
/// The left or right end of a chip. Its attribute is active if the neighbouring chip has the same number of plugs on the adjacent end.
/// </summary>
public readonly record struct ChipPort(byte Plugs, int Effect);

public sealed class Chip
{
    const int PlugTypes = 4;

    public int Proto;
    public int Level;
    public int Experience;
    public ChipPort[] Ports = [];

    public static Chip Of(BagItem item) => new() { Proto = item.Proto, Level = item.Level, Experience = item.Experience, Ports = item.Ports };

    public BagItem ToItem() => new() { Proto = Proto, Count = 1, Level = Level, Experience = Experience, Ports = Ports };

    public ic ToWire() => new() { protoid = Proto, level = Level, exp = Experience, ports = ToWire(Ports) };

    public static ic_port[] ToWire(ChipPort[] ports) => [.. ports.Select(static port => new ic_port(port.Plugs, port.Effect))];

    public static ChipPort[] DrawPorts(Game game)
    {
        var effects = game.Table<robot_ic_activation_attr_proto>()._table;
        return [Draw(), Draw()];

        ChipPort Draw() => new((byte)GameRandom.Next(1, PlugTypes + 1), effects[GameRandom.Next(effects.Count)].Number);
    }

    public static IEnumerable<(int Effect, int Value)> AttributeBonuses(Game game, BagItem robot)
    {
        foreach (var (slot, chip) in robot.Chips)
        {
            if (game.Table<robot_ic_proto>().FindById(chip.Proto)?.basekey is { } key && game.Table<robot_ic_base_attr_proto>().FindById(key) is { } own)
                yield return (key, own.baseval + own.upval * (chip.Level - 1));
            // Each end of the chip that fits the neighbouring chip adds an attribute. This attribute is increased once per level, including level 1.
            // The chip's own attribute is only increased from level 2 on.
            foreach (var end in LinkedPorts(robot, slot, chip))
                if (game.Table<robot_ic_activation_attr_proto>().FindById(end.Effect) is { } row)
                    yield return (end.Effect, row.baseval + row.upval * chip.Level);
        }
    }

    static IEnumerable<ChipPort> LinkedPorts(BagItem robot, int slot, Chip chip)
    {
        if (chip.Ports is not [var left, var right]) yield break;
        if (robot.Chips.GetValueOrDefault(slot - 1)?.Ports is [_, var before] && before.Plugs == left.Plugs) yield return left;
        if (robot.Chips.GetValueOrDefault(slot + 1)?.Ports is [var after, _] && after.Plugs == right.Plugs) yield return right;
    }
}
