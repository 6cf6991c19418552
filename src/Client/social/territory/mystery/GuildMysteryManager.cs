namespace Client;

/// <summary>Manages the Storm Hunt, in which all members of a guild fight the same boss.</summary>
public sealed partial class GuildMysteryManager : BaseManager<GuildMysteryManager>
{
    /// <summary>Each Storm Hunt is identified by its end time.</summary>
    PerPlayerPreference lastSeenHunt = new("stormhunt");

    bool m_isbackformbattle;

    /// <summary>
    /// The data that the Storm Hunt's window shows. Changes can arrive before the window has subscribed to them, so the manager also applies them to
    /// this data.
    /// </summary>
    GuildMysteryEnterData? runningHunt;

    public GuildMysteryData m_data { get; } = new();

    public GuildMysteryManager()
    {
        regist<GuildMysterSignupWnd>(WndNameDefine.GUILDMYSTER_SIGNUP_WND);
        regist<GuildMysterSignupChooseWnd>(WndNameDefine.GUILDMYSTER_SIGNUP_CHOOSE_WND);
        regist<GuildMysterWnd>(WndNameDefine.GUILDMYSTER_WND);
        regist<GuildMysterBoxWnd>(WndNameDefine.GUILDMYSTER_BOX_WND);
        BattleManager.Instance.SetMode(BattleType.GUILD_MYSTRAY, new HuntBattle(this));
        Subscriptions.Add(Event.GUILDMYSTERY_GUILDSCORE_UPDATE, message => runningHunt?.OnUpdateGuildScore(message));
        Subscriptions.Add(Event.GUILDMYSTERY_SELFSCORE_UPDATE, message => runningHunt?.OnUpdateSelfScore(message));
        Subscriptions.Add(Event.GUILDMYSTERY_JOINCOUNT_UPDATE, message => runningHunt?.OnUpdateMemberJoinCount(message));
        Subscriptions.Add(Event.GUILDMYSTERY_CHALLENGE_TIMES_UPDATE, message => runningHunt?.OnUpdateChallengeTimesCount(message));
    }

    public int GetCommonValue(string key) => GuildMysterDefine.Value(key);
    public int GetLeftWeakOpenTimes() => m_data.GetLeftWeakOpenTimes();
    public int GetLeftTodayOpenTimes() => m_data.GetLeftTodayOpenTimes();
    public int GetCurChooseLevelId() => m_data.GetCurChooseLevelId();
    public bool GetLevelIdIsOpen(int levelId) => m_data.GetLevelIdIsOpen(levelId);

    /// <summary>Whether a Storm Hunt is running that the player has not looked at yet.</summary>
    public bool HasNewHunt =>
        GuildManager.Instance.getData() is { p_hunt_end: var end } && end != lastSeenHunt.Number && end > ServerDataTimeManager.Instance.getCurrentTimeStamp();

    public void BackFormBattle()
    {
        m_isbackformbattle = true;
        send_guild_myster_quest_enter_c2s();
    }

    public void BackFromGuildMystery()
    {
        if (!m_isbackformbattle) return;
        m_isbackformbattle = false;
        if (!SceneManager.Instance.P_IsInMainCity) ReturnToTown();
    }

    void OnSendQuestBack(bool isRunning)
    {
        // Returns the player to the town if the Storm Hunt has ended. Does nothing during a battle, since BackFormBattle() asks the server again
        // afterwards.
        if (isRunning || !m_isbackformbattle || BattleManager.Instance.IsInbattleScene) return;
        m_isbackformbattle = false;
        if (SceneManager.Instance.P_IsInMainCity) ShowActionEnd();
        else ReturnToTown();
    }

    void ReturnToTown()
    {
        WorldManager.Instance.addSceneChangedFunc(_ => ShowActionEnd(), null, WorldManager.SceneCallPriority.BACK_WND, null, false);
        WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);
    }

    /// <summary>Does nothing, but scripts can replace this method.</summary>
    public void ShowActionEnd() { }

    sealed class HuntBattle(GuildMysteryManager hunt) : CopyBattle
    {
        public override void Leave(BattleReturn result) => hunt.BackFormBattle();
    }

    // Message handlers. They publish changes of the running Storm Hunt as events, which the hunt's window handles.

    public void recv_guild_myster_init_s2c(guild_myster_init_s2c msg)
    {
        m_data.p_week_open_times = msg.weak_open_times;
        m_data.p_weak_join_times = msg.weak_join_times;
        m_data.p_today_open_times = msg.today_open_times;
        m_data.p_max_levelId = msg.max_levelId;
    }
    public void recv_guild_myster_update_guild_weak_open_times_s2c(guild_myster_update_guild_weak_open_times_s2c msg) => m_data.p_week_open_times = msg.weak_open_times;
    public void recv_guild_myster_update_guild_weak_join_times_s2c(guild_myster_update_guild_weak_join_times_s2c msg) => m_data.p_weak_join_times = msg.weak_join_times;
    public void recv_guild_myster_update_today_open_times_s2c(guild_myster_update_today_open_times_s2c msg) => m_data.p_today_open_times = msg.today_open_times;
    public void recv_guild_myster_update_max_level_s2c(guild_myster_update_max_level_s2c msg) => m_data.p_max_levelId = msg.max_levelId;

    public void recv_guild_myster_enter_s2c(guild_myster_enter_s2c msg)
    {
        lastSeenHunt.Number = GuildManager.Instance.getData().p_hunt_end;
        Event.GUILD_UPDATE.Publish();
        // Closes the windows for starting a Storm Hunt, since one is already running.
        PopWindowManager.Instance.hide(WndNameDefine.GUILDMYSTER_SIGNUP_CHOOSE_WND, false);
        PopWindowManager.Instance.hide(WndNameDefine.GUILDMYSTER_SIGNUP_WND, false);
        runningHunt = new GuildMysteryEnterData(msg);
        PopWindowManager.Instance.open(WndNameDefine.GUILDMYSTER_WND, [runningHunt]);
        OnSendQuestBack(true);
    }

    public void recv_guild_myster_choose_open_s2c(guild_myster_choose_open_s2c msg)
    {
        PopWindowManager.Instance.open(WndNameDefine.GUILDMYSTER_SIGNUP_WND);
        OnSendQuestBack(false);
    }

    public void recv_guild_myster_close_s2c(guild_myster_close_s2c msg)
    {
        Notify("GUILDMYSTERY_CLOSED_STR");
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
