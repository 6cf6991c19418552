using System.Text;

namespace StandIn;

/// <summary>Writes the clients' configuration file: the program's own configuration, the servers' addresses and the shared secrets.</summary>
static class LaunchConfiguration
{
    public static void Write(string path, string packageText, string web, Secrets secrets)
    {
        var text = new StringBuilder(packageText.TrimEnd('\n')).Append("\n\n# The servers on this machine. They rewrite this file at every start.\n[SETTING]\n");
        foreach (var (key, value) in Settings(web, secrets).Concat(SellsForMoney(packageText) ? [("PURCHASE_KEY", secrets.StoreKey)] : [])) text.Append($"{key} = {value};\n");
        Engine.SafeFile.Write(path, file => file.Write(Encoding.UTF8.GetBytes($"{text}")), isPrivate: true);
    }

    /// <summary>Whether the edition sells products for money. Only clients of such editions get the key that signs receipts.</summary>
    static bool SellsForMoney(string packageText)
    {
        var package = new ConfigFileParser();
        package.parseWithFileContent(packageText);
        return Account.IsGoldSoldIn(package.getValue(AppConfig.CONFIG_OF_SECTION_SETTING, AppConfig.CONFIG_OF_PLATFORM_NAME));
    }

    const string StoreProductFormat = "tinholm.pack.{0}";

    internal static string ProductOf(string storeId) => string.Format(CultureInfo.InvariantCulture, StoreProductFormat, storeId);

    /// <summary>Returns the settings for clients. Some addresses end with a question mark, since the client appends "&amp;name=value".</summary>
    static IEnumerable<(string Key, string Value)> Settings(string web, Secrets secrets) =>
    [
        ("IS_DEBUG", "1"),
        ("CONFIG_OF_GET_CDN_URL", web + "/content/address"),
        ("CONFIG_OF_DEFAULT_CDN_URL", web + "/cdn"),
        ("CONFIG_OF_DEFAULT_CDN_PATH", "/cdn"),
        ("CONFIG_OF_TAKE_OLDER_CONTENT", "1"),
        ("CONFIG_OF_COMPARE_VERSION_URL", web + "/content/version"),
        ("CONFIG_OF_CHECK_SERVER_GATE", web + "/gates"),
        ("CONFIG_OF_SERVER_LIST_DOWNLOAD_ADDR", web + "/servers?v=1"),
        ("CONFIG_OF_GET_SERVER_LIST_WITH_ROLE_URL", web + "/servers/roles?v=1"),
        ("CONFIG_OF_GET_LAST_SERVER_URL", web + "/servers/last?v=1"),
        ("CONFIG_OF_SEND_ACCOUNT_SELECT_SERVER_URL", web + "/servers/chosen?v=1"),
        ("CONFIG_OF_ACCOUNT_SERVER", web),
        ("CONFIG_OF_INHERITINFO_URL", web),
        ("CONFIG_OF_CHARGE_SERVER", web + "/"),
        ("CONFIG_OF_STORE_PRE_FIX", StoreProductFormat),
        ("CONFIG_OF_ORRIN_ID", "tinholm"),
        ("CONFIG_OF_ORRIN_KEY", secrets.OrrinKey),
        ("CONFIG_OF_ANNOUNCEMENT_REQUEST_URL", web + "/notices?serverid="),
        ("CONFIG_OF_GM_MAIL_SERVER", web + "/mail?v=1"),
        ("CONFIG_OF_CHAT_VOICE_URL", web + "/voice?"),
        ("CONFIG_OF_TRANSLATE_SERVER_URL", web + "/translate/"),
        ("CONFIG_OF_LOG_FILE_UPLOAD_URL", web + "/log"),
        ("CONFIG_OF_PUSH_SERVER_URL", web + "/push"),
        ("CONFIG_OF_UPLOAD_DEVICE_URL", web + "/device"),
        ("CMD_KEY", secrets.PreSessionKey),
        ("LOGIN_PASSWORD", secrets.LoginPassword),
        ("ACCOUNT_SALT", secrets.AccountSalt),
        ("WEB_SIGN_SALT", secrets.WebSignSalt),
    ];
}
