using System.Collections;

namespace Client;

/// <summary>Plain web requests outside the game's own protocol, answered on the main thread.</summary>
public sealed class WebLoader : WoxComponent
{
    const float PollSeconds = 0.1f;
    const long LongestText = 1 << 20;

    static WebLoader? m_instance;

    /// <summary>The answers that their callers are reading, by address.</summary>
    readonly Dictionary<string, WebCall> m_requestDict = [];

    /// <summary>Two callers may ask for the same address at once.</summary>
    readonly List<WebCall> waiting = [];

    public static WebLoader Instance => m_instance!;

    protected override void onCreated()
    {
        base.onCreated();
        m_instance = this;
    }

    /// <summary>Gets an address. The error text is none when the time ran out, which counts in game time.</summary>
    [NotForScripts]
    public void load(string url, Action<WebCall>? onSuccess, Action<string?>? onError, float waitTime) =>
        fetch(WebCall.Get(url), onSuccess, onError, waitTime);

    /// <summary>Gets a text. Lists and notices come nowhere near the limit.</summary>
    [NotForScripts]
    public void loadText(string url, Action<WebCall>? onSuccess, Action<string?>? onError, float waitTime) =>
        fetch(WebCall.Get(url).AtMost(LongestText), onSuccess, onError, waitTime);

    [NotForScripts]
    public void post(string url, byte[] body, Action<WebCall>? onSuccess, Action<string?>? onError, float waitTime, Dictionary<string, string>? headers = null)
    {
        var request = WebCall.Post(url, body);
        foreach (var (name, value) in headers ?? []) request.SetHeader(name, value);
        fetch(request, onSuccess, onError, waitTime);
    }

    /// <summary>Sends a request that the caller has made.</summary>
    public void fetch(WebCall request, Action<WebCall>? onSuccess, Action<string?>? onError, float waitTime)
    {
        m_requestDict.Remove(request.Url);
        waiting.Add(request.Send());
        StartCoroutine(Poll(request, onSuccess, onError, waitTime));
    }

    /// <summary>The answer of an address while its caller reads it, or the latest request on its way.</summary>
    public WebCall? getRequest(string url) => m_requestDict.GetValueOrDefault(url) ?? waiting.FindLast(request => request.Url == url);

    /// <summary>For whom no longer waits: silences the requests of an address. Answers that were read are forgotten by themselves.</summary>
    public void dispose(string url, bool isError = false)
    {
        if (!m_requestDict.Remove(url)) waiting.RemoveAll(request => request.Url == url);
    }

    IEnumerator Poll(WebCall request, Action<WebCall>? onSuccess, Action<string?>? onError, float waitTime)
    {
        var counted = PollSeconds;
        while (!request.IsDone && counted <= waitTime)
        {
            yield return new Wait(PollSeconds);
            counted += PollSeconds;
        }
        doCallback(request, onSuccess, onError, isTimeOut: !request.IsDone);
    }

    void doCallback(WebCall request, Action<WebCall>? onSuccess, Action<string?>? onError, bool isTimeOut)
    {
        if (isTimeOut) request.Abort();
        if (!waiting.Remove(request)) return;
        if (request.Error is not null || isTimeOut)
        {
            onError?.Invoke(request.Error);
            return;
        }
        AllowedServices.Learn(request);
        m_requestDict[request.Url] = request;
        try
        {
            onSuccess?.Invoke(request);
        }
        finally
        {
            if (m_requestDict.GetValueOrDefault(request.Url) == request) m_requestDict.Remove(request.Url);
        }
    }
}
