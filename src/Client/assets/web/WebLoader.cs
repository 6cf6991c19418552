using System.Collections;

namespace Client;

/// <summary>Plain web requests outside the game's own protocol, answered on the main thread.</summary>
public sealed class WebLoader : WoxComponent
{
    const float PollSeconds = 0.1f;

    static WebLoader? m_instance;

    readonly Dictionary<string, WebCall> m_requestDict = [];

    public static WebLoader Instance => m_instance!;

    protected override void onCreated()
    {
        base.onCreated();
        m_instance = this;
    }

    /// <summary>Gets an address. The error text is none when the time ran out, which counts in game time.</summary>
    public void load(string url, Action<WebCall>? onSuccess, Action<string?>? onError, float waitTime) =>
        Start(url, WebCall.Get(url), onSuccess, onError, waitTime);

    public void post(string url, byte[] body, Action<WebCall>? onSuccess, Action<string?>? onError, float waitTime, Dictionary<string, string>? headers = null)
    {
        var request = WebCall.Post(url, body);
        foreach (var (name, value) in headers ?? []) request.SetHeader(name, value);
        Start(url, request, onSuccess, onError, waitTime);
    }

    public WebCall? getRequest(string url) => m_requestDict.GetValueOrDefault(url);

    /// <summary>Forgets the request of an address. Callers do so after a success, once they have read it.</summary>
    public void dispose(string url, bool isError = false) => m_requestDict.Remove(url);

    void Start(string url, WebCall request, Action<WebCall>? onSuccess, Action<string?>? onError, float waitTime)
    {
        m_requestDict[url] = request.Send();
        StartRoutine(Poll(url, request, onSuccess, onError, waitTime));
    }

    IEnumerator Poll(string url, WebCall request, Action<WebCall>? onSuccess, Action<string?>? onError, float waitTime)
    {
        var counted = PollSeconds;
        while (!request.IsDone && counted <= waitTime)
        {
            yield return new Wait(PollSeconds);
            counted += PollSeconds;
        }
        doCallback(url, onSuccess, onError, counted > waitTime);
    }

    void doCallback(string url, Action<WebCall>? onSuccess, Action<string?>? onError, bool isTimeOut)
    {
        if (getRequest(url) is not { } request) return;
        if (request.Error is null && !isTimeOut)
        {
            onSuccess?.Invoke(request);
            return;
        }
        dispose(url, true);
        onError?.Invoke(request.Error);
    }
}
