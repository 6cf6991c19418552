/*
 * Sells an amount of one food item. On opening, initWnd fills the labels and the item cell, then
 * ShowOwnedCount reads the owned amount and starts the count chooser, which receives ShowGains as
 * its callback. ShowOwnedCount also runs on refreshes, so the selection follows a changing stock
 * until Sell sends the chosen amount and hides the window.
 */
using static Shared.ItemAttrKey;

namespace Client;

/// <summary>Lets the player choose how much of a food to sell, and shows the proceeds.</summary>
public sealed partial class SnackInfoWnd : BaseWnd
{
    const int GainSpacing = 70;

    [Argument] ItemVo m_data;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template m_itemcellGo;
    [Node("bgnode")] Node m_bgnode;
    [Node("TopsNode/NameLb")] UILabel m_nameLb;
    [Node("TopsNode/numLb")] UILabel m_numLb;
    [Node("TopsNode/ItemNode")] Node m_itemNode;
    [Node("desLb")] UILabel m_desLb;
    [Node("BuyNumNode")] Node m_buyNumNode;
    [Node("RewardGo")] Node m_rewardGo;
    [Node("RewardGo/Res{0,1}")] Node[] gains;
    [Node("BuyBtn")] Node m_buyBtn;

    CountChooser m_sellNum = null!;
    BaseItemCell? m_itemcell;
    int m_ownedCount;

    /// <summary>
    /// In each entry, list[0] selects the icon of the resource and list[1] is the amount gained per
    /// unit sold. Without prices the list is empty, which hides the proceeds.
    /// </summary>
    List<IntegerList> Prices => m_data.get(ITEM_ATTR_SELL) as List<IntegerList> ?? [];

    protected override void init() => (m_hadbackfunc, m_sellNum) = (true, m_buyNumNode.Add<CountChooser>());

    protected override void registEvent()
    {
        m_bgnode.OnClick(onClickBackFunc);
        m_buyBtn.OnClick(Sell);
        RefreshOnChange(ShowOwnedCount);
    }

    protected override void onClickBackFunc() => CloseWnd(false);

    protected override void initWnd()
    {
        ItemUtil.setItemNameLb(m_nameLb, m_data);
        m_desLb.Text = m_data.getValueString(ITEM_ATTR_DES) ?? "";
        m_itemcell ??= m_itemcellGo.Create(m_itemNode).Add<BaseItemCell>();
        (m_itemcell.is_needShowCount, m_itemcell.is_needAction) = (false, false);
        m_itemcell.SetData(m_data);
        // With zero here, any count left in the chooser passes as the whole amount in
        // ShowOwnedCount, so an earlier choice does not carry over to this opening.
        m_ownedCount = 0;
        ShowOwnedCount();
    }

    /// <summary>Updates the amount of food that the player owns. The whole amount stays selected until the player chooses less.</summary>
    void ShowOwnedCount()
    {
        // Must be read before m_ownedCount changes. With 10 owned and 10 selected, a rise to 12
        // selects 12. With 4 selected, the rise keeps 4, and a drop to 3 selects 3.
        var (count, isAll) = (m_data.getValueInt32(ITEM_ATTR_COUNT), m_sellNum.Count >= m_ownedCount);
        if (count == m_ownedCount) return;
        m_ownedCount = count;
        m_numLb.Text = Text("SNACK_OWNED_STR", count);
        m_sellNum.Begin(isAll ? count : Math.Min(m_sellNum.Count, count), count, ShowGains);
    }

    void ShowGains()
    {
        var prices = Prices;
        m_rewardGo.Active = prices.Count > 0;
        foreach (var (i, gain) in gains.Index())
        {
            gain.Active = i < prices.Count;
            if (!gain.Active) continue;
            // A single price sits at 0. Two prices sit at -70 and 70, as 2 * i - 1 gives -1 and 1.
            gain.LocalPosition = new(prices.Count == 1 ? 0 : GainSpacing * (2 * i - 1), 0, 0);
            gain.Child("iconSp").Get<UISprite>()!.SpriteName = ItemUtil.getIconPath(prices[i].list[0]);
            gain.Child("numLb").Get<UILabel>()!.Text = NumberTexts.Of((long)prices[i].list[1] * m_sellNum.Count);
        }
    }

    void Sell()
    {
        ItemManager.Instance.send_sell_item_c2s(m_data.getValueInt32(ITEM_ATTR_SLOT), m_sellNum.Take());
        Hide();
    }
}
