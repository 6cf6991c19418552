/*
 * Starts real servers for a test, on a temporary folder that holds a tiny content written on the
 * spot. Start writes the content before it starts the host, since the host is given that folder.
 * Restart ends the host and starts another on the same folder, clock and list of lines, so stored
 * state carries over. DisposeAsync ends the host and removes the folder.
 */
using System.IO.Compression;
using System.Text;
using Client;

namespace StandIn.Tests;

/// <summary>Running servers with a folder and a small content of their own.</summary>
public sealed class Servers : IAsyncDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("standin").FullName;

    /// <summary>
    /// Private, so that servers come from Start, with content written and Host set.
    /// </summary>
    Servers() { }

    public StandInHost Host { get; private set; } = null!;
    public List<string> Lines { get; } = [];
    public MovableClock Clock { get; } = new();
    public string Folder => folder;

    public static async Task<Servers> Start()
    {
        var servers = new Servers();
        servers.WriteContent();
        await servers.StartHost();
        return servers;
    }

    /// <summary>Ends them and starts them again from what they have stored.</summary>
    public async Task Restart()
    {
        // Host is another object afterwards: whatever a test took from the old one, such as its
        // ports, has to be read again.
        await Host.DisposeAsync();
        await StartHost();
    }

    public async ValueTask DisposeAsync()
    {
        // The host goes first, as it works in the folder that is deleted next.
        await Host.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    async Task StartHost() => Host = await StandInHost.StartAsync(folder, new Content(Path.Combine(folder, "content")), Clock, Lines.Add);

    void WriteContent()
    {
        const string bundle = "data/tables.bundle";
        const string digest = "d1";
        var bytes = new MemoryStream();
        AssetBundle.Write(bytes,
        [
            ("GameData/class_proto.bytes", Encoding.UTF8.GetBytes($"{{\"1\":{Class(isOpen: 1)},\"2\":{Class(isOpen: 0)}}}")),
            ("GameData/localization.bytes", """{ "THANKS": { "word": "Thank you" } }"""u8.ToArray()),
            ("GameData/localization_language_de.bytes", """{ "THANKS": { "word": "Danke" } }"""u8.ToArray()),
        ]);
        // The content is found step by step: version.txt names content 7, 7/files.json gives the
        // bundle the version d1, and the bundle lies zipped at d1/data/tables.bundle. A change to
        // one of these names must be made in the others too.
        Put($"{digest}/{bundle}", Zip(bundle, bytes.ToArray()));
        var list = new FileJsonParser { smallVersion = "7" };
        list.fileInfoDict[bundle] = new VersionFile { version = digest };
        Put("7/files.json", list.Write());
        Put("version.txt", Encoding.UTF8.GetBytes("version=1.0.0;content=7"));
    }

    /// <summary>
    /// Two dollar signs make single braces plain JSON and double ones a value. The table above
    /// holds class 1 as open and class 2 as closed.
    /// </summary>
    static string Class(int isOpen) =>
        $$"""{"sex":1,"introdue":"","zh_name":"","en_name":"","model_id":0,"isopen":{{isOpen}},"survive":0,"output":0,"control":0,"burst":0,"aid":0}""";

    void Put(string name, byte[] bytes)
    {
        var path = Path.Combine(folder, "content", name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, bytes);
    }

    static byte[] Zip(string name, byte[] bytes)
    {
        var memory = new MemoryStream();
        // The archive writes its directory when it is disposed, so the block has to end before the
        // bytes are taken.
        using (var archive = new ZipArchive(memory, ZipArchiveMode.Create, leaveOpen: true))
        {
            using var entry = archive.CreateEntry(name).Open();
            entry.Write(bytes);
        }
        return memory.ToArray();
    }
}

/// <summary>
/// Real time plus a leap that tests may enlarge; it keeps running between leaps. Timers and
/// timestamps come from the base class and do not leap along.
/// </summary>
public sealed class MovableClock : TimeProvider
{
    public TimeSpan Ahead { get; set; }
    public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + Ahead;
}
