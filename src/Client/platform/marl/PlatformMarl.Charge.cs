using System.Text.Json.Nodes;

namespace Client;

// Purchases. The SDK takes the money, the charge server checks the purchase, and the SDK then marks the purchase as consumed.
public sealed partial class PlatformMarl
{
    const float RetryPause = 5;

    /// <summary>The ID and price of the product in the latest purchase. 0 until the player buys something after the start of the program.</summary>
    int mchargeid, mprice;
    /// <summary>The app store's ID of the product in the latest purchase.</summary>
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
    /// Handles a purchase that the SDK reports. Must not use managers or tables, since they may not exist yet: purchases from before a restart of the
    /// program are reported very early.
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
        // Whether this is the purchase that the player is making now. If false, it is an older purchase from before a restart of the program, and the
        // player may be buying something else now.
        var isNew = Field(answer, "action") == "purchase";
        if (isNew) Purchase.OnAnswered();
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
            // No server has answered, but the player has already paid. Reports success anyway, because after an error message the player might pay
            // again.
            if (isNew && !isTold) Purchase.End(true);
            DelayCall(RetryPause, () => Verify(data, type, isNew, isTold || isNew));
        });
    }
}
