namespace Client;

/// <summary>The tabs of the bag.</summary>
public enum ItemTabType
{
    Item = 0,
    Resource = 1,
    Circuit = 2,
    Robot = 3,
    /// <summary>Amulets.</summary>
    HuShenfu = 4,
}
