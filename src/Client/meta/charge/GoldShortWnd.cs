namespace Client;

/// <summary>Gold is short: what the player has, what is missing, and the way to more.</summary>
public abstract partial class GoldShortWnd : BaseWnd
{
    [Argument] long m_selfgold;
    [Argument] long m_needgold;
    [Node] Node closeBtn;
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

    /// <summary>Its texts begin with this.</summary>
    protected abstract string Key { get; }
    /// <summary>Only gold that was bought counts.</summary>
    protected abstract bool IsBought { get; }

    protected override void init()
    {
        m_closeBtn = closeBtn;
        base.init();
    }

    protected override void initFixLb()
    {
        (m_contentLb.Text, m_normaldesLb.Text, m_needdesLb.Text) = (Text($"{Key}_CONTENT_STR"), Text($"{Key}_OPENGOLD_STR"), Text($"{Key}_NEEDGOLD_STR"));
        (m_cancelLb.Text, m_openLb.Text) = (Text("Common_notice_text_0002"), Text("FIRSTCHARGE_BTNDES_STR"));
    }

    protected override void registEvent()
    {
        base.registEvent();
        m_cancelGo.OnClick(() => CloseWnd(false));
        m_openGo.OnClick(() =>
        {
            // Where none is sold, Vesper tells how it is earned.
            if (GoldPacks.AreSold) PopWindowManager.Instance.open(WndNameDefine.COMMON_CHARGE_WND, [IsBought]);
            else PopWindowManager.Instance.OpenOrNotify(WndNameDefine.MALL_WND, OPENMALLTYPE.CHARGE);
            CloseWnd(false);
        });
    }

    protected override void initWnd()
    {
        // Where no money is taken a first purchase costs gold as well, and that is what is short.
        if (GoldPacks.AreSold) ChargeManager.Instance.TestFirstCharge();
        (m_normalvalueLb.Text, m_needvalueLb.Text) = (NumberTexts.Of(m_selfgold), NumberTexts.Of(m_needgold));
    }
}

/// <summary>A price in gold is more than the player has.</summary>
[Template("Mall/NormalChargeWnd")]
public sealed class NormalChargeWnd : GoldShortWnd
{
    protected override string Key => "NORMALCHARGE";
    protected override bool IsBought => false;
}

/// <summary>It takes gold that was bought. The pack that would do lies beside.</summary>
[Template("Mall/PayChargeWnd")]
public sealed partial class PayChargeWnd : GoldShortWnd
{
    [Asset("Mall/ChargeCell")] Template m_rechargeGo;
    const int HalfOfSide = 130;

    [Node("{sideSp,TitleLb,ChargePos}")] Node[] side;
    [Node("ChargePos")] Node m_buyPos;

    ChargeCell chargecell = null!;

    protected override void registEvent()
    {
        base.registEvent();
        if (GoldPacks.AreSold) Node.LocalPosition = Node.LocalPosition with { X = -HalfOfSide };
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

    /// <summary>Nothing when no pack exists at all.</summary>
    void Recommend()
    {
        if (ChargeManager.Instance.getreCommendCharge((int)Math.Min(Missing, int.MaxValue)) is not { } pack) return;
        chargecell.Node.Active = true;
        chargecell.SetData(pack);
    }

    protected override string Key => "PAYCHARGE";
    protected override bool IsBought => true;
}
