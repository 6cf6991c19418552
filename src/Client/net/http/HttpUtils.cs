using System.Collections;

namespace Client;

/// <summary>Sends requests to the game's web services, except for the game server.</summary>
public static class HttpUtils
{
    /// <summary>The name of the setting with the salt: a text that is added to the data before it is signed.</summary>
    const string SaltSetting = "WEB_SIGN_SALT";

    const double PageTimeoutSeconds = 10;

    public static string make_sign(string[] prams) =>
        UtilsGame.MD5Encrypt(string.Join("@", prams) + Setting(SaltSetting));

    /// <summary>
    /// Sends a POST request to one of the game's services. Calls back when the response arrives, or after waitTime seconds of game time.
    /// </summary>
    public static void post(string url, byte[] data, Action<WebCall>? onSuccess, Action<string>? onError, float waitTime, Dictionary<string, string>? header) =>
        GameInterface.entry!.StartCoroutine(postData(url, data, onSuccess, onError, waitTime, header));

    public static IEnumerator postData(string url, byte[] data, Action<WebCall>? onSuccess, Action<string>? onError, float waitTime, Dictionary<string, string>? header)
    {
        if (!AllowedServices.Has(url))
        {
            onError?.Invoke("this address is not a service of the game");
            yield break;
        }
        using var request = WebCall.Post(url, data);
        foreach (var (name, value) in header ?? []) request.SetHeader(name, value);
        yield return request.Send().WaitForResponse(waitTime);
        if (request.IsDone && request.Error is null) onSuccess?.Invoke(request);
        else onError?.Invoke(request.Error ?? "no answer in time");
    }

    /// <summary>Returns a page from one of the game's services, or an empty text if that fails. Blocks until the page has arrived.</summary>
    public static string getHtmlContent(string url)
    {
        if (!AllowedServices.Has(url)) return "";
        using var page = WebCall.Get(url).SetTimeout(PageTimeoutSeconds).Send();
        page.Join();
        if (page.Error is null) return page.Text;
        LoggerHelper.Warning($"{url}: {page.Error}");
        return "";
    }

    public static string getUIColorText(string text, string color) => HtmlUtils.getUIColorText(text, color);
}
