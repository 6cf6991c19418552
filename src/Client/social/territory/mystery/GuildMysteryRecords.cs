namespace Client;

/// <summary>The guild's progress in Storm Hunts: how many it has started today and this week, and the highest level that it has unlocked.</summary>
public sealed class GuildMysteryData
{
    public int p_week_open_times { get; set; }
    public int p_weak_join_times { get; set; }
    public int p_today_open_times { get; set; }
    /// <summary>
    /// The highest level that the guild has unlocked by winning. 0 before its first victory, when it can only start the first level.
    /// </summary>
    public int p_max_levelId { get; set; }

    public int GetLeftWeakOpenTimes() => Math.Max(0, GuildMysterDefine.Value(GuildMysterDefine.COMMON_WEAK_OPEN_TIMES_KEY) - p_week_open_times);
    public int GetLeftTodayOpenTimes() => Math.Max(0, GuildMysterDefine.Value(GuildMysterDefine.COMMON_TOADY_OPEN_TIMES_KEY) - p_today_open_times);

    /// <summary>Returns the level that the window selects when it opens: the highest one that the guild has unlocked.</summary>
    public int GetCurChooseLevelId() => p_max_levelId != 0 ? p_max_levelId : FirstLevel();

    public bool GetLevelIdIsOpen(int levelId) => p_max_levelId == 0 ? levelId == FirstLevel() : IndexOf(p_max_levelId) >= IndexOf(levelId);

    static int FirstLevel() => guild_mystery_level_proto.Instance._table.FirstOrDefault(static row => row.preId == 0) is { } row ? row.Number : 0;
    static int IndexOf(int level) => guild_mystery_level_proto.Instance.FindById(level)?.index ?? int.MaxValue;
}

public sealed class GuildMysteryEnterData(guild_myster_enter_s2c msg)
{
    readonly Countdown act = new(msg.act_lefttime);
    Countdown efficiency = new(msg.efficiency_lefttime);
    int m_efficiency_lefttime = msg.efficiency_lefttime;

    public int p_total_score { get; private set; } = msg.total_score;
    public int p_self_score { get; private set; } = msg.self_score;
    public int p_challenge_times { get; private set; } = msg.challenge_times;
    public int p_bought_times { get; private set; } = msg.bought_times;
    public int p_cur_levelId { get; } = msg.cur_levelId;
    public int p_join_count { get; private set; } = msg.join_count;
    public List<int> p_recved_boxids { get; } = [.. msg.recved_boxids];

    public int GetActLeftTime() => act.Value;

    /// <summary>
    /// Whether the player has received an efficiency bonus. Stays true after the bonus has expired, until the server reports a remaining time of 0.
    /// </summary>
    public bool GetHadEfficiency() => m_efficiency_lefttime != 0;
    public int GetHadEfficiencyLeftTime() => efficiency.Value;

    public int GetLeftChallengeTimes() => Math.Max(0, GuildMysterDefine.Value(GuildMysterDefine.COMMON_INIT_CHALLENGE_TIMES_KEY) + p_bought_times - p_challenge_times);
    public bool GetIsHadGetBox(int boxid) => p_recved_boxids.Contains(boxid);

    public bool GetIsArriveCanGetProgress(int boxid) => p_total_score >= guild_mystery_box_proto.Instance.FindById(boxid)!.progress;

    /// <summary>Whether the player can open a chest. Requires that the player has fought at least once.</summary>
    public bool HasChest => p_challenge_times > 0
        && guild_mystery_box_proto.Instance._table.Exists(row => row.own_levelId == p_cur_levelId && p_total_score >= row.progress && !GetIsHadGetBox(row.Number));

    public void OnUpdateGuildScore(guild_myster_update_guild_score_s2c message) => p_total_score = message.total_score;
    public void OnUpdateSelfScore(guild_myster_update_self_score_s2c message) => p_self_score = message.self_score;
    public void OnUpdateMemberJoinCount(guild_myster_update_member_join_count_s2c message) => p_join_count = message.join_count;
    public void OnUpdateChallengeTimesCount(guild_myster_update_challenge_times_s2c message) => p_challenge_times = message.challenge_times;
    public void OnUpdatBoughtTimes(guild_myster_update_bought_times_s2c message) => p_bought_times = message.bought_times;
    public void OnUpdatEfficiencyLeftTime(guild_myster_update_efficiency_lefttime_s2c message) =>
        (m_efficiency_lefttime, efficiency) = (message.efficiency_lefttime, new Countdown(message.efficiency_lefttime));

    /// <summary>
    /// Adds an opened chest, unless it is already in the list. Two windows share this object, and both call this method for the same chest.
    /// </summary>
    public void OnAddRecvBox(guild_myster_add_recv_box_s2c message)
    {
        if (!GetIsHadGetBox(message.receive_boxid)) p_recved_boxids.Add(message.receive_boxid);
    }
}
