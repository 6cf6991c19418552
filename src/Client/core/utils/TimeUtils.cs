namespace Client;

/// <summary>The client's clocks and its time texts.</summary>
public static class TimeUtils
{
    static readonly DateTime timeStamp = DateTime.UnixEpoch;

    /// <summary>Whole Unix seconds of the device's clock.</summary>
    public static int GetTime() => (int)(DateTime.UtcNow - timeStamp).TotalSeconds;

    /// <summary>Milliseconds since the app started, in real or in game time. The count wraps after 24 days; differences stay right.</summary>
    public static int GetTimeStampMS(bool isreal)
    {
        var clock = World.Current.Clock;
        return unchecked((int)(long)((isreal ? clock.RealTime : clock.Time) * 1000));
    }
}
