using static Client.Event;

namespace Client;

/// <summary>Stores whether the player has asked the guild for a donation today.</summary>
public sealed class DonateData
{
    bool m_issue;

    public bool getIsIssue() => m_issue;
    public void setIsIssue(bool issue) => m_issue = issue;
}

/// <summary>
/// Manages the wishes of guild members and their donations to each other. The lists of wishes and donations are stored in the windows that show them,
/// not here.
/// </summary>
public sealed partial class DonateManager : BaseManager<DonateManager>
{
    readonly DonateData m_data = new();

    public DonateManager()
    {
        regist<DonateWnd>(WndNameDefine.GUILD_DONATELIST_WND);
        regist<DonateApplyWnd>(WndNameDefine.GUILD_DONATEAPPLY_WND);
        regist<DonateLogWnd>(WndNameDefine.GUILD_DONATELOG_WND);
    }

    public bool getIsIssue() => m_data.getIsIssue();

    public void recv_guild_donate_init_s2c(guild_donate_init_s2c msg) => m_data.setIsIssue(msg.today_tag != 0);
    public void recv_guild_donate_update_today_tag_s2c(guild_donate_update_today_tag_s2c msg) => m_data.setIsIssue(msg.today_tag != 0);
    public void recv_guild_donate_list_s2c(guild_donate_list_s2c msg) => DONATELIST.Publish(msg.list);
    public void recv_guild_donate_add_data_s2c(guild_donate_add_data_s2c msg) => ADDDONATE.Publish(msg.data);
    public void recv_guild_donate_update_data_s2c(guild_donate_update_data_s2c msg) => UPDATEDONATE.Publish(msg.data);
    public void recv_guild_donate_logs_s2c(guild_donate_logs_s2c msg) => DONATELOG.Publish(msg.send_list, msg.recv_list);

    /// <summary>
    /// Closes the form in which the player has asked the guild for items, so that the new wish is visible in the list behind the form.
    /// </summary>
    public void recv_guild_donate_publish_success_s2c(guild_donate_publish_success_s2c msg)
    {
        PopWindowManager.Instance.hide(WndNameDefine.GUILD_DONATEAPPLY_WND, false);
        Notify("GUILD_DONATETIPS_2_STR");
    }

    public void recv_guild_donate_donate_success_s2c(guild_donate_donate_success_s2c msg) => TaskManager.ShowRewards(msg.rewards);
}
