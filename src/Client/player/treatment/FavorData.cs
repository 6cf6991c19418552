namespace Client;

/// <summary>Stores how much each hero trusts the player. Updates for heroes without a record are ignored.</summary>
public sealed class FavorData
{
    readonly List<hero_intimacy> m_list = [];

    public void initData(hero_intimacy[] list)
    {
        m_list.Clear();
        m_list.AddRange(list);
    }

    public void addData(hero_intimacy[] list) => m_list.AddRange(list);

    /// <summary>Returns the hero's trust record. If there are several, returns the oldest one.</summary>
    public hero_intimacy? getDataById(long id) => m_list.Find(favor => favor.heroid == id);

    /// <returns>The hero's previous trust points.</returns>
    public int UpdateFavor(long heroid, int intimacy)
    {
        if (getDataById(heroid) is not { } favor) return intimacy;
        var before = favor.intimacy;
        favor.intimacy = intimacy;
        return before;
    }

    public void UpdateLevel(long heroid, int level, byte state, int value, int intimacy, int arg)
    {
        if (getDataById(heroid) is not { } favor) return;
        (favor.level, favor.intimacy) = (level, intimacy);
        UpdateState(heroid, state, arg, value);
    }

    public void UpdateState(long heroid, byte state, int arg, int value)
    {
        if (getDataById(heroid) is { } favor)
        {
            favor.state = state;
            favor.arg = arg;
            favor.value = value;
        }
    }

    public void UpdatePrograss(long heroid, int value) => getDataById(heroid)?.value = value;

    public void UpdateGiftTime(long heroid, int day_gift_times) => getDataById(heroid)?.day_gift_times = day_gift_times;
}
