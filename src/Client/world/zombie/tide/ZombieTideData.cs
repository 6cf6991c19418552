namespace Client;

/// <summary>The latest data from the servers about the zombie attacks on the player's town.</summary>
public sealed class ZombieTideData
{
    /// <summary>The strength of the next attack, an ID in zombie_tide_degree_proto.</summary>
    public int p_degree { get; private set; }
    /// <summary>
    /// The progress towards the next attack, or null if no attack is expected. Updates replace the object, so that the main screen can compare the
    /// old progress with the new one.
    /// </summary>
    public zombie_tide_danger? p_danger { get; private set; }
    /// <summary>The number of groups in the last attack.</summary>
    public int p_zombie_count { get; private set; }
    public List<ZombieTideRemainsPointVo> p_remains { get; } = [];
    public int p_resist_times { get; private set; }
    public int p_perfect_times { get; private set; }

    public void InitData(zombie_tide_init_s2c msg) => _initData(msg.degree, msg.danger, msg.zombie_count, msg.remains, msg.resist_times, msg.perfect_times);
    public void ReInitData(zombie_tide_reinit_s2c msg) => InitData(msg);
    public void UpdateDegree(int degree, zombie_tide_danger danger)
    {
        p_degree = degree;
        UpdateDanger(danger);
    }

    /// <summary>Stores null in stage 0, in which no attack is expected yet.</summary>
    public void UpdateDanger(zombie_tide_danger danger) => p_danger = danger.stage == 0 ? null : danger;

    public void UpdateResistTimes(int resist_times, int perfect_times) => (p_resist_times, p_perfect_times) = (resist_times, perfect_times);

    public void AddZobieTideComing(int zombie_count, zombie_tide_remains_point[] remains)
    {
        p_zombie_count = zombie_count;
        p_remains.Clear();
        p_remains.AddRange(remains.Select(static point => new ZombieTideRemainsPointVo(point)));
    }

    public void UpdateRemains(zombie_tide_remains_point data) => p_remains.Find(point => point.p_id == data.id)?.UpdateData(data);

    public void DeleteRemains(int id)
    {
        if (p_remains.FindIndex(point => point.p_id == id) is >= 0 and var index) p_remains.RemoveAt(index);
    }

    void _initData(int degree, zombie_tide_danger danger, int zombie_count, zombie_tide_remains_point[] remains, int resist_times, int perfect_times)
    {
        UpdateDegree(degree, danger);
        AddZobieTideComing(zombie_count, remains);
        UpdateResistTimes(resist_times, perfect_times);
    }
}
