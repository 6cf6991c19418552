namespace Client;

// The choice of the language at the first start.
public sealed partial class GameProtoManager
{
    const float LanguageTimeLimit = 10;

    /// <summary>
    /// Chooses the language and loads its texts. If the device does not know its language, the game asks a service at the first start.
    /// </summary>
    public void checkLanByIp()
    {
        var isFirstStart = !GameLanguageManager.Instance.isInit();
        GameLanguageManager.Instance.init();
        var service = Setting(AppConfig.CONFIG_OF_CHECK_LAN_URL);
        var language = GameLanguageManager.Instance.getSystemLanguage();
        if (!isFirstStart || GameLanguageInternal.Instance.IsForceSet || language != SystemLanguage.Unknown || service.Length == 0)
        {
            loadLanguageData();
            return;
        }
        var url = $"{service}?lan={(int)GameLanguageManager.Instance.Lan}&syslan={language}";
        WebLoader.Instance.loadText(url, answer =>
        {
            TakeLanguage(answer.Text);
            loadLanguageData();
        }, _ => loadLanguageData(), LanguageTimeLimit);
    }

    /// <summary>Uses the language that the service has found, if it is available.</summary>
    static void TakeLanguage(string answer)
    {
        if (!int.TryParse(WebReply.Ok(answer)?["lan"]?.ToString(), out var number)) return;
        if (GameLanguageManager.IsAvailable((ELanguage)number)) GameLanguageManager.Instance.setLan((ELanguage)number);
    }
}
