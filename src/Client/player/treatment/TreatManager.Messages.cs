using static Client.Event;

namespace Client;

public sealed partial class TreatManager
{
    /// <summary>The analytics event for a new player's first treatment.</summary>
    const string FirstCureToken = "cure1s";

    public void recv_cure_init_s2c(cure_init_s2c msg)
    {
        m_data.Clear();
        m_data.AddRange(msg.list.Select(static room => new TreatVo(room)));
        m_freetime = msg.free_seconds;
    }

    public void recv_cure_reinit_s2c(cure_reinit_s2c msg)
    {
        const int all = 0;
        recv_cure_init_s2c(msg);
        TREAT_BUILDING_CHANGE.Publish(all);
    }

    /// <summary>Notifies the windows that a treatment has started. The room's new state arrives in another message.</summary>
    public void recv_cure_start_s2c(cure_start_s2c msg) => CURE_HERO_START.Publish(msg.heroid);

    public void recv_cure_add_data_s2c(cure_add_data_s2c msg)
    {
        m_data.Add(new TreatVo(msg.data));
        TREAT_ADD.Publish();
        TREAT_BUILDING_CHANGE.Publish(msg.data.building_id);
    }

    public void recv_cure_update_data_s2c(cure_update_data_s2c msg)
    {
        var data = msg.data;
        if (m_data.Find(room => room.p_buildingid == data.building_id && room.p_buildindex == data.index) is not { } room) return;
        // A treatment only counts as finished if its time is over. If the hero leaves the room earlier, the treatment was cancelled.
        var isFinished = room.p_heroid > 0 && data.heroid == 0 && room.getSurplusTime() <= TreatRules.MaxClockSkewSeconds;
        room.UpdateData(data);
        TREAT_UPDATE.Publish(room.p_buildingid, room.p_buildindex, isFinished);
        TREAT_BUILDING_CHANGE.Publish(room.p_buildingid);
    }

    /// <summary>The message does not name the heroes who were healed. Therefore, all heroes who need no treatment are reported as healed.</summary>
    public void recv_cure_all_success_s2c(cure_all_success_s2c msg)
    {
        Notify("CUREALLHEROSUCCESS_STR");
        CURE_ALLHERO_SUC.Publish();
        CURE_HERO_FINISH.Publish(HeroListManager.Instance.getAllHeroDataInBag().FindAll(hero => !GetNeedBeTreat(hero)).ConvertAll(static hero => hero.getValueInt64(AttrKeyDefine.ATTR_ID)));
    }

    public void recv_cure_speedup_success_s2c(cure_speedup_success_s2c msg)
    {
        if (MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL) == 1) BrindleSDK.adjust_track_event(FirstCureToken);
        CURE_HERO_FINISH.Publish(msg.heroids.ToList());
    }

    public void recv_cure_replenish_s2c(cure_replenish_s2c msg) => TREAT_QUICKSUC.Publish(msg.heroid, msg.slot);

    /// <summary>Publishes two events, since windows for choosing a team only subscribe to CURE_HERO_FINISH.</summary>
    public void recv_cure_hero_list_s2c(cure_hero_list_s2c msg)
    {
        CURE_HEROLIST_SUC.Publish(msg.heroids.ToList());
        CURE_HERO_FINISH.Publish(msg.heroids.ToList());
    }

    public void recv_cure_update_free_seconds_s2c(cure_update_free_seconds_s2c msg)
    {
        m_freetime = msg.free_seconds;
        UPDATE_FREETIME.Publish();
    }

    public void recv_cure_speedup_outer_success_s2c(cure_speedup_outer_success_s2c msg) => CURE_HERO_FINISH.Publish(new List<long> { msg.heroid });

    public void send_cure_start_c2s(int buildid, long heroid, int soltindex) => TreatPacket.send_cure_start_c2s(buildid, (byte)soltindex, heroid);

    public void send_cure_replenish_c2s(long heroid, bool isinexplore, int slot) =>
        TreatPacket.send_cure_replenish_c2s(heroid, slot, (byte)(isinexplore ? 1 : 0));
}
