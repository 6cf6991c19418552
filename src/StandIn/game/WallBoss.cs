namespace StandIn;

/// <summary>The big ones that stand before walls now, by the role whose wall it is. That is also their number.</summary>
public sealed class Walls
{
    public SortedDictionary<long, WallBoss> Bosses = [];
}

public sealed class WallBoss
{
    public long Finder;
    /// <summary>A row of zombie_boss_proto.</summary>
    public int Row;
    public int Came;
    public long Health, Most;
    public List<WallFighter> Fighters = [];
    public bool IsHelped;
    /// <summary>Neighbours on their way, by the time at which they arrive.</summary>
    public SortedDictionary<int, long> OnTheWay = [];
    /// <summary>Whose windows show it.</summary>
    public SortedSet<long> Onlookers = [];

    public bool IsKilled => Health == 0;

    public zombie_boss ToWire() => new(Finder, Row, Health, Came);
}

public sealed class WallFighter
{
    public long Role;
    public int Fights;
    public long Damage;
    public bool IsFighting;
    /// <summary>What the fights have brought so far.</summary>
    public int Power;
}

/// <summary>What a role has to do with bosses.</summary>
public sealed class BossHunt
{
    /// <summary>Before whose wall the role fights, and since when that boss is there.</summary>
    public long Wall;
    public int Came;
    public List<long> LastTeam = [];
    /// <summary>Rewards that wait to be claimed, by boss.</summary>
    public SortedDictionary<long, BossPrize> Prizes = [];
}

public sealed class BossPrize
{
    /// <summary>Until when it lies there.</summary>
    public int Until;
    public rw[] Things = [];
}

/// <summary>What a role has done against bosses on one day.</summary>
public sealed class BossDay
{
    public int Fights;
    /// <summary>The role has looked who calls.</summary>
    public bool HasLooked;
}
