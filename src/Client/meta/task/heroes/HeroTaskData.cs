namespace Client;

/// <summary>The heroes' requests, one per hero.</summary>
public sealed class HeroTaskData
{
    readonly List<HeroTaskVo> m_list = [];

    /// <summary>Only scripts use this. The server sends whether there is a new request.</summary>
    public bool m_hasnew { get; private set; }

    public void initData(hero_time_q[] records, bool hasnew)
    {
        m_hasnew = hasnew;
        m_list.Clear();
        m_list.AddRange(records.Select(static record => new HeroTaskVo(record)));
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
