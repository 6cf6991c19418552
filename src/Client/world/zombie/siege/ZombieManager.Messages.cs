using static Client.Event;

namespace Client;

public sealed partial class ZombieManager
{
    public void recv_zombie_init_s2c(zombie_init_s2c msg) => m_data.InitData(msg);

    public void recv_zombie_reinit_s2c(zombie_reinit_s2c msg)
    {
        m_data.ReInitData(msg);
        ZOMBIE_REINIT.Publish();
        UpdateZombieShow(0);
    }

    public void recv_zombie_action_s2c(zombie_action_s2c msg)
    {
        m_data.UpdateZombies(msg.actions);
        ZOMBIE_DO_ACTION.Publish(msg);
    }

    public void recv_zombie_add_s2c(zombie_add_s2c msg)
    {
        m_data.p_zombies.Add(new ZombieVo(msg.data));
        ZOMBIE_ADD.Publish(msg.data.id);
    }

    public void recv_zombie_delete_s2c(zombie_delete_s2c msg)
    {
        if (GetZombie(msg.id) is { } removed) m_data.p_zombies.Remove(removed);
        ZOMBIE_DELETE.Publish(msg.id);
    }

    public void recv_zombie_refresh_alert_points_s2c(zombie_refresh_alert_points_s2c msg)
    {
        m_data.UpdateAlertPositions(msg.alert_poses);
        ZOMBIE_REFRESH_ALERT_POINTS.Publish(msg);
    }

    public void recv_zombie_clean_weak_success_s2c(zombie_clean_weak_success_s2c msg) => ZOMBIE_CLEAN_SUC.Publish(msg);
    public void recv_zombie_click_kill_success_s2c(zombie_click_kill_success_s2c msg) => ZOMBIE_KILL_SUC.Publish(msg);
    public void recv_zombie_interrupt_attack_success_s2c(zombie_interrupt_attack_success_s2c msg) => Notify("ZOMBIE_INTERRUPT_SUC_TIP");

    public void recv_zombie_update_stage_s2c(zombie_update_stage_s2c msg)
    {
        m_data.p_stage = msg.stage;
        UpdateZombieShow(0);
        OnStageChange();
    }

    public void recv_zombie_tide_alert_start_s2c(zombie_tide_alert_start_s2c msg)
    {
        m_data.p_alert_start_timestamp = msg.alert_start_timestamp;
        OnStartAlert();
    }

    public void recv_zombie_update_alert_start_timestamp_s2c(zombie_update_alert_start_timestamp_s2c msg) =>
        m_data.p_alert_start_timestamp = msg.alert_start_timestamp;

    public void recv_zombie_tide_start_s2c(zombie_tide_start_s2c msg)
    {
        m_data.StartTide(msg);
        OnStartTide();
        UpdateZombieShow(0);
    }

    public void recv_zombie_tide_finish_s2c(zombie_tide_finish_s2c msg)
    {
        OnFinishTide();
        UpdateZombieShow(0);
    }

    public void recv_zombie_tide_enter_resist_s2c(zombie_tide_enter_resist_s2c msg)
    {
        OnEnterRegist();
        ZOMBIETIDE_REGIST_CHANGE.Publish(true);
        // Ends guard duty if its window could not open. Otherwise, the player would be stuck, since buildings cannot be clicked during guard duty.
        if (!PopWindowManager.Instance.isOpen(WndNameDefine.ZOMBIEREGISTWND)) send_zombie_tide_leave_resist_c2s();
    }

    public void recv_zombie_tide_leave_resist_s2c(zombie_tide_leave_resist_s2c msg)
    {
        PopWindowManager.Instance.hide(WndNameDefine.ZOMBIEREGISTWND, false);
        ZOMBIETIDE_REGIST_CHANGE.Publish(false);
    }

    public void recv_zombie_update_tide_progress_s2c(zombie_update_tide_progress_s2c msg)
    {
        m_data.p_tide_progress = msg.tide_progress;
        ZOMBIETIDE_PROGRESS_UPDATE.Publish();
    }

    public void recv_zombie_update_tide_acc_rewards_s2c(zombie_update_tide_acc_rewards_s2c msg)
    {
        foreach (var reward in msg.rewards)
        {
            var before = m_data.UpdateAccReward(reward);
            ZOMBIETIDE_REWARD_UPDATE.Publish(reward.protoid, reward.count, before);
        }
    }

    public void recv_zombie_update_last_bomb_timestamp_s2c(zombie_update_last_bomb_timestamp_s2c msg)
    {
        m_data.p_last_bomb_timestamp = msg.last_bomb_timestamp;
        ZOMBIETIDE_UPDATE_FIRE_TIME.Publish();
    }

    public void recv_zombie_fire_in_the_hole_s2c(zombie_fire_in_the_hole_s2c msg) => ZOMBIETIDE_FIRE_SUC_TIME.Publish(msg.pos);
}
