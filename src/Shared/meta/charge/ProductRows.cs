/*
 * Pairs each product with each edition in Make and calls Add, which works out the prices and
 * writes the rows. All rows of a pair share one ID, made of the edition's number and the product's
 * number. Property names in products.json are the product numbers, so they must be integers. Apart
 * from the ID, only marlusegoldnum differs between editions.
 */
using System.Text.Json;

namespace Shared;

/// <summary>
/// Generates the products from the products.json of each feature. All editions sell the same products, so each entry creates a row per edition, in
/// recharge_proto and in each table that the entry names.
/// </summary>
[NotForScripts]
public sealed class ProductRows : IRowGenerator
{
    const string TableSuffix = "_proto";
    const int YenPerDollar = 150, WonPerDollar = 1400, GoldPerDollar = 60;

    static readonly PlatformChannelType[] editions = [PlatformChannelType.Test, PlatformChannelType.Orrin, PlatformChannelType.Brindle, PlatformChannelType.Marl];

    public string File => "products.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        foreach (var product in file.EnumerateObject())
            foreach (var edition in editions) Add(rows, edition, int.Parse(product.Name), product.Value);
    }

    static void Add(GeneratedRows rows, PlatformChannelType edition, int chargeid, JsonElement from)
    {
        var id = $"{(int)edition}_{chargeid}";
        var gold = from.Number("price");
        var dollars = from.Number("dollars");
        // Without a dollar price, the gold price is converted and rounded up: 60 gold give 1
        // dollar, and 61 give (61 + 59) / 60 = 2.
        if (dollars == 0) dollars = (gold + GoldPerDollar - 1) / GoldPerDollar;
        rows.Add("recharge_proto", id, new
        {
            chargeid, type = (int)Enum.Parse<ChargeDefine.ChargeType>(from.Text("kind")), price = dollars, us_price = dollars - 0.01,
            price_ext = new[] { dollars * YenPerDollar, dollars * WonPerDollar },
            store_id = $"{chargeid}", getgoldnum = from.Number("gold"), givegoldnum = from.Number("bonus"), givedes = from.Text("name"), limit = from.Number("limit"), nextId = from.Number("next"),
            order = from.Number("order", chargeid), icon = from.Text("icon"), marlusegoldnum = ChargeRules.PaysWithGold(edition) ? gold : 0,
        });
        // A field whose name ends with "_proto" names a table, and its object holds the columns of
        // the extra row.
        foreach (var table in from.EnumerateObject().Where(static field => field.Name.EndsWith(TableSuffix, StringComparison.Ordinal)))
        {
            var row = table.Value.EnumerateObject().ToDictionary(static field => field.Name, static field => field.Value);
            // Links the extra row to its product and replaces any chargeid from the file.
            row["chargeid"] = JsonSerializer.SerializeToElement(chargeid);
            rows.Add(table.Name, id, row);
        }
    }
}
