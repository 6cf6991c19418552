using System.Text.RegularExpressions;

namespace Client;

public sealed partial class ChargeCell : QorBaseCell
{
    const int LongTextLength = 12, LongTextIconX = -88, IconGap = 2, TextGap = 12;

    [Node] Node bg;
    [Node("bg/NameNode/NameLb")] UILabel m_normalvalLb;
    [Node("bg/NameNode/icon")] Node m_normalGoldSp;
    [Node("bg/DoubleNode")] Node m_doubleSp;
    [Node("bg/DoubleNode/Label")] UILabel m_limitbyTimeLb;
    [Node("bg/IconNode/Icon")] UISprite m_iconSp;
    [Node("bg/BuyNode/BuyBtn/Normalprice")] Node m_normalpriceGo;
    [Node("bg/BuyNode/BuyBtn/Normalprice/Label")] UILabel m_normalLb;
    [Node("bg/BuyNode/BuyBtn/Discountprice")] Node m_discountGo;
    [Node("bg/Title")] Node m_TitleGo;
    [Node("bg/Title/LimitNode")] Node m_limitGo;
    [Node("bg/Title/LimitNode/Label")] UILabel m_limitLb;
    [Node("bg/Title/ActiveNode")] Node m_activeGo;

    ChargeCellKey? m_data;
    bool m_init;

    [GeneratedRegex(@"\[.*?]")]
    private static partial Regex TagPattern();

    public override object? GetData() => m_data;
    public override object? GetDataId() => m_data?.p_chargeid;

    public override void SetData(object data)
    {
        m_data = (ChargeCellKey)data;
        if (!m_init) init();
        if (ChargeManager.Instance.getChargeProto(m_data.p_chargeid) is { } pack) updatecell(pack);
    }

    void init()
    {
        m_init = true;
        bg.GetOrAdd<QorDragScrollView>();
        bg.OnClick(onClickBuy);
    }

    void updatecell(recharge_protoItem pack)
    {
        m_normalvalLb.Text = $"[F5EFFFFF]{NumberTexts.Of(pack.getgoldnum)}[-]{BonusOf(pack)}";
        m_iconSp.SpriteName = pack.icon;
        PlaceText();
        m_doubleSp.Active = pack.type == (int)ChargeDefine.ChargeType.NORMAL && pack.getgoldnum == pack.givegoldnum;
        m_limitbyTimeLb.Text = Text("MALL_LIMITNUM_STR", pack.limit);
        settitleNode(pack);
        (m_normalpriceGo.Active, m_discountGo.Active) = (true, false);
        m_normalLb.Text = ChargeManager.Instance.getDefaultPrice(pack);
    }

    static string BonusOf(recharge_protoItem pack) =>
        pack.givegoldnum < 1 ? "" : MallManager.Instance.isMarlPlatForm() ? Text("MARLCHARGEDOUBLE_STR", NumberTexts.Of(pack.givegoldnum)) : $"[FFB256FF] + {NumberTexts.Of(pack.givegoldnum)}[-]";

    void PlaceText()
    {
        var icon = Math.Min(1, TagPattern().Replace(m_normalvalLb.Text, "").Length / (float)LongTextLength) * LongTextIconX - IconGap;
        m_normalGoldSp.LocalPosition = m_normalGoldSp.LocalPosition with { X = icon, Z = 0 };
        m_normalvalLb.Node.LocalPosition = m_normalvalLb.Node.LocalPosition with { X = icon + TextGap, Z = 0 };
    }

    void settitleNode(recharge_protoItem pack)
    {
        m_TitleGo.Active = pack.limit >= 1 && pack.givedes.Length > 0;
        (m_limitGo.Active, m_activeGo.Active) = (true, false);
        m_limitLb.Text = Text(pack.givedes);
    }

    void onClickBuy()
    {
        if (m_data is not { p_type: ChargeDefine.ChargePlatFromType.NORMAL }) return;
        ChargeManager.Instance.doCharge(m_data.p_chargeid, null, null);
        PopWindowManager.Instance.hide(WndNameDefine.PAYCHARGE_WND, false);
        PopWindowManager.Instance.hide(WndNameDefine.NORMALCHARGE_WND, false);
    }
}
