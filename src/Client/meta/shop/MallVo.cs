using System.Globalization;

namespace Client;

/// <summary>What a purchase limit counts by.</summary>
public enum MallLimitType { NORMAL = 0, DAY = 1, WEAK = 2, MONTH = 3, ACTIVE = 4, LEVEL = 5 }

/// <summary>A good of any shop, with the way to buy it.</summary>
public sealed class MallVo
{
    /// <summary>What Tavern Tokens buy.</summary>
    public MallVo(bar_score_mall_protoItem row)
    {
        p_id = int.Parse(row.id, CultureInfo.InvariantCulture);
        (p_prototid, p_count, p_price, p_pricetype) = (row.mallid, row.mallnum, row.pricecount, ResourceTypeDefine.DROP_TYPE_BAR_SCORE);
        (p_limittype, p_limitcount) = (MallLimitType.ACTIVE, row.pricetimes);
        p_namestr = ItemUtil.getItemName(row.mallid);
        p_boughtcount = () => BarManager.Instance.MaxBoughtCount(p_id);
        p_isLock = !IsCounterOpen;
        if (p_isLock) p_LockStr = Text("LINKAGE_NOTOPEN_STR");
        p_clickAction = count =>
        {
            if (IsCounterOpen) BarManager.Instance.send_bar_score_mall_buy_c2s(p_id, count);
            else FlyWordManager.Instance.showSystemTipsWithLanguageKey("LINKAGE_NOTOPEN_STR");
        };
    }

    public int p_id { get; }
    /// <summary>Asked anew each time.</summary>
    public Func<int> p_boughtcount { get; }
    public int p_prototid { get; }
    public int p_count { get; }
    public int p_price { get; }
    public int p_pricetype { get; }
    public string p_namestr { get; }
    public MallLimitType p_limittype { get; }
    /// <summary>0 is no limit.</summary>
    public int p_limitcount { get; }
    /// <summary>Takes how often to buy it.</summary>
    public Action<int> p_clickAction { get; }
    /// <summary>As things stood when the record was made.</summary>
    public bool p_isLock { get; }
    public string p_LockStr { get; } = "";

    public bool IsSoldOut => p_limitcount > 0 && p_boughtcount() >= p_limitcount;

    static bool IsCounterOpen => BarManager.Instance.GetScoreActTag() == (byte)BarDefine.BarDrawScoreActTag.INACT;
}
