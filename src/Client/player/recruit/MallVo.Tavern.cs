/*
 * Turns a row of the Tavern Token shop into a mall item that is limited by the row's pricetimes
 * and locked while the shop is closed.
 */
namespace Client;

// Goods that are sold for Tavern Tokens.
public sealed partial class MallVo
{
    public MallVo(bar_score_mall_protoItem row)
        : this(row.id, row.mallid, row.mallnum, row.pricecount, ResourceTypeDefine.DROP_TYPE_BAR_SCORE, BarManager.Instance.MaxBoughtCount, BuyInScoreShop)
    {
        (p_limittype, p_limitcount) = (MallLimitType.ACTIVE, row.pricetimes);
        p_isLock = !IsScoreShopOpen;
        if (p_isLock) p_LockStr = Text("LINKAGE_NOTOPEN_STR");
    }

    static bool IsScoreShopOpen => BarManager.Instance.GetScoreActTag() == (byte)BarDefine.BarDrawScoreActTag.INACT;

    static void BuyInScoreShop(int id, int count)
    {
        // Checked again, since p_isLock only holds the state at construction.
        if (IsScoreShopOpen) BarManager.Instance.send_bar_score_mall_buy_c2s(id, count);
        else Notify("LINKAGE_NOTOPEN_STR");
    }
}
