using System.IO.Compression;
using System.Text.Json.Nodes;

namespace StandIn.Tests;

/// <summary>Communicates with the server as a client does: posts signed batches, and reads the frames of the responses.</summary>
public sealed class Player(Servers servers)
{
    static readonly HttpClient httpClient = new();

    string key = "", sign = "", session = "";
    uint sn;

    public string Uid { get; private set; } = "";
    public long RoleId { get; private set; }
    public string Session => session;

    /// <summary>The serial number of the latest response. The client confirms the response by sending this number on the push channel.</summary>
    public uint LastNumber { get; private set; }

    /// <summary>
    /// Whether to pass batches to the server directly, without the network. This is fast enough for tests that simulate months of play.
    /// </summary>
    public bool SkipsNetwork { get; set; }

    /// <summary>The latest batch and its response, so that tests can repeat the batch and compare the responses.</summary>
    public byte[] LastBatch { get; private set; } = [];
    public byte[] LastAnswer { get; private set; } = [];

    public async Task<string> PostForm(string path, params (string, string)[] form)
    {
        if (Array.Find(form, static field => field.Item1 == "account").Item2 is { } account)
            form = [.. form, ("time", "1"), ("sign", Secrets.Digest($"{account}@1{servers.Host.Server.Secrets.WebSignSalt}"))];
        using var fields = new FormUrlEncodedContent(form.Select(field => KeyValuePair.Create(field.Item1, field.Item2)));
        using var answer = await httpClient.PostAsync(servers.Host.Ports.WebAddress + path, fields);
        return await answer.Content.ReadAsStringAsync();
    }

    public static async Task<Player> CreateRegistered(Servers servers, string account)
    {
        var player = new Player(servers);
        player.Uid = (string)JsonNode.Parse(await player.PostForm("/regist/regist", ("account", account), ("password", "secret")))!["info"]!;
        return player;
    }

    public static Player FromUid(Servers servers, string uid) => new(servers) { Uid = uid };

    public Player OnAnotherDevice() => new(servers) { Uid = Uid };

    public static async Task<Player> CreateInGame(Servers servers, string name)
    {
        var player = await CreateRegistered(servers, name);
        await player.LogIn();
        var made = Assert.IsType<create_role_succese_s2c>((await player.Ask(new create_role_request_c2s(name, 1)))[0]);
        await player.Enter(made.roleid);
        // Sends an empty request to receive the messages about in-game events that begin on the first day. Otherwise, the response to the test's own
        // first request would contain these messages.
        await player.Ask(null);
        return player;
    }

    public async Task<base_message[]> LogIn(string? password = null, string server = "0", string edition = "")
    {
        (key, sign) = ("", "");
        var answer = await Ask(LoginRequest(password, server, edition), needsKey: false);
        if (answer[0] is user_auth_succese_s2c granted) session = granted.session;
        return answer;
    }

    public user_auth_c2s LoginRequest(string? password = null, string server = "0", string edition = "")
    {
        const string time = "1700000000";
        password ??= servers.Host.Server.Secrets.LoginPassword;
        var proof = Secrets.Digest(Uid + (edition is "GooglePlay" or "Orrin" ? "" : time) + password);
        return new user_auth_c2s([Text(5001, Uid), Text(5012, server), Text(5023, time), Text(5024, proof), Text(5003, edition)]);
    }

    public async Task<base_message[]> Enter(long role)
    {
        RoleId = role;
        Assert.Single((await Ask(new role_join_game_c2s(role, "device"))).OfType<role_join_game_success_s2c>());
        return await Ask(new init_module_c2s());
    }

    /// <summary>
    /// Sends a request, or an empty batch if the request is null. Returns the messages of the response, except those that only contain serial
    /// numbers. Checks that the response belongs to this batch.
    /// </summary>
    public Task<base_message[]> Ask(base_message? message, bool needsKey = true) => AskAll(message is null ? [] : [message], needsKey);

    /// <summary>Sends several requests together. Either all of them are accepted, or none.</summary>
    public Task<base_message[]> AskAll(base_message[] messages, bool needsKey = true)
    {
        if (needsKey)
        {
            key = $"1#{RoleId}#1700000000";
            sign = Secrets.Digest($"{key}#{session}");
        }
        List<base_message> batch = [.. messages];
        batch.Add(new user_request_info_c2s(Uid, key, sign, ++sn));
        LastBatch = new HttpMsgWriter().Writer(batch)!;
        return Post(LastBatch);
    }

    public async Task<base_message[]> Post(byte[] batch)
    {
        LastAnswer = SkipsNetwork ? servers.Host.Server.Answer(batch)! : await Send(batch);
        var messages = HttpFrames.getFrames(LastAnswer)!.ConvertAll(Decode);
        Assert.Equal(sn, Assert.IsType<user_request_info_s2c>(messages[^1]).sn);
        if (messages is not [.. var answers, tcp_serial_number_s2c number, _]) return [.. messages.SkipLast(1)];
        LastNumber = number.sn;
        return [.. answers];
    }

    async Task<byte[]> Send(byte[] batch)
    {
        using var answer = await httpClient.PostAsync(servers.Host.Ports.WebAddress + "/web_cmd", new ByteArrayContent(batch));
        answer.EnsureSuccessStatusCode();
        return await answer.Content.ReadAsByteArrayAsync();
    }

    public static base_message Decode(byte[] frame)
    {
        var pack = new PacketStream(frame);
        if (pack.readBoolean())
        {
            using var inflated = new MemoryStream();
            using (var zlib = new ZLibStream(new MemoryStream(frame, 1, frame.Length - 1), CompressionMode.Decompress)) zlib.CopyTo(inflated);
            pack = new PacketStream(inflated.ToArray());
        }
        return MessageTable.GetDecoder(pack.readUnsignedShort())!(pack);
    }

    public static kvobject Text(uint key, string value) => new() { key = key, value = value };
}
