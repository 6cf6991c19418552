namespace Client;

/// <summary>A player's comment on a hero, formatted for the window.</summary>
public sealed class AppraiseData(hero_assess_content content)
{
    public long p_id = content.id;
    public display_role p_role = content.role;
    public string p_content = content.content;
    public string p_time = ServerDataTimeManager.Instance.formatTime("yyyy-MM-dd", content.publish_timestamp);
    public int p_like_times = content.like_times;
    public byte p_liked_tag = content.liked_tag;
}

// Players' comments on heroes. Only the number of the player's own comments is stored here. The comments themselves are stored in the window.
public sealed partial class HeroInfoManager
{
    readonly List<hero_assess_times> m_assesslist = [];

    /// <summary>Returns how many comments on a hero the player has published since the servers last reset the count.</summary>
    public int getsendtimes(int protoid) => m_assesslist.Find(each => each.hero_protoid == protoid)?.times ?? 0;

    /// <param name="index">1 for the most liked comments first, 2 for the latest first.</param>
    public void send_hero_assess_query_c2s(int protoid, int index) => HeroInfoPacket.send_hero_assess_query_c2s(protoid, (byte)index);

    public void recv_hero_assess_init_s2c(hero_assess_init_s2c msg)
    {
        m_assesslist.Clear();
        m_assesslist.AddRange(msg.assess_times_list);
    }

    public void recv_hero_assess_info_s2c(hero_assess_info_s2c msg) =>
        Event.APPRAISE_INFOLIST.Publish(msg.content_list);

    public void recv_hero_assess_more_info_s2c(hero_assess_more_info_s2c msg) =>
        Event.APPRAISE_APPENDLIST.Publish(msg.content_list);

    public void recv_hero_assess_publish_success_s2c(hero_assess_publish_success_s2c msg)
    {
        Notify("APPRAISE_PUBLISHSUC_STR");
        Event.APPRAISE_MYSELFAPPEND.Publish(msg.data);
    }

    public void recv_hero_assess_like_success_s2c(hero_assess_like_success_s2c msg)
    {
        Event.APPRAISE_UPDATELIKETAG.Publish(msg.id);
        Notify("APPRAISE_LIKESUC_STR");
    }

    public void recv_hero_assess_times_update_s2c(hero_assess_times_update_s2c msg)
    {
        if (m_assesslist.Find(each => each.hero_protoid == msg.data.hero_protoid) is { } known) known.times = msg.data.times;
        else m_assesslist.Add(msg.data);
    }

    public void recv_hero_assess_times_clear_s2c(hero_assess_times_clear_s2c msg) => m_assesslist.Clear();
}
