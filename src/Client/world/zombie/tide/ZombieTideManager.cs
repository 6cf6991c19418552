using static Client.Event;
using static Shared.ZombieTideDefine;

namespace Client;

/// <summary>The zombie attacks on the town: the progress towards the next one, and the groups that the last one has left.</summary>
public sealed partial class ZombieTideManager : BaseManager<ZombieTideManager>
{
    readonly ZombieTideData m_data = new();
    zombie_tide_danger? m_lastdanger;

    public ZombieTideManager()
    {
        regist<ZombieTideWnd>(WndNameDefine.ZOMBIE_TIDE_WND);
        regist<ZombieTideInfoWnd>(WndNameDefine.ZOMBIE_TIDE_INFO_WND);
        regist<ZombieComingWnd>(WndNameDefine.ZOMBIE_TIDE_COMING_WND);
    }

    public int GetCurDegree() => m_data.p_degree;
    public zombie_tide_danger? GetCurDanger() => m_data.p_danger;
    public int GetCurStage() => m_data.p_danger?.stage ?? 0;
    public int GetZombieCount() => m_data.p_zombie_count;
    public int GetZombieLeftCount() => m_data.p_remains.Count;
    public List<ZombieTideRemainsPointVo> GetAllRemainsPoints() => m_data.p_remains;
    public int GetResistTimes() => m_data.p_resist_times;
    public int GetPerfectResistTimes() => m_data.p_perfect_times;

    /// <summary>Returns the progress towards the next attack, as last displayed by the main screen.</summary>
    public zombie_tide_danger? GetLastDanger() => m_lastdanger;
    public void RecoredLastDanget(zombie_tide_danger? danger) => m_lastdanger = danger;

    public (int Value, int Limit) GetDangerProgressShow(zombie_tide_danger danger)
    {
        var degree = zombie_tide_degree_proto.Instance.FindById(GetCurDegree());
        return (ZombieStage)danger.stage switch
        {
            ZombieStage.RED => (danger.danger_value, degree?.red_limit ?? 0),
            ZombieStage.YELLOW => (danger.danger_value, degree?.yellow_limit ?? 0),
            _ => (GetZombieCount() - GetZombieLeftCount(), GetZombieCount()),
        };
    }

    public (int Value, int Limit) GetCurProgressShow() => GetCurDanger() is { } danger ? GetDangerProgressShow(danger) : (0, 0);

    public static string GetProGrogressColor(int stage) => (ZombieStage)stage switch
    {
        ZombieStage.YELLOW => "fill_ember",
        ZombieStage.RED => "fill_tomato",
        _ => "fill_leaf",
    };

    internal void OpenGroup(ZombieTideRemainsPointVo group)
    {
        if (group.GetIsDeaded()) send_zombie_tide_clean_corpse_c2s(group.p_id);
        else PopWindowManager.Instance.open(WndNameDefine.ZOMBIE_TIDE_INFO_WND, [group]);
    }

    /// <summary>False unless a script overrides the method. Nothing can be built while it returns true.</summary>
    public bool GetIsInZombieClean() => false;

    // Messages, and the windows that they open

    internal PendingWindow CityNews { get; } = new();
    /// <summary>
    /// The ID of the group that the player has just beaten, or 0. The camera moves to its remains when the player returns to the town.
    /// </summary>
    int m_beaten;
    zombie_tide_resist_success_s2c? m_resistsuccess;

    public void recv_zombie_tide_init_s2c(zombie_tide_init_s2c msg) => m_data.InitData(msg);
    public void recv_zombie_tide_reinit_s2c(zombie_tide_reinit_s2c msg)
    {
        m_data.ReInitData(msg);
        // The groups in the town have been replaced, so they have to be displayed again.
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

    public void recv_zombie_tide_resist_times_update_s2c(zombie_tide_resist_times_update_s2c msg) =>
        m_data.UpdateResistTimes(msg.resist_times, msg.perfect_times);

    public void recv_zombie_tide_coming_s2c(zombie_tide_coming_s2c msg)
    {
        m_data.AddZobieTideComing(msg.zombie_count, msg.remains);
        ZOMBIETIDE_COMMING.Publish();
        OnZombieComing();
    }

    public void recv_zombie_tide_remains_update_s2c(zombie_tide_remains_update_s2c msg)
    {
        m_data.UpdateRemains(msg.data);
        // Queues a notice that the beaten group has left a reward in the town. It appears once the player has left the battle.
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
        Notify("ZOMBIE_TIDE_CLEAN_SUCCESS_TIP");
    }

    public void recv_zombie_tide_drive_success_s2c(zombie_tide_drive_success_s2c msg)
    {
        PopWindowManager.Instance.hide(WndNameDefine.ZOMBIE_TIDE_INFO_WND, false);
        Notify("ZOMBIE_TIDE_DRIVE_SUCCESS_TIP");
    }

    public void recv_zombie_tide_resist_success_s2c(zombie_tide_resist_success_s2c msg) => OnResistSuccess(msg);

    /// <summary>
    /// Called when the player returns to the town. Moves the camera to the group that was just beaten, and shows the result of the last attack.
    /// </summary>
    public void OnBackToMainCity()
    {
        if (m_beaten != 0) BuildingCityManager.Instance.SetFocusToGroup(m_beaten);
        m_beaten = 0;
        ShowResistResult();
    }

    /// <summary>Shows the result of the last attack, if the result arrived while the player was away or looking at a reward.</summary>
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
        // Shows the result only once the player is free, since a reward may have to be chosen first.
        else CityNews.Add(WndNameDefine.ZOMBIE_RESISTSUCCESS_WND, static () => true, null, Text("ZOMBIETIDE_HELD_STR"));
    }
}
