namespace StandIn;

/// <summary>The bosses that are currently at players' walls. Each boss is identified by the ID of the role whose wall it attacks.</summary>
public sealed class Walls
{
    public SortedDictionary<long, WallBoss> Bosses = [];
}

public sealed class WallBoss
{
    public long Finder;
    /// <summary>The ID of the boss's row in zombie_boss_proto.</summary>
    public int Row;
    public int Came;
    public long Health, Most;
    public List<WallFighter> Fighters = [];
    public bool IsHelped;
    /// <summary>Simulated players who will arrive to help, by arrival time.</summary>
    public SortedDictionary<int, long> OnTheWay = [];
    /// <summary>The IDs of roles whose clients currently show the boss.</summary>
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
    /// <summary>The amount of Power, a resource, that the player has earned by fighting this boss. It is limited for each boss.</summary>
    public int Power;
}

public sealed class BossHunt
{
    /// <summary>Wall and Came identify the boss that the role is fighting: the ID of the wall's owner, and the time when the boss appeared.</summary>
    public long Wall;
    public int Came;
    public List<long> LastTeam = [];
    public SortedDictionary<long, BossPrize> Prizes = [];
}

public sealed class BossPrize
{
    /// <summary>The time when unclaimed rewards are sent by mail, in Unix seconds.</summary>
    public int Until;
    public rw[] Things = [];
}

public sealed class BossDay
{
    public int Fights;
    /// <summary>Whether the player has seen the latest calls for help. The client shows a badge while this is false.</summary>
    public bool HasLooked;
}
