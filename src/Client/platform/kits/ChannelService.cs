using System.Text.Json.Nodes;

namespace Client;

/// <summary>The game's own web services for editions. Addresses contain signatures and accounts, so only their paths are logged.</summary>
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

    /// <summary>Exchanges a publisher's account or a device for an account of the game. The callback receives null if this fails.</summary>
    public static void ExchangeAccount(string username, string type, Action<string?> onAccount)
    {
        var sign = UtilsGame.MD5Encrypt($"{username}@{type}{Setting(SaltSetting)}");
        var url = $"{Setting(AppConfig.CONFIG_OF_INHERITINFO_URL)}/api/channel/ucenter/login?username={Uri.EscapeDataString(username)}&type={Uri.EscapeDataString(type)}&sign={sign}";
        Ask(url, reply => onAccount(reply?["content"]?.ToString()), () => onAccount(null));
    }
}
