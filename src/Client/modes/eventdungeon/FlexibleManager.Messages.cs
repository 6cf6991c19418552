/*
 * Takes in the server's messages about the event dungeon. Each handler stores the news in m_data
 * first and publishes an event afterwards, because the subscribers do not rely on the message
 * alone but read the manager again. Messages that report success only show the rewards; the
 * changed state is taken from separate messages.
 */
namespace Client;

public sealed partial class FlexibleManager
{
    static void ShowRewards(rw[] rewards) => ItemManager.Instance.ShowRewards(rewards);

    public void recv_flexible_ins_init_s2c(flexible_ins_init_s2c msg) => m_data.InitData(msg);
    public void recv_flexible_ins_reinit_s2c(flexible_ins_reinit_s2c msg) => m_data.ReInitData(msg);

    public void recv_flexible_ins_act_start_s2c(flexible_ins_act_start_s2c msg)
    {
        // The dates must be stored before the list is updated, because the dungeon's entry there
        // asks GetIsInAct whether it is available.
        m_data.OnActStart(msg);
        ExploreManager.Instance.UpdateChallengeList();
    }

    public void recv_flexible_ins_act_end_s2c(flexible_ins_act_end_s2c msg)
    {
        // The end is stored before it is published, so that subscribers such as the map already
        // find the dungeon's new state.
        m_data.OnActEnd(msg);
        Event.FLEXIBLE_ACT_END.Publish();
        ExploreManager.Instance.UpdateChallengeList();
    }

    public void recv_flexible_ins_update_cur_site_s2c(flexible_ins_update_cur_site_s2c msg) => m_data.UpdateCurSite(msg);
    public void recv_flexible_ins_update_last_site_s2c(flexible_ins_update_last_site_s2c msg) => m_data.UpdateLastSite(msg);

    public void recv_flexible_ins_update_point_s2c(flexible_ins_update_point_s2c msg)
    {
        m_data.UpdatePoint(msg);
        Event.FLEXIBLE_POINT_UPDATE.Publish();
    }

    public void recv_flexible_ins_update_score_s2c(flexible_ins_update_score_s2c msg)
    {
        m_data.UpdateScore(msg);
        // The score is the currency of the dungeon's shop, which was registered with this event.
        Event.FLEXIBLE_SHOPCHANGE.Publish();
    }

    public void recv_flexible_ins_add_recved_awards_s2c(flexible_ins_add_recved_awards_s2c msg)
    {
        m_data.Updaterecved_awards(msg);
        // Redraws the log, its reward rows and the mark on the map's log button, which all depend
        // on the claimed awards.
        Event.FLEXIBLE_AWARD.Publish(msg.award);
    }

    /// <summary>
    /// Does not mark the award as claimed; that is done by the handler for added awards.
    /// </summary>
    public void recv_flexible_ins_recv_award_success_s2c(flexible_ins_recv_award_success_s2c msg) => ShowRewards(msg.rewards);

    public void recv_flexible_ins_update_bought_s2c(flexible_ins_update_bought_s2c msg)
    {
        m_data.Updatebought(msg);
        Event.FLEXIBLE_BOUGHT.Publish();
    }

    public void recv_flexible_ins_buy_success_s2c(flexible_ins_buy_success_s2c msg) => ShowRewards(msg.rewards);

    public void recv_flexible_ins_mall_clear_day_limit_s2c(flexible_ins_mall_clear_day_limit_s2c msg)
    {
        m_data.Updatelimitbought(msg);
        // Uses the same event as a purchase, because a cleared daily limit also changes the
        // purchase counts.
        Event.FLEXIBLE_BOUGHT.Publish();
    }

    public void recv_flexible_ins_update_targets_s2c(flexible_ins_update_targets_s2c msg)
    {
        m_data.UpdateTarget(msg.targets);
        Event.FLEXIBLE_TARGETEVENT.Publish(msg.targets);
    }

    public void recv_flexible_ins_recv_target_success_s2c(flexible_ins_recv_target_success_s2c msg) => ShowRewards(msg.rewards);

    /// <summary>Stores a new event, which is shown when the map is next opened.</summary>
    public void recv_flexible_ins_new_event_coming_s2c(flexible_ins_new_event_coming_s2c msg) => m_data.UpdateCurrentEvent(msg.eventid);
    /// <summary>
    /// Publishes nothing itself. The log changes only when the event is added to the finished list.
    /// </summary>
    public void recv_flexible_ins_event_finish_s2c(flexible_ins_event_finish_s2c msg) => m_data.FinishCurrentEvent(msg.eventid);

    public void recv_flexible_ins_add_finished_event_s2c(flexible_ins_add_finished_event_s2c msg)
    {
        m_data.addFinishEvents(msg.eventid);
        Event.FLEXIBLE_EVENTUPDATE.Publish(msg.eventid);
    }

    /// <summary>
    /// An event in neither list counts as still to come, so after a claim the row shows the done
    /// mark only once the ID is also in the received list. Both handlers publish the ID, so the row
    /// is redrawn after either change.
    /// </summary>
    public void recv_flexible_ins_delete_finished_event_s2c(flexible_ins_delete_finished_event_s2c msg)
    {
        m_data.deleteFinishEvents(msg.eventid);
        Event.FLEXIBLE_EVENTUPDATE.Publish(msg.eventid);
    }

    public void recv_flexible_ins_add_recved_event_s2c(flexible_ins_add_recved_event_s2c msg)
    {
        m_data.addRecvedEvents(msg.eventid);
        Event.FLEXIBLE_EVENTUPDATE.Publish(msg.eventid);
    }

    public void recv_flexible_ins_recv_event_success_s2c(flexible_ins_recv_event_success_s2c msg) => ShowRewards(msg.rewards);
}
