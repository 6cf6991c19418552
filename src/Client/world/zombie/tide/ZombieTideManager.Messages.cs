using static Client.Event;

namespace Client;

// Messages from the servers, and the windows that they open.
public sealed partial class ZombieTideManager
{
    internal PendingWindow CityNews { get; } = new();
    /// <summary>The group that the player has just beaten. The camera moves to its remains when the player returns to the town.</summary>
    int m_beaten;
    zombie_tide_resist_success_s2c? m_resistsuccess;

    public void recv_zombie_tide_init_s2c(zombie_tide_init_s2c msg) => m_data.InitData(msg);
    public void recv_zombie_tide_reinit_s2c(zombie_tide_reinit_s2c msg)
    {
        m_data.ReInitData(msg);
        // Announces that the groups in the town have been replaced.
        ZOMBIETIDE_COMMING.Publish();
    }

    public void recv_zombie_tide_degree_update_s2c(zombie_tide_degree_update_s2c msg)
    {
        m_data.UpdateDegree(msg.degree, msg.danger);
        ZOMBIETIDE_DEGREE_UPDATE.Publish();
    }

    public void recv_zombie_tide_danger_update_s2c(zombie_tide_danger_update_s2c msg)
    {
        m_data.UpdateDanger(msg.danger);
        ZOMBIETIDE_DANGER_UPDATE.Publish();
    }

    public void recv_zombie_tide_resist_times_update_s2c(zombie_tide_resist_times_update_s2c msg) => m_data.UpdateResistTimes(msg.resist_times, msg.perfect_times);

    public void recv_zombie_tide_coming_s2c(zombie_tide_coming_s2c msg)
    {
        m_data.AddZobieTideComing(msg.zombie_count, msg.remains);
        ZOMBIETIDE_COMMING.Publish();
        OnZombieComing();
    }

    public void recv_zombie_tide_remains_update_s2c(zombie_tide_remains_update_s2c msg)
    {
        m_data.UpdateRemains(msg.data);
        // Queues a notice about the reward in the town. It appears once the player has left the battle.
        if (msg.data.alive_dead == 0)
        {
            m_beaten = msg.data.id;
            FlyWordManager.Instance.showEvaluateTip(Text("ZOMBIETIDE_LEFT_STR"));
        }
        ZOMBIETIDE_UPDATE.Publish(msg.data.id);
    }

    public void recv_zombie_tide_remains_delete_s2c(zombie_tide_remains_delete_s2c msg)
    {
        m_data.DeleteRemains(msg.id);
        ZOMBIETIDE_DELETE.Publish(msg.id);
    }

    public void recv_zombie_tide_clean_corpse_success_s2c(zombie_tide_clean_corpse_success_s2c msg)
    {
        if (ItemManager.Instance.OfferChoice(msg.rewards)) return;
        ItemManager.Instance.ShowRewards(msg.rewards, (int)RewardGetDefine.RewardGetType.FROM_TIDE_CLEAN_CORPSE);
        FlyWordManager.Instance.showSystemTipsWithLanguageKey("ZOMBIE_TIDE_CLEAN_SUCCESS_TIP");
    }

    public void recv_zombie_tide_drive_success_s2c(zombie_tide_drive_success_s2c msg)
    {
        PopWindowManager.Instance.hide(WndNameDefine.ZOMBIE_TIDE_INFO_WND, false);
        FlyWordManager.Instance.showSystemTipsWithLanguageKey("ZOMBIE_TIDE_DRIVE_SUCCESS_TIP");
    }

    public void recv_zombie_tide_resist_success_s2c(zombie_tide_resist_success_s2c msg) => OnResistSuccess(msg);

    /// <summary>Called when the player returns to the town. Shows the beaten group and the result of the last attack.</summary>
    public void OnBackToMainCity()
    {
        if (m_beaten != 0) BuildingCityManager.Instance.SetFocusToGroup(m_beaten);
        m_beaten = 0;
        ShowResistResult();
    }

    /// <summary>Shows the result of the last attack, if the player was away or looking at a reward when it arrived.</summary>
    public void ShowResistResult()
    {
        if (m_resistsuccess is null || !SceneManager.Instance.P_IsInMainCity) return;
        m_resistsuccess = null;
        GuideManager.Instance.stopGuide();
        PopWindowManager.Instance.open(WndNameDefine.ZOMBIE_RESISTSUCCESS_WND, [Text("ZOMBIETIDE_HELD_STR")]);
    }

    /// <summary>Announces new groups once the player is free, since they can appear while the player explores or looks at rewards.</summary>
    void OnZombieComing() => CityNews.Add(WndNameDefine.ZOMBIE_TIDE_COMING_WND, () => GetZombieLeftCount() > 0, GuideManager.Instance.stopGuide);

    void OnResistSuccess(zombie_tide_resist_success_s2c result)
    {
        if (GuideManager.Instance.IsTeaching) return;
        if (!SceneManager.Instance.P_IsInMainCity || PopWindowManager.Instance.isOpen(WndNameDefine.BOX_REWARD_SUCCESS_WND)) m_resistsuccess = result;
        // Waits until the player is free, since a reward may have to be chosen first.
        else CityNews.Add(WndNameDefine.ZOMBIE_RESISTSUCCESS_WND, static () => true, null, Text("ZOMBIETIDE_HELD_STR"));
    }
}
