namespace Client;

/// <summary>The Storm Hunt: the guild starts it, and all members fight the same boss.</summary>
public sealed partial class GuildMysteryManager : BaseManager<GuildMysteryManager>
{
    /// <summary>The end time of the hunt that the player has opened last, possibly in an earlier session.</summary>
    PerPlayerPreference seen = new("stormhunt");

    readonly GuildMysteryPacket m_packet;
    bool m_isbackformbattle;

    /// <summary>
    /// The data of the hunt's window. The manager also updates it, because changes can arrive before the window has subscribed to them.
    /// </summary>
    GuildMysteryEnterData? coming;

    public GuildMysteryData m_data { get; } = new();

    public GuildMysteryManager()
    {
        m_packet = new GuildMysteryPacket(this);
        regist<GuildMysterSignupWnd>(WndNameDefine.GUILDMYSTER_SIGNUP_WND);
        regist<GuildMysterSignupChooseWnd>(WndNameDefine.GUILDMYSTER_SIGNUP_CHOOSE_WND);
        regist<GuildMysterWnd>(WndNameDefine.GUILDMYSTER_WND);
        regist<GuildMysterBoxWnd>(WndNameDefine.GUILDMYSTER_BOX_WND);
        BattleManager.Instance.SetMode(BattleManager.BattleType.GUILD_MYSTRAY, new HuntBattle(this));
        Subscriptions.Add(Event.GUILDMYSTERY_GUILDSCORE_UPDATE, news => coming?.OnUpdateGuildScore(news));
        Subscriptions.Add(Event.GUILDMYSTERY_SELFSCORE_UPDATE, news => coming?.OnUpdateSelfScore(news));
        Subscriptions.Add(Event.GUILDMYSTERY_JOINCOUNT_UPDATE, news => coming?.OnUpdateMemberJoinCount(news));
        Subscriptions.Add(Event.GUILDMYSTERY_CHALLENGE_TIMES_UPDATE, news => coming?.OnUpdateChallengeTimesCount(news));
    }

    public int GetCommonValue(string key) => GuildMysterDefine.Value(key);
    public int GetLeftWeakOpenTimes() => m_data.GetLeftWeakOpenTimes();
    public int GetLeftTodayOpenTimes() => m_data.GetLeftTodayOpenTimes();
    public int GetCurChooseLevelId() => m_data.GetCurChooseLevelId();
    public bool GetLevelIdIsOpen(int levelId) => m_data.GetLevelIdIsOpen(levelId);

    /// <summary>Whether a hunt is running that the player has not opened yet.</summary>
    public bool IsCalled => GuildManager.Instance.getData() is { p_hunt_end: var end } && end != seen.Number && end > ServerDataTimeManager.Instance.getCurrentTimeStamp();

    /// <summary>Asks the server after a fight whether the hunt is still running.</summary>
    public void BackFormBattle()
    {
        m_isbackformbattle = true;
        send_guild_myster_quest_enter_c2s();
    }

    /// <summary>Called when the player closes the hunt's window. Returns the player to the town if the window was opened after a fight.</summary>
    public void BackFromGuildMystery()
    {
        if (!m_isbackformbattle) return;
        m_isbackformbattle = false;
        if (!SceneManager.Instance.P_IsInMainCity) GoHome();
    }

    void OnSendQuestBack(bool isRunning)
    {
        // Leaves the hunt if it has ended. A fight in progress can be finished, and the server is asked again after it.
        if (isRunning || !m_isbackformbattle || BattleManager.Instance.IsInbattleScene) return;
        m_isbackformbattle = false;
        if (SceneManager.Instance.P_IsInMainCity) ShowActionEnd();
        else GoHome();
    }

    void GoHome()
    {
        WorldManager.Instance.addSceneChangedFunc(_ => ShowActionEnd(), null, WorldManager.SceneCallPriority.BACK_WND, null, false);
        WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);
    }

    /// <summary>Does nothing. Scripts can replace this method.</summary>
    public void ShowActionEnd() { }

    sealed class HuntBattle(GuildMysteryManager hunt) : CopyBattle
    {
        public override void Home(BattleReturn way) => hunt.BackFormBattle();
    }
}
