namespace Shared;

/// <summary>The duration, the price and the effect of treatments.</summary>
public static class TreatRules
{
    const float SecondsInHour = 3600;

    /// <summary>The ID of the row in building_common_proto that contains the price of 1,000 seconds of treatment.</summary>
    public const string CurePriceKey = "2";

    /// <summary>Returns how long a treatment takes, in seconds. 0 if the infirmary does not restore any health.</summary>
    /// <param name="healthPerHour">The health that the infirmary restores per hour.</param>
    public static int SecondsFor(long health, int healthPerHour) => healthPerHour <= 0 ? 0 : (int)MathF.Ceiling(health / (healthPerHour / SecondsInHour));

    /// <param name="goldPerThousandSeconds">The price of 1,000 seconds.</param>
    public static int GoldFor(int seconds, int goldPerThousandSeconds) => (int)MathF.Ceiling(goldPerThousandSeconds / (float)Units.PerMille * seconds);

    /// <summary>
    /// Returns how much health an item restores to a hero, or 0 if the item is not a remedy. Usually, this is the item's use_param, but the hero's
    /// row can contain a different amount for the item.
    /// </summary>
    public static int HealthRestoredBy(item_protoItem? remedy, servant_hero_protoItem? hero)
    {
        if (remedy is not { type: (int)ItemDefine.ItemType.COST, detailtype: (int)ItemDefine.Item_Cost_DetailType.SUPPLY }) return 0;
        return hero?.supplyval.Find(pair => pair.list[0] == remedy.Number)?.list[1] ?? (remedy.use_param is [{ list: [var health, ..] }, ..] ? health : 0);
    }

    /// <summary>
    /// The servers may end a treatment this many seconds before the client expects it, because the clocks of the servers and the client can differ
    /// slightly.
    /// </summary>
    public const int MaxClockSkewSeconds = 2;
}
