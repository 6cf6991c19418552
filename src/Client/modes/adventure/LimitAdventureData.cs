namespace Client;

/// <summary>The player's progress in the temporary tower.</summary>
public sealed class LimitAdventureData
{
    readonly List<int> p_recved_rewardids = [];
    int p_entranceid, p_last_adventure_id, p_bought_times, p_challenge_times, p_score;
    Countdown left;

    static limit_explore_level_protoItem? Row(int level) => limit_explore_level_proto.Instance.FindById(level);

    public void InitData(limit_adventure_init_s2c msg) =>
        _initData(msg.entranceid, msg.last_adventure_id, msg.left_time, msg.bought_times, msg.challenge_times, msg.recved_rewardids, msg.score);

    public void ReInitData(limit_adventure_reinit_s2c msg) => InitData(msg);

    void _initData(int entrance, int last, int time, int bought, int challenges, int[] rewards, int score)
    {
        _initLimitData(entrance, last, time, bought, challenges, rewards);
        p_score = score;
    }

    void _initLimitData(int entrance, int last, int time, int bought, int challenges, int[] rewards)
    {
        p_entranceid = entrance;
        p_last_adventure_id = last;
        left = new Countdown(time);
        p_bought_times = bought;
        p_challenge_times = challenges;
        p_recved_rewardids.Clear();
        p_recved_rewardids.AddRange(rewards);
    }

    /// <summary>Resets the progress for a new tower. The score is not reset here, since the server sends it in a separate message.</summary>
    public void OnLimitAdventureStart(limit_adventure_start_s2c msg) =>
        _initLimitData(msg.entranceid, msg.last_adventure_id, msg.left_time, msg.bought_times, msg.challenge_times, msg.recved_rewardids);

    public void OnLimitAdventureEnd(limit_adventure_end_s2c msg)
    {
        p_entranceid = msg.entranceid;
        p_last_adventure_id = 0;
        p_score = msg.score;
    }
    public void OnLimitAdventureProgressUpdate(limit_adventure_progress_update_s2c msg) => p_last_adventure_id = msg.last_adventure_id;
    public void OnLimitAdventureChallengeTimesUpdate(int times) => p_challenge_times = times;
    public void OnLimitAdventureBoughtTimesUpdate(int times) => p_bought_times = times;
    public void AddRecvedRewardId(int id) => p_recved_rewardids.Add(id);
    public void UpdateScore(int score) => p_score = score;

    public bool GetIsHadActivity() => p_entranceid != 0;
    /// <summary>The ID of a row in limit_explore_proto, or 0 if there is no tower now.</summary>
    public int GetEntranceId() => p_entranceid;
    public int GetScore() => p_score;
    public int GetLeftTime() => left.Value;
    public bool GetIsReceived(int receiveId) => p_recved_rewardids.Contains(receiveId);

    public int GetLeftTimes() => Math.Max(0, LimitAdventureDefine.Value(LimitAdventureDefine.COMMON_FREE_CHALLENGE_TIMES) + p_bought_times - p_challenge_times);
    public int GetBoughtChallengeTimes() => p_bought_times;

    /// <summary>The price, in gold, of the next additional fight. It rises with each purchase.</summary>
    public int GetBoughtChallengeTimesCost() =>
        LimitAdventureDefine.Value(LimitAdventureDefine.COMMON_BUY_TIMES_BASE_COST) + LimitAdventureDefine.Value(LimitAdventureDefine.COMMON_BOUGHT_ADD_COST) * p_bought_times;

    /// <summary>
    /// Whether a floor is unlocked. Floors up to the last one that the player has passed stay unlocked. The other floors are unlocked as the player
    /// progresses in the exploration.
    /// </summary>
    public bool GetLevelIsOpen(int levelId) =>
        Row(levelId) is { } level && (level.own_id == p_entranceid && p_last_adventure_id != 0 && Row(p_last_adventure_id)?.index >= level.index || GetLevelIsOpenByCondition(levelId));

    public bool GetLevelIsOpenByCondition(int levelId)
    {
        for (var level = Row(levelId); level is not null; level = Row(level.pre_Id))
        {
            if (!ExploreManager.Instance.GetLevelIsPass(level.conditionId)) return false;
            if (level.pre_Id == 0) return true;
        }
        return false;
    }

    public bool GetHadCanGetReward() => limit_explore_reward_proto.Instance._table.Exists(row => p_score >= row.value && !GetIsReceived(row.Number));
}
