namespace Client;

/// <summary>What a thing that is charged for looks like in each edition: some sell it for gold, the others for money.</summary>
[NotForScripts]
static class Products
{
    const double GoldOfDollar = 100;
    const int YenOfDollar = 150, WonOfDollar = 1_400, RoundPrice = 10;

    static readonly PlatformChannelType[] editions = [PlatformChannelType.Test, PlatformChannelType.Orrin, PlatformChannelType.Brindle, PlatformChannelType.Marl];

    /// <param name="type">A type of the shop.</param>
    /// <param name="table">Says what is in it, in a row for each edition.</param>
    public static void Add(RuledRows rows, int id, int type, int gold, string name, string icon, string table, object contents)
    {
        var dollars = Math.Max(1, Math.Round(gold / GoldOfDollar)) - 0.01;
        foreach (var edition in editions)
        {
            var isForGold = edition is PlatformChannelType.Test or PlatformChannelType.Marl;
            rows.Add("recharge_proto", $"{(int)edition}_{id}", new
            {
                chargeid = id, type, us_price = dollars, price_ext = new[] { Round(dollars * YenOfDollar), Round(dollars * WonOfDollar) }, store_id = $"{id}", givedes = name, icon, order = id,
                marlusegoldnum = isForGold ? gold : 0,
            });
            rows.Add(table, $"{(int)edition}_{id}", contents);
        }
    }

    static int Round(double price) => (int)Math.Round(price / RoundPrice) * RoundPrice;
}
