namespace Client;

// What a robot may be made of.
public sealed partial class BuildManager
{
    const int LowestAmount = 100;
    const int HighestAmount = 999;

    public int getMinResource() => LowestAmount;
    public int getMaxResource() => HighestAmount;

    /// <summary>What the player last put into a robot of a resource. Nobody has made one yet.</summary>
    public int getResource(int resourceType) => LowestAmount;
}
