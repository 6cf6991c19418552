using System.Text.Json.Nodes;

namespace Client;

/// <summary>
/// Calls the game's own web services for the editions of different publishers. URLs contain signatures and account names, so only their paths are
/// logged.
/// </summary>
static class ChannelService
{
    const float Seconds = 10;
    const string SaltSetting = "ACCOUNT_SALT";

    /// <param name="onAnswer">Receives null if the service refuses the request.</param>
    /// <param name="onError">Called if there is no answer, or if something else has answered, such as the login page of a public network.</param>
    public static void Ask(string url, Action<JsonObject?> onAnswer, Action onError)
    {
        var path = url.Split('?')[0];
        WebLoader.Instance.loadText(url, answer =>
        {
            var reply = WebReply.Ok(answer.Text);
            if (reply is null && !WebReply.IsReply(answer.Text))
            {
                LoggerHelper.Error($"{path} answers something else");
                onError();
                return;
            }
            if (reply is null) LoggerHelper.Info($"{path} refuses");
            onAnswer(reply);
        }, _ => onError(), Seconds);
    }

    /// <summary>Gets the game account that belongs to a publisher's account or to a device. The callback receives null if this fails.</summary>
    public static void ExchangeAccount(string username, string type, Action<string?> onAccount)
    {
        var sign = UtilsGame.MD5Encrypt($"{username}@{type}{Setting(SaltSetting)}");
        var url = $"{Setting(AppConfig.CONFIG_OF_INHERITINFO_URL)}/api/channel/ucenter/login?username={Uri.EscapeDataString(username)}&type={Uri.EscapeDataString(type)}&sign={sign}";
        Ask(url, reply => onAccount(reply?["content"]?.ToString()), () => onAccount(null));
    }
}
