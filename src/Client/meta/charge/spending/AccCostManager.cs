using static Shared.ActivityDefine;

namespace Client;

/// <summary>The gold that the player has spent during the event, and the rewards for it.</summary>
public sealed class AccCostData
{
    public int p_start_timestamp, p_end_timestamp, p_acc_cost;
    public List<acc_cost_reward> p_rewards = [];
    public List<int> p_recved_list = [];

    public void InitData(acc_cost_init_s2c msg)
    {
        p_start_timestamp = msg.start_timestamp;
        p_end_timestamp = msg.end_timestamp;
        p_rewards = [.. msg.rewards];
        p_acc_cost = msg.acc_cost;
        p_recved_list = [.. msg.recved_list];
    }
    public void ReInitData(acc_cost_reinit_s2c msg) => InitData(msg);
    public void OnAccCostStart(acc_cost_act_start_s2c msg) => InitData(msg);
    public void OnAccCostEnd(acc_cost_act_end_s2c msg) => InitData(msg);

    public void UpdateAccCost(int cost) => p_acc_cost = cost;
    public void AddRecved(int cost) => p_recved_list.Add(cost);

    public bool GetHadReward(int cost) => p_recved_list.Contains(cost);
    public bool GetIsInActivity() => p_end_timestamp != 0 && ServerDataTimeManager.Instance.getCurrentTimeStamp() <= p_end_timestamp;
    public bool GetHadCanGetReward() => p_rewards.Exists(tier => tier.cost <= p_acc_cost && !GetHadReward(tier.cost));
}

/// <summary>An event that rewards players for spending gold. It does not run every week.</summary>
public sealed partial class AccCostManager : BaseManager<AccCostManager>
{
    readonly AccCostData m_data = new();

    public AccCostManager()
    {
        regist<AccCostWnd>(WndNameDefine.ACC_COST_WND);
        ActivityManager.Instance.AddActivity(ActivityId.ACC_COST, WndNameDefine.ACC_COST_WND, GetIsInActivity, GetShowTip);
    }

    public AccCostData GetData() => m_data;
    public int GetAccCost() => m_data.p_acc_cost;
    public bool GetHadReward(int cost) => m_data.GetHadReward(cost);
    public bool GetIsInActivity() => m_data.GetIsInActivity();
    public bool GetHadCanGetReward() => m_data.GetHadCanGetReward();
    public bool GetShowTip() => GetIsInActivity() && GetHadCanGetReward();

    public void recv_acc_cost_init_s2c(acc_cost_init_s2c msg) => m_data.InitData(msg);
    public void recv_acc_cost_reinit_s2c(acc_cost_reinit_s2c msg) => m_data.ReInitData(msg);

    public void recv_acc_cost_update_acc_cost_s2c(acc_cost_update_acc_cost_s2c msg)
    {
        m_data.UpdateAccCost(msg.acc_cost);
        Event.ACC_COST_UPDATE.Publish();
        UpdateTips();
    }

    public void recv_acc_cost_add_recved_s2c(acc_cost_add_recved_s2c msg)
    {
        m_data.AddRecved(msg.cost);
        Event.ACC_COST_ADD_REVERD.Publish(msg.cost);
        UpdateTips();
    }

    public void recv_acc_cost_recv_success_s2c(acc_cost_recv_success_s2c msg) => ItemManager.Instance.ShowRewards(msg.rewards);

    public void recv_acc_cost_act_start_s2c(acc_cost_act_start_s2c msg)
    {
        m_data.OnAccCostStart(msg);
        UpdateTips();
    }

    public void recv_acc_cost_act_end_s2c(acc_cost_act_end_s2c msg)
    {
        m_data.OnAccCostEnd(msg);
        Event.ACC_COST_END.Publish();
        UpdateTips();
    }

    static void UpdateTips() => ActivityManager.Instance.UpdateActivityTips((int)ActivityId.ACC_COST);
}
