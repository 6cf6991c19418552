/*
 * Keeps the labels, bar and chest mark of a running hunt equal to m_data. initWnd draws everything
 * once; after that, each server event changes m_data and redraws only the part it affects. A timer
 * in OnUpdate refreshes the two remaining times, which run down without any event. The attack
 * buttons only send requests, and the chest window receives the same m_data.
 */
namespace Client;

/// <summary>Shows a running Storm Hunt: the boss, the guild's score, and the player's own score.</summary>
public sealed partial class GuildMysterWnd : BaseWnd
{
    [Argument] GuildMysteryEnterData m_data;
    [Node("top")] Node m_topform;
    [Node("lefttop/nameLb")] UILabel m_nameLb;
    [Node("lefttop/selfscoreLb")] UILabel m_selfscoreLb;
    [Node("righttop/lefttimeLb")] UILabel m_lefttimeLb;
    [Node("progress/totalscoreLb")] UILabel m_totalscoreLb;
    [Node("progress/progressbgsp/barsp")] UIProgressBar m_progressBar;
    [Node("progress/chestBtn")] Node chestBtn;
    [Node("progress/chestBtn/chestMark")] Node chestMark;
    [Node("rightbottom/attackBossBtn")] Node m_attackBossBtn;
    [Node("rightbottom/attackMonsterBtn")] Node m_attackMonsterBtn;
    [Node("rightbottom/bossPointsLb")] UILabel bossPointsLb;
    [Node("rightbottom/otherPointsLb")] UILabel otherPointsLb;
    [Node("rightbottom/lefttimes/lefttimesLb")] UILabel m_lefttimesLb;
    [Node("rightbottom/joinnums/joinnumLb")] UILabel m_joinnumLb;
    [Node("leftbottom/efficiency")] Node m_efficiency;
    [Node("leftbottom/efficiency/lefttimeLb")] UILabel m_efficiencytimeLb;

    readonly IntervalTimer clock = new();

    static GuildMysteryManager Hunt => GuildMysteryManager.Instance;

    /// <summary>
    /// Looked up at each use, so it follows the level in m_data. The level must have a row, since
    /// callers do not check for null.
    /// </summary>
    guild_mystery_level_protoItem Level => guild_mystery_level_proto.Instance.FindById(m_data.p_cur_levelId)!;

    protected override void init() => AddTitleBar(m_topform).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);

    protected override void initFixLb()
    {
        // Needs the title bar, so init must have run before this.
        m_baseWndTitle!.setTitle(Text("GUILDMYSTERSY_TITLE_STR"));
        bossPointsLb.Text = Text("GUILDMYSTERY_BOX_SCORE_STR", GuildMysterDefine.BossPoints);
        otherPointsLb.Text = Text("GUILDMYSTERY_BOX_SCORE_STR", GuildMysterDefine.FollowerPoints);
    }

    protected override void registEvent()
    {
        m_attackBossBtn.OnClick(Hunt.send_guild_myster_attack_boss_c2s);
        m_attackMonsterBtn.OnClick(Hunt.send_guild_myster_attack_monster_c2s);
        // The progress bar and the chest button open the same window.
        foreach (var node in (Node[])[m_progressBar.Node, chestBtn])
            node.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.GUILDMYSTER_BOX_WND, [m_data]));
        UpdateOn(Event.GUILDMYSTERY_GUILDSCORE_UPDATE, message => m_data.OnUpdateGuildScore(message), ShowGuildScore);
        UpdateOn(Event.GUILDMYSTERY_SELFSCORE_UPDATE, message => m_data.OnUpdateSelfScore(message), ShowSelfScore);
        UpdateOn(Event.GUILDMYSTERY_JOINCOUNT_UPDATE, message => m_data.OnUpdateMemberJoinCount(message), ShowJoinCount);
        // Used and bought tries arrive as separate events but share one label.
        UpdateOn(Event.GUILDMYSTERY_CHALLENGE_TIMES_UPDATE, message => m_data.OnUpdateChallengeTimesCount(message), ShowTries);
        UpdateOn(Event.GUILDMYSTERY_BOUGHT_TIMES_UPDATE, message => m_data.OnUpdatBoughtTimes(message), ShowTries);
        UpdateOn(Event.GUILDMYSTERY_EFFICIENCY_TIME_UPDATE, message => m_data.OnUpdatEfficiencyLeftTime(message), ShowEfficiency);
        UpdateOn(Event.GUILDMYSTERY_ADD_RECV_BOX, message => m_data.OnAddRecvBox(message), ShowChests);
    }

    /// <summary>
    /// Ties an event to a change of the data and the redraw that depends on it. The change has to
    /// run first, because the show methods take their values from m_data and would otherwise draw
    /// the old ones.
    /// </summary>
    void UpdateOn<T>(Event<T> type, Action<T> change, Action show) => Subscribe(type, message =>
    {
        change(message);
        show();
    });

    protected override void initWnd()
    {
        m_nameLb.Text = Text(Level.name);
        ShowTime();
        ShowSelfScore();
        // Also sets the chest mark, so initWnd does not call ShowChests itself.
        ShowGuildScore();
        ShowEfficiency();
        ShowJoinCount();
        ShowTries();
    }

    protected override void OnUpdate()
    {
        // The timer is not advanced before the window is initialised. After that, the labels are
        // redrawn only when it ticks, not at every update.
        if (!getIsInit() || !clock.Tick(World.Clock.Delta)) return;
        ShowEfficiency();
        ShowTime();
    }

    /// <summary>
    /// Closing the window also leaves the hunt, through the manager.
    /// </summary>
    protected override void realCloseWndSelfAll() => Hunt.BackFromGuildMystery();

    /// <summary>
    /// Goes through the nullable global and not through Hunt, so nothing is sent if the manager no
    /// longer exists when the window is destroyed.
    /// </summary>
    protected override void onDestroyed() => Global.guildMysteryMgr?.send_guild_myster_close_panel_c2s();

    void ShowTime() => m_lefttimeLb.Text = Text("COMMON_ACT_LEFT_TIME_STR", ServerDataTimeManager.Instance.getHaveDayInfoTime(m_data.GetActLeftTime()));
    void ShowSelfScore() => m_selfscoreLb.Text = Text("GUILDMYSTERY_SELF_SCORE_STR", m_data.p_self_score);
    void ShowTries() => m_lefttimesLb.Text = Text("MIRROR_LEFTTIMES_STR", m_data.GetLeftChallengeTimes());

    void ShowGuildScore()
    {
        // Without a guild, the score, the bar and the chest mark keep their last state.
        if (!GuildManager.Instance.isHaveGuild()) return;
        m_totalscoreLb.Text = Text("COMMON_FENHAO_STR", m_data.p_total_score, Level.score_limit);
        // The cast prevents a whole-number division: 250 of 1000 points gives 0.25 and not 0.
        m_progressBar.Value = m_data.p_total_score / (float)Level.score_limit;
        ShowChests();
    }

    /// <summary>
    /// Runs after a score change and after a received chest, since either can change whether one is
    /// waiting.
    /// </summary>
    void ShowChests() => chestMark.Active = m_data.HasChest;

    void ShowEfficiency()
    {
        // Checked again at each tick, so the display can disappear when the time runs out, without
        // a message from the server.
        m_efficiency.Active = m_data.GetHadEfficiency();
        m_efficiencytimeLb.Text = Text("GUILDMYSTERY_EFFICIENCY_LEFT_TIME_STR", ServerDataTimeManager.Instance.GetDateTimeHourShowStr(m_data.GetHadEfficiencyLeftTime()));
    }

    /// <summary>
    /// The limit comes from the row of the guild's level. Without such a row the label is empty.
    /// </summary>
    void ShowJoinCount() =>
        m_joinnumLb.Text = GuildManager.Instance.GetLevelRow() is { } row ? Text("GUILDMYSTERY_JOIN_NUM_STR", Text("COMMON_FENHAO_STR", m_data.p_join_count, row.mystery_join_limit)) : "";
}
