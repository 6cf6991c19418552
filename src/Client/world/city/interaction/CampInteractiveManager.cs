namespace Client;

/// <summary>Limits how often the player can talk to heroes in the town, both per day and within a shorter period.</summary>
public sealed partial class CampInteractiveManager : BaseManager<CampInteractiveManager>
{
    readonly CampInteractiveData m_data = new();

    public int GetMaxtimesToday() => Value(CampInteractiveDefine.TRIGGER_MAX_TIMES_ONEDAY, 0);

    /// <summary>Returns the maximum number of talks per period. This is also the maximum number of speech bubbles at the same time.</summary>
    public int GetMaxtimesOnceTime() => Value(CampInteractiveDefine.TRIGGER_ONEC_RANDOM_TIMES, 1);

    /// <summary>How many more times the player can talk to heroes in this period. The server would refuse further talks.</summary>
    public int RemainingTalks => Math.Min(GetMaxtimesOnceTime() - m_data.p_times_in_period, GetMaxtimesToday() - m_data.p_today_times);

    public bool GetIsCanInteractive() => m_data.p_today_times < GetMaxtimesToday() && m_data.p_times_in_period < GetMaxtimesOnceTime();
    public bool GetIsCanShowInteractive(long heroid) => GetIsCanInteractive() && !m_data.p_heroids_in_period.Contains(heroid);

    public void recv_camp_interactive_init_s2c(camp_interactive_init_s2c msg) => m_data.InitData(msg);

    public void recv_camp_interactive_reinit_s2c(camp_interactive_reinit_s2c msg)
    {
        m_data.ReInitData(msg);
        Refresh(CampInteractiveDefine.RefreshType.BEACTIVE);
    }

    public void recv_camp_interactive_do_success_s2c(camp_interactive_do_success_s2c msg) =>
        Event.CAMP_INTERACTIVE_DO_SUC.Publish(msg.heroid, msg.add_intimacy);

    public void recv_camp_interactive_update_times_in_period_s2c(camp_interactive_update_times_in_period_s2c msg)
    {
        m_data.UpdateTimesInperiod(msg.times_in_period);
        Refresh((CampInteractiveDefine.RefreshType)msg.type);
    }

    public void recv_camp_interactive_update_heroids_in_period_s2c(camp_interactive_update_heroids_in_period_s2c msg)
    {
        m_data.UpdateHeroIdsInperiod(msg.heroids_in_period);
        Refresh((CampInteractiveDefine.RefreshType)msg.type);
    }

    public void recv_camp_interactive_update_today_times_s2c(camp_interactive_update_today_times_s2c msg) => m_data.UpdateTodayTimes(msg.today_times);

    /// <summary>
    /// Updates the heroes' speech bubbles if the server has reset the number of conversations with heroes. Does nothing if the number has changed
    /// because the player talked to a hero.
    /// </summary>
    static void Refresh(CampInteractiveDefine.RefreshType type)
    {
        if (type == CampInteractiveDefine.RefreshType.BEACTIVE) Event.CAMP_REFRESH.Publish();
    }

    /// <summary>Returns a value from hero_interaction_common_proto, or 0 if it is missing. With a value of 0, no hero wants to talk.</summary>
    static int Value(string row, int index) => hero_interaction_common_proto.Instance.Find(row)?.value.ElementAtOrDefault(index) ?? 0;
}
