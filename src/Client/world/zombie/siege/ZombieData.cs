using static Shared.ZombieDefine;

namespace Client;

/// <summary>The latest data from the servers about the zombie attack on the player's town.</summary>
public sealed class ZombieData
{
    public List<ZombieVo> p_zombies { get; } = [];
    /// <summary>The tiles where more zombies will appear.</summary>
    public List<int> p_alert_poses { get; } = [];
    public byte p_stage { get; set; } = (byte)ZombieStage.NULL;
    /// <summary>The time at which the alarm started. 0 if there is no alarm.</summary>
    public int p_alert_start_timestamp { get; set; }
    /// <summary>The progress of the attack, from 0 to 1000.</summary>
    public int p_tide_progress { get; set; }
    /// <summary>The rewards so far, with one entry for each resource.</summary>
    public List<rw> p_tide_acc_rewards { get; } = [];
    public int p_last_bomb_timestamp { get; set; }
    public int p_alert_total_time { get; private set; }
    public int p_firecdtotaltime { get; private set; }

    public void InitData(zombie_init_s2c msg)
    {
        Replace(p_zombies, msg.list.Select(static one => new ZombieVo(one)));
        Replace(p_alert_poses, msg.alert_poses);
        Replace(p_tide_acc_rewards, msg.tide_acc_rewards);
        p_stage = msg.stage;
        p_alert_start_timestamp = msg.alert_start_timestamp;
        p_tide_progress = msg.tide_progress;
        p_last_bomb_timestamp = msg.last_bomb_timestamp;
        (p_alert_total_time, p_firecdtotaltime) = (ZombieManager.GetCommonValue(COMMON_ALERT_TIME), ZombieManager.GetCommonValue(COMMON_FIRE_CD_TIME));
    }

    public void ReInitData(zombie_reinit_s2c msg) => InitData(msg);

    public void UpdateZombies(zombie_action[] actions)
    {
        foreach (var action in actions) p_zombies.Find(zombie => zombie.p_id == action.id)?.UpdataData(action.data);
    }

    public void UpdateAlertPositions(int[] poses) => Replace(p_alert_poses, poses);

    public void StartTide(zombie_tide_start_s2c msg)
    {
        p_tide_progress = msg.tide_progress;
        Replace(p_tide_acc_rewards, msg.rewards);
    }

    /// <summary>Updates the total of a reward.</summary>
    /// <returns>The previous total.</returns>
    public int UpdateAccReward(rw total)
    {
        if (p_tide_acc_rewards.Find(reward => reward.protoid == total.protoid) is not { } known)
        {
            p_tide_acc_rewards.Add(total);
            return 0;
        }
        var before = known.count;
        known.count = total.count;
        return before;
    }

    static void Replace<T>(List<T> list, IEnumerable<T> items)
    {
        list.Clear();
        list.AddRange(items);
    }
}
