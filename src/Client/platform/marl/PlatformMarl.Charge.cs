using System.Globalization;
using System.Text.Json.Nodes;

namespace Client;

// Purchases: the kit takes the money, the charge server checks it, and the kit hands it in.
public sealed partial class PlatformMarl
{
    /// <summary>Seconds until an order is shown again to servers that could not be reached.</summary>
    const float RetryPause = 5;

    /// <summary>What is being bought, and its price; 0 before the first purchase of a run.</summary>
    int mchargeid, mprice;
    /// <summary>What the shop calls it.</summary>
    string mproduct = "";

    public override void pay(string chargeid, string product_id, Action<bool, string> result, params object?[] args)
    {
        LoggerHelper.Info($"Marl pay {chargeid} {product_id} {args.FirstOrDefault()}");
        Purchase.Ask(() =>
        {
            (mchargeid, mproduct) = (int.Parse(chargeid, CultureInfo.InvariantCulture), product_id);
            mprice = getLocalPrice(ChargeManager.Instance.getChargeProto(mchargeid));
            MarlSDK.pay(product_id, PurchaseInfo(chargeid));
        }, result);
    }

    public override string getItemLocalPriceStr(recharge_protoItem? proto) => $"¥{getLocalPrice(proto)}";

    public static int getLocalPrice(recharge_protoItem? proto) => proto?.price_ext is [var yen, ..] ? yen : 0;

    public void consume(string productId) => MarlSDK.consume(productId);

    /// <summary>What an earlier run has paid is told before there are managers and tables, so neither is asked here.</summary>
    void onPurchase(JsonObject answer)
    {
        var (ret, data) = (Number(answer, "ret"), Field(answer, "data"));
        if (ret != 1)
        {
            Purchase.End(false, data);
            return;
        }
        var type = Field(answer, "type");
        // What was paid earlier may come while something else is being bought.
        var isNew = Field(answer, "action") == "purchase";
        if (isNew) Purchase.Answered();
        MarlSDK.track_charge(mchargeid, mprice);
        Verify(data, type, isNew);
    }

    /// <param name="isTold">The player knows that it is paid, and may be buying something else by now.</param>
    void Verify(string data, string type, bool isNew, bool isTold = false)
    {
        PurchaseSign.Verify(data, type, $"{TimeUtils.GetTime()}", reply =>
        {
            if (reply?["contents"]?.ToString() is { } product)
            {
                consume(product);
                if (!isTold && (isNew || product == mproduct)) Purchase.End(true);
            }
            else if (isNew && !isTold) Purchase.End(false, "Verify Error");
        }, () =>
        {
            // It is paid all the same. Whoever read that he has bought nothing would pay again.
            if (isNew && !isTold) Purchase.End(true);
            DelayCall(RetryPause, () => Verify(data, type, isNew, isTold || isNew));
        });
    }
}
