using System.Text.Json.Nodes;

namespace Client;

// Purchases. The SDK takes the money, the charge server checks the purchase, and then the SDK marks it as used.
public sealed partial class PlatformMarl
{
    /// <summary>Seconds until an order is verified again after the servers could not be reached.</summary>
    const float RetryPause = 5;

    /// <summary>The ID and price of the product in the latest purchase. 0 before the first purchase of a run.</summary>
    int mchargeid, mprice;
    /// <summary>The shop's name for the product in the latest purchase.</summary>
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

    /// <summary>
    /// Handles a purchase that the SDK reports. Must not use managers or tables: purchases from an earlier run are reported before these have been
    /// created.
    /// </summary>
    void onPurchase(JsonObject answer)
    {
        var (ret, data) = (Number(answer, "ret"), Field(answer, "data"));
        if (ret != 1)
        {
            Purchase.End(false, data);
            return;
        }
        var type = Field(answer, "type");
        // Whether this is the current purchase. Purchases from earlier runs may be reported while the player is buying something else.
        var isNew = Field(answer, "action") == "purchase";
        if (isNew) Purchase.Answered();
        MarlSDK.track_charge(mchargeid, mprice);
        Verify(data, type, isNew);
    }

    /// <param name="isTold">Whether the player has already been told that the purchase is paid, and may be buying something else by now.</param>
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
            // No server has answered, but the purchase is paid. Reports success anyway, because the player would pay again after a failure.
            if (isNew && !isTold) Purchase.End(true);
            DelayCall(RetryPause, () => Verify(data, type, isNew, isTold || isNew));
        });
    }
}
