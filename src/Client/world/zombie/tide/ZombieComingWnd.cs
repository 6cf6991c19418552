namespace Client;

/// <summary>Announces that there are zombie groups in the town.</summary>
public sealed partial class ZombieComingWnd : BaseWnd
{
    [Node("infonode/infoLb")] UILabel m_comingTipLb;

    protected override void initFixLb() => m_comingTipLb.Text = SiegeTexts.Coming;
}
