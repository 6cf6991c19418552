/*
 * Holds what the server last reported about one guild member. The constructor fixes the role id
 * and leaves the rest to UpdateData, which also takes later reports.
 */
namespace Client;

public sealed class GuildMemberData
{
    public GuildMemberData(g_member_info info)
    {
        p_roleId = info.roleid;
        p_roleinfo = info.role;
        UpdateData(info);
    }

    public long p_roleId { get; }
    public display_role p_roleinfo { get; private set; }
    public int p_position { get; private set; }
    public int p_score { get; private set; }
    public int p_scoretoday { get; private set; }

    /// <summary>
    /// Does not compare role ids, so the caller must pass a report about the same member.
    /// </summary>
    public void UpdateData(g_member_info info)
    {
        p_roleinfo = info.role;
        p_position = info.position;
        p_score = info.score;
        p_scoretoday = info.score_today;
    }
}
