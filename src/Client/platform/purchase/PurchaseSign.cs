using System.Text.Json.Nodes;

namespace Client;

/// <summary>Signs requests to the charge server. The signature proves that they come from the game.</summary>
static class PurchaseSign
{
    const string KeySetting = "PURCHASE_KEY";

    public static string Make(params string[] values) => UtilsGame.MD5Encrypt($"{string.Join('&', values)}&{Setting(KeySetting)}");

    /// <summary>Asks the charge server to check a store's receipt.</summary>
    /// <param name="onAnswer">Receives null if the receipt was refused.</param>
    public static void Verify(string data, string type, string time, Action<JsonObject?> onAnswer, Action onError) =>
        ChannelService.Ask($"{Setting(AppConfig.CONFIG_OF_CHARGE_SERVER)}?package_name={Uri.EscapeDataString(App.PackageName)}&time={time}"
            + $"&string={Uri.EscapeDataString(data)}&type={Uri.EscapeDataString(type)}&sign={Make(App.PackageName, time, type)}", onAnswer, onError);
}
