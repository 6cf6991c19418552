namespace Client;

/// <summary>Something that explorers carry until they are home.</summary>
public sealed class ExploreStuffVo(explore_stuff stuff)
{
    public byte p_id = stuff.id;
    public int p_stuff_id = stuff.stuff_id;
    public short p_points = stuff.points;
    public byte p_level = stuff.level;
}
