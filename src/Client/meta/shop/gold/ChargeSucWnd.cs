namespace Client;

/// <summary>Shows how much gold the player has bought, the bonus and the sum.</summary>
[Template("Mall/ChargeSucWnd")]
public sealed partial class ChargeSucWnd : BaseWnd
{
    [Argument] int chargeid;
    /// <summary>
    /// The amount of gold that the player has received, or -1 if it is unknown. The amount can differ from the pack's: earlier purchases may have
    /// used up the bonus, and products that can no longer be delivered are refunded in gold.
    /// </summary>
    [Argument] int receivedGold = -1;
    [Node("Content/{0..2}/desLb")] UILabel[] m_desLb;
    [Node("Content/{0..2}/numLb")] UILabel[] m_numLb;

    protected override void initWnd()
    {
        var (gold, extra) = ChargeManager.Instance.getChargeProto(chargeid) is { } pack ? (pack.getgoldnum, pack.givegoldnum) : (0, 0);
        if (receivedGold >= 0) extra = Math.Clamp(receivedGold - gold, 0, extra);
        if (receivedGold >= 0) gold = receivedGold - extra;
        m_numLb[0].Text = NumberTexts.Of(gold);
        m_numLb[1].Text = NumberTexts.Of(extra);
        m_numLb[2].Text = NumberTexts.Of(gold + extra);
    }
}
