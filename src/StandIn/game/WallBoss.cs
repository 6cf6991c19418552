namespace StandIn;

/// <summary>The current bosses, by the ID of the role whose wall they attack. That ID also identifies the boss.</summary>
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
    /// <summary>Simulated players who are coming to help, by the time of their arrival.</summary>
    public SortedDictionary<int, long> OnTheWay = [];
    /// <summary>Roles whose clients show the boss.</summary>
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
    /// <summary>The Power that the player has earned in these fights.</summary>
    public int Power;
}

/// <summary>A role's fights against bosses.</summary>
public sealed class BossHunt
{
    /// <summary>The boss that the role is fighting: the owner of the wall, and when the boss came.</summary>
    public long Wall;
    public int Came;
    public List<long> LastTeam = [];
    /// <summary>Unclaimed rewards, by boss.</summary>
    public SortedDictionary<long, BossPrize> Prizes = [];
}

public sealed class BossPrize
{
    /// <summary>When the rewards are sent by mail, in Unix seconds.</summary>
    public int Until;
    public rw[] Things = [];
}

/// <summary>A role's fights against bosses on one day.</summary>
public sealed class BossDay
{
    public int Fights;
    /// <summary>Whether the player has looked at the latest calls for help.</summary>
    public bool HasLooked;
}
