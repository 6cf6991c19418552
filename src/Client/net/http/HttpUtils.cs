using System.Collections;

namespace Client;

/// <summary>Helpers for the web services beside the game server.</summary>
public static class HttpUtils
{
    /// <summary>The setting whose text ends what is signed for the web services.</summary>
    const string SaltSetting = "WEB_SIGN_SALT";

    const float PollSeconds = 0.1f;
    const double PageSeconds = 10;

    public static string make_sign(string[] prams) =>
        UtilsGame.MD5Encrypt(string.Join("@", prams) + Setting(SaltSetting));

    /// <summary>Posts to one of the game's services and calls back within some seconds of game time.</summary>
    public static void post(string url, byte[] data, Action<WebCall>? onSuccess, Action<string>? onError, float waitTime, Dictionary<string, string>? header) =>
        GameInterface.entry!.StartCoroutine(postData(url, data, onSuccess, onError, waitTime, header));

    public static IEnumerator postData(string url, byte[] data, Action<WebCall>? onSuccess, Action<string>? onError, float waitTime, Dictionary<string, string>? header)
    {
        if (!AllowedServices.Has(url))
        {
            onError?.Invoke("this address is none of the game's services");
            yield break;
        }
        using var request = WebCall.Post(url, data);
        foreach (var (name, value) in header ?? []) request.SetHeader(name, value);
        request.Send();
        var counted = PollSeconds;
        while (!request.IsDone && counted <= waitTime)
        {
            yield return new Wait(PollSeconds);
            counted += PollSeconds;
        }
        if (request.IsDone && request.Error is null) onSuccess?.Invoke(request);
        else onError?.Invoke(request.Error ?? "no answer in time");
    }

    /// <summary>A page of one of the game's services, waited for on the spot; empty when it does not come.</summary>
    public static string getHtmlContent(string url)
    {
        if (!AllowedServices.Has(url)) return "";
        using var page = WebCall.Get(url).Within(PageSeconds).Send();
        SpinWait.SpinUntil(() => page.IsDone);
        if (page.Error is null) return page.Text;
        LoggerHelper.Warning($"{url}: {page.Error}");
        return "";
    }

    public static string getUIColorText(string text, string color) => HtmlUtils.getUIColorText(text, color);
}
