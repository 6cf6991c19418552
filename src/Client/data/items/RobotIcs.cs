namespace Client;

/// <summary>A robot's slot for a chip, with its index from 1. If it is empty, protoid is 0.</summary>
public sealed class RobotIcs(int index, int color, int protoid, int level, int exp, List<IcPort> ports)
{
    public int index = index;
    /// <summary>1 is red, 2 is green, 3 is blue. Only chips of this colour fit.</summary>
    public int color = color;
    public int protoid = protoid;
    public int level = level;
    public int exp = exp;
    /// <summary>The left port is the first.</summary>
    public List<IcPort> ports = ports;
}

/// <summary>A port at one end of a chip. If it touches a port of the same type, the chip also gives this port's attribute.</summary>
public readonly record struct IcPort(int arrtkey, int type);
