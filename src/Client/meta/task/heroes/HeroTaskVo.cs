namespace Client;

/// <summary>What one hero asks for, or what has come of it.</summary>
public sealed class HeroTaskVo
{
    public long p_heroid;
    public int p_taskprotoid, p_curvalue;
    /// <summary>The time runs from here on.</summary>
    public int p_start_timestamp;
    /// <summary>0 while it is not over.</summary>
    public int p_finish_timestamp;
    /// <summary>The player has agreed to help.</summary>
    public bool p_accepttag;
    public quest_protoItem? p_protodate;

    public HeroTaskVo(hero_time_q record)
    {
        p_heroid = record.heroid;
        UpdateData(record);
    }

    public bool IsOver => p_finish_timestamp != 0;

    public bool IsRunning => p_accepttag && !IsOver;

    /// <summary>Whoever is ready in the last second is late.</summary>
    public bool IsInTime => p_finish_timestamp - p_start_timestamp < Limit;

    int Limit => p_protodate?.limittime ?? 0;

    public void UpdateData(hero_time_q record)
    {
        (p_taskprotoid, p_accepttag, p_curvalue) = (record.protoid, record.accept_tag != 0, record.cur_value);
        (p_start_timestamp, p_finish_timestamp) = (record.start_timestamp, record.finish_timestamp);
        p_protodate = quest_proto.Instance.FindById(record.protoid);
    }

    /// <summary>The time that is left, in words.</summary>
    public string getLimitTime()
    {
        var clock = ServerDataTimeManager.Instance;
        return clock.getDateTimeStr(IsOver ? 0 : Math.Max(Limit + p_start_timestamp - clock.getCurrentTimeStamp(), 0));
    }
}
