using ZombieStage = Shared.ZombieDefine.ZombieStage;

namespace StandIn;

/// <summary>The latest siege of a role's town, from the alarm to its end.</summary>
public sealed class NightWatch
{
    [JsonPropertyName("Day")] public int LastSiegeDay;
    /// <summary>The earliest time for the next siege, in Unix seconds.</summary>
    [JsonPropertyName("Due")] public int NextSiegeTime;
    public ZombieStage Stage = ZombieStage.NULL;
    [JsonPropertyName("Since")] public int StageStartTime;
    /// <summary>The time up to which the zombies' moves were calculated.</summary>
    [JsonPropertyName("Moved")] public int LastMoveTime;
    [JsonPropertyName("Seen")] public int LastRequestTime;
    public bool IsGuarded;

    [JsonPropertyName("Gates")] public List<int> SpawnTiles = [];
    [JsonPropertyName("Walkers")] public List<Zombie> Zombies = [];
    [JsonPropertyName("Come")] public int ZombiesAppeared;
    /// <summary>The number of zombies that the player has removed, both active and exhausted ones.</summary>
    [JsonPropertyName("Gone")] public int ZombiesRemoved;
    /// <summary>The IDs of turrets that have already fired. Each can fire only once in a siege.</summary>
    [JsonPropertyName("Jammed")] public List<int> FiredTurrets = [];
    public int Progress;
    public int LastBomb;
    /// <summary>The rewards of this siege so far, by resource.</summary>
    [JsonPropertyName("Won")] public SortedDictionary<int, int> RewardCounts = [];
    [JsonPropertyName("Tidied")] public int ExhaustedZombiesRemoved;

    [JsonPropertyName("Runs")] public bool IsRunning => Stage is ZombieStage.ALERT or ZombieStage.PREPARE or ZombieStage.REGIST;

    public rw[] Rewards => [.. RewardCounts.Select(static reward => new rw(reward.Key, reward.Value, 0))];
}

/// <summary>A zombie in a town.</summary>
public sealed class Zombie
{
    public int Id;
    /// <summary>The zombie's type: the ID of a row in zombie_proto.</summary>
    public int Kind;
    [JsonPropertyName("At")] public int Tile;
    public ZombieDefine.Status Status = ZombieDefine.Status.IDLE;
    [JsonPropertyName("Building")] public int TargetBuilding;
    /// <summary>The number of times that the zombie has hit any building.</summary>
    [JsonPropertyName("Blows")] public int HitCount;

    [JsonPropertyName("IsWeak")] public bool IsExhausted => Status == ZombieDefine.Status.WAKE;

    public zombie ToWire() => new(Id, Kind, Tile, 1, (byte)Status, TargetBuilding);
}

public sealed partial class Role
{
    /// <summary>Whether zombies are attacking the town. Until the fight is over, the player cannot change the town.</summary>
    public bool IsBesieged => State<NightWatch>().Stage == ZombieStage.REGIST;

    public int SiegeSetting(string key) => Game.Table<zombie_common_proto>().Find(key)?.value ?? 0;

    public int DamageOf(TownBuilding building) => Math.Max(0, EffectOf(building, Durability) - building.Endurance);

    /// <summary>Repairs a building. If it is out of order, it works again once it is fully repaired.</summary>
    /// <param name="max">The maximum amount of durability to restore.</param>
    public void Mend(TownBuilding building, int max = int.MaxValue)
    {
        if (Math.Min(max, DamageOf(building)) is > 0 and var mended)
        {
            building.Endurance += mended;
            Send(new building_update_endurance_s2c(building.Id, building.Endurance));
        }
        if (building.Fault == 0 || DamageOf(building) > 0) return;
        building.Fault = 0;
        Send(new building_update_fault_s2c(building.Id, 0));
        if (building.ProductionStartTime == 0) return;
        building.ProductionStartTime = Game.Now;
        Send(new building_update_collect_start_timestamp_s2c(building.Id, Game.Now));
    }
}
