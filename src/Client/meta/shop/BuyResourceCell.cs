/*
 * Fills itself from one row of the supply table and offers that row for gold. A click goes through
 * BuyResonManager.Confirm, which compares the player's gold with the price and asks first. The
 * purchase is sent only from the callback.
 */
namespace Client;

/// <summary>An amount of a resource with its price.</summary>
[Template("MainUI/BuyResonWnd", "BuyNormal/Cell")]
public sealed partial class BuyResourceCell : NewQorBaseCell<resource_supply_protoItem>
{
    [Node("BuyBtn")] Node m_buyBtn;
    [Node("BuyBtn/btnLb")] UILabel m_BtnLb;
    [Node("BuyBtn/costnode/costLb")] UILabel m_goldpriceLb;
    [Node("DesLb")] UILabel m_desLb;
    [Node("ItemNode")] Node m_itemcellPos;

    Template m_itemCell = null!;
    BaseItemCell? m_cell;

    /// <summary>Sets the template for items. Must be called before the first row is shown.</summary>
    public void SetItemCell(Template template) => m_itemCell = template;

    protected override void registEvent() => m_buyBtn.OnClick(OnClickCell);

    protected override void initCell()
    {
        // Created once and then reused, so showing another row doesn't stack a second item on the
        // first.
        m_cell ??= m_itemCell.Create(m_itemcellPos).Add<BaseItemCell>();
        m_cell.SetData(ItemRow.Item(m_data.type, m_data.count));
        m_desLb.Text = Text(ItemUtil.getBuyResKey(m_data.type), m_data.count, ItemUtil.getItemName(m_data.type));
        m_BtnLb.Text = Text("COMMON_BUY_STR");
        ShowPrice(m_goldpriceLb, ResourceTypeDefine.GOLD, m_data.price);
    }

    void OnClickCell()
    {
        // Copied before the dialog opens, so the request names the row that the player was asked
        // about even if the cell shows another one by then.
        var id = m_data.Number;
        BuyResonManager.Instance.Confirm(m_data.type, m_data.price, m_data.count, () => BuyResonManager.Instance.send_res_supply_buy_c2s(id));
    }
}
