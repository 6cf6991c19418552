using static Shared.BarDefine;

namespace Client;

/// <summary>A hero that the player has just received, for the window that introduces heroes.</summary>
/// <param name="type">A <see cref="BarDrawFromType"/>.</param>
public sealed class BarDrawSingleData(byte type, byte times_type, int heroprotoid, bool isnew)
{
    public byte p_type => type;
    public byte p_times_type => times_type;
    public int p_hero_protoid => heroprotoid;
    public bool p_isnew => isnew;

    public BarDrawSingleData(BarDrawFromType type, int heroprotoid, bool isnew) : this((byte)type, (byte)BarDrawTimesType.ONE, heroprotoid, isnew) { }

    public bool GetIsSingleDraw() => p_times_type == (byte)BarDrawTimesType.ONE;
}
