using System.Globalization;

namespace Client;

/// <summary>What a purchase limit counts by.</summary>
public enum MallLimitType { NORMAL = 0, DAY = 1, WEAK = 2, MONTH = 3, ACTIVE = 4, LEVEL = 5 }

/// <summary>A good of any shop, with the way to buy it. Each mode writes the constructor for its own rows, beside them.</summary>
public sealed partial class MallVo
{
    /// <param name="count">How many of the item a purchase brings.</param>
    /// <param name="bought">Takes the id of the good.</param>
    /// <param name="buy">Takes it, too, and how often.</param>
    MallVo(int id, int item, int count, int price, int currency, Func<int, int> bought, Action<int, int> buy)
    {
        (p_id, p_prototid, p_count, p_price, p_pricetype) = (id, item, count, price, currency);
        (p_boughtcount, p_clickAction) = (() => bought(id), times => buy(id, times));
        p_namestr = ItemUtil.getItemName(item);
    }

    MallVo(string id, int item, int count, int price, int currency, Func<int, int> bought, Action<int, int> buy)
        : this(int.Parse(id, CultureInfo.InvariantCulture), item, count, price, currency, bought, buy) { }

    /// <summary>What the main shop offers for now.</summary>
    public MallVo(mall_goods offer, mall_protoItem row)
        : this(offer.id, row.protoId, row.itemNum, row.price, row.priceType, _ => offer.bought_count, MallManager.Instance.Buy)
    {
        (p_limittype, p_limitcount) = ((MallLimitType)row.limitType, row.limitNum);
        (p_isactive, p_activeprice, SaleLeft) = (row.isActivityGood == 1, row.activityPrice, new Countdown(offer.left_sec));
    }

    public int p_id { get; }
    /// <summary>Asked anew each time.</summary>
    public Func<int> p_boughtcount { get; }
    public int p_prototid { get; }
    public int p_count { get; }
    public int p_price { get; }
    public int p_pricetype { get; }
    /// <summary>It is sold at another price for some time.</summary>
    public bool p_isactive { get; }
    public float p_activeprice { get; }
    public Countdown SaleLeft { get; }
    public string p_namestr { get; }
    public MallLimitType p_limittype { get; }
    /// <summary>0 is no limit.</summary>
    public int p_limitcount { get; }
    /// <summary>Takes how often to buy it.</summary>
    public Action<int> p_clickAction { get; }
    /// <summary>As things stood when the record was made.</summary>
    public bool p_isLock { get; }
    public string p_LockStr { get; } = "";

    /// <summary>For one purchase, now.</summary>
    public double Price => p_isactive ? p_activeprice : p_price;

    public bool IsSoldOut => p_limitcount > 0 && p_boughtcount() >= p_limitcount;

    /// <summary>How often it can still be bought; 0 is no limit.</summary>
    public int Left => p_limitcount > 0 ? p_limitcount - p_boughtcount() : 0;
}
