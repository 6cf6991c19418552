/*
 * Records how often the player has bought each article in the guild's shop. GuildManager feeds it
 * from server messages: a full list replaces all records, while single messages add or change one.
 */
namespace Client;

public sealed class GuildMallData
{
    public List<GuildMallBoughtVo> p_bought_list { get; } = [];

    public void InitData(guild_mall_init_s2c msg) => _initData(msg.list);
    public void ReInitData(guild_mall_reinit_s2c msg) => InitData(msg);
    public void ClearBought() => p_bought_list.Clear();
    public void AddBought(g_mall_bought bought) => p_bought_list.Add(new GuildMallBoughtVo(bought));

    public void UpdateBought(g_mall_bought bought)
    {
        // Changes existing records only. An id without a record is ignored, not added.
        foreach (var each in p_bought_list.Where(each => each.p_id == bought.id)) each.UpdateBought(bought);
    }

    /// <summary>
    /// An article without a record counts as bought 0 times.
    /// </summary>
    public int GetHadBoughtTimes(int mallId) => p_bought_list.Find(bought => bought.p_id == mallId)?.p_bought_times ?? 0;

    void _initData(g_mall_bought[] bought_list)
    {
        p_bought_list.Clear();
        foreach (var bought in bought_list) AddBought(bought);
    }
}

public sealed class GuildMallBoughtVo(g_mall_bought msg)
{
    public int p_id { get; } = msg.id;
    public int p_bought_times { get; private set; } = msg.bought_times;

    public void UpdateBought(g_mall_bought msg) => p_bought_times = msg.bought_times;
}
