using System.Net;
using System.Net.Http.Headers;
using System.Text;

namespace Engine;

/// <summary>
/// A request to a web or file address. It runs in the background; the main thread asks <see cref="IsDone"/> and then
/// reads the answer. Failures, web errors and time-outs end up in <see cref="Error"/>.
/// </summary>
public sealed class WebCall : IDisposable
{
    static HttpClient client = Client(null);

    /// <summary>How many posts are under way.</summary>
    static int posts;
    static int underWay;

    /// <summary>The most that an answer may bring into memory. Larger ones go <see cref="Into"/> a file.</summary>
    public const long MostInMemory = 256 << 20;

    const int MostRedirects = 5;

    /// <summary>How long one waits for another, in milliseconds.</summary>
    const int Moment = 300;

    readonly HttpRequestMessage message;
    readonly CancellationTokenSource cancel = new();
    bool isImpatient;
    (string Path, bool Append)? target;
    long most = MostInMemory;
    long received;
    long expected;
    volatile bool isDone;
    WebCall? former;
    Task ended = Task.CompletedTask;

    WebCall(HttpMethod method, string url, HttpContent? content = null)
    {
        Url = url;
        // What is no address fails like one that cannot be reached.
        Uri.TryCreate(url, UriKind.Absolute, out var address);
        message = new HttpRequestMessage(method, IsFile(url) ? null : address) { Content = content };
    }

    /// <summary>After how much silence <see cref="UnlessSilent"/> gives a server up. Tests are less patient.</summary>
    public static TimeSpan LongestSilence { get; set; } = TimeSpan.FromSeconds(60);

    /// <summary>Tests answer requests here; none goes to the network again. What was under way ends: nobody would answer it.</summary>
    public static HttpMessageHandler? Transport
    {
        set
        {
            client.CancelPendingRequests();
            client = Client(value);
        }
    }

    public string Url { get; }
    public bool IsDone => isDone;
    /// <summary>None after a success.</summary>
    public string? Error { get; private set; }
    public int Status { get; private set; }
    /// <summary>The answer, or as much of it as came before a failure.</summary>
    public byte[] Bytes { get; private set; } = [];
    public string Text => Encoding.UTF8.GetString(Bytes);
    public long Received => Interlocked.Read(ref received);
    public float Progress => isDone ? 1 : expected > 0 ? Math.Min(1f, (float)Received / expected) : 0;
    /// <summary>The headers of the answer, by name in any case.</summary>
    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);

    public static WebCall Get(string url) => new(HttpMethod.Get, url);
    public static WebCall Head(string url) => new(HttpMethod.Head, url);
    public static WebCall Post(string url, byte[] body, string type = "application/octet-stream") =>
        new(HttpMethod.Post, url, new ByteArrayContent(body) { Headers = { ContentType = new MediaTypeHeaderValue(type) } });

    /// <summary>Posts named texts and, with <see cref="AddFile"/>, files.</summary>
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

    /// <summary>Asks for the part from a byte on.</summary>
    public WebCall From(long start)
    {
        message.Headers.Range = new RangeHeaderValue(start, null);
        return this;
    }

    /// <summary>The answer goes into a file, not into <see cref="Bytes"/>. What arrived stays there when the request fails.</summary>
    [NotForScripts]
    public WebCall Into(string path, bool append = false)
    {
        target = (path, append);
        return this;
    }

    /// <summary>A longer answer is a failure, and is not read to its end.</summary>
    public WebCall AtMost(long bytes)
    {
        most = bytes;
        return this;
    }

    public WebCall Within(double seconds)
    {
        cancel.CancelAfter(TimeSpan.FromSeconds(seconds));
        return this;
    }

    /// <summary>Gives the request as much time as it needs, as long as something comes.</summary>
    public WebCall UnlessSilent()
    {
        isImpatient = true;
        return this;
    }

    /// <summary>A post leaves once another call has ended, or has had a moment for it: what is posted at the same time arrives in any order.</summary>
    public WebCall After(WebCall? other)
    {
        former = other;
        return this;
    }

    public WebCall Send()
    {
        Listen();
        ended = Finish(IsFile(Url) ? ReadFile : message.Method == HttpMethod.Post ? ExchangePost : Exchange);
        return this;
    }

    /// <summary>Whether any answer is still to come. Game time should not run ahead of it.</summary>
    public static bool IsAnyUnderWay => Volatile.Read(ref underWay) > 0;

    /// <summary>Gives what was posted last a moment to arrive, before the program ends.</summary>
    public static void Settle(double seconds) => SpinWait.SpinUntil(() => Volatile.Read(ref posts) == 0, TimeSpan.FromSeconds(seconds));

    public void Abort() => cancel.Cancel();

    public void Dispose()
    {
        Abort();
        message.Dispose();
    }

    /// <summary>The silence begins anew.</summary>
    void Listen()
    {
        if (isImpatient) cancel.CancelAfter(LongestSilence);
    }

    async Task Finish(Func<Task> work)
    {
        Interlocked.Increment(ref underWay);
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
            // Whatever it was: somebody waits for the end of the request.
            Error = e.Message;
        }
        // Last, since it publishes all the rest to the main thread.
        isDone = true;
        Interlocked.Decrement(ref underWay);
    }

    async Task ExchangePost()
    {
        Interlocked.Increment(ref posts);
        try
        {
            if (former is not null) await Task.WhenAny(former.ended, Task.Delay(Moment)).ConfigureAwait(false);
            await Exchange().ConfigureAwait(false);
        }
        finally
        {
            Interlocked.Decrement(ref posts);
        }
    }

    async Task Exchange()
    {
        using var answer = await Ask(message, MostRedirects).ConfigureAwait(false);
        Status = (int)answer.StatusCode;
        foreach (var (name, values) in answer.Headers.Concat(answer.Content.Headers)) Headers[name] = string.Join(",", values);
        expected = answer.Content.Headers.ContentLength ?? 0;
        if (!answer.IsSuccessStatusCode) Error = $"HTTP {Status}";
        await using var body = await answer.Content.ReadAsStreamAsync(cancel.Token).ConfigureAwait(false);
        // An error page is no part of the file that was asked for.
        if (target is { } file && answer.IsSuccessStatusCode)
        {
            // A server that does not know ranges sends the whole file again.
            var append = file.Append && answer.StatusCode == HttpStatusCode.PartialContent;
            await using var output = Disk.Write(file.Path, append ? FileMode.Append : FileMode.Create);
            await Copy(body, output, long.MaxValue).ConfigureAwait(false);
            return;
        }
        using var memory = new MemoryStream();
        try
        {
            await Copy(body, memory, most).ConfigureAwait(false);
        }
        finally
        {
            Bytes = Received > most ? [] : memory.ToArray();
        }
    }

    /// <summary>An own service may lead on to another one, and to nobody else.</summary>
    async Task<HttpResponseMessage> Ask(HttpRequestMessage request, int redirects)
    {
        if (request.RequestUri is { } address && !Reach.Has(address.Host)) throw new IOException($"{address.Host} is none of the game's services");
        var answer = await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, cancel.Token).ConfigureAwait(false);
        if (!IsRedirect(answer) || redirects == 0) return answer;
        var next = new HttpRequestMessage(request.Method == HttpMethod.Head ? HttpMethod.Head : HttpMethod.Get, new Uri(request.RequestUri!, answer.Headers.Location!));
        next.Headers.Range = request.Headers.Range;
        answer.Dispose();
        return await Ask(next, redirects - 1).ConfigureAwait(false);
    }

    /// <summary>What was posted is not posted again elsewhere.</summary>
    static bool IsRedirect(HttpResponseMessage answer) => answer.Headers.Location is not null && (answer.StatusCode is
        HttpStatusCode.MovedPermanently or HttpStatusCode.Found or HttpStatusCode.SeeOther ||
        (answer.StatusCode is HttpStatusCode.TemporaryRedirect or HttpStatusCode.PermanentRedirect && answer.RequestMessage?.Method != HttpMethod.Post));

    async Task Copy(Stream from, Stream to, long most)
    {
        var block = new byte[64 * 1024];
        int count;
        while ((count = await from.ReadAsync(block, cancel.Token).ConfigureAwait(false)) > 0)
        {
            Listen();
            if (Interlocked.Add(ref received, count) > most) throw new IOException($"the answer has more than {most} bytes");
            await to.WriteAsync(block.AsMemory(0, count), cancel.Token).ConfigureAwait(false);
        }
    }

    // Local files are read within the call, so that a run takes the same frames each time.
    Task ReadFile()
    {
        var path = LocalPath(Url);
        if (!Reach.HasContent(path)) throw new IOException($"{path} lies outside the game's folders");
        Bytes = File.ReadAllBytes(path);
        Interlocked.Exchange(ref received, Bytes.Length);
        if (target is { } file)
        {
            using var output = Disk.Write(file.Path);
            output.Write(Bytes);
        }
        return Task.CompletedTask;
    }

    static bool IsFile(string url) => url.StartsWith("file://", StringComparison.OrdinalIgnoreCase);

    /// <summary>Callers put "file:///" before a path as it is, whose own leading slash may make a fourth.</summary>
    static string LocalPath(string url)
    {
        var path = url["file://".Length..].TrimStart('/');
        return Path.GetFullPath(OperatingSystem.IsWindows() ? path : "/" + path);
    }

    static HttpClient Client(HttpMessageHandler? handler) => new(handler ?? Network()) { Timeout = Timeout.InfiniteTimeSpan };

    /// <summary>The way to the network itself.</summary>
    [NotForScripts]
    public static HttpMessageHandler Network() =>
        new SocketsHttpHandler { AutomaticDecompression = DecompressionMethods.All, AllowAutoRedirect = false, Proxy = new ProxyForOthers(HttpClient.DefaultProxy) };
}
