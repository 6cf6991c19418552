/*
 * Connects the temporary tower's data with the server, the windows and the list of challenges. The
 * constructor registers the battle mode, the entrance and the windows. Server messages go into
 * m_data first; then events and entrance refreshes let the user interface read the new state. A
 * fight request notes its floor, which LimitAdventureBattle uses for the price, and BackFormBattle
 * takes over when the battle is left.
 */
namespace Client;

/// <summary>The temporary tower, where the number of fights is limited. Victories earn points, and the player gets rewards for points.</summary>
public sealed partial class LimitAdventureManager : BaseManager<LimitAdventureManager>
{
    readonly LimitAdventureData m_data = new();
    /// <summary>
    /// 0 until the first fight request, and then the floor of the latest one.
    /// </summary>
    int m_fightlevel;

    public LimitAdventureManager()
    {
        BattleManager.Instance.SetMode(BattleType.LIMIT_ADVENTURE, new LimitAdventureBattle(this));
        // The entrance receives functions instead of values, so it reads the current state
        // whenever it calls them. Look returns null if no tower is running or if its table row is
        // missing.
        ExploreManager.Instance.SetEntrance(ExploreDefine.CHALLENGE_TYPE.LIMIT, new(static () => PopWindowManager.Instance.OpenOrNotify(WndNameDefine.LIMIT_ADVENTURE_WND))
        {
            IsAvailable = GetIsInActivity, HasBadge = GetLimitEntranceTipShow, Time = () => ("CHALLENGE_LOOP_CLOSE_LEFT_TIME", GetActLeftTime()),
            Look = () => GetIsInActivity() && limit_explore_proto.Instance.FindById(GetEntranceId()) is { } entrance ? (entrance.icon, entrance.name, entrance.des) : null,
        });
        regist<LimitAdventureWnd>(WndNameDefine.LIMIT_ADVENTURE_WND);
        regist<LimitAdventureRewardWnd>(WndNameDefine.LIMIT_ADVENTURE_REWARD_WND);
    }

    public LimitAdventureData GetData() => m_data;
    public bool GetIsInActivity() => m_data.GetIsHadActivity();
    public int GetActLeftTime() => m_data.GetLeftTime();
    public int GetEntranceId() => m_data.GetEntranceId();
    public bool GetLevelIsOpen(int levelId) => m_data.GetLevelIsOpen(levelId);
    public bool GetIsReceived(int receiveId) => m_data.GetIsReceived(receiveId);
    public int GetScore() => m_data.GetScore();
    public bool GetHadCanGetReward() => m_data.GetHadCanGetReward();

    /// <summary>The floor of the latest fight that the player has started.</summary>
    public int GetLastLevelId() => m_fightlevel;

    /// <summary>Whether the tower's entrance has a badge, because a reward for points can be claimed.</summary>
    public bool GetLimitEntranceTipShow() => GetIsInActivity() && GetHadCanGetReward();

    /// <summary>
    /// The tower can end while a battle is running. In that case there is no tower to show, and the
    /// player returns to the town; otherwise the window opens at the floor of the battle.
    /// </summary>
    public void BackFormBattle(int levelId, bool isselfbattle)
    {
        if (GetIsInActivity()) PopWindowManager.Instance.open(WndNameDefine.LIMIT_ADVENTURE_WND, [levelId]);
        else BackFromLimitAdventure();
    }

    public void BackFromLimitAdventure() => WorldManager.Instance.ReturnToTown();

    public void send_limit_adventure_fight_c2s(int id)
    {
        m_fightlevel = id;
        LimitAdventurePacket.send_limit_adventure_fight_c2s(id);
    }

    public void recv_limit_adventure_init_s2c(limit_adventure_init_s2c msg) => m_data.InitData(msg);
    public void recv_limit_adventure_reinit_s2c(limit_adventure_reinit_s2c msg) => m_data.ReInitData(msg);

    /// <summary>
    /// Replaces the progress and the claimed rewards but keeps the score. The challenge list is
    /// rebuilt afterwards, because the entrance's availability depends on the new tower ID.
    /// </summary>
    public void recv_limit_adventure_start_s2c(limit_adventure_start_s2c msg)
    {
        m_data.OnLimitAdventureStart(msg);
        ExploreManager.Instance.UpdateChallengeList();
    }

    public void recv_limit_adventure_end_s2c(limit_adventure_end_s2c msg)
    {
        // Stores the tower ID from the message, where 0 means that no tower is running. It must
        // precede the event and the list update, since GetIsInActivity reads it.
        m_data.OnLimitAdventureEnd(msg);
        Event.LIMIT_ADVENTURE_END.Publish();
        ExploreManager.Instance.UpdateChallengeList();
    }

    public void recv_limit_adventure_progress_update_s2c(limit_adventure_progress_update_s2c msg) => m_data.OnLimitAdventureProgressUpdate(msg);
    public void recv_limit_adventure_challenge_times_update_s2c(limit_adventure_challenge_times_update_s2c msg) => m_data.OnLimitAdventureChallengeTimesUpdate(msg.challenge_times);

    public void recv_limit_adventure_bought_times_update_s2c(limit_adventure_bought_times_update_s2c msg)
    {
        // The bought count affects both the fights left and the next price. With 3 free fights, 1
        // bought and 2 used, GetLeftTimes returns 3 + 1 - 2 = 2.
        m_data.OnLimitAdventureBoughtTimesUpdate(msg.bought_times);
        Event.LIMIT_ADVENTURE_BOUGHT_TIMES.Publish();
    }

    /// <summary>
    /// Only confirms the purchase and closes the dialog. The new count comes through
    /// recv_limit_adventure_bought_times_update_s2c.
    /// </summary>
    public void recv_limit_adventure_bought_times_suc_s2c(limit_adventure_bought_times_suc_s2c msg)
    {
        Notify("LIMIT_ADVENTURE_BOUGHT_TIMES_SUC_STR");
        PopWindowManager.Instance.hide(WndNameDefine.COMMON_DIALOG, false);
    }

    /// <summary>
    /// Only shows the rewards. They are marked as claimed by
    /// recv_limit_adventure_add_recved_reward_id_s2c.
    /// </summary>
    public void recv_limit_scloe_recved_suc_s2c(limit_scloe_recved_suc_s2c msg) => ItemManager.Instance.ShowRewards(msg.rewards);

    public void recv_limit_adventure_add_recved_reward_id_s2c(limit_adventure_add_recved_reward_id_s2c msg)
    {
        m_data.AddRecvedRewardId(msg.reward_id);
        Event.LIMIT_ADVENTURE_ADD_RECEVED.Publish(msg.reward_id);
        // The badge stands for reached but unclaimed rewards, so claiming the last of them turns
        // it off.
        ExploreManager.Instance.UpdateChangeEntranceTipShow();
    }

    public void recv_limit_adventure_update_score_s2c(limit_adventure_update_score_s2c msg)
    {
        m_data.UpdateScore(msg.score);
        Event.LIMIT_ADVENTURE_UPDATE_SCORE.Publish();
        // A higher score can reach a reward and turn the badge on. For a reward at 100 points,
        // going from 90 to exactly 100 is enough.
        ExploreManager.Instance.UpdateChangeEntranceTipShow();
    }
}
