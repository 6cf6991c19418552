namespace Client;

/// <summary>A robot's slot for a chip. The slots' indexes start at 1. If the slot is empty, protoid is 0.</summary>
public sealed class RobotIcs(int index, int color, int protoid, int level, int exp, List<IcPort> ports)
{
    public int index = index;
    /// <summary>The colour of chips that fit into the slot: 1 for red, 2 for green, 3 for blue.</summary>
    public int color = color;
    public int protoid = protoid;
    public int level = level;
    public int exp = exp;
    /// <summary>The ports of the chip in this slot. The left port comes first.</summary>
    public List<IcPort> ports = ports;
}

/// <summary>
/// A port at one end of a chip, where another chip can be connected. If both connected ports have the same type, the robot also gets the attribute of
/// this port.
/// </summary>
public readonly record struct IcPort(int arrtkey, int type);
