namespace Client;

/// <summary>Manages the Lantern Days, during which players can claim a gift at the holiday tree in the city.</summary>
public sealed partial class ChristmasActManager : BaseManager<ChristmasActManager>
{
    readonly ChristmasActData m_data = new();

    public bool GetIsInAct() => m_data.GetIsInAct();
    public bool GetIsCanGetReward() => m_data.GetIsCanGetReward();

    /// <summary>
    /// Claims the gift. Shows a message instead if the gift was already claimed, or if the event has ended while the tree is still in the city.
    /// </summary>
    public void ClaimGift()
    {
        if (GetIsInAct() && GetIsCanGetReward()) send_christmas_act_recv_c2s();
        else Notify(GetIsInAct() ? "HOLIDAY_GIFT_TAKEN_STR" : "CHALLENGE_IS_OVER_STR");
    }

    public void recv_christmas_act_init_s2c(christmas_act_init_s2c msg) => m_data.InitData(msg);

    public void recv_christmas_act_reinit_s2c(christmas_act_reinit_s2c msg)
    {
        m_data.ReInitData(msg);
        Event.CHRISTMAS_REINIT.Publish();
    }

    public void recv_christmas_act_update_reward_state_s2c(christmas_act_update_reward_state_s2c msg)
    {
        m_data.UpdateRewardState(msg.act_reward_state);
        Event.CHRISTMAS_REWARD_STATE_UPDATE.Publish();
    }

    public void recv_christmas_act_recv_suc_s2c(christmas_act_recv_suc_s2c msg) =>
        ItemManager.Instance.ShowRewards(msg.rewards);

    public void recv_christmas_act_update_act_state_s2c(christmas_act_update_act_state_s2c msg)
    {
        m_data.UpdateActState(msg.act_state);
        Event.CHRISTMAS_ACT_STATE_UPDATE.Publish();
    }
}

public sealed class ChristmasActData
{
    const byte Running = 1, Unclaimed = 0;

    /// <summary>The remaining seconds of the event at the time <see cref="m_cur_time"/>.</summary>
    int m_act_left_time;
    /// <summary>The time when the server sent <see cref="m_act_left_time"/>.</summary>
    int m_cur_time;

    public byte p_act_state { get; private set; }
    public byte p_act_reward_state { get; private set; }

    public void InitData(christmas_act_init_s2c msg) => initData(msg.act_state, msg.act_left_time, msg.act_reward_state);
    public void ReInitData(christmas_act_reinit_s2c msg) => InitData(msg);
    public void UpdateActState(byte act_state) => p_act_state = act_state;
    public void UpdateRewardState(byte act_reward_state) => p_act_reward_state = act_reward_state;

    public bool GetIsInAct() => p_act_state == Running;
    public bool GetIsCanGetReward() => p_act_reward_state == Unclaimed;

    void initData(byte act_state, int act_left_time, byte act_reward_state)
    {
        p_act_state = act_state;
        m_act_left_time = act_left_time;
        p_act_reward_state = act_reward_state;
        m_cur_time = TimeUtils.GetTime();
    }
}
