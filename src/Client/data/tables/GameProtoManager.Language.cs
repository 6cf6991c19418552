namespace Client;

// The language of a first start.
public sealed partial class GameProtoManager
{
    const float LanguageTimeLimit = 10;

    /// <summary>
    /// Chooses the language and goes on with its texts. A device that does not know its language asks a service for one
    /// at the first start.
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
        }, error =>
        {
            LoggerHelper.Error($"{url}: {error ?? "no answer in time"}");
            loadLanguageData();
        }, LanguageTimeLimit);
    }

    /// <summary>An answer that names no open language changes nothing.</summary>
    static void TakeLanguage(string answer)
    {
        if (!int.TryParse(WebReply.Ok(answer)?["lan"]?.ToString(), out var number)) return;
        if (GameLanguageManager.IsAvailable((ELanguage)number)) GameLanguageManager.Instance.setLan((ELanguage)number);
    }
}
