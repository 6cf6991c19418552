/*
 * Stores the counts that CampInteractiveManager compares with its limits, copied from the server's
 * messages and never counted up here.
 */
namespace Client;

/// <summary>How often the player has talked to heroes in the town, as counted by the server.</summary>
public sealed class CampInteractiveData
{
    public int p_today_times { get; private set; }
    public byte p_times_in_period { get; private set; }
    public List<long> p_heroids_in_period { get; } = [];

    public void InitData(camp_interactive_init_s2c msg) => _initData(msg.today_times, msg.times_in_period, msg.heroids_in_period);
    public void ReInitData(camp_interactive_reinit_s2c msg) => InitData(msg);
    public void UpdateTimesInperiod(byte times) => p_times_in_period = times;
    public void UpdateTodayTimes(int times) => p_today_times = times;

    /// <summary>
    /// Replaces the whole list in place instead of adding to it. After an empty array, no hero is
    /// excluded for having talked in this period.
    /// </summary>
    public void UpdateHeroIdsInperiod(long[] heroids)
    {
        p_heroids_in_period.Clear();
        p_heroids_in_period.AddRange(heroids);
    }

    void _initData(int today, byte period, long[] heroids)
    {
        (p_today_times, p_times_in_period) = (today, period);
        UpdateHeroIdsInperiod(heroids);
    }
}
