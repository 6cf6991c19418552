using static Client.ActivityDefine;

namespace Client;

// Handles the server's messages about the carnival.
public sealed partial class CarnivalManager
{
    /// <summary>The rewards of the last claimed task, until they are shown.</summary>
    internal DeferredRewards Reward { get; } = new();

    public void recv_novice_init_s2c(novice_init_s2c msg) => m_data.iniData(msg.quests, msg.left_sec, msg.has_card);

    /// <summary>Updates open windows and badges too, since they would keep showing the old data.</summary>
    public void recv_novice_reinit_s2c(novice_reinit_s2c msg)
    {
        recv_novice_init_s2c(msg);
        Event.CARNIVAL_TASK_UPDATE.Publish();
        UpdateTips();
    }

    public void recv_novice_update_s2c(novice_update_s2c msg)
    {
        m_data.UpdateTask(msg.quests);
        Event.CARNIVAL_TASK_UPDATE.Publish();
        UpdateTips();
    }

    public void recv_novice_add_s2c(novice_add_s2c msg)
    {
        m_data.UpdateTask(msg.quests);
        Event.CARNIVAL_TASK_UPDATE.Publish();
    }

    public void recv_novice_update_has_card_s2c(novice_update_has_card_s2c msg)
    {
        m_data.UpdateCard(msg.has_card);
        UpdateTips();
    }

    public void recv_novice_buy_card_suc_s2c(novice_buy_card_suc_s2c msg)
    {
        FlyWordManager.Instance.showSystemTipsWithLanguageKey("NOVICE_BUY_SUC_STR");
        Event.NOVICE_BUYSUC.Publish();
    }

    /// <summary>The task's row shows the rewards after its stamp animation. Tasks without a row show them immediately.</summary>
    public void recv_novice_recv_suc_s2c(novice_recv_suc_s2c msg) => Reward.Offer(msg.rewards, () =>
    {
        if (novice_proto.Instance._table.Exists(row => row.detailtask.Contains(msg.protoid))) Event.NOVICE_TASKSUC.Publish(msg.protoid, msg.rewards);
    });

    static void UpdateTips() => ActivityManager.Instance.UpdateActivityTips((int)ActivityId.CARNIVAL);
}
