using System.Net;

namespace StandIn.Tests;

public sealed class ContentTests
{
    static readonly HttpClient httpClient = new();

    [Fact]
    public async Task Clients_can_download_the_version_file_list_and_files_but_nothing_else()
    {
        await using var servers = await Servers.Start();
        var address = servers.Host.Ports.WebAddress;
        Assert.Equal(address, await httpClient.GetStringAsync(address + "/content/address"));
        Assert.Equal("version=1.0.0;content=7", await httpClient.GetStringAsync(address + "/content/version?type=&build=1.0.0"));
        Assert.Contains("data/tables.bundle", await httpClient.GetStringAsync(address + "/cdn/7/files.json"));

        // Requests the rest of a file, as the client does after an interrupted download.
        var whole = await httpClient.GetByteArrayAsync(address + "/cdn/d1/data/tables.bundle");
        using var rest = new HttpRequestMessage(HttpMethod.Get, address + "/cdn/d1/data/tables.bundle") { Headers = { Range = new(10, null) } };
        using var answer = await httpClient.SendAsync(rest);
        Assert.Equal((HttpStatusCode.PartialContent, whole.Length - 10), (answer.StatusCode, (await answer.Content.ReadAsByteArrayAsync()).Length));

        foreach (var path in new[] { "8/files.json", "..%2Fstate%2Fsecrets.json", "%2Fetc%2Fpasswd", "", "7" })
        {
            using var refused = await httpClient.GetAsync($"{address}/cdn/{path}");
            Assert.Equal(HttpStatusCode.NotFound, refused.StatusCode);
        }
    }

    [Theory]
    [InlineData("10001", true, 1)]
    [InlineData("../../10001", true, 0)]
    [InlineData("10001", false, 0)]
    public async Task Log_files_of_clients_are_kept(string role, bool isSigned, int kept)
    {
        await using var servers = await Servers.Start();
        Assert.Equal(kept == 1, await Send(servers, role, isSigned));
        var logs = new DirectoryInfo(Path.Combine(servers.Folder, "logs"));
        Assert.Equal(kept, logs.Exists ? logs.GetFiles().Length : 0);
    }

    [Fact]
    public async Task Log_files_do_not_fill_the_disk()
    {
        await using var servers = await Servers.Start();
        for (var role = 1; role <= 30; role++) Assert.True(await Send(servers, $"{role}", isSigned: true));
        Assert.Equal(20, Directory.GetFiles(Path.Combine(servers.Folder, "logs")).Length);
        Assert.True(File.Exists(Directory.GetFiles(Path.Combine(servers.Folder, "logs"), "30-*").Single()));
    }

    static async Task<bool> Send(Servers servers, string role, bool isSigned)
    {
        var sign = isSigned ? Secrets.Digest($"{role}@1{servers.Host.Server.Secrets.WebSignSalt}") : "";
        using var form = new MultipartFormDataContent
        {
            { new StringContent(role), "roleid" }, { new StringContent("1"), "time" }, { new StringContent(sign), "sign" }, { new ByteArrayContent([1, 2, 3]), "data", "log.zip" },
        };
        using var answer = await httpClient.PostAsync(servers.Host.Ports.WebAddress + "/log", form);
        return answer.IsSuccessStatusCode;
    }

    /// <summary>
    /// Simulates requests that web pages in the player's browser send to the servers. In the last case, the page's own host name resolves to this
    /// machine (DNS rebinding).
    /// </summary>
    [Theory]
    [InlineData("Origin", "http://shop.example")]
    [InlineData("Origin", "null")]
    [InlineData("Sec-Fetch-Site", "cross-site")]
    [InlineData("Host", "shop.example")]
    public async Task Requests_from_web_pages_are_forbidden(string header, string value)
    {
        await using var servers = await Servers.Start();
        foreach (var path in (string[])["/content/version", "/servers", "/regist/regist?account=thief&password=x", "/web_cmd"])
        {
            using var request = new HttpRequestMessage(HttpMethod.Get, servers.Host.Ports.WebAddress + path);
            request.Headers.TryAddWithoutValidation(header, value);
            using var answer = await httpClient.SendAsync(request);
            Assert.Equal(HttpStatusCode.Forbidden, answer.StatusCode);
        }
    }
}
