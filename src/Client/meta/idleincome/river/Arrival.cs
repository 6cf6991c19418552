namespace Client;

/// <summary>A boat that is due to arrive, or to leave for the first time.</summary>
public abstract class Arrival
{
    /// <summary>Whether the boat leaves for the first time and has no rewards yet.</summary>
    public bool p_isfirstgoout;
    /// <summary>For a boat that arrives, the second of the server's hour. For one that leaves, the Unix time.</summary>
    public int p_second;
    public List<rw> p_rewards = [];
    /// <summary>The second of the hour in which the boat was added to the log.</summary>
    public int p_cursecond;

    public bool IsFirstGoOut => p_isfirstgoout;

    /// <summary>The seconds until the boat arrives or leaves. Negative afterwards.</summary>
    internal int SecondsLeft => p_second - (p_isfirstgoout ? ServerDataTimeManager.Instance.getCurrentTimeStamp() : ServerDataTimeManager.Instance.getCurrentSecond());

    public void RecordCreateCellTime() => p_cursecond = ServerDataTimeManager.Instance.getCurrentSecond();

    /// <summary>Returns the next boat of this hour. The list must be in the server's order.</summary>
    internal static T? Next<T>(List<T> arrivals) where T : Arrival
    {
        var now = ServerDataTimeManager.Instance.getCurrentSecond();
        return arrivals.Find(arrival => arrival.p_second > now);
    }
}
