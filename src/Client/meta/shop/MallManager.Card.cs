namespace Client;

/// <summary>The exclusive month card.</summary>
/// <param name="left_day">Above 0 while the player has the card.</param>
/// <param name="state">1 if today's reward can be claimed.</param>
public readonly record struct SpecialCard(int left_day, byte state)
{
    public bool IsReady => state == 1;
}

// The exclusive month card, as last sent by the server.
public sealed partial class MallManager
{
    SpecialCard m_specialCard;

    public bool HaveSpecialCard() => m_specialCard.left_day > 0;
    public SpecialCard getSpecialCard() => m_specialCard;
    public int getSpecialCardType() => m_specialCard.state;

    public void recv_exclusive_mc_init_s2c(exclusive_mc_init_s2c msg)
    {
        m_specialCard = new SpecialCard(msg.left_day, msg.state);
        Event.SPECIALCARD_UPDATE.Publish(m_specialCard);
    }

    public void recv_exclusive_mc_recv_suc_s2c(exclusive_mc_recv_suc_s2c msg) => ItemManager.Instance.ShowRewards(msg.rewards);
    public void recv_exclusive_mc_use_maker_suc_s2c(exclusive_mc_use_maker_suc_s2c msg) => FlyWordManager.Instance.showSystemTipsWithLanguageKey("SPECIALCARD_USESUC_STR");
}
