using static Shared.ChargeDefine;

namespace Client;

public sealed class MonthCard
{
    public int p_leftday;

    /// <summary>The state of the player's monthly card. Setting this property publishes an event, even if the state has not changed.</summary>
    public MonthCardType p_cardState
    {
        get;
        set
        {
            field = value;
            Event.MONTHCARD.Publish();
        }
    }
}

public sealed partial class ChargeManager
{
    readonly MonthCard m_MonthData = new();

    public MonthCard getMonthCard() => m_MonthData;
    public MonthCardType getMonthCardType() => m_MonthData.p_cardState;

    /// <summary>
    /// Returns the table row of the monthly card that this edition of the game sells, or the table's first row if this edition sells none.
    /// </summary>
    public privilege_card_protoItem? getMonthCardProto() =>
        privilege_card_proto.Instance.First() is { } first ? privilege_card_proto.Instance.Find(KeyOfProduct(first.chargeid)) ?? first : null;

    /// <summary>Whether this edition of the game sells the monthly card.</summary>
    public bool IsCardForSale => getMonthCardProto() is { } card && getChargeProto(card.chargeid) is not null;

    public void recv_card_init_s2c(card_init_s2c msg)
    {
        m_MonthData.p_leftday = msg.mcard_left_days;
        m_MonthData.p_cardState = (MonthCardType)msg.mcard_state;
    }

    public void recv_card_mcard_rewards_s2c(card_mcard_rewards_s2c msg) => ItemManager.Instance.OpenRewards(msg.rewards);

    // Old kinds of purchasable cards, such as the stamina card. The game no longer sells these cards, and only scripts use them.

    [ForScripts] public bool getIshaveCard(int type) =>
        (ChargeType)type is ChargeType.MONTH or ChargeType.SURPER or ChargeType.PHY_CARD && getCardstate(type) != (int)ChargeCardType.NOCARD;

    public int getCardstate(int type) => (ChargeType)type switch
    {
        ChargeType.SURPER => m_data.getGcardstate(),
        ChargeType.MONTH => m_data.getMcardstate(),
        _ => m_data.getPcardstate(),
    };

    [ForScripts] public bool canGetCardReward() => getCardstate((int)ChargeType.MONTH) == (int)ChargeCardType.CANGET;
    [ForScripts] public int getMonthLeftDay() => m_data.getMcardLeftDay();
    [ForScripts] public bool getIshaveUngetCard() => Array.Exists([ChargeType.MONTH, ChargeType.SURPER, ChargeType.PHY_CARD], card => getCardstate((int)card) == (int)ChargeCardType.CANGET);
    public int getCardDoubleLeftday() => m_data.getCardDoubleLeftday();
    public bool getIsInDoubleCard() => m_data.getIsInDoubleCard();
}
