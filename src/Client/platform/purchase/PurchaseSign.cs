namespace Client;

/// <summary>Proves to the charge server that a request comes from the game.</summary>
static class PurchaseSign
{
    const string KeySetting = "PURCHASE_KEY";

    public static string Make(params string[] values) => UtilsGame.MD5Encrypt($"{string.Join('&', values)}&{Setting(KeySetting)}");
}
