namespace Client;

// Message handlers. Changes of a running hunt are published as events, which its window handles.
public sealed partial class GuildMysteryManager
{
    public void recv_guild_myster_init_s2c(guild_myster_init_s2c msg) =>
        (m_data.p_week_open_times, m_data.p_weak_join_times, m_data.p_today_open_times, m_data.p_max_levelId) = (msg.weak_open_times, msg.weak_join_times, msg.today_open_times, msg.max_levelId);
    public void recv_guild_myster_update_guild_weak_open_times_s2c(guild_myster_update_guild_weak_open_times_s2c msg) => m_data.p_week_open_times = msg.weak_open_times;
    public void recv_guild_myster_update_guild_weak_join_times_s2c(guild_myster_update_guild_weak_join_times_s2c msg) => m_data.p_weak_join_times = msg.weak_join_times;
    public void recv_guild_myster_update_today_open_times_s2c(guild_myster_update_today_open_times_s2c msg) => m_data.p_today_open_times = msg.today_open_times;
    public void recv_guild_myster_update_max_level_s2c(guild_myster_update_max_level_s2c msg) => m_data.p_max_levelId = msg.max_levelId;

    public void recv_guild_myster_enter_s2c(guild_myster_enter_s2c msg)
    {
        seen.Number = GuildManager.Instance.getData().p_hunt_end;
        Event.GUILD_UPDATE.Publish();
        // Closes the windows for starting a hunt, since the hunt is already running.
        PopWindowManager.Instance.hide(WndNameDefine.GUILDMYSTER_SIGNUP_CHOOSE_WND, false);
        PopWindowManager.Instance.hide(WndNameDefine.GUILDMYSTER_SIGNUP_WND, false);
        coming = new GuildMysteryEnterData(msg);
        PopWindowManager.Instance.open(WndNameDefine.GUILDMYSTER_WND, [coming]);
        OnSendQuestBack(true);
    }

    public void recv_guild_myster_choose_open_s2c(guild_myster_choose_open_s2c msg)
    {
        PopWindowManager.Instance.open(WndNameDefine.GUILDMYSTER_SIGNUP_WND);
        OnSendQuestBack(false);
    }

    /// <summary>Tells the player that the hunt has ended, and closes its window.</summary>
    public void recv_guild_myster_close_s2c(guild_myster_close_s2c msg)
    {
        FlyWordManager.Instance.showSystemTipsWithLanguageKey("GUILDMYSTERY_CLOSED_STR");
        OnSendQuestBack(false);
        PopWindowManager.Instance.hide(WndNameDefine.GUILDMYSTER_WND, false);
    }

    public void recv_guild_myster_update_guild_score_s2c(guild_myster_update_guild_score_s2c msg) => Event.GUILDMYSTERY_GUILDSCORE_UPDATE.Publish(msg);
    public void recv_guild_myster_update_self_score_s2c(guild_myster_update_self_score_s2c msg) => Event.GUILDMYSTERY_SELFSCORE_UPDATE.Publish(msg);
    public void recv_guild_myster_update_member_join_count_s2c(guild_myster_update_member_join_count_s2c msg) => Event.GUILDMYSTERY_JOINCOUNT_UPDATE.Publish(msg);
    public void recv_guild_myster_update_challenge_times_s2c(guild_myster_update_challenge_times_s2c msg) => Event.GUILDMYSTERY_CHALLENGE_TIMES_UPDATE.Publish(msg);
    public void recv_guild_myster_update_bought_times_s2c(guild_myster_update_bought_times_s2c msg) => Event.GUILDMYSTERY_BOUGHT_TIMES_UPDATE.Publish(msg);
    public void recv_guild_myster_update_efficiency_lefttime_s2c(guild_myster_update_efficiency_lefttime_s2c msg) => Event.GUILDMYSTERY_EFFICIENCY_TIME_UPDATE.Publish(msg);
    public void recv_guild_myster_add_recv_box_s2c(guild_myster_add_recv_box_s2c msg) => Event.GUILDMYSTERY_ADD_RECV_BOX.Publish(msg);
    public void recv_guild_myster_box_recv_suc_s2c(guild_myster_box_recv_suc_s2c msg) => ItemManager.Instance.ShowRewards(msg.rewards);
}
