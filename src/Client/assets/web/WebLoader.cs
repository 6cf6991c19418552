using System.Collections;

namespace Client;

/// <summary>Sends simple web requests outside the game's own protocol, and calls back on the main thread.</summary>
public sealed class WebLoader : WoxComponent
{
    const long MaxTextLength = 1 << 20;

    static WebLoader? m_instance;

    /// <summary>The finished requests whose callbacks are running at the moment, by address.</summary>
    readonly Dictionary<string, WebCall> m_requestDict = [];

    /// <summary>This is a list, because two callers may request the same address at the same time.</summary>
    readonly List<WebCall> pendingRequests = [];

    /// <summary>
    /// The addresses whose last request failed. The game repeats many requests, and only the first failure of an address is logged.
    /// </summary>
    readonly HashSet<string> failedAddresses = [];

    public static WebLoader Instance => m_instance!;

    protected override void onCreated() => m_instance = this;

    /// <summary>
    /// Sends a GET request to a URL. The timeout is in seconds of game time. After a timeout, the error callback receives null instead of an error
    /// message.
    /// </summary>
    [NotForScripts]
    public void load(string url, Action<WebCall>? onSuccess, Action<string?>? onError, float waitTime) =>
        fetch(WebCall.Get(url), onSuccess, onError, waitTime);

    /// <summary>Requests a text with a maximum length. The game's own lists and notices are much shorter than this maximum.</summary>
    [NotForScripts]
    public void loadText(string url, Action<WebCall>? onSuccess, Action<string?>? onError, float waitTime) =>
        fetch(WebCall.Get(url).SetMaxLength(MaxTextLength), onSuccess, onError, waitTime);

    [NotForScripts]
    public void post(string url, byte[] body, Action<WebCall>? onSuccess, Action<string?>? onError, float waitTime, Dictionary<string, string>? headers = null)
    {
        var request = WebCall.Post(url, body);
        foreach (var (name, value) in headers ?? []) request.SetHeader(name, value);
        fetch(request, onSuccess, onError, waitTime);
    }

    public void fetch(WebCall request, Action<WebCall>? onSuccess, Action<string?>? onError, float waitTime)
    {
        m_requestDict.Remove(request.Url);
        pendingRequests.Add(request.Send());
        StartCoroutine(Await(request, onSuccess, onError, waitTime));
    }

    /// <summary>
    /// Returns the request to this address whose callback is running at the moment. If there is none, returns the latest pending request to this
    /// address.
    /// </summary>
    public WebCall? getRequest(string url) => m_requestDict.GetValueOrDefault(url) ?? pendingRequests.FindLast(request => request.Url == url);

    /// <summary>Cancels the callbacks of all pending requests for an address.</summary>
    public void dispose(string url, bool isError = false)
    {
        if (!m_requestDict.Remove(url)) pendingRequests.RemoveAll(request => request.Url == url);
    }

    IEnumerator Await(WebCall request, Action<WebCall>? onSuccess, Action<string?>? onError, float waitTime)
    {
        yield return request.WaitForResponse(waitTime);
        doCallback(request, onSuccess, onError, isTimeOut: !request.IsDone);
    }

    void LogFailure(WebCall request, string? error)
    {
        // Failed requests without a complete address are not logged. They occur if an address is missing from the configuration.
        if (AddressWithoutQuery(request) is { } address && failedAddresses.Add(address))
            LoggerHelper.Error($"{address}: {error ?? "no answer in time"}", false);
    }

    /// <summary>
    /// Returns the request's address for the log. Leaves out the query, which may contain an account and a signature. Returns null if the request has
    /// no complete web address.
    /// </summary>
    static string? AddressWithoutQuery(WebCall request) =>
        Uri.TryCreate(request.Url, UriKind.Absolute, out var address) && !address.IsFile ? address.GetLeftPart(UriPartial.Path) : null;

    void doCallback(WebCall request, Action<WebCall>? onSuccess, Action<string?>? onError, bool isTimeOut)
    {
        // After a timeout, the error callback receives null instead of a text.
        var error = isTimeOut ? null : request.Error;
        if (isTimeOut) request.Abort();
        if (!pendingRequests.Remove(request)) return;
        if (error is not null || isTimeOut)
        {
            LogFailure(request, error);
            onError?.Invoke(error);
            return;
        }
        if (failedAddresses.Count > 0 && AddressWithoutQuery(request) is { } answering) failedAddresses.Remove(answering);
        AllowedServices.AllowHostsIn(request);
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
