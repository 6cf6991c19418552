/*
 * Shows the next purchase of one resource and redraws itself whenever a purchase counter changes.
 * BuyResonManager supplies the price, amount and count, and also asks for confirmation and sends
 * the request. For a resource that isn't for sale, the same window only describes the item, and
 * its button closes it.
 */
namespace Client;

/// <summary>
/// Sells stamina, or the movement points that players spend in the guild's territory. The price depends on the number of purchases today.
/// </summary>
public sealed partial class BuyActiveWnd : BaseWnd
{
    [Argument] int resonType;
    [Node("bgnode/shownode/titleLb")] UILabel m_titleLb;
    [Node("bgnode/icon")] Node m_close;
    [Node("TimeLabel")] UILabel m_timeLb;
    [Node("DesLb")] UILabel m_desLb;
    [Node("TitleLb")] UILabel whyLb;
    [Node("ItemNode")] Node itemNode;
    [Node("ItemNode/bg")] UISprite m_iconBgSp;
    [Node("ItemNode/icon")] UISprite m_iconSp;
    [Node("BuyBtn")] UISprite m_buyBtn;
    [Node("BuyBtn/btnLb")] UILabel m_buyLb;
    [Node("BuyBtn/costnode")] Node m_costNode;
    [Node("BuyBtn/costnode/costLb")] PriceLabel m_costLb;
    [Node("GoldPosition")] Node m_GoldPosition;

    /// <summary>Whether the resource can be bought for gold. If not, the window shows where players can get it.</summary>
    bool IsForSale => resonType is ResourceTypeDefine.PHYSICAL or ResourceTypeDefine.MOVE_POINT;

    protected override void init()
    {
        m_hadbackfunc = true;
        m_GoldPosition.GetOrAdd<TopTitleCell>().setResType(ResourceTypeDefine.GOLD, true, false, false);
    }

    protected override void registEvent()
    {
        m_close.OnClick(onClickBackFunc);
        m_buyBtn.Node.OnClick(() =>
        {
            if (IsForSale) BuyResonManager.Instance.BuyNext(resonType);
            else onClickBackFunc();
        });
        // The manager stores the new count before it publishes either event, so the redraw already
        // sees the following price.
        Subscribe(UpdatephySical, Event.PHYSICAL_BOUGHT_TIMES, Event.MOVEPOINT_BOUGHT_TIMES);
    }

    protected override void onClickBackFunc() => CloseWnd(false);

    protected override void initWnd()
    {
        // The layout depends only on the resource type, so it is set once here and not on each
        // update.
        if (!IsForSale) ShowWithoutPrice();
        UpdatephySical();
    }

    /// <summary>Moves the item and the button to the middle if there is no price to show.</summary>
    void ShowWithoutPrice()
    {
        (itemNode.LocalPosition, itemNode.LocalScale) = (new Vector3(0, 98, 0), new Vector3(1.25f));
        m_buyBtn.Node.LocalPosition = m_buyBtn.Node.LocalPosition with { X = 0 };
        m_desLb.Node.Active = false;
    }

    void UpdatephySical()
    {
        var name = ItemUtil.getItemName(resonType);
        m_titleLb.Text = Text("BUY_ADDRESON_STR", name);
        ItemUtil.setItemBgSp(m_iconBgSp, resonType);
        m_iconSp.SpriteName = ItemUtil.getIconPath(resonType);
        // Null if today's purchases are used up, and also for a resource that isn't for sale. The
        // lines below use IsForSale to tell these cases apart. With 5 stamina rows, 4 purchases
        // make the next number 5, which is not below 5, so nothing is left.
        var next = BuyResonManager.Instance.NextPurchaseOf(resonType);
        m_costNode.Active = next is not null;
        m_buyBtn.SpriteName = IsForSale && next is null ? "anniu_1" : "anniu_2";
        m_buyLb.Text = Text(IsForSale ? "COMMON_BUY_STR" : "Common_notice_text_0001");
        // For any type except movement points this is the stamina count, so the label is hidden
        // below if the resource isn't for sale.
        m_timeLb.Text = Text("BUY_PHYSICALTIMES_STR") + BuyResonManager.Instance.getBuyphySicalTimes(resonType).ToString(CultureInfo.InvariantCulture);
        m_desLb.Text = next is null ? name : $"{next.Value.Amount} {name}";
        m_timeLb.Node.Active = m_GoldPosition.Active = IsForSale;
        whyLb.Text = !IsForSale ? ItemRow.Item(resonType, 1).getValueString(ItemAttrKey.ITEM_ATTR_DES) ?? "" : Text(next is null ? "BUY_MAXTIMES_STR" : "BUY_PHYSICALLIMIT_STR");
        // The pattern doesn't match null. The label then keeps its old price, but its parent node
        // is already hidden.
        if (next is var (price, _)) m_costLb.Show(ResourceTypeDefine.GOLD, price);
    }
}
