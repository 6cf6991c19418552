using System.Globalization;

namespace Client;

/// <summary>A fight that has cost stamina and never came to its end, because the program or the connection ended first. The player is told when he comes back.</summary>
static class BrokenFight
{
    /// <summary>Several captains may play on one device, and each hears of his own fights.</summary>
    static string Key => $"fightPrice_{LoginData.Instance.serverID}_{MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_ID)}";

    /// <param name="price">None for a fight that costs nothing.</param>
    public static void Begin(int? price)
    {
        if (price > 0) Preferences.Store(Key, price.Value.ToString(CultureInfo.InvariantCulture));
    }

    public static void End()
    {
        if (Preferences.Has(Key)) Preferences.Store(Key, null);
    }

    public static void Tell()
    {
        var price = Preferences.GetString(Key);
        End();
        if (price.Length > 0) FlyWordManager.Instance.showSystemTips(Text("BATTLE_BROKEN_OFF_STR", price));
    }
}
