namespace Client;

/// <summary>A hero's request, running or finished.</summary>
public sealed class HeroTaskVo
{
    public long p_heroid;
    public int p_taskprotoid, p_curvalue;
    /// <summary>The start of the time limit.</summary>
    public int p_start_timestamp;
    /// <summary>The time when the request ended. 0 until then.</summary>
    public int p_finish_timestamp;
    public bool p_accepttag;
    public quest_protoItem? p_protodate;

    public HeroTaskVo(hero_time_q record)
    {
        p_heroid = record.heroid;
        UpdateData(record);
    }

    public bool IsOver => p_finish_timestamp != 0;

    public bool IsRunning => p_accepttag && !IsOver;

    /// <summary>Whether the request was finished before its time limit. Finishing exactly at the limit is too late.</summary>
    public bool IsInTime => p_finish_timestamp - p_start_timestamp < Limit;

    int Limit => p_protodate?.limittime ?? 0;

    public void UpdateData(hero_time_q record)
    {
        (p_taskprotoid, p_accepttag, p_curvalue) = (record.protoid, record.accept_tag != 0, record.cur_value);
        (p_start_timestamp, p_finish_timestamp) = (record.start_timestamp, record.finish_timestamp);
        p_protodate = quest_proto.Instance.FindById(record.protoid);
    }

    /// <summary>Returns the remaining time as text.</summary>
    public string getLimitTime()
    {
        var clock = ServerDataTimeManager.Instance;
        return clock.getDateTimeStr(IsOver ? 0 : Math.Max(Limit + p_start_timestamp - clock.getCurrentTimeStamp(), 0));
    }
}
