namespace Client;

/// <summary>The player's purchase data. Some of the fields are only set by scripts.</summary>
public sealed class ChargeData
{
    const int Running = 1, NoDoubleCard = -1;

    readonly List<int> m_chargeIds = [], m_limitchargeids = [];
    int m_firstchargeState, m_restrict_gift_state, m_card_double_left_day;
    int m_chargesendgold_act_tag, m_chargesendgold_act_lefttime, m_chargesendgold_act_currenttime;

    // The states of three older cards: the month card (m_mcard), the super card (m_gcard) and the stamina card (m_pcard). Only the month card has a
    // number of remaining days.
    int m_mcard_state { get; set; }
    int m_mcard_leftday { get; set; }
    int m_gcard_state { get; set; }
    int m_pcard_state { get; set; }

    static int Now => ServerDataTimeManager.Instance.getCurrentTimeStamp();

    public void initfirstChargeState(int state) => m_firstchargeState = state;
    public void updatefirstChargeState(int state) => m_firstchargeState = state;
    public int getfirstChargeState() => m_firstchargeState;

    public void updateChargeIds(int[] ids) => m_chargeIds.Refill(ids);

    public List<int> getChargeIds() => m_chargeIds;

    public int getMcardstate() => m_mcard_state;
    public int getMcardLeftDay() => m_mcard_leftday;
    public int getGcardstate() => m_gcard_state;
    public int getPcardstate() => m_pcard_state;

    [ForScripts] public void updateCardDoubleLeftday(int days) => m_card_double_left_day = days;
    public int getCardDoubleLeftday() => m_card_double_left_day;
    public bool getIsInDoubleCard() => m_card_double_left_day != NoDoubleCard;

    [ForScripts] public void initRestrict(int state) => m_restrict_gift_state = state;
    [ForScripts] public void updateRestrict(int state) => m_restrict_gift_state = state;
    public int getRestrictState() => m_restrict_gift_state;

    [ForScripts] public void _initLimitChargeData(int[] ids)
    {
        m_limitchargeids.Clear();
        Array.ForEach(ids, addLimitChargeData);
    }

    public void addLimitChargeData(int id) => m_limitchargeids.Add(id);
    public bool getNewLimitIsCharged(int id) => m_limitchargeids.Contains(id);

    [ForScripts] public void _initChargeSendGoldData(int act_tag, int lefttime)
    {
        m_chargesendgold_act_tag = act_tag;
        m_chargesendgold_act_lefttime = lefttime;
        m_chargesendgold_act_currenttime = Now;
    }

    public bool getIsInChargeSendGoldAct() => m_chargesendgold_act_tag == Running;
    public int getChargeSendGoldActLeftTime() => Math.Max(0, m_chargesendgold_act_lefttime + m_chargesendgold_act_currenttime - Now);
}
