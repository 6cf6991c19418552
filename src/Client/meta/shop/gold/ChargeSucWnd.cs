namespace Client;

/// <summary>Gold has been bought: the gold itself, what came on top, and both together.</summary>
[Template("Mall/ChargeSucWnd")]
public sealed partial class ChargeSucWnd : BaseWnd
{
    [Argument] int chargeid;
    [Node("Content/{0..2}/desLb")] UILabel[] m_desLb;
    [Node("Content/{0..2}/numLb")] UILabel[] m_numLb;

    protected override void initWnd()
    {
        var (gold, extra) = ChargeManager.Instance.getChargeProto(chargeid) is { } pack ? (pack.getgoldnum, pack.givegoldnum) : (0, 0);
        (m_numLb[0].Text, m_numLb[1].Text, m_numLb[2].Text) = (NumberTexts.Of(gold), NumberTexts.Of(extra), NumberTexts.Of(gold + extra));
    }
}
