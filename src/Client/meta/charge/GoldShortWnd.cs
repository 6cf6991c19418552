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

    /// <summary>Its texts begin with this.</summary>
    protected abstract string Key { get; }
    /// <summary>Only gold that was bought counts.</summary>
    protected abstract bool IsBought { get; }

    /// <summary>There is a place that sells gold for money.</summary>
    static bool IsGoldSold => !MallManager.Instance.IsCloseTest() && PopWindowManager.Instance.Names.Contains(WndNameDefine.COMMON_CHARGE_WND);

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
            PopWindowManager.Instance.open(WndNameDefine.COMMON_CHARGE_WND, [IsBought]);
            CloseWnd(false);
        });
        if (IsGoldSold) return;
        m_openGo.Active = false;
        m_cancelGo.LocalPosition = m_cancelGo.LocalPosition with { X = 0 };
    }

    protected override void initWnd() =>
        (m_normalvalueLb.Text, m_needvalueLb.Text) = (NumberTexts.Of(m_selfgold), NumberTexts.Of(m_needgold));
}

/// <summary>A price in gold is more than the player has.</summary>
[Template("Mall/NormalChargeWnd")]
public sealed class NormalChargeWnd : GoldShortWnd
{
    protected override string Key => "NORMALCHARGE";
    protected override bool IsBought => false;
}

/// <summary>It takes gold that was bought.</summary>
[Template("Mall/PayChargeWnd")]
public sealed class PayChargeWnd : GoldShortWnd
{
    protected override string Key => "PAYCHARGE";
    protected override bool IsBought => true;
}
