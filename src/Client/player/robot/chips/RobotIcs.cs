namespace Client;

/// <summary>A place of a robot for a chip, counted from 1, and the chip in it. Without one, its proto is 0.</summary>
public sealed class RobotIcs(int index, int color, int protoid, int level, int exp, List<IcPort> ports)
{
    public int index = index;
    /// <summary>1 red, 2 green, 3 blue: only such chips fit.</summary>
    public int color = color;
    public int protoid = protoid;
    public int level = level;
    public int exp = exp;
    /// <summary>The left end first.</summary>
    public List<IcPort> ports = ports;
}

/// <summary>An end of a chip. Where it meets one of its own type, the chip also gives the attribute of this end.</summary>
public readonly record struct IcPort(int arrtkey, int type);
