using System.Globalization;
using System.Text.Json.Nodes;

namespace Client;

// Purchases: the kit takes the money, the charge server checks it, and the kit hands it in.
public sealed partial class PlatformMarl
{
    /// <summary>What is being bought, and its price; 0 before the first purchase of a run.</summary>
    int mchargeid, mprice;

    public override void pay(string chargeid, string product_id, Action<bool, string> result, params object?[] args)
    {
        LoggerHelper.Info($"Marl pay {chargeid} {product_id} {args.FirstOrDefault()}");
        mchargeid = int.Parse(chargeid, CultureInfo.InvariantCulture);
        mprice = getLocalPrice(ChargeManager.Instance.getChargeProto(mchargeid));
        Purchase.Ask(() => MarlSDK.pay(product_id, PurchaseInfo(chargeid)), result);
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
        var (type, time) = (Field(answer, "type"), $"{TimeUtils.GetTime()}");
        Purchase.Answered();
        MarlSDK.track_charge(mchargeid, mprice);
        Verify(data, type, time);
    }

    void Verify(string data, string type, string time) => PurchaseSign.Verify(data, type, time, reply =>
    {
        if (reply?["contents"]?.ToString() is { } product)
        {
            consume(product);
            Purchase.End(true);
        }
        else Purchase.End(false, "Verify Error");
    }, () => Purchase.End(false, "Network Disconnect"));
}
