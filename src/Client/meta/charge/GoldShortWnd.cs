namespace Client;

/// <summary>Base class for windows that show how much gold the player has and lacks, and how to get more.</summary>
public abstract partial class GoldShortWnd : BaseWnd
{
    [Argument] long m_selfgold;
    [Argument] long m_needgold;
    [Node("MsgContent/Label")] UILabel m_contentLb;
    [Node("0/Label")] UILabel m_normaldesLb;
    [Node("0/goldnumLb")] UILabel m_normalvalueLb;
    [Node("1/Label")] UILabel m_needdesLb;
    [Node("1/goldnumLb")] UILabel m_needvalueLb;
    [Node("CancelBtn")] Node m_cancelGo;
    [Node("CancelBtn/Label")] UILabel m_cancelLb;
    [Node("JumpBtn")] Node m_openGo;
    [Node("JumpBtn/Label")] UILabel m_openLb;

    protected long Missing => m_needgold;

    protected abstract string Key { get; }
    protected abstract bool NeedsPurchasedGold { get; }

    protected override void initFixLb()
    {
        m_contentLb.Text = Text($"{Key}_CONTENT_STR");
        m_normaldesLb.Text = Text($"{Key}_OPENGOLD_STR");
        m_needdesLb.Text = Text($"{Key}_NEEDGOLD_STR");
        (m_cancelLb.Text, m_openLb.Text) = (Text("Common_notice_text_0002"), Text("FIRSTCHARGE_BTNDES_STR"));
    }

    protected override void registEvent()
    {
        m_cancelGo.OnClick(() => CloseWnd(false));
        m_openGo.OnClick(() =>
        {
            // In editions that sell no gold, opens the page of the shop that explains how to earn gold.
            if (GoldPacks.AreForSale) PopWindowManager.Instance.open(WndNameDefine.COMMON_CHARGE_WND, [NeedsPurchasedGold]);
            else PopWindowManager.Instance.OpenOrNotify(WndNameDefine.MALL_WND, OPENMALLTYPE.CHARGE);
            CloseWnd(false);
        });
    }

    protected override void initWnd()
    {
        // Only shows the offer for the first purchase in editions that take money. In all other editions, the purchase costs gold, which the player
        // lacks.
        if (GoldPacks.AreForSale) ChargeManager.Instance.TestFirstCharge();
        (m_normalvalueLb.Text, m_needvalueLb.Text) = (NumberTexts.Of(m_selfgold), NumberTexts.Of(m_needgold));
    }
}

/// <summary>Opens if the player lacks gold for a price that can be paid with any gold, whether earned or purchased.</summary>
[Template("Mall/NormalChargeWnd")]
public sealed class NormalChargeWnd : GoldShortWnd
{
    protected override string Key => "NORMALCHARGE";
    protected override bool NeedsPurchasedGold => false;
}

/// <summary>Opens if the player lacks purchased gold, and recommends a pack that is large enough.</summary>
[Template("Mall/PayChargeWnd")]
public sealed partial class PayChargeWnd : GoldShortWnd
{
    [Asset("Mall/ChargeCell")] Template m_rechargeGo;
    const int WindowOffset = 130;

    [Node("{sideSp,TitleLb,ChargePos}")] Node[] side;
    [Node("ChargePos")] Node m_buyPos;

    ChargeCell chargecell = null!;

    protected override void registEvent()
    {
        base.registEvent();
        if (GoldPacks.AreForSale) Node.LocalPosition = Node.LocalPosition with { X = -WindowOffset };
        else foreach (var part in side) part.Active = false;
        chargecell = m_rechargeGo.Create(m_buyPos).Add<ChargeCell>();
        Subscribe(Event.CHARGE_UPDATE, Recommend);
    }

    protected override void initWnd()
    {
        base.initWnd();
        chargecell.Node.Active = false;
        ChargeManager.Instance.send_charge_recharge_wnd_c2s();
    }

    void Recommend()
    {
        if (ChargeManager.Instance.getreCommendCharge((int)Math.Min(Missing, int.MaxValue)) is not { } pack) return;
        chargecell.Node.Active = true;
        chargecell.SetData(pack);
    }

    protected override string Key => "PAYCHARGE";
    protected override bool NeedsPurchasedGold => true;
}
