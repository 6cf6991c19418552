using static Shared.ItemAttrKey;

namespace Client;

/// <summary>
/// Asks how many items to buy, or how many of the player's items to use. It sends no request: the caller handles the chosen number.
/// </summary>
public sealed partial class MallInfoWnd : BaseWnd
{
    const int ButtonX = 100, Bottom = -217;
    const string AffordableSprite = "bead_ember", UnaffordableSprite = "bead_off";

    [Argument] MallInfoData m_data;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template m_itemGo;
    [Node("GoldPosition")] Node m_gold;
    [Node("bg/titleLb")] UILabel m_titleLb;
    [Node("bg/TopsNode/ItemNode")] Node m_itemNode;
    [Node("bg/TopsNode/NameLb")] UILabel m_nameLb;
    [Node("bg/TopsNode/numLb")] UILabel m_numLb;
    [Node("bg/TopsNode/ownedLb")] UILabel m_ownedLb;
    [Node("bg/TopsNode/PriceNode")] Node m_priceNode;
    [Node("bg/TopsNode/PriceNode/pricedesLb")] UILabel m_forLb;
    [Node("bg/TopsNode/PriceNode/priceLb")] UILabel m_priceLb;
    [Node("bg/{TopsNode/PriceNode,BuyBtn/costnode}/costSp")] UISprite[] currencies;
    [Node("bg/desNode/desLb")] UILabel m_desLb;
    [Node("bg/BuyNumNode")] Node m_buyNumNode;
    [Node("bg/BuyNumNode/bg")] UIInput m_numinput;
    [Node("bg/BuyNumNode/leftBtn")] UISprite m_less;
    [Node("bg/BuyNumNode/rightBtn")] UISprite m_more;
    [Node("bg/BuyNumNode/maxSp")] UISprite m_most;
    [Node("bg/BuyBtn")] UISprite m_buyBtn;
    [Node("bg/BuyBtn/btnLb")] UILabel m_buyLb;
    [Node("bg/BuyBtn/costnode")] Node m_costNode;
    [Node("bg/BuyBtn/costnode/costLb")] PriceLabel m_costLb;
    [Node("bg/CloseBtn")] Node m_laterBtn;
    [Node("bg/CloseBtn/btnLb")] UILabel m_laterLb;
    [Node("bg/Cannot")] Node m_cannot;
    [Node("bg/Cannot/cannotLb")] UILabel m_cannotLb;

    BaseItemCell? m_itemcell;
    int m_buyNum;

    protected override void OnArguments() => m_buyNum = m_data.IsForUse ? m_data.p_maxcount : 1;

    protected override void registEvent()
    {
        m_buyBtn.Node.OnClick(OnclickBtn);
        m_less.Node.OnClick(() => SetCount(m_buyNum - 1));
        m_more.Node.OnClick(() => SetCount(m_buyNum + 1));
        m_most.Node.OnClick(() => SetCount(Max()));
        m_laterBtn.OnClick(() => CloseWnd(true));
        m_numinput.SelectionChanged += isSelected =>
        {
            if (!isSelected) SetCount(TypedCount());
        };
    }

    protected override void initWnd()
    {
        m_itemcell ??= m_itemGo.Create(m_itemNode).Add<BaseItemCell>();
        m_itemcell.is_needAction = false;
        m_itemcell.SetData(m_data.Item);
        ItemUtil.setItemNameLb(m_nameLb, m_data.Item);
        (m_nameLb.Text, m_desLb.Text) = (m_data.p_name, m_data.p_desStr);
        var canChoose = m_data.p_maxcount != MallInfoData.NoneAvailable;
        m_buyNumNode.Active = canChoose;
        m_buyBtn.Node.Active = canChoose;
        m_cannot.Active = !canChoose;
        m_cannotLb.Text = m_data.m_cannotdes;
        m_laterBtn.Active = m_data.IsForUse;
        (m_priceNode.Active, m_costNode.Active) = (!m_data.IsForUse, !m_data.IsForUse);
        if (m_data.IsForUse) ShowUse();
        else ShowPrice(canChoose);
        updateUseNode();
        // Only updates the colours that show what the player can afford. The chosen number stays as it is, since the player may be typing it.
        RefreshOnChange(UpdateCost);
    }

    void ShowUse()
    {
        m_gold.Active = false;
        m_numLb.Node.Active = true;
        m_numLb.Text = $"{Text("ITEM_USE_TIPS_STR")} {m_data.p_maxcount}";
        (m_laterBtn.LocalPosition, m_buyBtn.Node.LocalPosition) = (new(-ButtonX, Bottom, 0), new(ButtonX, Bottom, 0));
        m_laterLb.Text = Text("MALLBAGITEM_STR");
        m_buyLb.Text = Text("ITEM_USEITEM_STR");
        m_titleLb.Text = Text("STAGETASK_REWARD_STR");
    }

    void ShowPrice(bool canChoose)
    {
        m_gold.Active = canChoose && m_data.p_pricetype == ResourceTypeDefine.GOLD;
        if (m_gold.Active) m_gold.GetOrAdd<TopTitleCell>().setResType(ResourceTypeDefine.GOLD, true, false, false);
        m_numLb.Node.Active = m_data.p_maxcount > 0;
        m_numLb.Text = Text("MALL_LIMITNUM_STR", m_data.p_maxcount);
        // For a pack with several items, shows their number instead of the word "each".
        m_forLb.Text = m_data.p_num > 1 ? $"×{NumberTexts.Of(m_data.p_num)}" : Text("MALL_ONCEDES_STR");
        foreach (var currency in currencies) currency.SpriteName = ItemUtil.getSmallIconPath(m_data.p_pricetype);
        m_priceLb.Text = MallCell.TextOf(m_data.p_pricevalue);
        m_buyLb.Text = m_titleLb.Text = Text("COMMON_BUY_STR");
    }

    void SetCount(int count)
    {
        m_buyNum = count;
        updateUseNode();
    }

    void updateUseNode()
    {
        m_numinput.Value = m_buyNum.ToString(CultureInfo.InvariantCulture);
        UpdateCost();
    }

    void UpdateCost()
    {
        var canGrow = !IsAtMaximum && CanPay(m_buyNum + 1L);
        UIUtils.SetClickable(m_less, m_buyNum > 1);
        UIUtils.SetClickable(m_more, canGrow);
        UIUtils.SetClickable(m_most, canGrow);
        m_ownedLb.Node.Active = !m_data.IsForUse;
        if (m_data.IsForUse) return;
        m_ownedLb.Text = Text("SNACK_OWNED_STR", HeroShards.Owned(m_data.Item));
        var cost = m_data.p_pricevalue * m_buyNum;
        m_costLb.Show(m_data.p_pricetype, (long)Math.Ceiling(cost), MallCell.TextOf(cost));
        m_buyBtn.SpriteName = CanPay(m_buyNum) ? AffordableSprite : UnaffordableSprite;
    }

    bool IsAtMaximum => m_data.p_maxcount > 0 && m_buyNum >= m_data.p_maxcount;

    bool CanPay(long count) => m_data.IsForUse || ItemUtil.getItemNum(m_data.p_pricetype) >= m_data.p_pricevalue * count;

    int Max()
    {
        var limit = m_data.p_maxcount > 0 ? m_data.p_maxcount : int.MaxValue;
        if (m_data.IsForUse || m_data.p_pricevalue <= 0) return m_data.p_maxcount > 0 ? limit : m_buyNum;
        return (int)Math.Clamp(ItemUtil.getItemNum(m_data.p_pricetype) / m_data.p_pricevalue, 1, limit);
    }

    int TypedCount()
    {
        if (!int.TryParse(m_numinput.Value, CultureInfo.InvariantCulture, out var count)) return 1;
        if (m_data.p_maxcount <= 0) return Math.Max(1, count);
        return count >= 1 && count <= m_data.p_maxcount ? count : m_data.p_maxcount;
    }

    /// <summary>Passes the chosen number to the caller, even if the price is too high. The caller then shows the missing amount.</summary>
    void OnclickBtn()
    {
        // Applies the number in the input field, even if the player has not confirmed it.
        if (m_numinput.IsSelected) m_numinput.Deselect();
        if (m_data.p_cickAction is not { } confirm) return;
        confirm(m_buyNum);
        Hide();
    }
}

public enum MallInfoType
{
    Mall = 0,
    UseItem = 1,
}

/// <summary>The arguments of the window in which the player chooses how many items to buy or to use.</summary>
/// <param name="p_num">The number of items in a single purchase.</param>
/// <param name="p_maxcount">The maximum number to choose. 0 for no limit, <see cref="NoneAvailable"/> if nothing can be bought. For use, the number that
/// the player has.</param>
/// <param name="p_cickAction">Called with the chosen number.</param>
/// <param name="name">If the name or description is empty, the item's own is shown.</param>
/// <param name="m_cannotdes">The reason why nothing can be bought.</param>
public sealed record MallInfoData(int p_protoid, int p_num, int p_pricetype, int p_maxcount, Action<int>? p_cickAction, string name, string des, double p_pricevalue,
    MallInfoType m_infotype, string m_cannotdes)
{
    public const int NoneAvailable = -1;

    public ItemVo Item { get; } = ItemRow.Item(p_protoid, p_num);

    public string p_name => name.Length > 0 ? name : Item.getValueString(ITEM_ATTR_NAME) ?? "";
    public string p_desStr => des.Length > 0 ? des : Item.getValueString(ITEM_ATTR_DES) ?? "";

    public bool IsForUse => m_infotype == MallInfoType.UseItem;
}
