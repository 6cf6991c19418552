namespace Client;

public enum GiftType { NORMALGIFT = 0, LEVELGIFT = 1, LIMITGIFT = 2, TIME = 3 }

/// <summary>A pack in the shop's list.</summary>
public sealed class GiftVo(int id, GiftType malltype, int left_sec, int goldTimes)
{
    const int LongestClock = 86400;

    public GiftVo(t_r_package pack) : this(pack.chargeid, GiftType.TIME, pack.end_timestamp, pack.bought_times) { }

    /// <summary>The charge ID, the level or the ID of the shop item, depending on the type.</summary>
    public int p_chargeid { get; } = id;
    public GiftType p_malltype { get; } = malltype;
    /// <summary>For time-limited packs, the timestamp when they expire.</summary>
    public int p_leftsec { get; private set; } = left_sec;
    public int p_goldTimes { get; private set; } = goldTimes;
    /// <summary>For level packs: 0 if the level has not been reached, 1 if the pack can be bought, 2 if it was bought.</summary>
    public int p_canreward { get; init; }

    /// <summary>Whether the pack has expired. It can still be bought in the second in which its time ends.</summary>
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
