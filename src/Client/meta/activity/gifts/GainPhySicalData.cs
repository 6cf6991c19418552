namespace Client;

/// <summary>The meals that can be claimed, and the period in which meals give double stamina.</summary>
public sealed class GainPhySicalData
{
    const byte Double = 2;

    byte[] m_pending_list = [];
    int m_startTime, m_endTime;

    public byte[] pending_list
    {
        get => m_pending_list;
        set
        {
            m_pending_list = value;
            Event.UPDATE_GAINPHYSICAL.Publish();
            ActivityManager.Instance.UpdateActivityTips((int)ActivityDefine.ActivityId.GAINPHYSICAL);
        }
    }

    public void initData(byte[] pending, int act_start_timestamp, int act_end_timestamp)
    {
        (m_startTime, m_endTime) = (act_start_timestamp, act_end_timestamp);
        pending_list = pending;
    }

    public void UpdatePendList(byte[] pending) => pending_list = pending;
    public void UpdateDateTime(gas_update_act_start_end_timestamp_s2c msg) => (m_startTime, m_endTime) = (msg.act_start_timestamp, msg.act_end_timestamp);

    public bool getHadGainPhysical() => getGainPhysicalCount() > 0;
    public int getGainPhysicalCount() => m_pending_list.Length;
    public int getGainPhysicalValue(int index) => m_pending_list[index];
    public bool IsDouble(int index) => getGainPhysicalValue(index) == Double;

    /// <summary>Whether a meal at the given time is double. Always false before the double period has started.</summary>
    public bool getGainPhysicalDouble(int timestamp) => IsWithin(ServerDataTimeManager.Instance.getCurrentTimeStamp()) && IsWithin(timestamp);

    bool IsWithin(int time) => time >= m_startTime && time <= m_endTime;

    public string getTimeDetail() => Text("GAINPHYSICAL_DURATIONTIME_STR", ServerDataTimeManager.Instance.formatTime("yyyy.MM.dd", m_startTime),
        ServerDataTimeManager.Instance.formatTime("yyyy.MM.dd", m_endTime));
}
