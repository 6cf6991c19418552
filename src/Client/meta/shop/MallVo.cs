namespace Client;

/// <summary>An item that a shop sells. The constructors for the shops of game modes are in the folders of these modes.</summary>
public sealed partial class MallVo
{
    /// <param name="count">The number of items in a single purchase.</param>
    /// <param name="bought">Returns the number of purchases for the item's ID.</param>
    /// <param name="buy">Called with the item's ID and the number of purchases.</param>
    MallVo(int id, int item, int count, int price, int currency, Func<int, int> bought, Action<int, int> buy)
    {
        p_id = id;
        p_prototid = item;
        p_count = count;
        p_price = price;
        p_pricetype = currency;
        (p_boughtcount, p_clickAction) = (() => bought(id), times => buy(id, times));
        p_namestr = ItemUtil.getItemName(item);
    }

    MallVo(string id, int item, int count, int price, int currency, Func<int, int> bought, Action<int, int> buy)
        : this(int.Parse(id, CultureInfo.InvariantCulture), item, count, price, currency, bought, buy) { }

    /// <summary>Creates an item from a current offer of the main shop.</summary>
    public MallVo(mall_goods offer, mall_protoItem row)
        : this(offer.id, row.protoId, row.itemNum, row.price, row.priceType, _ => offer.bought_count, MallManager.Instance.Buy)
    {
        (p_limittype, p_limitcount) = ((MallLimitType)row.limitType, row.limitNum);
        p_isactive = row.isActivityGood == 1;
        p_activeprice = row.activityPrice;
        SaleLeft = new Countdown(offer.left_sec);
    }

    public int p_id { get; }
    public Func<int> p_boughtcount { get; }
    public int p_prototid { get; }
    public int p_count { get; }
    public int p_price { get; }
    public int p_pricetype { get; }
    /// <summary>Whether the item has a special price for a limited time.</summary>
    public bool p_isactive { get; }
    public float p_activeprice { get; }
    public Countdown SaleLeft { get; }
    public string p_namestr { get; }
    public MallLimitType p_limittype { get; }
    /// <summary>The maximum number of purchases. 0 for no limit.</summary>
    public int p_limitcount { get; }
    /// <summary>Buys the item. The argument is how many times to buy it.</summary>
    public Action<int> p_clickAction { get; }
    /// <summary>Whether the item was locked when this object was created.</summary>
    public bool p_isLock { get; }
    public string p_LockStr { get; } = "";

    public double Price => p_isactive ? p_activeprice : p_price;

    public bool IsSoldOut => p_limitcount > 0 && p_boughtcount() >= p_limitcount;

    /// <summary>The number of purchases left. Also 0 if there is no limit.</summary>
    public int Left => p_limitcount > 0 ? p_limitcount - p_boughtcount() : 0;
}
