using System.Collections;
using System.Net;
using System.Net.Http.Headers;
using System.Text;

namespace Engine;

/// <summary>
/// A request to a web or file URL. It runs in the background: <see cref="WaitForResponse">wait</see>, then read the response. HTTP errors, timeouts and other
/// failures are in <see cref="Error"/>.
/// </summary>
public sealed class WebCall : IDisposable
{
    static HttpClient client = CreateClient(null);

    static int activePosts;
    static int activeRequests;

    /// <summary>For larger responses, use <see cref="Into"/>, which writes to a file.</summary>
    public const long MaxBytesInMemory = 256 << 20;

    const int MaxRedirects = 5;

    /// <summary>The maximum time for which <see cref="After"/> delays a request, in milliseconds.</summary>
    const int MaxPreviousWait = 300;

    readonly HttpRequestMessage message;
    readonly CancellationTokenSource cancel = new();
    bool hasIdleTimeout;
    (string Path, bool Append)? target;
    long max = MaxBytesInMemory;
    long receivedBytes;
    long expectedBytes;
    volatile bool isDone;
    WebCall? previous;
    Task completion = Task.CompletedTask;

    WebCall(HttpMethod method, string url, HttpContent? content = null)
    {
        Url = url;
        // An invalid URL is accepted here. The request fails later, in the same way as for an unreachable server.
        Uri.TryCreate(url, UriKind.Absolute, out var address);
        message = new HttpRequestMessage(method, IsFile(url) ? null : address) { Content = content };
    }

    /// <summary>The timeout of <see cref="UseIdleTimeout"/>. Tests shorten it.</summary>
    public static TimeSpan IdleTimeout { get; set; } = TimeSpan.FromSeconds(60);

    /// <summary>The handler that answers requests in tests. Setting it also cancels all requests in progress.</summary>
    public static HttpMessageHandler? Transport
    {
        set
        {
            client.CancelPendingRequests();
            client = CreateClient(value);
        }
    }

    public string Url { get; }
    public bool IsDone => isDone;
    public string? Error { get; private set; }
    public int Status { get; private set; }
    /// <summary>The response, or the part of it that arrived before a failure.</summary>
    public byte[] Bytes { get; private set; } = [];
    public string Text => Encoding.UTF8.GetString(Bytes);
    public long Received => Interlocked.Read(ref receivedBytes);
    public float Progress => isDone ? 1 : expectedBytes > 0 ? Math.Min(1f, (float)Received / expectedBytes) : 0;
    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);

    public static WebCall Get(string url) => new(HttpMethod.Get, url);
    public static WebCall Head(string url) => new(HttpMethod.Head, url);
    public static WebCall Post(string url, byte[] body, string type = "application/octet-stream") =>
        new(HttpMethod.Post, url, new ByteArrayContent(body) { Headers = { ContentType = new MediaTypeHeaderValue(type) } });

    public static WebCall PostForm(string url, params IEnumerable<(string Name, string Value)> fields)
    {
        var form = new MultipartFormDataContent();
        foreach (var (name, value) in fields) form.Add(new StringContent(value), name);
        return new WebCall(HttpMethod.Post, url, form);
    }

    public WebCall AddFile(string name, string fileName, byte[] bytes)
    {
        ((MultipartFormDataContent)message.Content!).Add(new ByteArrayContent(bytes), name, fileName);
        return this;
    }

    public WebCall SetHeader(string name, string value)
    {
        if (!message.Headers.TryAddWithoutValidation(name, value)) message.Content?.Headers.TryAddWithoutValidation(name, value);
        return this;
    }

    /// <summary>Requests only the part of the content that starts at a byte offset.</summary>
    public WebCall From(long start)
    {
        message.Headers.Range = new RangeHeaderValue(start, null);
        return this;
    }

    /// <summary>Writes the response to a file instead of <see cref="Bytes"/>. After a failure, the file contains the part that has arrived.</summary>
    [NotForScripts]
    public WebCall Into(string path, bool append = false)
    {
        target = (path, append);
        return this;
    }

    /// <summary>Sets the maximum length of the response, in bytes. The request fails as soon as the response is longer.</summary>
    public WebCall SetMaxLength(long bytes)
    {
        max = bytes;
        return this;
    }

    public WebCall SetTimeout(double seconds)
    {
        cancel.CancelAfter(TimeSpan.FromSeconds(seconds));
        return this;
    }

    /// <summary>Cancels the request if no data arrives for <see cref="IdleTimeout"/>. The total time is not limited.</summary>
    public WebCall UseIdleTimeout()
    {
        hasIdleTimeout = true;
        return this;
    }

    /// <summary>
    /// Delays a POST request briefly while another request is still in progress. Otherwise, the two could arrive in the wrong order.
    /// </summary>
    public WebCall After(WebCall? other)
    {
        previous = other;
        return this;
    }

    public WebCall Send()
    {
        RestartIdleTimeout();
        completion = Finish(IsFile(Url) ? ReadFile : message.Method == HttpMethod.Post ? ExchangePost : Exchange);
        return this;
    }

    /// <summary>Lets a coroutine wait until the request is done: <c>yield return request.WaitForResponse();</c></summary>
    /// <param name="seconds">The maximum time in seconds of game time. The request continues afterwards.</param>
    [NotForScripts]
    public IEnumerator WaitForResponse(double seconds = double.PositiveInfinity)
    {
        var clock = World.Current.Clock;
        var end = clock.Time + seconds;
        while (!isDone && clock.Time < end) yield return null;
    }

    /// <summary>Blocks the calling thread until the request is done.</summary>
    [NotForScripts]
    public void Join() => completion.Wait();

    public static bool HasActiveRequests => Volatile.Read(ref activeRequests) > 0;

    /// <summary>
    /// If a request is in progress, waits as long as a normal frame takes. Called after each frame that is not displayed. Such frames take almost no
    /// time, so timeouts that are counted in frames would otherwise end before a server can respond.
    /// </summary>
    public static void LetServersRespond()
    {
        if (HasActiveRequests) Thread.Sleep(1000 / Clock.FramesPerSecond);
    }

    /// <summary>Waits until all POST requests in progress have ended, but not longer than the given time. Called before the program ends.</summary>
    public static void WaitForPosts(double seconds) => SpinWait.SpinUntil(() => Volatile.Read(ref activePosts) == 0, TimeSpan.FromSeconds(seconds));

    public void Abort() => cancel.Cancel();

    public void Dispose()
    {
        Abort();
        message.Dispose();
    }

    void RestartIdleTimeout()
    {
        if (hasIdleTimeout) cancel.CancelAfter(IdleTimeout);
    }

    async Task Finish(Func<Task> work)
    {
        Interlocked.Increment(ref activeRequests);
        try
        {
            await work().ConfigureAwait(false);
        }
        catch (OperationCanceledException)
        {
            Error = "the request was cancelled or took too long";
        }
        catch (Exception e)
        {
            // Catches every exception, since a caller is waiting for the request to end.
            Error = e.Message;
        }
        // Sets isDone last, since the main thread reads the other results as soon as isDone is true.
        isDone = true;
        Interlocked.Decrement(ref activeRequests);
    }

    async Task ExchangePost()
    {
        Interlocked.Increment(ref activePosts);
        try
        {
            if (previous is not null) await Task.WhenAny(previous.completion, Task.Delay(MaxPreviousWait)).ConfigureAwait(false);
            await Exchange().ConfigureAwait(false);
        }
        finally
        {
            Interlocked.Decrement(ref activePosts);
        }
    }

    async Task Exchange()
    {
        using var answer = await SendRequest(message, MaxRedirects).ConfigureAwait(false);
        Status = (int)answer.StatusCode;
        foreach (var (name, values) in answer.Headers.Concat(answer.Content.Headers)) Headers[name] = string.Join(",", values);
        expectedBytes = answer.Content.Headers.ContentLength ?? 0;
        if (!answer.IsSuccessStatusCode) Error = $"HTTP {Status}";
        await using var body = await answer.Content.ReadAsStreamAsync(cancel.Token).ConfigureAwait(false);
        // Only writes successful responses to the file, not error pages.
        if (target is { } file && answer.IsSuccessStatusCode)
        {
            // If the server ignores the requested range, it sends the whole content, which then replaces the file.
            var append = file.Append && answer.StatusCode == HttpStatusCode.PartialContent;
            await using var output = Disk.Write(file.Path, append ? FileMode.Append : FileMode.Create);
            await Copy(body, output, long.MaxValue).ConfigureAwait(false);
            return;
        }
        using var memory = new MemoryStream();
        try
        {
            await Copy(body, memory, max).ConfigureAwait(false);
        }
        finally
        {
            Bytes = Received > max ? [] : memory.ToArray();
        }
    }

    /// <summary>Sends a request and follows redirects, but only to the game's own services.</summary>
    async Task<HttpResponseMessage> SendRequest(HttpRequestMessage request, int redirects)
    {
        if (request.RequestUri is { } address && !NetworkAccess.IsAllowed(address.Host)) throw new IOException($"{address.Host} is not a service of the game");
        var answer = await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, cancel.Token).ConfigureAwait(false);
        if (!IsRedirect(answer) || redirects == 0) return answer;
        var next = new HttpRequestMessage(request.Method == HttpMethod.Head ? HttpMethod.Head : HttpMethod.Get, new Uri(request.RequestUri!, answer.Headers.Location!));
        next.Headers.Range = request.Headers.Range;
        answer.Dispose();
        return await SendRequest(next, redirects - 1).ConfigureAwait(false);
    }

    /// <summary>Whether to follow a redirect. False if this would send a POST request a second time.</summary>
    static bool IsRedirect(HttpResponseMessage answer) => answer.Headers.Location is not null && (answer.StatusCode is
        HttpStatusCode.MovedPermanently or HttpStatusCode.Found or HttpStatusCode.SeeOther ||
        (answer.StatusCode is HttpStatusCode.TemporaryRedirect or HttpStatusCode.PermanentRedirect && answer.RequestMessage?.Method != HttpMethod.Post));

    async Task Copy(Stream from, Stream to, long limit)
    {
        var block = new byte[64 * 1024];
        int count;
        while ((count = await from.ReadAsync(block, cancel.Token).ConfigureAwait(false)) > 0)
        {
            RestartIdleTimeout();
            if (Interlocked.Add(ref receivedBytes, count) > limit) throw new IOException($"the response has more than {limit} bytes");
            await to.WriteAsync(block.AsMemory(0, count), cancel.Token).ConfigureAwait(false);
        }
    }

    // Reads local files synchronously, so that every run takes the same number of frames.
    Task ReadFile()
    {
        var path = LocalPath(Url);
        if (!NetworkAccess.IsContentFile(path)) throw new IOException($"{path} is outside the game's folders");
        Bytes = File.ReadAllBytes(path);
        Interlocked.Exchange(ref receivedBytes, Bytes.Length);
        if (target is { } file)
        {
            using var output = Disk.Write(file.Path);
            output.Write(Bytes);
        }
        return Task.CompletedTask;
    }

    static bool IsFile(string url) => url.StartsWith("file://", StringComparison.OrdinalIgnoreCase);

    /// <summary>Accepts three or four slashes: callers put "file:///" before a path that may begin with a slash.</summary>
    static string LocalPath(string url)
    {
        var path = url["file://".Length..].TrimStart('/');
        return Path.GetFullPath(OperatingSystem.IsWindows() ? path : "/" + path);
    }

    static HttpClient CreateClient(HttpMessageHandler? handler) => new(handler ?? CreateNetworkHandler()) { Timeout = Timeout.InfiniteTimeSpan };

    [NotForScripts]
    public static HttpMessageHandler CreateNetworkHandler() =>
        new SocketsHttpHandler { AutomaticDecompression = DecompressionMethods.All, AllowAutoRedirect = false, Proxy = new LoopbackBypassProxy(HttpClient.DefaultProxy) };
}
