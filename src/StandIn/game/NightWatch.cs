using ZombieStage = Client.ZombieDefine.ZombieStage;

namespace StandIn;

/// <summary>The siege of a role's town: the latest one, from its alarm to its end.</summary>
public sealed class NightWatch
{
    /// <summary>The day of the latest siege, and when the next one may begin.</summary>
    public int Day, Due;
    public ZombieStage Stage = ZombieStage.NULL;
    /// <summary>When the stage began.</summary>
    public int Since;
    /// <summary>Until when the walkers have moved, and when the role has last heard of them.</summary>
    public int Moved, Seen;
    /// <summary>The captain stands guard.</summary>
    public bool IsGuarded;

    /// <summary>Tiles from which they come.</summary>
    public List<int> Gates = [];
    public List<Walker> Walkers = [];
    /// <summary>How many have come, and how many have been sent home.</summary>
    public int Come, Gone;
    /// <summary>Turrets that have had their shot.</summary>
    public List<int> Jammed = [];
    public int Progress;
    public int LastBomb;
    /// <summary>What it has brought so far, and how many who were worn out have left something.</summary>
    public SortedDictionary<int, int> Won = [];
    public int Tidied;

    public bool Runs => Stage is ZombieStage.ALERT or ZombieStage.PREPARE or ZombieStage.REGIST;

    public rw[] Rewards => [.. Won.Select(static reward => new rw(reward.Key, reward.Value, 0))];
}

/// <summary>A zombie in a town.</summary>
public sealed class Walker
{
    public int Id;
    /// <summary>A row of zombie_proto.</summary>
    public int Kind;
    public int At;
    public ZombieDefine.Status Status = ZombieDefine.Status.IDLE;
    /// <summary>The building that it hammers at, and how often it has done so.</summary>
    public int Building, Blows;

    public bool IsWeak => Status == ZombieDefine.Status.WAKE;

    public zombie ToWire() => new(Id, Kind, At, 1, (byte)Status, Building);
}

public sealed partial class Role
{
    /// <summary>The town is under attack: it stays as it is.</summary>
    public bool IsBesieged => State<NightWatch>().Stage == ZombieStage.REGIST;

    /// <summary>A number of the siege's rules.</summary>
    public int SiegeNumber(string key) => Game.Table<zombie_common_proto>().Find(key)?.value ?? 0;

    /// <summary>What a building bears less than when it was new.</summary>
    public int DamageOf(TownBuilding building) => Math.Max(0, EffectOf(building, Durability) - building.Endurance);

    /// <summary>A building bears as much as when it was new, or so much more. One that was broken works on once it is whole.</summary>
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
        if (building.StockSince == 0) return;
        building.StockSince = Game.Now;
        Send(new building_update_collect_start_timestamp_s2c(building.Id, Game.Now));
    }
}
