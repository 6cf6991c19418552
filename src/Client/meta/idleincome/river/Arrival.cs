namespace Client;

/// <summary>A boat that is to come, or to go out for the first time.</summary>
public abstract class Arrival
{
    /// <summary>Whether somebody new goes out, who brings nothing yet.</summary>
    public bool p_isfirstgoout;
    /// <summary>Of a boat that comes, the second of the servers' hour; of one that goes out, their Unix time.</summary>
    public int p_second;
    public List<rw> p_rewards = [];
    /// <summary>The second of the hour in which it was last written down.</summary>
    public int p_cursecond;

    public bool IsFirstGoOut => p_isfirstgoout;

    /// <summary>Seconds until it happens; less than nothing afterwards.</summary>
    internal int SecondsLeft => p_second - (p_isfirstgoout ? ServerDataTimeManager.Instance.getCurrentTimeStamp() : ServerDataTimeManager.Instance.getCurrentSecond());

    public void RecordCreateCellTime() => p_cursecond = ServerDataTimeManager.Instance.getCurrentSecond();

    /// <summary>The next one of this hour, in the servers' order.</summary>
    internal static T? Next<T>(List<T> arrivals) where T : Arrival
    {
        var now = ServerDataTimeManager.Instance.getCurrentSecond();
        return arrivals.Find(arrival => arrival.p_second > now);
    }
}
