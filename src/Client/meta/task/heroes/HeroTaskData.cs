namespace Client;

public sealed class HeroTaskData
{
    readonly List<HeroTaskVo> m_list = [];

    /// <summary>Whether the server has announced a new request. Only scripts use this.</summary>
    public bool m_hasnew { get; private set; }

    public void initData(hero_time_q[] records, bool hasnew)
    {
        m_hasnew = hasnew;
        m_list.Refill(records.Select(static record => new HeroTaskVo(record)));
    }

    public void updateData(hero_time_q record)
    {
        if (getHeroTaskDataById(record.heroid) is { } known) known.UpdateData(record);
        else m_list.Add(new HeroTaskVo(record));
    }

    public void Remove(long heroid) => m_list.RemoveAll(task => task.p_heroid == heroid);

    public List<HeroTaskVo> getHeroTaskData() => m_list;

    public HeroTaskVo? getHeroTaskDataById(long heroid) => m_list.Find(task => task.p_heroid == heroid);
}

public sealed class HeroTaskVo
{
    public long p_heroid;
    public int p_taskprotoid, p_curvalue;
    /// <summary>The time when the task's time limit started, in Unix seconds.</summary>
    public int p_start_timestamp;
    /// <summary>The time when the task ended, in Unix seconds. 0 if the task has not ended yet.</summary>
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

    /// <summary>Whether the request was finished within its time limit. A request that is finished exactly at the limit is too late.</summary>
    public bool IsInTime => p_finish_timestamp - p_start_timestamp < Limit;

    int Limit => p_protodate?.limittime ?? 0;

    public void UpdateData(hero_time_q record)
    {
        p_taskprotoid = record.protoid;
        p_accepttag = record.accept_tag != 0;
        p_curvalue = record.cur_value;
        (p_start_timestamp, p_finish_timestamp) = (record.start_timestamp, record.finish_timestamp);
        p_protodate = quest_proto.Instance.FindById(record.protoid);
    }

    public string getLimitTime()
    {
        var clock = ServerDataTimeManager.Instance;
        return clock.getDateTimeStr(IsOver ? 0 : Math.Max(Limit + p_start_timestamp - clock.getCurrentTimeStamp(), 0));
    }
}
