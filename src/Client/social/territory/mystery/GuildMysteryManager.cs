namespace Client;

/// <summary>The Storm Hunt: the guild calls it, and all members fight one beast together.</summary>
public sealed partial class GuildMysteryManager : BaseManager<GuildMysteryManager>
{
    /// <summary>The end of the hunt that the player has seen last, today or before.</summary>
    PerPlayerPreference seen = new("stormhunt");

    readonly GuildMysteryPacket m_packet;
    bool m_isbackformbattle;

    /// <summary>What the window shows that opens: until it listens by itself, the hunt goes on without it.</summary>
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

    /// <summary>A hunt runs, and the player has not been there yet.</summary>
    public bool IsCalled => GuildManager.Instance.getData() is { p_hunt_end: var end } && end != seen.Number && end > ServerDataTimeManager.Instance.getCurrentTimeStamp();

    /// <summary>A fight of the hunt is over: what has become of the hunt meanwhile?</summary>
    public void BackFormBattle()
    {
        m_isbackformbattle = true;
        send_guild_myster_quest_enter_c2s();
    }

    /// <summary>The player leaves the hunt.</summary>
    public void BackFromGuildMystery()
    {
        if (!m_isbackformbattle) return;
        m_isbackformbattle = false;
        if (!SceneManager.Instance.P_IsInMainCity) GoHome();
    }

    void OnSendQuestBack(bool isRunning)
    {
        // A fight that still runs is fought to its end; then comes the next question.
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

    /// <summary>For scripts.</summary>
    public void ShowActionEnd() { }

    sealed class HuntBattle(GuildMysteryManager hunt) : CopyBattle
    {
        public override void Home(BattleReturn way) => hunt.BackFormBattle();
    }
}
