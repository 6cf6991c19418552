using System.IO.Compression;
using System.Text;
using System.Text.Json.Nodes;
using Client;
using Client.Tests;
using Microsoft.Data.Sqlite;

namespace StandIn.Tests;

public sealed class Servers : IAsyncDisposable
{
    const string Bundle = "data/tables.bundle", Digest = "d1";

    /// <summary>The packed tables. They are only packed once, since most tests have no tables of their own.</summary>
    static readonly Lazy<byte[]> archive = new(static () => Pack(GameTables.All));

    public static readonly DateTimeOffset Noon = new(2027, 1, 21, 12, 0, 0, TimeSpan.Zero);

    /// <summary>The data of the last servers. The next ones reuse its loaded tables, so tests must not change any rows.</summary>
    static GameData? lastData;

    string folder = "";

    Servers() { }

    public StandInHost Host { get; private set; } = null!;
    public List<string> Lines { get; } = [];
    public AdjustableClock Clock { get; } = new() { Zone = TimeZoneInfo.Utc };
    public string Folder => folder;

    /// <summary>The folder of the database.</summary>
    public string StateFolder => Path.Combine(folder, "state");

    /// <param name="ownTables">Tables that replace the game's tables with the same names. The rows are in JSON.</param>
    public static async Task<Servers> Start(params (string Table, string Rows)[] ownTables)
    {
        var servers = new Servers { folder = Directory.CreateTempSubdirectory("standin").FullName };
        servers.WriteContent(ownTables);
        servers.GoToNoon();
        GameRandom.SetSeed(1);
        await servers.StartHost(ownTables.Length == 0 ? lastData : null);
        if (ownTables.Length == 0) lastData = servers.Host.Server.Data;
        return servers;
    }

    /// <summary>Represents servers that run in a different process, and to which this process has no access.</summary>
    public static Servers InOtherProcess() => new();

    /// <summary>
    /// Sets the clock to noon on an ordinary Thursday, without the fair or special offers. The day is always the same, so that tests do not depend on
    /// the date.
    /// </summary>
    void GoToNoon() => Clock.Ahead = Noon - DateTimeOffset.UtcNow;

    public async Task Restart()
    {
        await Host.DisposeAsync();
        await StartHost();
    }

    public async Task WhileDown(Action action)
    {
        await Host.DisposeAsync();
        action();
        await StartHost();
    }

    /// <summary>Returns the saved text of each document whose name begins with the given text.</summary>
    public Dictionary<string, string> ReadSaved(string start = "") => Host.Server.Run(game => ReadSaved(game.Store.Database, start));

    public static Dictionary<string, string> ReadSaved(Database database, string start) =>
        database.Documents.Where(document => document.Key.StartsWith(start, StringComparison.Ordinal)).ToDictionary(static document => document.Key, static document => Encoding.UTF8.GetString(document.Value));

    /// <summary>Changes saved documents while the servers are down. A document that does not exist is created.</summary>
    public Task ChangeSaved(params (string Name, Action<JsonObject> Change)[] documents) => WhileDown(() =>
    {
        using var database = new Database(StateFolder, survivesPowerCuts: false);
        foreach (var (name, change) in documents)
        {
            var document = JsonNode.Parse(database.Documents.GetValueOrDefault(name) ?? "{}"u8.ToArray())!.AsObject();
            change(document);
            database.Write(new Dictionary<string, byte[]?> { [name] = Encoding.UTF8.GetBytes(document.ToJsonString()) });
        }
    });

    /// <summary>Makes the servers unable to save, until <see cref="AllowSaving"/> or their next restart.</summary>
    /// <param name="error">The error code with which the database responds.</param>
    public void BlockSaving(int error) => Host.Server.Run(game => BlockSaving(game.Store.Database, error));

    /// <param name="document">The only document that cannot be saved. Null for all.</param>
    public static void BlockSaving(Database database, int error, string? document = null)
    {
        database.Connection.CreateFunction<long>("fail", () => throw new SqliteException("blocked by the test", error));
        Execute(database, $"CREATE TEMP TRIGGER obstacle BEFORE INSERT ON documents {(document is null ? "" : $"WHEN NEW.name = '{document}'")} BEGIN SELECT fail(); END");
    }

    public void AllowSaving() => Host.Server.Run(static game => Execute(game.Store.Database, "DROP TRIGGER IF EXISTS obstacle"));

    public static void Execute(Database database, string statement)
    {
        using var command = database.Connection.CreateCommand();
        command.CommandText = statement;
        command.ExecuteNonQuery();
    }

    /// <summary>
    /// Restarts the servers with content that lacks the given rows, as in an older version of the game. If no rows are given, restores the complete
    /// content.
    /// </summary>
    public Task RestartWithoutRows(string table, params int[] rows) => WhileDown(() =>
    {
        var path = $"GameData/{table}.bytes";
        var all = JsonNode.Parse(GameTables.All[path])!.AsObject();
        foreach (var row in rows) Assert.True(all.Remove($"{row}"));
        WriteFile($"{Digest}/{Bundle}", Pack(new Dictionary<string, byte[]>(GameTables.All) { [path] = Encoding.UTF8.GetBytes(all.ToJsonString()) }));
    });

    public async ValueTask DisposeAsync()
    {
        await Host.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    async Task StartHost(GameData? known = null) =>
        Host = await StandInHost.StartAsync(folder, new Content(Path.Combine(folder, "content")), new Client.BattleSource(), Clock, Lines.Add, survivesPowerCuts: false, known);

    void WriteContent((string Table, string Rows)[] ownTables)
    {
        WriteFile($"{Digest}/{Bundle}", ownTables.Length == 0 ? archive.Value : Pack(MergeTables(ownTables)));
        var list = new FileJsonParser { smallVersion = "7" };
        list.fileInfoDict[Bundle] = new VersionFile { version = Digest };
        WriteFile("7/files.json", list.Write());
        WriteFile("version.txt", Encoding.UTF8.GetBytes("version=1.0.0;content=7"));
    }

    static Dictionary<string, byte[]> MergeTables((string Table, string Rows)[] ownTables)
    {
        var assets = new Dictionary<string, byte[]>(GameTables.All);
        foreach (var (table, rows) in ownTables) Replace(assets, table, rows);
        return assets;
    }

    static byte[] Pack(IReadOnlyDictionary<string, byte[]> assets)
    {
        var bytes = new MemoryStream();
        AssetBundle.Write(bytes, [.. assets.Select(asset => (ResourceManager.LoadNameOf(asset.Key), asset.Value))]);
        return Zip(Bundle, bytes.ToArray());
    }

    static void Replace(Dictionary<string, byte[]> assets, string table, string rows)
    {
        const string ending = ".bytes";
        var source = new TableSource(table, [], new Translations([]), new RowNames());
        source.Add("test", rows);
        assets[$"GameData/{table}{ending}"] = source.Pack();
        var words = $"GameData/{table}_language_";
        foreach (var path in assets.Keys.Where(path => path.StartsWith(words)).ToArray())
            assets[path] = source.PackTranslation(path[words.Length..^ending.Length]);
    }

    void WriteFile(string name, byte[] bytes)
    {
        var path = Path.Combine(folder, "content", name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, bytes);
    }

    static byte[] Zip(string name, byte[] bytes)
    {
        var memory = new MemoryStream();
        using (var archive = new ZipArchive(memory, ZipArchiveMode.Create, leaveOpen: true))
        {
            using var entry = archive.CreateEntry(name).Open();
            entry.Write(bytes);
        }
        return memory.ToArray();
    }
}
