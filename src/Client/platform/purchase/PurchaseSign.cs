using System.Text.Json.Nodes;

namespace Client;

/// <summary>Proves to the charge server that a request comes from the game.</summary>
static class PurchaseSign
{
    const string KeySetting = "PURCHASE_KEY";

    public static string Make(params string[] values) => UtilsGame.MD5Encrypt($"{string.Join('&', values)}&{Setting(KeySetting)}");

    /// <summary>Shows the charge server what a store says of a purchase.</summary>
    /// <param name="onAnswer">Gets nothing when it was refused.</param>
    public static void Verify(string data, string type, string time, Action<JsonObject?> onAnswer, Action onError) =>
        ChannelService.Ask($"{Setting(AppConfig.CONFIG_OF_CHARGE_SERVER)}?package_name={Uri.EscapeDataString(App.PackageName)}&time={time}"
            + $"&string={Uri.EscapeDataString(data)}&type={Uri.EscapeDataString(type)}&sign={Make(App.PackageName, time, type)}", onAnswer, onError);
}
