/*
 * Keeps zombie figures and alert markers in step with ZombieManager's data. CreateZombies fills
 * m_zombies and m_zombiealerts from that data, the handlers registered in SubscribeToZombies then
 * apply changes as events arrive, and ClearZombies empties both lists. Figures are matched by p_id
 * and alerts by tile coordinate. Changes that concern an attack also refresh the mark on the
 * attacked building, while the two reward handlers only show messages or flying icons and leave
 * the lists alone.
 */
namespace Client;

// Shows the zombies in the player's own town. Their data and rules are in ZombieManager.
public sealed partial class BuildingCityManager
{
    const string ZombieAppearSound = "zombie_appear.mp3", ZombieDisappearSound = "zombie_clear.mp3";

    public bool HasZombies => m_zombies.Count > 0;

    void SubscribeToZombies()
    {
        citySubscriptions.Add(Event.ZOMBIE_REINIT, OnZombieReinit);
        citySubscriptions.Add(Event.ZOMBIE_ADD, OnZombieAdd);
        citySubscriptions.Add(Event.ZOMBIE_DELETE, id => DeleteZombie(id, true));
        citySubscriptions.Add(Event.ZOMBIE_DO_ACTION, answer => Array.ForEach(answer.actions, DoZombieAction));
        citySubscriptions.Add(Event.ZOMBIE_CHANGE_ATTACK, OnBuildingBeAttackChange);
        citySubscriptions.Add(Event.ZOMBIE_REFRESH_ALERT_POINTS, OnZombieRefreshAlertPoints);
        citySubscriptions.Add(Event.ZOMBIE_KILL_SUC, OnZombieKillSuc);
        citySubscriptions.Add(Event.ZOMBIE_CLEAN_SUC, OnZombieCleanSuc);
        // The point is a tile coordinate: 12034 means tile (12, 34), so the effect appears at its
        // centre, 11.5 and 33.5 from the map's corner.
        citySubscriptions.Add(Event.ZOMBIETIDE_FIRE_SUC_TIME, point => Show(GameValueDefine.EFFECT_ID_ZOMBIE_FIRE, GetZombiePosToWorldPos(point)));
    }

    /// <summary>
    /// Does not check for an existing figure with the same id, so callers must rule out duplicates,
    /// as OnZombieReinit does.
    /// </summary>
    public void CreateZombie(ZombieVo data)
    {
        var made = new BuildingZombie(data);
        made.CreateZombie(null);
        m_zombies.Add(made);
    }

    public void CreateZombieAlert(int alertpos) => m_zombiealerts.Add(new BuildingZombieAlert(alertpos));

    public void DeleteZombie(int id, bool showeffect)
    {
        if (m_zombies.Find(zombie => zombie.GetData().p_id == id) is not { } removed) return;
        // Uses the figure's own data, because ZombieManager may no longer know the zombie, as when
        // OnZombieReinit calls this.
        var data = removed.GetData();
        if (data.GetIsInAttack()) OnBuildingBeAttackChange(data.GetAttackBuildingId());
        if (showeffect) PlayEffectAndSound(GameValueDefine.EFFECT_ID_ZOMBIE_DISAPPEAR, ZombieDisappearSound, data);
        removed.ToDestroy();
        m_zombies.Remove(removed);
    }

    public void DeleteZombieAlert(int alertpos)
    {
        if (m_zombiealerts.Find(alert => alert.GetAlertPos() == alertpos) is not { } removed) return;
        removed.ToDestroy();
        m_zombiealerts.Remove(removed);
    }

    public void ClearZombies()
    {
        foreach (var zombie in m_zombies) zombie.ToDestroy();
        m_zombies.Clear();
        ClearAlerts();
    }

    /// <summary>
    /// Actions for an id without a figure are dropped.
    /// </summary>
    public void DoZombieAction(zombie_action action) => m_zombies.Find(zombie => zombie.GetData().p_id == action.id)?.DoZombieAction(action);

    /// <summary>
    /// Only adds, so both lists must be empty beforehand or everything would appear twice.
    /// </summary>
    void CreateZombies()
    {
        ZombieManager.Instance.GetAllZombies().ForEach(CreateZombie);
        ZombieManager.Instance.GetAllAlertPoses().ForEach(CreateZombieAlert);
    }

    void ClearAlerts()
    {
        foreach (var alert in m_zombiealerts) alert.ToDestroy();
        m_zombiealerts.Clear();
    }

    void OnZombieAdd(int id)
    {
        if (ZombieManager.Instance.GetZombie(id) is not { } data) return;
        CreateZombie(data);
        PlayEffectAndSound(GameValueDefine.EFFECT_ID_ZOMBIE_APPEAR, ZombieAppearSound, data);
        if (data.GetIsInAttack()) OnBuildingBeAttackChange(data.GetAttackBuildingId());
    }

    /// <summary>Updates all zombies in the town to match the data in ZombieManager.</summary>
    void OnZombieReinit()
    {
        var manager = ZombieManager.Instance;
        // Loops over a copy because DeleteZombie removes entries from m_zombies, which would
        // otherwise break the enumeration.
        foreach (var zombie in m_zombies.ToArray())
        {
            var id = zombie.GetData().p_id;
            if (manager.GetZombie(id) is { } data) zombie.ResetZombieData(data);
            else DeleteZombie(id, false);
        }
        foreach (var data in manager.GetAllZombies())
        {
            if (!m_zombies.Exists(zombie => zombie.GetData().p_id == data.p_id)) CreateZombie(data);
        }
        // The shown positions are copied before anything changes. With 5001 and 5002 shown and
        // 5002 and 5003 in the data, 5001 is deleted, 5003 is created and 5002 keeps its marker.
        var (poses, shown) = (manager.GetAllAlertPoses(), m_zombiealerts.ConvertAll(alert => alert.GetAlertPos()));
        foreach (var removed in shown.Except(poses)) DeleteZombieAlert(removed);
        foreach (var come in poses.Except(shown)) CreateZombieAlert(come);
        // Refreshes every building, since new data can change a zombie's target without adding or
        // deleting a figure.
        foreach (var building in m_buildings) building.UpdateBeAttackHeadShow();
    }

    void OnZombieRefreshAlertPoints()
    {
        ClearAlerts();
        ZombieManager.Instance.GetAllAlertPoses().ForEach(CreateZombieAlert);
    }

    void OnBuildingBeAttackChange(int buildingId) => GetBuilding(buildingId)?.UpdateBeAttackHeadShow();

    /// <summary>
    /// Shows icons of the rewards that fly from the defeated zombies to the player's resources. The icons are divided between the zombies.
    /// </summary>
    void OnZombieKillSuc(zombie_click_kill_success_s2c msg)
    {
        // Positions come from ZombieManager, so ids it does not know are skipped, though they
        // still count in the divisor.
        foreach (var data in msg.ids.Select(ZombieManager.Instance.GetZombie).OfType<ZombieVo>())
            FlyRewards(GetZombiePosToWorldPos(data.p_pos), msg.rewards, msg.ids.Length);
    }

    void OnZombieCleanSuc(zombie_clean_weak_success_s2c msg)
    {
        // An empty reward list gives a text message instead of icons. Rewards for a zombie unknown
        // to ZombieManager show nothing.
        if (msg.rewards.Length == 0) Notify("ZOMBIE_CLEAN_WEAK_SUC_TIP");
        else if (ZombieManager.Instance.GetZombie(msg.id) is { } data) FlyRewards(GetZombiePosToWorldPos(data.p_pos), msg.rewards, 1);
    }

    void PlayEffectAndSound(int effect, string sound, ZombieVo zombie)
    {
        // While the world camera is hidden, both the effect and the sound are left out.
        if (!CameraManager.Instance.GetWorldCameraIsShow()) return;
        Show(effect, GetZombiePosToWorldPos(zombie.p_pos));
        SoundManager.Instance.playUIEffectSound(sound, false, null);
    }

    static void Show(int effect, Vector3 position) => EffectManager.Instance.createWorldEffect(effect, position, Vector3.Zero, false)?.play();

    /// <summary>Shows icons of rewards that fly from a position in the town to the player's resources.</summary>
    /// <param name="sources">The number of positions from which the same rewards fly. Their icons are divided between these positions.</param>
    static void FlyRewards(Vector3 position, rw[] rewards, int sources)
    {
        // The position is converted once and shared by all rewards. Integer division rounds down,
        // but each source shows at least one icon per reward: 10 icons from 3 zombies give 3 each,
        // and 2 icons from 5 zombies give 1 each, so 5 in all.
        var from = GameUtils.ChangePosFormWorldToUI(position);
        foreach (var reward in rewards)
            FlyWordManager.Instance.showFlyIcon(from, reward.protoid, null, Math.Max(1, GameValueDefine.GetResFlyNums(reward.count) / sources));
    }
}
