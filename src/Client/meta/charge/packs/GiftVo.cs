namespace Client;

public enum GiftType { NORMALGIFT = 0, LEVELGIFT = 1, LIMITGIFT = 2, TIME = 3 }

/// <summary>A pack as the shop lists it.</summary>
public sealed class GiftVo(int id, GiftType malltype, int left_sec, int goldTimes)
{
    const int LongestClock = 86400;

    public GiftVo(t_r_package pack) : this(pack.chargeid, GiftType.TIME, pack.end_timestamp, pack.bought_times) { }

    /// <summary>What is charged for, the level, or the good of the shop, by kind.</summary>
    public int p_chargeid { get; } = id;
    public GiftType p_malltype { get; } = malltype;
    /// <summary>When a pack that is there for a while goes.</summary>
    public int p_leftsec { get; private set; } = left_sec;
    /// <summary>How often it was bought.</summary>
    public int p_goldTimes { get; private set; } = goldTimes;
    /// <summary>Of a pack for a level: 0 that is still ahead, 1 it can be bought, 2 it was.</summary>
    public int p_canreward { get; init; }

    /// <summary>It can be had until the very second in which it ends.</summary>
    public bool IsOver => p_malltype == GiftType.TIME && p_leftsec < Now;

    static int Now => ServerDataTimeManager.Instance.getCurrentTimeStamp();

    public void UpdateGiftVo(g_p_data data) => (p_leftsec, p_goldTimes) = (data.left_sec, data.bought_times);
    public void UpdateData(t_r_package data) => (p_goldTimes, p_leftsec) = (data.bought_times, data.end_timestamp);

    public string getLeftStr()
    {
        var left = Math.Max(0, p_leftsec - Now);
        return left <= LongestClock ? TimeUtils.formatTime(left) : Text("TIMEPACKET_LEFTTIME_STR", Text("COMMON_DAY_STR", left / LongestClock).Trim());
    }
}
