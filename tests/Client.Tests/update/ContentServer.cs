using System.IO.Compression;
using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text;

namespace Client.Tests.Update;

/// <summary>Simulates the server from which the game downloads its content. The files contain only text.</summary>
public sealed class ContentServer : HttpMessageHandler
{
    public const string Address = "http://content.example";

    readonly Dictionary<string, byte[]> files = [];

    /// <summary>The paths of all requests, without their queries.</summary>
    public List<string> Requests { get; } = [];

    public Func<string, bool> IsMissing { get; set; } = _ => false;

    /// <summary>Decides for which paths the server never responds to requests.</summary>
    public Func<string, bool> IsUnresponsive { get; set; } = _ => false;

    /// <summary>For each path, the lengths in bytes after which its next responses are cut off.</summary>
    public Dictionary<string, Queue<int>> CutOffLengths { get; } = [];

    public FileJsonParser List { get; private set; } = new();

    /// <summary>Publishes a version of the content. A "+" after a name marks a file that is needed at the start.</summary>
    public void Publish(string version, params (string Name, string Text)[] content)
    {
        List = ListOf(version, content);
        foreach (var (path, text) in content.Select(WithoutMark)) Put($"{List.getValue(path)!.version}/{path}", Pack((path, text)));
        Put("version", Encoding.UTF8.GetBytes($"big={Engine.App.Version};small={version}"));
        Put($"{version}/files.json", List.Write());
    }

    public void PublishPackage(string version, params (string Name, string Text)[] content) =>
        Put(version + "_part.zip", Pack([.. content.Select(WithoutMark), ("files.json", Encoding.UTF8.GetString(ListOf(version, content).Write()))]));

    public HttpListener Listen(out string address)
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        address = $"http://127.0.0.1:{((IPEndPoint)probe.LocalEndpoint).Port}";
        probe.Stop();
        var listener = new HttpListener { Prefixes = { address + "/" } };
        listener.Start();
        _ = Task.Run(async () =>
        {
            while (listener.IsListening) Reply(await listener.GetContextAsync());
        });
        return listener;
    }

    public void Put(string path, byte[] bytes) => files["/" + path] = bytes;
    public byte[]? Get(string path) => files.GetValueOrDefault(path);

    public static FileJsonParser ListOf(string version, params (string Name, string Text)[] content)
    {
        var list = new FileJsonParser { smallVersion = version };
        foreach (var (name, text) in content)
        {
            var path = WithoutMark((name, text)).Name;
            list.fileInfoDict[path] = new VersionFile
            {
                version = DigestOf(text), spaceSize = (uint)text.Length, size = (uint)Pack((path, text)).Length, priority = name.EndsWith('+'),
            };
        }
        return list;
    }

    public static string DigestOf(string text) => FileUtils.Digest(new MemoryStream(Encoding.UTF8.GetBytes(text)));

    public static byte[] Pack(params (string Name, string Text)[] entries)
    {
        var memory = new MemoryStream();
        using (var archive = new ZipArchive(memory, ZipArchiveMode.Create))
        {
            foreach (var (name, text) in entries)
            {
                using var entry = archive.CreateEntry(name).Open();
                entry.Write(Encoding.UTF8.GetBytes(text));
            }
        }
        return memory.ToArray();
    }

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel) =>
        IsUnresponsive(request.RequestUri!.AbsolutePath)
            ? Task.Delay(Timeout.Infinite, cancel).ContinueWith(_ => Answer(request), cancel)
            : Task.FromResult(Answer(request));

    void Reply(HttpListenerContext call)
    {
        var bytes = Get(call.Request.Url!.AbsolutePath);
        try
        {
            call.Response.StatusCode = (int)(bytes is null ? HttpStatusCode.NotFound : HttpStatusCode.OK);
            call.Response.ContentLength64 = bytes?.Length ?? 0;
            if (call.Request.HttpMethod != "HEAD") call.Response.OutputStream.Write(bytes ?? []);
            call.Response.Close();
        }
        catch (HttpListenerException)
        {
            // The client was killed.
            call.Response.Abort();
        }
    }

    static (string Name, string Text) WithoutMark((string Name, string Text) file) => (file.Name.TrimEnd('+'), file.Text);

    HttpResponseMessage Answer(HttpRequestMessage request)
    {
        var path = request.RequestUri!.AbsolutePath;
        var start = (int)(request.Headers.Range?.Ranges.Single().From ?? 0);
        Requests.Add(start > 0 ? $"{path} from {start}" : path);
        if (IsMissing(path) || Get(path) is not { } bytes) return new HttpResponseMessage(HttpStatusCode.NotFound);
        var isBroken = CutOffLengths.TryGetValue(path, out var breaks) && breaks.Count > 0;
        Stream body = isBroken ? new BrokenStream(bytes, start, breaks!.Dequeue()) : new MemoryStream(bytes, start, bytes.Length - start);
        var content = new StreamContent(body) { Headers = { ContentLength = bytes.Length - start } };
        if (start > 0) content.Headers.ContentRange = new ContentRangeHeaderValue(start, bytes.Length - 1, bytes.Length);
        return new HttpResponseMessage(start > 0 ? HttpStatusCode.PartialContent : HttpStatusCode.OK) { Content = content };
    }

    sealed class BrokenStream(byte[] bytes, int start, int length) : MemoryStream(bytes, start, length)
    {
        public override ValueTask<int> ReadAsync(Memory<byte> destination, CancellationToken cancel = default) =>
            Position < Length ? base.ReadAsync(destination, cancel) : throw new IOException("the connection was lost");
    }
}
