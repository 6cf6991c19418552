/*
 * Sends a text to the web service as a signed query and hands the translation to a callback. Ask
 * builds the address, and Read extracts the content from the reply.
 */
namespace Client;

/// <summary>The web service that translates texts written by players.</summary>
static class TranslationService
{
    const float TimeoutSeconds = 10;

    /// <summary>The address of the web service if the configuration contains none.</summary>
    public static string DefaultUrl { get; set; } = AllowedServices.Translation;

    /// <param name="onAnswer">Receives the translation. Null after an error.</param>
    public static void Ask(string text, int sourceLanguage, Action<string?> onAnswer)
    {
        var url = BuildUrl(text, sourceLanguage);
        // A failed request and an unusable reply both end in null. TranslatManager needs this
        // answer to free the job's place among its limited running requests.
        WebLoader.Instance.loadText(url, answer =>
        {
            var reply = answer.Text;
            onAnswer(Read(reply));
        }, _ => onAnswer(null), TimeoutSeconds);
    }

    static string BuildUrl(string text, int sourceLanguage)
    {
        var service = Setting(AppConfig.CONFIG_OF_TRANSLATE_SERVER_URL);
        var account = LoginData.Instance.getCurAccountData()?.account ?? "";
        // Read once, because the query and the signature must contain the same time.
        var time = $"{TimeUtils.GetTime()}";
        return $"{(service.Length > 0 ? service : DefaultUrl)}index?account={Uri.EscapeDataString(account)}"
            + $"&target_language={(int)GameLanguageManager.Instance.Lan}&source_message={UtilsGame.UrlEncode(text)}"
            + $"&source_language={sourceLanguage}&time={time}&sign={HttpUtils.make_sign([account, time])}";
    }

    static string? Read(string reply)
    {
        LoggerHelper.Debug("onTranslatResult:" + reply);
        // Null if the reply is not accepted or has no content.
        var translation = WebReply.Ok(reply)?["content"]?.ToString();
        if (translation is null) LoggerHelper.Debug("Translat Error:" + reply);
        return translation;
    }
}
