using ZombieStage = Client.ZombieDefine.ZombieStage;

namespace StandIn;

/// <summary>The latest siege of a role's town, from the alarm to its end.</summary>
public sealed class NightWatch
{
    /// <summary>Day is the day of the latest siege. Due is the earliest time for the next one, in Unix seconds.</summary>
    public int Day, Due;
    public ZombieStage Stage = ZombieStage.NULL;
    /// <summary>The time when the current stage began, in Unix seconds.</summary>
    public int Since;
    /// <summary>Moved is the time up to which the zombies' moves were calculated. Seen is the time of the role's last request.</summary>
    public int Moved, Seen;
    public bool IsGuarded;

    /// <summary>The tiles where zombies appear.</summary>
    public List<int> Gates = [];
    public List<Walker> Walkers = [];
    /// <summary>
    /// Come is the number of zombies that have appeared. Gone is the number of zombies that the player has removed, including exhausted ones.
    /// </summary>
    public int Come, Gone;
    /// <summary>The IDs of turrets that have already fired. Each can fire only once in a siege.</summary>
    public List<int> Jammed = [];
    public int Progress;
    public int LastBomb;
    /// <summary>
    /// Won contains the rewards of this siege so far, by resource. Tidied is the number of exhausted zombies that the player has removed.
    /// </summary>
    public SortedDictionary<int, int> Won = [];
    public int Tidied;

    public bool Runs => Stage is ZombieStage.ALERT or ZombieStage.PREPARE or ZombieStage.REGIST;

    public rw[] Rewards => [.. Won.Select(static reward => new rw(reward.Key, reward.Value, 0))];
}

/// <summary>A zombie in a town.</summary>
public sealed class Walker
{
    public int Id;
    /// <summary>The zombie's type: the ID of a row in zombie_proto.</summary>
    public int Kind;
    public int At;
    public ZombieDefine.Status Status = ZombieDefine.Status.IDLE;
    /// <summary>
    /// Building is the ID of the building that the zombie attacks. Blows is the number of times that the zombie has hit any building.
    /// </summary>
    public int Building, Blows;

    public bool IsWeak => Status == ZombieDefine.Status.WAKE;

    public zombie ToWire() => new(Id, Kind, At, 1, (byte)Status, Building);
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
        if (building.StockSince == 0) return;
        building.StockSince = Game.Now;
        Send(new building_update_collect_start_timestamp_s2c(building.Id, Game.Now));
    }
}
